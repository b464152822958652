using System.Net.Sockets;

namespace LastCamp.Game.Net;

/// <summary>The battle server's links to its clients: hands what they send to the frame loop.</summary>
public class ServerMgr : ComponentSingleton<ServerMgr>
{
    ServerTransporter? transporter;

    public IReadOnlyCollection<NetworkConnection> Connections => transporter?.Connections ?? [];

    /// <summary>Opens the port that the settings name, unless it is open; false when somebody else has it.</summary>
    public bool StartServer()
    {
        ushort port = GameSettings.Instance.serverPort;
        if (transporter?.Port == port)
            return true;
        StopServer();
        var fresh = new ServerTransporter(port, BattleVersion.Own());
        try
        {
            fresh.Start();
        }
        catch (SocketException e)
        {
            DebugLog.LogError("The battle's port can't be opened:", port, e.Message);
            return false;
        }
        transporter = fresh;
        Register();
        fresh.onClientConnect += OnClientConnected;
        fresh.onClientDisconnect += OnClientDisonnected;
        return true;
    }

    /// <summary>Binds what clients send to the frame loop; before the port is open there is nothing to bind.</summary>
    public void Register()
    {
        if (transporter is not { } link || SyncServerGameFrame.Instance is not { } frames)
            return;
        link.Register<CharBattleCmdList>(frames.OnRecievedBattleCmd);
        link.Register<BattleNeedMsgList>(frames.OnRecievedBattleNeedMsgList);
        link.Register<BattleLoginIn>(frames.OnRecievedBattleLoginIn);
        link.Register<BattlePlayerClickReborn>(frames.onRecievedBattlePlayerClickReborn);
        link.Register<SyncUserEquip>(frames.OnReceivedUserEquipRsp);
        link.Register<KillAchievementInfo>(frames.OnReceiveKillAchievementInfo);
        link.Register<GMCommandInfo>(frames.OnReciveGMCommand);
        link.Register<CameraTargetChange>(frames.OnCameraTargetChange);
        link.Register<SynDelayFps>(frames.OnDelay_Fps);
        link.Register<SelectCharMsg>(frames.OnSelectCharMsg);
        link.Register<BattleLoadingCompleted>(frames.OnPlayerLoadingCompleted);
        link.Register<ReviveInfo>(frames.OnReceiveReviveInfo);
        link.Register<SelectRevenge>(frames.OnPlayerSelectRevenge);
        link.Register<HelpRevive>(frames.OnTeammateHelpRevive);
    }

    public void StopServer()
    {
        ServerTransporter? old = transporter;
        transporter = null;
        old?.onClientConnect -= OnClientConnected;
        old?.onClientDisconnect -= OnClientDisonnected;
        old?.Stop();
    }

    public void Disconnect(int connectionId, LinkEnd why = LinkEnd.Closed) => transporter?.Disconnect(connectionId, why);

    /// <summary>Sends a message to all clients, or to those who are chosen.</summary>
    public virtual void Broadcast(IMessage message, Func<NetworkConnection, bool>? to = null) => transporter?.Broadcast(message, to);

    /// <param name="more">Fields of the message that are written already.</param>
    public void SendToClient(NetworkConnection connection, IMessage message, ReadOnlySpan<byte> more = default) => transporter?.SendToClient(connection, message, more);

    public void FlushImmediately(int connectionId) => transporter?.FlushImmediately(connectionId);

    protected override void OnDispose() => StopServer();

    static void OnClientConnected(NetworkConnection connection)
    {
        DebugLog.Log("Somebody connects:", connection.address, connection.port);
        SyncServerGameFrame.Instance?.OnClientConnected(connection);
    }

    static void OnClientDisonnected(NetworkConnection connection) => SyncServerGameFrame.Instance?.OnClientDisconnected(connection);
}
