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

    protected override void OnCreate()
    {
        Node.KeepOnLoad = true;
        GameSettings settings = GameSettings.Instance;
        settings.isServer = true;
        settings.init();
        GameLooper.InstallFrameHooks();
        GameManagers.AddTo(Node);
        Node.Add<BattleManager>();
    }

    protected override void OnStart() => StartRoutine(Run());

    IEnumerator Run()
    {
        yield return BattleBoot.LoadContent();
        GameSettings settings = GameSettings.Instance;
        BattleData data = BattleData.Instance;
        data.Init();
        if (settings.IsHostedServer)
            yield return DialService();
        else if (BattleChoice.WhyNot(settings.MatchModeId, settings.SceneId, settings.BotLevel) is { } why)
            Fail(why);
        data.ModeID = settings.MatchModeId;
        ExcelData.MatchItem? mode = ExcelData.Match.Find(data.ModeID);
        data.SceneID = settings.SceneId != 0 ? settings.SceneId : mode?.Map[0] ?? 0;
        if (!Failed && !ExcelData.Map.ContainsKey(data.SceneID))
        {
            DebugLog.LogError("找不到地图ID", data.SceneID, data.ModeID);
            Failed = true;
        }
        if (Failed)
        {
            yield return QuitFailed();
            yield break;
        }
        settings.MapName = ExcelData.Map[data.SceneID].Path;
        BattleManager battles = BattleManager.Instance!;
        if (settings.IsHostedServer)
        {
            battles.StartBattle(waitForRegister: true, SendRegister);
        }
        else
        {
            settings.IgnoreUIDWhiteListChecker = true;
            CreateAI(mode!);
            battles.StartBattle(waitForRegister: true, () => battles.registered = true);
        }
        while (!battles.LogicStarted && !Failed)
        {
            Failed = settings.IsHostedServer && Service.SecondsAlone > AloneBeforeBattle;
            yield return null;
        }
        if (Failed || SyncServerGameFrame.Instance is not { isStart: true })
        {
            Failed = true;
            yield return QuitFailed();
            yield break;
        }
        while (battles.BattlePhase is not (BattlePhase.Finished or BattlePhase.Exited))
            yield return null;
        if (settings.IsHostedServer)
            Report();
        while (battles.BattlePhase != BattlePhase.Exited)
            yield return null;
        // The last frame is still on its way to the players.
        yield return new Wait(0.5f);
        battles.StopBattle();
        if (settings.IsHostedServer)
            yield return TakeLeave();
        yield return WaitQuit(QuitSeconds, "战斗结束");
    }

    void CreateAI(ExcelData.MatchItem mode)
    {
        GameSettings settings = GameSettings.Instance;
        settings.UIDWhiteList.Clear();
        settings.BotCharacters = [.. ExcelHelper.instance.AllCharacterList];
        List<int> guns = SinglePlay.Guns();
        int teams = Math.Max(2, mode.MaxTeamCount);
        // The squads of a battle royale are filled when its people are known.
        int bots = (GameEnum.BattleModeType)mode.ModeType == GameEnum.BattleModeType.BattleRoyale ? 0 : Bots;
        for (int i = 0; i < bots; i++)
        {
            settings.UIDWhiteList.Add(BotId + i);
            // From the last camp on, so that the first one has room for the first person.
            SinglePlay.AddBot(BotId + i, string.Format(System.Globalization.CultureInfo.InvariantCulture, BotName, i), teams - i % teams, SyncServerGameFrame.GetPvpId(BotId + i), guns);
        }
    }

    void Fail(string why)
    {
        Log.Write(Level.Error, why);
        Failed = true;
    }

    /// <summary>Whoever started the server by hand needs no time to notice.</summary>
    static IEnumerator QuitFailed() => WaitQuit(GameSettings.Instance.IsHostedServer ? FailureSeconds : 0, "");

    static IEnumerator WaitQuit(float seconds, string why)
    {
        for (; seconds > 0; seconds--)
        {
            DebugLog.LogWarning(why, seconds, " 秒后关闭战斗服");
            yield return new Wait(1);
        }
        Engine.App.Quit();
    }
}
