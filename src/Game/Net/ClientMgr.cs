using System.Collections;

namespace LastCamp.Game.Net;

/// <summary>A client's link to the battle server: hands each received message to whoever asked for its kind, and tries to mend a broken link.</summary>
[AutoRegistLua]
public class ClientMgr : ComponentSingleton<ClientMgr>
{
    /// <summary>For whom no place is kept.</summary>
    const int MostRetries = 3;

    const int RetryTimeout = 3000, FullTimeout = 20_000;

    /// <summary>Seconds from one attempt to the next; the first follows at once, and each waits a second longer.</summary>
    const int LongestPause = 5;

    readonly Dictionary<Type, Listeners> events = [];
    ClientTransporter? transporter;
    Routine? retry;
    int retryConnectTimes;

    /// <summary>The server has said goodbye, and nothing has been heard of it since.</summary>
    bool hasClosed;

    public bool IsConnected => transporter is { Connected: true };

    /// <summary>Binds what a battle server sends to the frame loop.</summary>
    public void RegisterDefault()
    {
        SyncClientGameFrame frames = SyncClientGameFrame.Instance!;
        Register<BattleCmdMsgList>(frames.OnRecievedBattleCmdList);
        Register<CreatePlayerMsg>(frames.OnRecievedCreatePlayerMsg);
        Register<BattleLoginInBack>(frames.OnRecievedBattleLoginInBack);
        Register<SyncPlayerInfo>(frames.OnSyncPlayerInfo);
        Register<BattleQueryRsp>(frames.OnReceivedBattleQueryRsp);
        Register<TargetSynPos>(frames.OnReceivedCameraTargetSynPos);
        Register<SelectCharMsg>(frames.OnSelectCharMsg);
        Register<SyncSnapshotInfo>(frames.OnSyncSnapshot);
        Register<SyncPlayerStateList>(static (from, list) => SyncPlayerStateShot.instance.OnReceivedSyncPlayerStateList(from, list));
        // Heard only while a round runs, but sent whenever one ends.
        Of<SyncRoundFinished>();
    }

    /// <summary>Adds a handler for a kind of message; all are called in the order in which they came.</summary>
    public void Register<T>(Action<NetworkConnection, T> callback) where T : IMessage<T>, new() => Of<T>().Heard += callback;

    public void Unregister<T>(Action<NetworkConnection, T> callback) where T : IMessage<T>, new() => Of<T>().Heard -= callback;

    /// <summary>Connects to the server that the settings name, unless that link stands.</summary>
    public void StartClient(int timeout)
    {
        GameSettings settings = GameSettings.Instance;
        if (transporter is { } old && (old.Address != settings.serverAddress || old.Port != settings.serverPort))
            StopClient();
        if (transporter is null)
        {
            transporter = new ClientTransporter(settings.serverAddress, settings.serverPort, BattleVersion.Own());
            foreach (Listeners listeners in events.Values)
                listeners.Bind(transporter);
            transporter.onConnected += OnConnected;
            transporter.onDisconnected += OnDisconnected;
        }
        if (transporter.Connected || transporter.Connecting)
            return;
        transporter.ConnectMillionsecondsTimeout = timeout;
        transporter.Start();
    }

    /// <summary>Ends the link, or the attempt to get one.</summary>
    public void StopClient()
    {
        StopRoutine(retry);
        if (transporter is not { } old)
            return;
        transporter = null;
        old.onConnected -= OnConnected;
        old.onDisconnected -= OnDisconnected;
        old.Stop();
    }

    public void SendToServer(IMessage message) => transporter?.Send(message);

    protected override void OnDispose() => StopClient();

    Listeners<T> Of<T>() where T : IMessage<T>, new()
    {
        if (events.TryGetValue(typeof(T), out Listeners? known))
            return (Listeners<T>)known;
        var listeners = new Listeners<T>();
        events[typeof(T)] = listeners;
        if (transporter is not null)
            listeners.Bind(transporter);
        return listeners;
    }

    void OnConnected()
    {
        DebugLog.Log("Linked to the battle");
        (retryConnectTimes, hasClosed) = (0, false);
        SyncClientGameFrame.Instance?.OnConnected();
        EventCenter.sendForLua(SystemEvent.BATTLE_NET_CONNECTED);
    }

    void OnDisconnected()
    {
        LinkEnd why = transporter!.LastEnd;
        DebugLog.Log("The link to the battle has ended:", why);
        SoundManager.StopAllBattle();
        PatchManager.Instance?.BreakOff();
        if (SyncClientGameFrame.Instance is not { isStart: true } battle)
            return;
        retryConnectTimes++;
        hasClosed |= why == LinkEnd.Closed;
        float kept = battle.isReady && !hasClosed ? BattleManager.Instance!.KeepsPlaceFor : 0;
        // Who was refused would only be refused again, and two programs of one player would throw each other out for ever.
        if ((kept > 0 || retryConnectTimes <= MostRetries) && why is not (LinkEnd.OtherVersion or LinkEnd.Elsewhere))
        {
            DebugLog.LogWarning("Connecting again to the battle, try", retryConnectTimes);
            float pause = Math.Min(retryConnectTimes - 1, LongestPause);
            // He comes in as soon as a place is free.
            retry = StartRoutine(Retry(kept > 0 ? Math.Min(pause, kept) : pause, why == LinkEnd.Full ? FullTimeout : RetryTimeout));
            // Who hears of it may give up.
            EventCenter.sendForLua(SystemEvent.BATTLE_NET_RECONNECTING, retryConnectTimes);
            return;
        }
        // Then nobody answers any more.
        if (why == LinkEnd.Silence)
            why = hasClosed ? LinkEnd.Closed : battle.isReady ? LinkEnd.GivenUp : why;
        DebugLog.LogWarning("The link to the battle is lost:", why);
        EventCenter.sendForLua(SystemEvent.BATTLE_NET_DISCONNECTED, (int)why);
    }

    IEnumerator Retry(float pause, int timeout)
    {
        yield return new WaitReal(pause);
        StartClient(timeout);
    }

    abstract class Listeners
    {
        internal abstract void Bind(ClientTransporter transporter);
    }

    sealed class Listeners<T> : Listeners where T : IMessage<T>, new()
    {
        internal Action<NetworkConnection, T>? Heard { get; set; }

        internal override void Bind(ClientTransporter transporter) => transporter.Register<T>((from, message) => Heard?.Invoke(from, message));
    }
}
