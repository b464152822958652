namespace LastCamp.Game.World;

/// <summary>A box of the map: its lid opens, and what was in it lies around.</summary>
[AutoRegistLua]
public sealed class ResourceBox : BattleBuilding
{
    public ResourceBox() => charType = GameEnum.ObjType.ResourceBox;

    public int getPvpId() => getBuildingPvpId();

    protected override void DoAniOpen()
    {
        if (ViewGameObj?.GetBelow<ResourceBoxLid>() is not { } lid)
            return;
        if (buildingData.isOpen)
            lid.OpenEndPos();
        else if (lid.isOpened)
            lid.CloseEndPos();
    }

    public override void doOpenAction()
    {
        ViewGameObj?.GetBelow<ResourceBoxLid>()?.OpenBox();
        base.doOpenAction();
    }

    public override void CreatItem()
    {
        if (!TryOpen() || buildingData.excelData is not { } row)
            return;
        GameSettings settings = GameSettings.Instance;
        if (!settings.preLoadLayoutDic.TryGetValue(row.LayoutObj, out Node? layout))
        {
            DebugLog.LogError("There is no layout", row.LayoutObj, "for the box", row.Id);
            return;
        }
        layout.HangOn(nodeTrans);
        for (int k = 1; k <= row.ItemCount; k++)
        {
            if (layout.Child("I_" + k) is not { } slot)
                DebugLog.LogError(row.Id, "transformChild null", "I_" + k);
            else
                Fill(slot.Position, row.Quality);
        }
        settings.backToLayOutDic(layout);
    }

    void Fill(V3 at, int quality)
    {
        ExcelHelper tables = ExcelHelper.instance;
        (List<ItemIWeight>? weights, int column) = quality switch
        {
            0 or 1 => (tables.BoxItemWeight1, 0),
            2 => (tables.BoxItemWeight2, 1),
            3 => (tables.BoxItemWeight3, 2),
            4 => (tables.BoxItemWeight4, 3),
            _ => (null, 0),
        };
        if (weights is null || Loot.Draw(weights, withGun: true) is not { } drawn)
            return;
        Loot.Put(drawn.ItemId, at, nodeTrans.Rotation, Count(drawn.ItemId, column));
    }

    static int Count(int itemId, int column)
    {
        if (ExcelData.BattleItemRefresh.Find(itemId) is not { BoxLvRate.Length: >= 4 } row)
            return 0;
        int least = row.BoxLvRate[column];
        return row.RandomArea == 0 ? least : RandomSeed.inst.RandomIntMax(GameEnum.RandomType.ServerBattleScenes, least, least + row.RandomArea);
    }
}
