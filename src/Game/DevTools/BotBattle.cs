namespace LastCamp.Game.DevTools;

/// <summary>
/// A battle of single play in which a bot has the player's place too, so that it plays itself: to watch, to measure, to compare.
/// </summary>
public sealed class BotBattle
{
    const int UsualPlayers = 2 * SinglePlay.CampSize;

    readonly Subscriptions heard = new();

    public int ModeId { get; init; } = 10004;

    /// <summary>The map; 0 for the first one of the mode.</summary>
    public int SceneId { get; init; }

    /// <summary>All players together. Ten come by themselves.</summary>
    public int Bots { get; init; } = UsualPlayers;

    public int Level { get; init; } = 1;

    /// <summary>Of the bot in the player's place.</summary>
    public int? OwnLevel { get; init; }

    /// <summary>The player's place is left to a person, who does what his keys say.</summary>
    public bool HasPerson { get; init; }

    /// <summary>Equal seeds give equal battles; without one, every battle is another.</summary>
    public int? Seed { get; init; }

    bool begun;

    /// <summary>The battle was played, or broken off, and has been left.</summary>
    public bool Over { get; private set; }

    public void Start()
    {
        Over = begun = false;
        if (Seed is { } seed)
            Chance.Seed(seed);
        GameSettings settings = GameSettings.Instance;
        BattleData data = BattleData.Instance;
        settings.playMode = GameEnum.PlayMode.SingleMode;
        settings.BotLevel = Level;
        settings.BotCharacters = [.. ExcelHelper.instance.AllCharacterList];
        settings.WeaponMain01 = SinglePlay.Guns() is { Count: > 0 } guns ? guns[0] : 0;
        data.ModeID = ModeId;
        data.SceneID = SceneId != 0 ? SceneId : ExcelData.Match.Find(ModeId)?.Map is [int first, ..] ? first : settings.SceneId;
        if (ExcelData.Map.Find(data.SceneID) is { } map)
            settings.MapName = map.Path;

        heard.Add(SystemEvent.BATTLE_ON_LOADING_START, OnBegins);
        BattleManager.Instance!.StartBattle(false, null);
    }

    /// <summary>Breaks the battle off.</summary>
    public void Stop()
    {
        // One that still waits for the end of another never begins.
        if (!begun)
        {
            heard.End();
            Over = true;
        }
        BattleManager.Instance!.StopBattle();
    }

    void OnBegins()
    {
        begun = true;
        heard.End();
        heard.Add(SystemEvent.BATTLE_ON_LOADING_END, OnLoaded);
        heard.Add(SystemEvent.BATTLE_ON_UNLOADING_END, OnUnloaded);
        heard.Add<int>(SystemEvent.CHARACTER_ON_CREATE, OnCreated);
    }

    void OnLoaded()
    {
        if (Seed is { } seed)
            Chance.Seed(seed);
        List<int> guns = SinglePlay.Guns();
        // A battle royale fills its squads by itself.
        bool royale = GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;
        for (int i = 0; i < Bots - UsualPlayers && !royale; i++)
            SinglePlay.AddBot("AITEST_X_" + i, "电脑" + (UsualPlayers + i), i % 2 + 1, SinglePlay.FirstBot + UsualPlayers + i, guns);
        BattleManager.Instance!.StartLogic();
    }

    void OnUnloaded()
    {
        heard.End();
        Over = true;
    }

    /// <summary>The character in the player's place becomes a bot, each time it is made.</summary>
    void OnCreated(int pvpId)
    {
        if (HasPerson || pvpId != SinglePlay.OwnPvpId || ObjManager.Instance.GetCharacterByPvpId(pvpId) is not { } player)
            return;
        player.charData.Is_AI = true;
        player.charData.AI_Level = OwnLevel ?? Level;
        player.ctrlType = GameEnum.CtrlType.AiCtrl;
    }
}
