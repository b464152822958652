namespace LastCamp.Game.GameData;

/// <summary>
/// Lists that loot, air drops and bots draw from, made once from the tables. Everybody in a battle draws by index, so the lists
/// keep the order of their tables.
/// </summary>
[AutoRegistLua]
public sealed class ExcelHelper
{
    const int DefaultHotZoneRadius = 125;

    /// <summary>How many items lie at one loot point: entry i weights i + 1.</summary>
    public readonly List<int> ItemRefreshTime = [];
    public readonly List<int> AdditionalBullet = [];

    /// <summary>Weights of the four kinds of chest, in poor and in rich areas.</summary>
    public readonly List<int> NormalAreaBoxRefreshQuality = [];
    public readonly List<int> HeightAreaBoxRefreshQuality = [];

    /// <summary>Seconds at which drops fall.</summary>
    public readonly List<int> NextAirDropTime = [];

    public readonly List<ItemIWeight> NormalItemWeight = [];
    public readonly List<ItemIWeight> HeightItemWeight = [];
    public readonly List<ItemIWeight> AirDropWeapon_Weight = [];
    public readonly List<ItemIWeight> AirDropMissile_Weight = [];
    public readonly List<ItemIWeight> AirDropSlot_Weight = [];
    public readonly List<ItemIWeight> AirDropBag_Weight = [];
    public readonly List<ItemIWeight> AirDropOther_Weight = [];
    public readonly List<ItemIWeight> BoxItemWeight1 = [];
    public readonly List<ItemIWeight> BoxItemWeight2 = [];
    public readonly List<ItemIWeight> BoxItemWeight3 = [];
    public readonly List<ItemIWeight> BoxItemWeight4 = [];

    /// <summary>Items spread over the map outside of buildings, one entry for each piece.</summary>
    public readonly List<int> OutSideItemList = [];
    public readonly List<ExcelData.AirWeaponItem> airDropWeaponList = [];

    /// <summary>The characters that can be played.</summary>
    public readonly List<int> AllCharacterList = [];

    /// <summary>Centre of the area where the best loot lies in this battle.</summary>
    public V3 HotZonePoint;
    public int HotZoneRadius = DefaultHotZoneRadius;
    public int HotZoneId;

    public static ExcelHelper instance
    {
        get
        {
            if (Peer.Current.Find<ExcelHelper>() is { } made)
                return made;
            var helper = new ExcelHelper();
            Peer.Current.Set(helper);
            helper.init();
            return helper;
        }
    }

    /// <summary>Makes all lists anew. A missing row of constants is reported and leaves the lists that follow as they are.</summary>
    public void init()
    {
        if (!initExcel(ItemRefreshTime, 11) || !initExcel(AdditionalBullet, 13) || !initExcel(NormalAreaBoxRefreshQuality, 14)
            || !initExcel(HeightAreaBoxRefreshQuality, 15) || !initExcel(NextAirDropTime, 59))
            return;

        initBattleItemRefresh();
        initOutSideItemList();
        initAirDropBoxItem();

        AllCharacterList.Clear();
        foreach ((int id, ExcelData.CharacterItem character) in ExcelData.Character)
        {
            if (character.IsOpen == 1)
                AllCharacterList.Add(id);
        }
    }

    public bool initExcel(List<int> list, int battleConfigId)
    {
        list.Clear();
        if (ExcelData.BattleConfig.Find(battleConfigId)?.Para is not { } values)
        {
            DebugLog.LogError("ExcelHelper: no values in BattleConfig row", battleConfigId);
            return false;
        }
        foreach (float value in values)
            list.Add((int)MathF.Ceiling(value));
        return true;
    }

    public void initBattleItemRefresh()
    {
        Fill(NormalItemWeight, _ => true, r => r.NormalItemWeight);
        Fill(HeightItemWeight, _ => true, r => r.HeightItemWeight);
        Fill(AirDropWeapon_Weight, r => r.TypeID is >= 20100 and <= 20199, r => r.AirDropWeight);
        Fill(AirDropMissile_Weight, r => r.TypeID is 20401 or 20402, r => r.AirDropWeight);
        Fill(AirDropSlot_Weight, r => r.TypeID is >= 20501 and <= 20509, r => r.AirDropWeight);
        Fill(AirDropBag_Weight, r => r.TypeID is 30010 or 30020 or 30030, r => r.AirDropWeight);
        Fill(AirDropOther_Weight, r => r.TypeID >= 30050, r => r.AirDropWeight);
        Fill(BoxItemWeight1, _ => true, r => r.BoxItemWeight1);
        Fill(BoxItemWeight2, _ => true, r => r.BoxItemWeight2);
        Fill(BoxItemWeight3, _ => true, r => r.BoxItemWeight3);
        Fill(BoxItemWeight4, _ => true, r => r.BoxItemWeight4);
    }

    public void initOutSideItemList()
    {
        OutSideItemList.Clear();
        foreach (ExcelData.BattleItemItem item in ExcelData.BattleItem.Values)
        {
            for (int i = 0; item.IsOutSide && i < item.NeedCreateCount; i++)
                OutSideItemList.Add(item.Id);
        }
    }

    public void initAirDropBoxItem()
    {
        airDropWeaponList.Clear();
        foreach (ExcelData.AirWeaponItem weapon in ExcelData.AirWeapon.Values)
        {
            if (weapon.IsUse)
                airDropWeaponList.Add(weapon);
        }
    }

    /// <summary>Picks the battle's area of rich loot; a scene without any gets the default, whatever the last battle had.</summary>
    public void InitHotZoneArea(int sceneId)
    {
        HotZonePoint = default;
        HotZoneRadius = DefaultHotZoneRadius;
        HotZoneId = 0;

        List<int> zones = ListPool<int>.Get();
        foreach (ExcelData.HotZoneItem zone in ExcelData.HotZone.Values)
        {
            if (zone.SceneID == sceneId)
                zones.Add(zone.Id);
        }
        if (zones.Count > 0)
            Take(ExcelData.HotZone[zones[RandomSeed.inst.Random(GameEnum.RandomType.ServerBattleScenes, zones.Count)]]);
        ListPool<int>.Release(zones);
    }

    /// <summary>Makes every effect of a character once, so that none has to load in the middle of a fight.</summary>
    public void PreloadEffectByCharID(int charId, bool isUI)
    {
        foreach (ExcelData.EffectCharPreLoadItem row in ExcelData.EffectCharPreLoad.Values)
        {
            if (row.CharId != charId || row.IsUI != isUI)
                continue;
            EffectBase effect = ObjManager.Instance.CreatEffectById(row.Id, null, GameEnum.EffectType.Effect, true);
            effect.initView("");
            effect.recycleSelf();
        }
    }

    void Take(ExcelData.HotZoneItem zone)
    {
        HotZoneId = zone.Id;
        if (zone.SignId is [float x, float y, float z, ..])
        {
            HotZonePoint = new V3(x, y, z);
            HotZoneRadius = zone.AreaRadius;
        }
        else
        {
            DebugLog.LogError("ExcelHelper: HotZone has no whole centre in row", zone.Id);
        }
    }

    static void Fill(List<ItemIWeight> list, Func<ExcelData.BattleItemRefreshItem, bool> takes, Func<ExcelData.BattleItemRefreshItem, int> weight)
    {
        list.Clear();
        foreach (ExcelData.BattleItemRefreshItem row in ExcelData.BattleItemRefresh.Values)
        {
            if (!takes(row))
                continue;
            var entry = new ItemIWeight { ItemId = row.ItemID, weight = weight(row) };
            entry.isGunChk();
            list.Add(entry);
        }
    }
}
