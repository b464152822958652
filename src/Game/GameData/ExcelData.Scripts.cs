namespace LastCamp.Game.GameData;

public static partial class ExcelData
{
    static void ReadScripts<TKey, TRow>(DataTable<TKey, TRow> table)
        where TKey : notnull
        where TRow : class, IDataRow, new()
    {
        if (LuaManager.Instance?.lua is not { } lua)
        {
            DebugLog.LogError("lua未初始化");
            return;
        }
        if (lua.GetTable("ExcelData." + table.Name) is null)
            Log.Write(Level.Error, "没有找到数据表:" + table.Name);
    }
}
