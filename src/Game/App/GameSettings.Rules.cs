namespace LastCamp.Game.App;

public sealed partial class GameSettings
{
    const int ServerFrameRate = 15;

    /// <summary>The settings of the running program, read on first use.</summary>
    public static GameSettings Instance => Peer.Current.Find<GameSettings>() ?? Load();

    public static bool IsServerPort => Instance.isServer;
    public static bool IsSingleMode => Instance.playMode == GameEnum.PlayMode.SingleMode;
    public static bool isMultiplayer => Instance.playMode == GameEnum.PlayMode.MultiplayerMode;

    /// <summary>This side decides the battle: phases, damage, loot, bots.</summary>
    public static bool isCtrlPort => IsSingleMode || (isMultiplayer && IsServerPort);

    // These three hold for the running battle only, and are forgotten with it.
    public GameEnum.BattleModeType modeType { get => BattleTerms.Now.Mode; set => BattleTerms.Now.Mode = value; }
    public bool noDamage { get => BattleTerms.Now.Harmless; set => BattleTerms.Now.Harmless = value; }
    public int MyCamp { get => BattleTerms.Now.OwnCamp; set => BattleTerms.Now.OwnCamp = value; }

    /// <summary>Applies what no packaged settings may change, then the values of the battle server.</summary>
    public void init()
    {
        versionCode = Engine.App.Version;
        currentLanguage = SupportedLanguages.GetCurrentLanguage();
        useAssetBundle = true;
        localLua = false;
        isReadExcelWeaponData = true;
        aiDamage1 = false;
        XMLAcion_TEST = false;
        isArraignment = false;
        ArraignmentVer = "";
        if (isServer)
        {
            isLoadRemoteAsset = false;
            playMode = GameEnum.PlayMode.MultiplayerMode;
            FrameRate = ServerFrameRate;
            ServerSendFrameRate = ServerFrameRate;
        }
        ResetFrame();
    }

    /// <summary>Works out all frame times anew, after a change of <see cref="FrameRate"/> or <see cref="FixFrameRate"/>.</summary>
    public void ResetFrame()
    {
        int shown = Math.Max(1, FrameRate), logic = Math.Max(1, FixFrameRate);
        fixFrameCount = MathF.Max(1, (float)shown / logic);
        deltaTime = CutToFiveDecimals(1f / shown);
        fixDeltaTime = CutToFiveDecimals(1f / logic);
        TimerManager.Instance.Step = fixDeltaTime;
        Time.TargetFrameRate = shown;
        catchFrame = 15 * logic;
        FrameRateDoubleFloat = 2 * shown;
        syncfixDeltaTime = fixDeltaTime / fixFrameCount;
        if (logic <= 29)
            FrameSpeedRate = 30f / logic;
    }

    /// <summary>Where the content server keeps version list and content.</summary>
    public string GetInitWebPath() => WebPath + "/web";

    /// <summary>The scene of the battle's map.</summary>
    public string GetRealScenePath() => MapLoader.GetRealScenePath(MapName, isServer);

    public bool isDebug() => isDebugModel;

    /// <summary>Settings are authored as text, so nothing is written back; scripts may ask all the same.</summary>
    public void EditorSave() { }

    public static Utils.GameVersionInfo GetGamVersionInfo() =>
        Utils.ConvertGameVersion(Instance.versionCode, out Utils.GameVersionInfo info) ? info : new Utils.GameVersionInfo { Major = 1 };

    // Cut, not rounded: every peer must count with the same step.
    static float CutToFiveDecimals(float seconds) => MathF.Truncate(seconds * 100000) / 100000;

    static GameSettings Load()
    {
        GameSettings? settings = Resources.Load<GameSettings>("GameSettings");
        if (settings is null)
        {
            settings = new GameSettings();
            DebugLog.LogWarning("No GameSettings.");
        }
        Peer.Current.Set(settings);
        settings.init();
        return settings;
    }
}
