namespace LastCamp.Game.Controls;

/// <summary>
/// The player's control settings. The menus store each choice and raise "ON_SETTING_UPDATE"; this reads them all again and hands them
/// to the controllers, the own character and, in multiplayer, the battle server.
/// </summary>
[AutoRegistLua]
public sealed partial class InputSetting
{
    /// <summary>Reads as "nothing stored".</summary>
    const int Absent = -2;

    const int FireModePage = 4, PickUpPage = 5;
    const int ReplaceSlots = 5114, AutoPickUp = 5115;
    const int TouchControls = 1307;

    /// <summary>The settings of the running program, read on first use.</summary>
    public static InputSetting Instance
    {
        get
        {
            if (Peer.Current.Find<InputSetting>() is { } found)
                return found;
            var made = new InputSetting();
            Peer.Current.Set(made);
            made.Init();
            EventCenter.eventDispatcher.addListener(SystemEvent.ON_SETTING_UPDATE, made.OnSettingUpdate);
            return made;
        }
    }

    // Every character that comes back asks for all of them.
    readonly Dictionary<int, string> keys = [];
    readonly Dictionary<GameEnum.Weapon_GunType, string> fireKeys = [];

    /// <summary>Numbers fly off whoever is hit.</summary>
    public bool NeedShowDamgeText = true;

    /// <summary>Automatic pick-up may replace an attachment by a better one.</summary>
    public bool NeedReplaceHighSlot = true;

    public bool NeedAutoPick;
    public GameEnum.FireMode fireMode;

    // How far the view turns, by the scope in use; the second set holds while firing.
    public int sensitivityTurn, sensitivityAimming, sensitivity2, sensitivity3, sensitivity4, sensitivity5_5, sensitivity6, sensitivity8, sensitivitySkill;
    public int fireSnsitivityTurn, fireSensitivityAimming, fireSensitivity2, fireSensitivity3, fireSensitivity4, fireSensitivity5_5, fireSensitivity6, fireSensitivity8;
    public int defaultTurnSensity = 80;
    public int defaultAimSensitity = 90;
    public float aimingSensitity = 0.5f;
    public float aimingFireSensitity = 0.4f;

    public bool isGyroscopeHorizontalReverse, isGyroscopeVerticalReverse;
    public float GyroscopeHorizontalSpeed = 1, GyroscopeVerticalSpeed = 1;

    /// <summary>How many of an item automatic pick-up collects.</summary>
    public OrderedDictionary<int, int> autoPickUpCountMap = [];

    /// <summary>1 always, 2 never, 3 only through a scope.</summary>
    public int UseGyroscopeState { get; set; }

    static Player? MyPlayer => ObjManager.MyPlayer is { isRecycleState: false } me && !me.IsDeadState() ? me : null;

    public void Init()
    {
        fireMode = GetFireMode();
        InitSensitivity();
        InitAutoPickUpCount();
        initShowDamgeText();
        InitSetKeyBordCtrl();
        InitUseGyroscopeState();
    }

    public void OnSettingUpdate()
    {
        Init();
        if (!GameSettings.isMultiplayer)
            initPlayerInfoAndCharData();
        else if (!GameSettings.IsServerPort)
            SyncClientGameFrame.Instance?.SendSettingBatStateCmd();
    }

    public GameEnum.FireMode GetFireMode()
    {
        if (LocalCache.GetBool("setting_isMixFire", false))
            return GameEnum.FireMode.MixFire;
        foreach (ExcelData.SettingConfigItem row in ExcelData.SettingConfig.Values)
        {
            if (row.Page == FireModePage && LocalCache.GetInt(Key(row.Id), 0) == 1)
                return (GameEnum.FireMode)row.Id;
        }
        foreach (ExcelData.SettingConfigItem row in ExcelData.SettingConfig.Values)
        {
            if (row.Page == FireModePage && row.State == 1)
                return (GameEnum.FireMode)row.Id;
        }
        return 0;
    }

    /// <summary>What the fire button does with a class of guns.</summary>
    public GameEnum.FireMode GetFireModeByGunType(GameEnum.Weapon_GunType gunType)
    {
        if (fireMode != GameEnum.FireMode.MixFire)
            return fireMode;
        return LocalCache.GetInt(FireKey(gunType), Absent) == 1 ? GameEnum.FireMode.ScopeFire : GameEnum.FireMode.DirectFire;
    }

    string FireKey(GameEnum.Weapon_GunType gunType)
    {
        if (!fireKeys.TryGetValue(gunType, out string? key))
            fireKeys[gunType] = key = "setting_shoot_" + (int)gunType;
        return key;
    }

    public void InitSensitivity()
    {
        sensitivityTurn = GetSensitivity(3201);
        sensitivityAimming = GetSensitivity(3202);
        sensitivity2 = GetSensitivity(3203);
        sensitivity3 = GetSensitivity(3204);
        sensitivity4 = GetSensitivity(3205);
        sensitivity5_5 = GetSensitivity(3206);
        sensitivity6 = GetSensitivity(3207);
        sensitivity8 = GetSensitivity(3208);
        sensitivitySkill = GetSensitivity(3209);
        fireSnsitivityTurn = GetSensitivity(3301);
        fireSensitivityAimming = GetSensitivity(3302);
        fireSensitivity2 = GetSensitivity(3303);
        fireSensitivity3 = GetSensitivity(3304);
        fireSensitivity4 = GetSensitivity(3305);
        fireSensitivity5_5 = GetSensitivity(3306);
        fireSensitivity6 = GetSensitivity(3307);
        fireSensitivity8 = GetSensitivity(3308);
    }

    public void InitAutoPickUpCount()
    {
        NeedReplaceHighSlot = PickUp(ReplaceSlots, Absent) != -1;
        NeedAutoPick = PickUp(AutoPickUp, Absent) != -1;
        foreach (ExcelData.BattleItemRefreshItem row in ExcelData.BattleItemRefresh.Values)
            autoPickUpCountMap[row.ItemID] = NeedAutoPick ? row.AutoPickUpCount : 0;
        if (!NeedAutoPick)
            return;
        foreach (ExcelData.SettingConfigItem row in ExcelData.SettingConfig.Values)
        {
            if (row.Page == PickUpPage && PickUp(row.Id, -1) is >= 0 and int count)
                autoPickUpCountMap[row.ItemID] = count;
        }

        static int PickUp(int id, int otherwise) => LocalCache.GetInt("setting_pickup_" + id, otherwise);
    }

    public void initShowDamgeText()
    {
        if (MyPlayer is not null)
            NeedShowDamgeText = GetSensitivityState(1303) == 1;
    }

    /// <summary>Chooses touch or keyboard, and swaps the own player's controller at once.</summary>
    public void InitSetKeyBordCtrl()
    {
        if (LocalCache.GetInt(Key(TouchControls), Absent) == Absent)
            LocalCache.SetInt(Key(TouchControls), 1);
        bool keys = GameSettings.Instance.isKeybordCtrl = GetSensitivityState(TouchControls) != 1;
        if (ObjManager.MyPlayer is not { } me || me.ctrlType is not (GameEnum.CtrlType.JoyCtrl or GameEnum.CtrlType.keyBordCtrl))
            return;
        me.ctrlType = keys ? GameEnum.CtrlType.keyBordCtrl : GameEnum.CtrlType.JoyCtrl;
    }

    public void InitUseGyroscopeState()
    {
        UseGyroscopeState = GetSensitivityState(1308);
        isGyroscopeHorizontalReverse = GetSensitivityState(1309) == 1;
        isGyroscopeVerticalReverse = GetSensitivityState(1310) == 1;
        GyroscopeHorizontalSpeed = GetSensitivity(3310) / 100f;
        GyroscopeVerticalSpeed = GetSensitivity(3311) / 100f;
    }

    /// <summary>Hands the settings to the own player's record and character.</summary>
    public void initPlayerInfoAndCharData()
    {
        if (GameSceneManager.Instance is { } map && BattleData.Instance.GetPlayerByPvpId(map.MypvpId) is { } info)
            initPlayerBattleInfo(info);
        if (MyPlayer is { } me)
            initPlayerCharData(me.charData);
    }

    public int GetBaseSettingById(int id) => Stored(id) ?? Row(id)?.State ?? Absent;
    public int GetSensitivityState(int id) => Stored(id) ?? Row(id)?.State ?? Absent;
    public int GetSensitivity(int id) => Stored(id) ?? (int?)Row(id)?.MediumDefault ?? Absent;

    int? Stored(int id) => LocalCache.GetInt(Key(id), Absent) is var value and not Absent ? value : null;
    static ExcelData.SettingConfigItem? Row(int id) => ExcelData.SettingConfig.GetValueOrDefault(id);
    string Key(int id)
    {
        if (!keys.TryGetValue(id, out string? key))
            keys[id] = key = "setting_" + id;
        return key;
    }
}
