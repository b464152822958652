/*
 * Fills a data table from the scripts' table of the same name under ExcelData, as the counterpart
 * of reading the text file. ReadScripts has SortedKeys turn the script keys into typed, ordered
 * ones, then reads and stores a row for each. The table keeps the order of storing, so the sorting
 * must come first.
 */
namespace LastCamp.Game.GameData;

public static partial class ExcelData
{
    static void ReadScripts<TKey, TRow>(DataTable<TKey, TRow> table)
        where TKey : notnull
        where TRow : class, IDataRow, new()
    {
        if (LuaManager.Instance?.lua is not { } lua)
        {
            // Build has already put the table in its slot, so it stays empty and later uses don't
            // try again.
            DebugLog.LogError("The scripts aren't running yet");
            return;
        }
        using LuaTable? rows = lua.GetTable("ExcelData." + table.Name);
        if (rows is null)
        {
            Log.Write(Level.Error, "There is no table " + table.Name);
            return;
        }

        var fields = new ScriptFields(table.Name);
        foreach ((TKey key, LuaValue scriptKey) in SortedKeys<TKey>(rows, table.Name))
        {
            using LuaTable? source = scriptKey.Kind == LuaKind.Text ? rows[scriptKey.Text!].Table : rows[scriptKey.Integer].Table;
            if (source is null)
            {
                DebugLog.LogError("A mistake in the tables:", key, table.Name, "the value is no row");
                continue;
            }
            TRow row = new();
            // One reader serves all rows, so it must be opened on this row before Read takes the
            // columns.
            fields.Open(scriptKey, source);
            row.Read(fields);
            table.Store(key, row);
        }
    }

    /// <summary>
    /// Scripts walk their tables in an order of their own, while draws by index must hit the same row on every peer: the text file is sorted
    /// by key, so these are too.
    /// </summary>
    static List<(TKey Key, LuaValue ScriptKey)> SortedKeys<TKey>(LuaTable rows, string table)
        where TKey : notnull
    {
        var keys = new List<(TKey Key, LuaValue ScriptKey)>();
        foreach (LuaValue scriptKey in rows.Keys())
        {
            if (TryKey(scriptKey.Text, out TKey key))
                keys.Add((key, scriptKey));
            else
                DebugLog.LogError("A mistake in the tables:", scriptKey, table, "the key is no whole number");
        }
        // Text keys compare by character code, whatever the device's culture: "10" comes before
        // "9", while whole-number keys put 9 before 10.
        keys.Sort(static (a, b) => a.Key is string text ? string.CompareOrdinal(text, b.Key as string) : Comparer<TKey>.Default.Compare(a.Key, b.Key));
        return keys;
    }
}
