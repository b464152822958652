using System.Collections.Concurrent;
using System.IO.Pipelines;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;
using System.Threading.Channels;
using Google.Protobuf;
using LastCamp.Game.Net;
using Md;
using TcpSocket.Proto;

namespace LastCamp.Service.Tests;

/// <summary>Somebody who plays in a camp, without a game: asks, hears answers, and keeps all news until somebody looks.</summary>
sealed class Guest(string name, ECDsa? device = null) : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    readonly ConcurrentDictionary<uint, TaskCompletionSource<CmdPacket>> asked = [];
    readonly ConcurrentDictionary<uint, Channel<CmdPacket>> news = [];
    readonly TaskCompletionSource gone = new(TaskCreationOptions.RunContinuationsAsynchronously);
    readonly ECDsa device = device ?? ECDsa.Create(ECCurve.NamedCurves.nistP256);

    TcpClient client = new();
    uint serial;

    public string Name { get; } = name;
    public string Uid { get; private set; } = "";
    public ulong VoiceKey { get; private set; }
    public ECDsa Device => device;

    /// <summary>Done when the camp has closed the link.</summary>
    public Task Gone => gone.Task.WaitAsync(Patience);

    /// <summary>Connects and logs in; a refusal is the answer's code.</summary>
    public async Task<ERROR_CODE> Enter(int port, string? version = null)
    {
        await Connect(port);
        CmdPacket hello = await Ask(GAME_CMD.GateCmdHello, new Hello());
        CmdPacket answer = await Ask(GAME_CMD.GateCmdLogin, new Login
        {
            OpenID = Name,
            LoginType = LOGIN_TYPE.Guest,
            DeviceId = Convert.ToBase64String(device.ExportSubjectPublicKeyInfo()),
            Token = Convert.ToBase64String(device.SignData(Encoding.ASCII.GetBytes(hello.Head.Options["nonce"]), HashAlgorithmName.SHA256)),
            Version = version ?? HelloRsp.Parser.ParseFrom(hello.Body).Version,
        });
        LoginRsp login = Read<LoginRsp>(answer);
        Uid = login.UID;
        VoiceKey = answer.Head.Options.TryGetValue("voice", out string? key) ? Convert.ToUInt64(key, 16) : 0;
        _ = Beat(client);
        return login.ErrorCode;
    }

    public async Task Connect(int port)
    {
        client = new TcpClient { NoDelay = true };
        await client.ConnectAsync(IPAddress.Loopback, port);
        _ = Listen(client);
    }

    public void Cut() => client.Dispose();

    public void Dispose() => client.Dispose();

    public Task Write(byte[] bytes) => client.GetStream().WriteAsync(bytes).AsTask();

    public async Task<T> Ask<T>(GAME_CMD cmd, IMessage? body = null) where T : IMessage<T>, new() => Read<T>(await Ask(cmd, body));

    /// <summary>The code that an answer brings in its first field.</summary>
    public async Task<ERROR_CODE> Try(GAME_CMD cmd, IMessage? body = null) => (await Ask<QuitTeamRsp>(cmd, body)).ErrorCode;

    /// <summary>The next news of a kind, also when it came before anybody waited for it.</summary>
    public async Task<T> Heard<T>(GAME_CMD cmd) where T : IMessage<T>, new() =>
        Read<T>(await Queue((uint)cmd).Reader.ReadAsync().AsTask().WaitAsync(Patience));

    async Task<CmdPacket> Ask(GAME_CMD cmd, IMessage? body)
    {
        uint mine = Interlocked.Increment(ref serial);
        var waiting = asked[mine] = new TaskCompletionSource<CmdPacket>(TaskCreationOptions.RunContinuationsAsynchronously);
        await Write(NetPackage.Pack(new CmdPacket { Head = new PkgHead { Cmd = (uint)cmd, Serial = mine }, Body = body?.ToByteString() ?? ByteString.Empty }));
        return await waiting.Task.WaitAsync(Patience);
    }

    // A link on which nobody speaks is closed.
    async Task Beat(TcpClient current)
    {
        using var time = new PeriodicTimer(TimeSpan.FromSeconds(5));
        while (await time.WaitForNextTickAsync() && current == client && current.Connected)
            await Ask(GAME_CMD.GateCmdHeartbeat, new Md.Heartbeat());
    }

    async Task Listen(TcpClient current)
    {
        try
        {
            await NetPackage.ReadAll(PipeReader.Create(current.GetStream()), 1 << 20, body => Take(CmdPacket.Parser.ParseFrom(body)));
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException or InvalidOperationException)
        {
            // Closed from one side or the other.
        }
        gone.TrySetResult();
    }

    void Take(CmdPacket packet)
    {
        if (packet.Head.TransType == TRANS_TYPE.Response && asked.TryRemove(packet.Head.Serial, out var waiting))
            waiting.SetResult(packet);
        else
            Queue(packet.Head.Cmd).Writer.TryWrite(packet);
    }

    Channel<CmdPacket> Queue(uint cmd) => news.GetOrAdd(cmd, static _ => Channel.CreateUnbounded<CmdPacket>());

    static T Read<T>(CmdPacket packet) where T : IMessage<T>, new() => new MessageParser<T>(static () => new T()).ParseFrom(packet.Body);
}
