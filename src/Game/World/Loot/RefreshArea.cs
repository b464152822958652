namespace LastCamp.Game.World;

/// <summary>A part of the map with places for loot, of which every battle uses some.</summary>
public abstract class RefreshArea : Component
{
    protected const int Stream = GameEnum.RandomType.ServerBattleScenes;
    const string PointName = "I_";

    public ItemRefreshSetting? Setting;
    public GameEnum.RefreshEnable RefreshEnable = GameEnum.RefreshEnable.C_55;
    public GameEnum.BattleArea BattleArea;

    /// <summary>The places this battle uses.</summary>
    protected readonly List<Node> pointList = [];

    public List<Node> getPointList() => pointList;

    public float getRefreshEnableRate() => RefreshEnable switch
    {
        GameEnum.RefreshEnable.A_90 => 0.9f,
        GameEnum.RefreshEnable.B_75 => 0.75f,
        GameEnum.RefreshEnable.C_55 => 0.55f,
        GameEnum.RefreshEnable.D_40 => 0.4f,
        GameEnum.RefreshEnable.E_30 => 0.3f,
        _ => 1,
    };

    public int getCount() => Setting?.GoodsSettings.Count ?? getTransformCount();
    public int getActivePointCount() => UsedOf(getCount());

    public int getTransformCount()
    {
        int count = 0;
        foreach (Node child in Node.Children)
        {
            if (child.Name.StartsWith(PointName, StringComparison.Ordinal))
                count++;
        }
        return count;
    }

    protected int UsedOf(int places) => (int)MathF.Ceiling(getRefreshEnableRate() * places);

    /// <summary>Richer loot in and around the hot zone of this battle.</summary>
    protected void CheckHotZone()
    {
        ExcelHelper tables = ExcelHelper.instance;
        if (SimMath.Distance(tables.HotZonePoint, Node.Position) <= tables.HotZoneRadius)
            BattleArea = GameEnum.BattleArea.High;
    }

    /// <summary>Picks the places of this battle among the children with these tags.</summary>
    protected void PickPoints(bool withAirPoints, Action<int>? beforePoints, Action<int> forPoint)
    {
        List<Node> places = ListPool<Node>.Get();
        for (int i = Node.Children.Count - 1; i >= 0; i--)
        {
            if (Node.Children[i].Tag is TagHelper.RefreshPoint || (withAirPoints && Node.Children[i].Tag is TagHelper.RefreshAirPoint))
                places.Add(Node.Children[i]);
        }
        List<int> order = RandomSeed.inst.GetRandomList(places.Count, Stream);
        int used = UsedOf(places.Count);
        beforePoints?.Invoke(used);
        for (int i = 0; i < used; i++)
        {
            pointList.Add(places[order[i]]);
            forPoint(i);
        }
        ListPool<Node>.Release(places);
    }
}
