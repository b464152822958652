using System.Collections;

namespace LastCamp.Game.Server;

/// <summary>
/// Drives a headless program from its start to its end: it hosts one battle. That is the one of the service that started it, or else the one that
/// the settings describe, for people who know its address.
/// </summary>
public sealed partial class ServerMain : ComponentSingleton<ServerMain>
{
    const float QuitSeconds = 30, FailureSeconds = 5;

    /// <summary>Battle ids follow from the list of players, so bots are listed before people come.</summary>
    const string BotId = "AITEST", BotName = "电脑{0}号";

    /// <summary>Bots that take part.</summary>
    public int Bots { get; set; } = 9;

    /// <summary>There was no battle.</summary>
    public bool Failed { get; private set; }

    static GameSettings Settings => GameSettings.Instance;

    protected override void OnCreate()
    {
        Node.KeepOnLoad = true;
        Settings.isServer = true;
        Settings.init();
        GameLooper.InstallFrameHooks();
        GameManagers.AddTo(Node);
        Node.Add<BattleManager>();
    }

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return BattleBoot.LoadContent();
        BattleData.Instance.Init();
        if (Settings.IsHostedServer)
            yield return DialService();
        else if (BattleChoice.WhyNot(Settings.MatchModeId, Settings.SceneId, Settings.BotLevel) is { } why)
            Fail(why);
        if (!Failed)
            ChooseMap();
        if (!Failed)
            yield return Host();
        // Whoever started the server by hand needs no time to notice that there is no battle.
        yield return Failed ? WaitQuit(Settings.IsHostedServer ? FailureSeconds : 0, "") : WaitQuit(QuitSeconds, "The battle is over.");
    }

    void ChooseMap()
    {
        BattleData data = BattleData.Instance;
        data.ModeID = Settings.MatchModeId;
        data.SceneID = Settings.SceneId != 0 ? Settings.SceneId : ExcelData.Match.Find(data.ModeID)?.Map[0] ?? 0;
        if (ExcelData.Map.Find(data.SceneID) is { } map)
        {
            Settings.MapName = map.Path;
            return;
        }
        DebugLog.LogError($"There is no map {data.SceneID} for the mode {data.ModeID}");
        Failed = true;
    }

    /// <summary>The battle from its loading to the last farewell.</summary>
    IEnumerator Host()
    {
        BattleManager battles = BattleManager.Instance!;
        Open(battles);
        while (!battles.LogicStarted && !Failed)
        {
            Failed = Settings.IsHostedServer && Service.SecondsAlone > AloneBeforeBattle;
            yield return null;
        }
        Failed |= SyncServerGameFrame.Instance is not { isStart: true };
        if (Failed)
            yield break;
        while (battles.BattlePhase is not (BattlePhase.Finished or BattlePhase.Exited))
            yield return null;
        if (Settings.IsHostedServer)
            Report();
        else
            SyncServerGameFrame.Instance!.Refusals.Sum().ToList().ForEach(static line => Log.Write(Level.Warning, line));
        while (battles.BattlePhase != BattlePhase.Exited)
            yield return null;
        // The last frame is still on its way to the players.
        yield return new Wait(0.5f);
        battles.StopBattle();
        if (Settings.IsHostedServer)
            yield return TakeLeave();
    }

    void Open(BattleManager battles)
    {
        if (Settings.IsHostedServer)
        {
            battles.StartBattle(waitForRegister: true, SendRegister);
            return;
        }
        Settings.IgnoreUIDWhiteListChecker = true;
        CreateAI(ExcelData.Match[BattleData.Instance.ModeID]);
        battles.StartBattle(waitForRegister: true, () => battles.registered = true);
    }

    void CreateAI(ExcelData.MatchItem mode)
    {
        Settings.UIDWhiteList.Clear();
        Settings.BotCharacters = [.. ExcelHelper.instance.AllCharacterList];
        List<int> guns = SinglePlay.Guns();
        int teams = Math.Max(2, mode.MaxTeamCount);
        // The squads of a battle royale are filled when its people are known.
        int bots = (GameEnum.BattleModeType)mode.ModeType == GameEnum.BattleModeType.BattleRoyale ? 0 : Bots;
        for (int i = 0; i < bots; i++)
        {
            Settings.UIDWhiteList.Add(BotId + i);
            // From the last camp on, so that the first one has room for the first person.
            SinglePlay.AddBot(BotId + i, string.Format(System.Globalization.CultureInfo.InvariantCulture, BotName, i), teams - i % teams, SyncServerGameFrame.GetPvpId(BotId + i), guns);
        }
    }

    void Fail(string why)
    {
        Log.Write(Level.Error, why);
        Failed = true;
    }

    static IEnumerator WaitQuit(float seconds, string why)
    {
        if (seconds > 0)
            DebugLog.Log($"{why} The battle server closes in {seconds} s".TrimStart());
        yield return new Wait(seconds);
        Engine.App.Quit();
    }
}
