using System.Buffers;
using System.Collections.Concurrent;
using Md;
using TcpSocket.Proto;

namespace LastCamp.Game.Server;

/// <summary>
/// The battle server's link to the service that started it and takes its results. Messages are read on the link's own thread and handled at the
/// start of a frame; what is sent leaves at its end. A broken link is dialled again, and what the service has not confirmed is told once more.
/// </summary>
public sealed class ServerMsgHandler : SingletonT<ServerMsgHandler>
{
    const double RedialSeconds = 2;

    readonly TcpLink link = new("battle service");
    readonly LogSink log = Peer.Current.Get<LogSink>();
    readonly Dictionary<Type, Action<IMessage>> messagehandlers = [];
    readonly Dictionary<int, MessageParser> _registeredTypes = [];
    readonly ConcurrentQueue<IMessage> _receivedMessages = [];
    readonly Queue<(BATTLE_CMD Cmd, IMessage Message)> SendingMessages = [];
    readonly List<(BATTLE_CMD Cmd, IMessage Message)> unconfirmed = [];

    string host = "";
    int port;
    uint serial;
    IMessage? introduction;
    double nextDial, lastLinked, askedAt;
    bool isWanted, isLinked, isHeard;
    volatile bool isAsking, answersHeartbeats, wasThere;

    public ServerMsgHandler()
    {
        link.onConnected = () =>
        {
            wasThere = true;
            log.Write(Level.Info, "Connected to the camp");
        };
        link.onDisconnected = why =>
        {
            // Each further try ends here, too.
            if (wasThere)
                log.Write(Level.Warning, $"The link to the camp has ended; this battle goes on and looks for it again. {why}".TrimEnd());
            wasThere = false;
        };
        link.onException = what => log.Write(Level.Warning, $"The link to the camp failed: {what}");
        link.onReceived = OnSocketReceived;
        RegisterTypes();
        GameLooper.AddLink(LinkKind.Service, OnUpdate, OnLateUpdate);
    }

    /// <summary>When a service that answers heartbeats is silent for so many seconds, the link is as good as broken. Not every service answers them.</summary>
    internal double LongestSilence { get; set; } = 15;

    /// <summary>It is there, and will confirm what it has heard as soon as it can.</summary>
    internal bool IsAwake => link.IsConnected && answersHeartbeats;

    public bool Connected => link.IsConnected;
    public bool Connecting => link.IsConnecting;

    /// <summary>How long nobody has been there to hear the results.</summary>
    public double SecondsAlone => isLinked ? 0 : Time.RealSeconds - lastLinked;

    /// <summary>Links to the service, and does so again whenever the link breaks.</summary>
    public void Connect(string address, int at)
    {
        (host, port, isWanted) = (address, at, true);
        lastLinked = Time.RealSeconds;
        Dial();
    }

    public void Disconnect()
    {
        isWanted = wasThere = false;
        link.CallCloseSocket();
    }

    public void Send(BATTLE_CMD cmd, IMessage message) => SendingMessages.Enqueue((cmd, message));

    /// <summary>Says who this is, now and first on every later link.</summary>
    public void Introduce(Register own) => Send(BATTLE_CMD.Register, introduction = own);

    /// <summary>Sends what the service must not miss, and again after a broken link until <see cref="Confirm"/>.</summary>
    public void Report(BATTLE_CMD cmd, IMessage message)
    {
        unconfirmed.Add((cmd, message));
        Send(cmd, message);
    }

    /// <summary>What has been reported and not confirmed yet.</summary>
    internal IEnumerable<IMessage> Unconfirmed => unconfirmed.Select(static report => report.Message);

    /// <summary>The service has everything.</summary>
    public void Confirm() => unconfirmed.Clear();

    public void Register<T>(Action<T> handler) where T : IMessage
    {
        if (!messagehandlers.TryAdd(typeof(T), message => handler((T)message)))
        {
            DebugLog.LogWarning("A second handler replaces the first for", typeof(T).FullName);
            messagehandlers[typeof(T)] = message => handler((T)message);
        }
    }

    public void Unregister<T>() where T : IMessage => messagehandlers.Remove(typeof(T));

    void RegisterTypes()
    {
        Pair<Register, RegisterRsp>(BATTLE_CMD.Register);
        Pair<Heartbeat, HeartbeatRsp>(BATTLE_CMD.Heartbeat);
        Pair<BattleClose, BattleCloseRsp>(BATTLE_CMD.Battleclost);
        Pair<Md.KickOutBattle, Md.KickOutBattleRsp>(BATTLE_CMD.KickOutBattle);
        Pair<SurvivalSettlement, SurvivalSettlementRsp>(BATTLE_CMD.SurvivalSettlement);
        Pair<SurvivalBattleClose, SurvivalBattleCloseRsp>(BATTLE_CMD.SurvivalBattleClose);
        Pair<Md.TaskSettlement, TaskSettlementRsp>(BATTLE_CMD.TaskSettlement);
        Pair<Md.CloseMidway, CloseMidwayRsp>(BATTLE_CMD.CloseMidway);
        Pair<GameLog, GameLogRsp>(BATTLE_CMD.GameLog);
        Know<BattleInfo>((int)BATTLE_CMD.Battleinfo);
        Know<Md.UserQuitBattlePush>((int)BATTLE_CMD.UserQuitBattlePush);
        Know<Md.MidwayJoinPush>((int)BATTLE_CMD.MidwayJoinPush);
    }

    // An answer has the number of its question, below zero.
    void Pair<TAsked, TAnswer>(BATTLE_CMD cmd) where TAsked : IMessage<TAsked>, new() where TAnswer : IMessage<TAnswer>, new()
    {
        Know<TAsked>((int)cmd);
        Know<TAnswer>(-(int)cmd);
    }

    void Know<T>(int key) where T : IMessage<T>, new() => _registeredTypes[key] = new MessageParser<T>(static () => new T()).WithDiscardUnknownFields(true);

    void OnSocketReceived(byte[] body)
    {
        isAsking = false;
        CmdPacket packet = CmdPacket.Parser.ParseFrom(body);
        PkgHead head = packet.Head ?? new PkgHead();
        int key = head.Serial != 0 && head.TransType == TRANS_TYPE.Response ? -(int)head.Cmd : (int)head.Cmd;
        if (!_registeredTypes.TryGetValue(key, out MessageParser? parser))
        {
            log.Write(Level.Error, $"Nobody handles the message {key}");
            return;
        }
        try
        {
            IMessage message = parser.ParseFrom(packet.Body);
            answersHeartbeats |= message is HeartbeatRsp;
            if (RefusalOf(message) is { } why)
                log.Write(Level.Error, $"The camp refuses what this battle says ({message.Descriptor.Name}): {why}");
            _receivedMessages.Enqueue(message);
        }
        catch (InvalidProtocolBufferException e)
        {
            log.Write(Level.Error, $"The message {key} can't be read: {e.Message}");
        }
    }

    static ERROR_CODE? RefusalOf(IMessage answer) =>
        answer.Descriptor.FindFieldByName("ErrorCode")?.Accessor.GetValue(answer) is ERROR_CODE code and not ERROR_CODE.Success ? code : null;

    void OnUpdate()
    {
        while (_receivedMessages.TryDequeue(out IMessage? message))
        {
            isHeard = true;
            if (!messagehandlers.TryGetValue(message.GetType(), out Action<IMessage>? handler))
                continue;
            try
            {
                handler(message);
            }
            catch (Exception e)
            {
                Log.Caught(e);
            }
            // With it the rules begin, and what follows is for them: somebody may join in this very moment.
            if (message is BattleInfo)
                break;
        }
        if (isLinked && !link.IsConnected)
        {
            // A service that has given this battle up hangs up without a word.
            if (isHeard || introduction is null)
                lastLinked = Time.RealSeconds;
            isLinked = isHeard = false;
        }
        if (isWanted && !link.IsConnected && !link.IsConnecting && Time.RealSeconds >= nextDial)
            Dial();
    }

    void OnLateUpdate()
    {
        if (!link.IsConnected)
            return;
        if (!isLinked)
        {
            (isLinked, isAsking) = (true, false);
            RepeatUnconfirmed();
        }
        while (SendingMessages.TryDequeue(out (BATTLE_CMD Cmd, IMessage Message) next))
            Write(next.Cmd, next.Message);
        if (answersHeartbeats && isAsking && Time.RealSeconds - askedAt > LongestSilence)
            link.CloseSocket();
    }

    // What still waits comes with the rest; whoever listens may hear it twice, but nothing is lost.
    void RepeatUnconfirmed()
    {
        if (introduction is null || SendingMessages.Any(waiting => waiting.Message == introduction))
            return;
        Write(BATTLE_CMD.Register, introduction);
        foreach ((BATTLE_CMD cmd, IMessage message) in unconfirmed)
            Write(cmd, message);
    }

    void Write(BATTLE_CMD cmd, IMessage message)
    {
        // Before the registration nobody answers.
        if (!isAsking && introduction is not null)
            (askedAt, isAsking) = (Time.RealSeconds, true);
        link.Send(NetPackage.Pack(new CmdPacket
        {
            Head = new PkgHead { Cmd = (uint)cmd, TransType = TRANS_TYPE.Request, Serial = ++serial },
            Body = message.ToByteString(),
        }));
    }

    void Dial()
    {
        nextDial = Time.RealSeconds + RedialSeconds;
        link.ConnectServer(host, port);
    }
}
