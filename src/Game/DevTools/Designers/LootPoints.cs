namespace LastCamp.Game.DevTools;

/// <summary>Base of the tools that count where loot can lie in the loaded map, and how much of it a battle uses.</summary>
public abstract class LootPoints<TArea> : Component where TArea : RefreshArea
{
    readonly int[] classes = new int[6];

    public int AllPoint { get; private set; }
    public int UsePoint { get; private set; }
    public int RefreshList_Cout { get; private set; }

    public int Refresh_ALL_100_Cout => classes[(int)GameEnum.RefreshEnable.ALL_100];
    public int Refresh_A_90_Cout => classes[(int)GameEnum.RefreshEnable.A_90];
    public int Refresh_B_75_Cout => classes[(int)GameEnum.RefreshEnable.B_75];
    public int Refresh_C_55_Cout => classes[(int)GameEnum.RefreshEnable.C_55];
    public int Refresh_D_40_Cout => classes[(int)GameEnum.RefreshEnable.D_40];
    public int Refresh_E_30_Cout => classes[(int)GameEnum.RefreshEnable.E_30];

    public void CalculatePoint()
    {
        (AllPoint, UsePoint, RefreshList_Cout) = (0, 0, 0);
        Array.Clear(classes);
        Areas().ForEach(refreshCalCount);
    }

    public void refreshCalCount(TArea area)
    {
        AllPoint += area.getCount();
        UsePoint += area.getActivePointCount();
        RefreshList_Cout++;
        if ((uint)area.RefreshEnable < classes.Length)
            classes[(int)area.RefreshEnable]++;
    }

    protected static List<TArea> Areas()
    {
        List<TArea> areas = [];
        All(areas);
        return areas;
    }
}
