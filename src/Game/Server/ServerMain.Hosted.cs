using System.Collections;
using System.Net;
using System.Net.Sockets;
using Md;

namespace LastCamp.Game.Server;

// The battle of a service: who plays comes from it, and it gets the results.
public sealed partial class ServerMain
{
    const float HeartbeatSeconds = 5, AfterBattle = 3, ConfirmationSeconds = 30;

    /// <summary>A service that is started anew gets the results, too, if it comes back in this time, and one that can't keep them yet.</summary>
    const float LongestWait = 600;

    /// <summary>Without a service there is nobody who could begin the battle.</summary>
    const float AloneBeforeBattle = 60;

    readonly EarshotReport earshot = new();

    bool isBattleCloseResponed;
    int heartbeat;
    double restTime = HeartbeatSeconds;

    static ServerMsgHandler Service => ServerMsgHandler.Instance;

    /// <summary>Takes over what the service wrote behind the program's name.</summary>
    public static void Obey(BattleOrder order)
    {
        Settings.IsHostedServer = true;
        (Settings.serviceAddress, Settings.servicePort) = (order.ServiceAddress, order.ServicePort);
        (Settings.serverPort, Settings.MatchModeId, Settings.SceneId) = (order.Port, order.ModeId, order.SceneId);
        BattleData.Instance.BattleID = order.BattleId;
        if (order.ServiceAddress.Length == 0)
            DebugLog.LogError("The camp's address is missing");
        if (order.BattleId.Length == 0)
            DebugLog.LogError("The battle's id is missing");
        if (order.SceneId < 1)
            DebugLog.LogError("The map's number is missing");
    }

    protected override void Tick()
    {
        if (!Settings.IsHostedServer)
            return;
        if (BattleManager.Instance is { LogicStarted: true } && Service.Connected)
            earshot.Update();
        restTime -= Time.UnscaledDelta;
        if (restTime > 0 || !Service.Connected)
            return;
        Service.Send(BATTLE_CMD.Heartbeat, new Heartbeat { Counter = ++heartbeat });
        earshot.Repeat();
        restTime = HeartbeatSeconds;
    }

    /// <summary>Waits for the link to the service, which may just be starting anew; gives up when nobody answers.</summary>
    IEnumerator DialService()
    {
        Service.Connect(Settings.serviceAddress, Settings.servicePort);
        while (!Service.Connected && Service.SecondsAlone <= AloneBeforeBattle)
            yield return null;
        if (!Service.Connected)
        {
            DebugLog.LogError("The camp doesn't answer: this battle closes in 5 s");
            Failed = true;
            yield break;
        }
        Service.Register<RegisterRsp>(OnRegisterSucceed);
        Service.Register<BattleInfo>(OnReceivedBattleInfo);
        Service.Register<BattleCloseRsp>(OnReceivedBattleCloseRsp);
        Service.Register<CloseMidwayRsp>(static _ => { });
        if (Settings.serverPort == 0)
            Settings.serverPort = FreePort();
        DebugLog.Log("The battle listens on port", Settings.serverPort);
    }

    static void SendRegister() => Service.Introduce(new Register
    {
        BattleId = BattleData.Instance.BattleID,
        TcpListenAddr = $"{Settings.serverAddress}:{Settings.serverPort}",
        Version = BattleVersion.Name,
    });

    void OnRegisterSucceed(RegisterRsp told)
    {
        BattleData data = BattleData.Instance;
        if (told.SceneId != data.SceneID)
            DebugLog.LogError("The service wants another map than the loaded one:", told.SceneId, data.SceneID);
        data.ModeID = Settings.MatchModeId = told.ModeId;
        BattleManager.Instance!.registered = true;
        // Later links bring the same answer.
        Service.Unregister<RegisterRsp>();
    }

    /// <summary>The participants; their battle ids follow from their order. It comes again after a broken link.</summary>
    void OnReceivedBattleInfo(BattleInfo info)
    {
        BattleData data = BattleData.Instance;
        if (data.BattleStatus == BATTLE_STATUS.Start)
            return;
        data.BattleStatus = BATTLE_STATUS.Start;
        List<string> invited = Settings.UIDWhiteList;
        foreach (Md.BattleUserInfo user in info.UserInfo.Values)
        {
            if (!invited.Contains(user.UID))
                invited.Add(user.UID);
            PlayerBattleInfo player = data.AddPlayer(user);
            player.PvpId = player.CameraTargetPvpId = SyncServerGameFrame.GetPvpId(user.UID);
            player.Bring(user);
        }
        IEnumerable<string> people = info.UserInfo.Values.Where(static user => !user.IsAi).Select(static user => user.NickName);
        DebugLog.Log($"The camp sends {string.Join(", ", people)}; bots: {info.UserInfo.Values.Count(static user => user.IsAi)}");
    }

    void OnReceivedBattleCloseRsp(BattleCloseRsp _)
    {
        isBattleCloseResponed = true;
        Service.Confirm();
    }

    /// <summary>Reports the end, once, as soon as the battle is decided.</summary>
    void Report()
    {
        if (Settings.modeType == GameEnum.BattleModeType.BattleRoyale)
            SendBattleRoyaleResult();
        else
            SendBattleClose(isFinish: true);
    }

    /// <summary>Lets the service confirm all that it has to know, and says goodbye.</summary>
    IEnumerator TakeLeave()
    {
        yield return new Wait(AfterBattle);
        float waited = 0, linked = 0;
        while (!isBattleCloseResponed && waited < LongestWait && linked < ConfirmationSeconds)
        {
            yield return new Wait(0.5f);
            waited += 0.5f;
            linked = Service.Connected && !Service.IsAwake ? linked + 0.5f : 0;
        }
        Service.Send(BATTLE_CMD.SurvivalBattleClose, new SurvivalBattleClose());
        yield return new Wait(1);
        Service.Disconnect();
    }

    static ushort FreePort()
    {
        using var any = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        any.Bind(new IPEndPoint(IPAddress.Any, 0));
        return (ushort)((IPEndPoint)any.LocalEndPoint!).Port;
    }
}
