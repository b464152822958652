namespace LastCamp.Game.Battle;

public abstract partial class BattleLogicBase
{
    const int ItemAreasInPass = 2, BoxAreasInPass = 10;

    int createItemIndex, createBoxIndex;
    bool beginToCreatItem, beginToCreatBox;
    readonly List<BoxsRefresh> boxRDatas = [];

    protected virtual void ClearAllWeaponInScene() => SceneMarkers.DestroyWeapons();

    /// <summary>Puts the weapons of the map out.</summary>
    protected virtual void CreateAllWeaponInScene(bool includeWeaponGunData)
    {
        if (includeWeaponGunData)
        {
            foreach (Weapon_GunData gun in Map.weaponDataList)
                PutOut(gun.getItemId(), gun.Node.Position, gun.Node.Rotation);
        }
        foreach (WeaponPoint point in Map.weaponPoints)
            PutOut(point.ItemID, point.position, point.rotation);
    }

    internal static void PutOut(int gunId, V3 position, Q rotation)
    {
        if (ExcelData.GunWp.ContainsKey(gunId))
            Orders?.addCreatOneWeapon(Map.getItemPvpId(), gunId, (int)GameEnum.ItemType.Gun, position, SimMath.ReadEuler(rotation).Y);
    }

    /// <summary>Lets the next safe zone begin.</summary>
    public virtual void CreatePoisonCircle()
    {
        if (PoisonCircleManager.Instance is { } zones)
            Orders?.AddPoisonCircleInit(Data.SceneID, zones.GetNextCircleID());
    }

    public virtual void BeginAirDrop() => Orders?.AddAirDropBoxComeIn();

    public virtual void DestroyAllPoisonCircle()
    {
        if (PoisonCircleManager.Instance is not { } zones)
            return;
        // Alone, each order takes its zone out of the list at once.
        List<int> ids = ListPool<int>.Get();
        ids.AddRange(zones.circles.Keys);
        foreach (int id in ids)
            Orders?.AddPoisonCircleDestroy(id);
        ListPool<int>.Release(ids);
    }

    protected virtual void InitHotZoneArea()
    {
        DebugLog.Log("A rich place is filled");
        ExcelHelper.instance.InitHotZoneArea(Data.SceneID);
        EventCenter.sendForLua(SystemEvent.ON_INIT_ZONE);
    }

    /// <summary>Decides what loot lies where; it appears during the next passes.</summary>
    public virtual void InitAllRefreshItem()
    {
        if (Settings.modeType != GameEnum.BattleModeType.BattleRoyale)
            return;
        InitHotZoneArea();
        if (!isCtrlPort)
            return;

        DrawSpecialLoot(Map.itemRDatas, ExcelHelper.instance, RandomSeed.inst);
        foreach (ItemsRefresh area in Map.itemRDatas)
        {
            area.InitCreatPoint();
            area.getPointList().ForEach(FileItemPlace);
        }
        boxRDatas.Clear();
        Component.All(boxRDatas);
        foreach (BoxsRefresh area in boxRDatas)
        {
            area.InitCreatPoint();
            Map.BoxPointList.AddRange(area.getPointList());
        }
        createItemIndex = createBoxIndex = 0;
        beginToCreatItem = beginToCreatBox = true;
    }

    /// <summary>Spreads what lies outside of houses over the areas, and keeps one gun for the air drops.</summary>
    static void DrawSpecialLoot(List<ItemsRefresh> areas, ExcelHelper tables, RandomSeed seed)
    {
        const int Stream = GameEnum.RandomType.ServerBattleScenes;
        foreach (ItemsRefresh area in areas)
            area.outSideItemIdList.Clear();
        for (int i = 0; i < tables.OutSideItemList.Count && areas.Count > 0; i++)
            areas[seed.Random(Stream, areas.Count)].outSideItemIdList.Add(tables.OutSideItemList[i]);
        if (tables.airDropWeaponList.Count == 0)
            return;
        Map.airWeaponItem = tables.airDropWeaponList[seed.Random(Stream, tables.airDropWeaponList.Count)];
        DebugLog.Log("The air drop's gun:", Map.airWeaponItem.Name);
    }

    static void FileItemPlace(Node place)
    {
        if (place.Tag == TagHelper.RefreshAirPoint)
            return;
        V3 at = place.Position;
        Map.itemPointListQuadTree?.Insert(place, new Rect(at.X - 0.5f, at.Z - 0.5f, 1, 1));
        Map.itemPointList.Add(place);
    }

    /// <summary>Makes a part of the loot.</summary>
    protected virtual void creatCheck()
    {
        if (!isCtrlPort)
            beginToCreatItem = beginToCreatBox = false;
        if (beginToCreatItem)
        {
            List<ItemsRefresh> areas = Map.itemRDatas;
            for (int i = 0; i < ItemAreasInPass && createItemIndex < areas.Count; i++)
            {
                if (areas[createItemIndex].CreatByPoint())
                    createItemIndex++;
            }
            beginToCreatItem = createItemIndex < areas.Count;
        }
        if (beginToCreatBox)
        {
            for (int i = 0; i < BoxAreasInPass && createBoxIndex < boxRDatas.Count; i++)
            {
                if (boxRDatas[createBoxIndex].CreatByPoint())
                    createBoxIndex++;
            }
            beginToCreatBox = createBoxIndex < boxRDatas.Count;
        }
    }
}
