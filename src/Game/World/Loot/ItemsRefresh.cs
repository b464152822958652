namespace LastCamp.Game.World;

/// <summary>A part of the map with loot on the ground. Every battle decides once what lies where, and makes it during the following frames.</summary>
public sealed class ItemsRefresh : RefreshArea
{
    const int MostItems = 8; // there are layouts for so many
    const float Slope = 0.5f; // how far the ground may be above or below a layout

    /// <summary>Places to fill in one go.</summary>
    public int frameCreatCount = 40;

    /// <summary>Items that lie somewhere in the open, given to this area.</summary>
    public readonly List<int> outSideItemIdList = [];

    /// <summary>What lies at each place in use.</summary>
    readonly List<List<int>> itemsIds = [];

    int creatCountIdx;

    protected override void OnCreate() => GameSceneManager.Instance?.itemRDatas.Add(this);

    protected override void OnDispose() => GameSceneManager.Instance?.itemRDatas.Remove(this);

    /// <summary>Decides which places this battle uses and what lies there.</summary>
    public void InitCreatPoint()
    {
        pointList.Clear();
        itemsIds.Clear();
        creatCountIdx = 0;
        CheckHotZone();
        MakePoints();
        List<int> outside = ListPool<int>.Get();
        PickPoints(withAirPoints: true, DrawOutsidePlaces, i =>
        {
            List<int> items = randomItems();
            if (outSideItemIdList.Count > 0 && outside.Contains(i) && items.Count < MostItems)
            {
                items.Add(outSideItemIdList[0]);
                outSideItemIdList.RemoveAt(0);
            }
            itemsIds.Add(items);
        });
        ListPool<int>.Release(outside);

        void DrawOutsidePlaces(int used)
        {
            for (int i = 0; i < outSideItemIdList.Count; i++)
                outside.Add(RandomSeed.inst.Random(Stream, used));
        }
    }

    /// <summary>Makes the loot of the next places; true when all is there.</summary>
    public bool CreatByPoint()
    {
        for (int i = 0; i < frameCreatCount && creatCountIdx < pointList.Count; i++, creatCountIdx++)
            Fill(pointList[creatCountIdx], itemsIds[creatCountIdx]);
        return creatCountIdx >= pointList.Count;
    }

    static void Fill(Node point, List<int> items)
    {
        if (items.Count == 0)
            return;
        GameSettings settings = GameSettings.Instance;
        Node layout = settings.preLoadItemLayoutList[items.Count - 1];
        layout.HangOn(point);
        for (int k = 0; k < items.Count && k < layout.Children.Count; k++)
        {
            Node slot = layout.Children[k];
            int count = ExcelData.BattleItemRefresh.Find(items[k]) is { RandomArea: not 0 } row
                ? RandomSeed.inst.RandomIntMax(Stream, row.RefreshNumber, row.RefreshNumber + row.RandomArea)
                : 0;
            Loot.Put(items[k], OnGround(slot.Position), SimMath.Euler(0, slot.Euler.Y, 0), count);
        }
        settings.backToLayOut(items.Count - 1);
    }

    /// <summary>A layout is level, a slope is not: what would lie in the ground is neither seen nor found.</summary>
    static V3 OnGround(V3 at) =>
        Physics.Ray(at + new V3(0, Slope, 0), new V3(0, -1, 0), out Hit ground, 2 * Slope, LayerHelper.GetItemGroundLayerMask()) ? ground.Point : at;

    List<int> randomItems()
    {
        List<int> items = [];
        ExcelHelper tables = ExcelHelper.instance;
        int more = RandomSeed.inst.getRulesWeightIdx(tables.ItemRefreshTime, Stream);
        bool hasGun = false;
        for (int i = 0; i <= more && items.Count < MostItems; i++)
        {
            if (Loot.Draw(BattleArea == GameEnum.BattleArea.High ? tables.HeightItemWeight : tables.NormalItemWeight, !hasGun) is not { } drawn)
                break;
            items.Add(drawn.ItemId);
            if (!drawn.isGun)
                continue;
            hasGun = true;
            if (items.Count < MostItems)
                items.Add(drawn.BulletID);
        }
        return items;
    }

    /// <summary>Puts the places anew where the settings have them; without settings they stay where the map has them.</summary>
    public void creatBySetting()
    {
        if (Setting is null)
            return;
        for (int i = Node.Children.Count - 1; i >= 0; i--)
        {
            if (Node.Children[i].Tag is TagHelper.RefreshPoint or TagHelper.RefreshAirPoint)
                Node.Children[i].DestroyNow();
        }
        MakePoints();
    }

    void MakePoints()
    {
        foreach (ItemsSetting place in Setting?.GoodsSettings ?? [])
        {
            _ = new Node(place.Name, Node)
            {
                Tag = place.isAirPoint ? TagHelper.RefreshAirPoint : TagHelper.RefreshPoint,
                LocalPosition = place.Position,
                LocalEuler = place.Rotation,
            };
        }
    }
}
