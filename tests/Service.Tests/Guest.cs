using System.Collections.Concurrent;
using System.IO.Pipelines;
using System.Net;
using System.Net.Security;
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

    readonly SemaphoreSlim writing = new(1);

    SslStream? stream;
    uint serial;

    public string Name { get; } = name;
    public string Uid { get; private set; } = "";
    public byte[] VoiceSecret { get; private set; } = [];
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
            Token = Prove(hello.Head.Options["nonce"]),
            Version = version ?? HelloRsp.Parser.ParseFrom(hello.Body).Version,
        });
        LoginRsp login = Read<LoginRsp>(answer);
        Uid = login.UID;
        VoiceSecret = Convert.FromHexString(answer.Head.Options.GetValueOrDefault("voice", ""));
        _ = Beat(stream!);
        return login.ErrorCode;
    }

    public async Task Connect(int port)
    {
        var client = new TcpClient { NoDelay = true };
        await client.ConnectAsync(IPAddress.Loopback, port);
        stream = await SafeLink.Begin(client.GetStream(), CancellationToken.None);
        _ = Listen(stream);
    }

    /// <summary>Signs what a camp has thought of, for the one that this guest sees.</summary>
    public string Prove(string nonce) =>
        Convert.ToBase64String(device.SignData(Encoding.ASCII.GetBytes(nonce + SafeLink.Mark(stream!.RemoteCertificate!)), HashAlgorithmName.SHA256));

    public void Cut() => stream?.Dispose();

    public void Dispose()
    {
        Cut();
        writing.Dispose();
    }

    public async Task Write(byte[] bytes)
    {
        await writing.WaitAsync();
        try
        {
            await stream!.WriteAsync(bytes);
        }
        finally
        {
            writing.Release();
        }
    }

    public async Task<T> Ask<T>(GAME_CMD cmd, IMessage? body = null) where T : IMessage<T>, new() => Read<T>(await Ask(cmd, body));

    /// <summary>The code that an answer brings in its first field.</summary>
    public async Task<ERROR_CODE> Try(GAME_CMD cmd, IMessage? body = null) => (await Ask<QuitTeamRsp>(cmd, body)).ErrorCode;

    /// <summary>The next news of a kind, also when it came before anybody waited for it.</summary>
    public async Task<T> Heard<T>(GAME_CMD cmd) where T : IMessage<T>, new() =>
        Read<T>(await Queue((uint)cmd).Reader.ReadAsync().AsTask().WaitAsync(Patience));

    public async Task<CmdPacket> Ask(GAME_CMD cmd, IMessage? body = null)
    {
        uint mine = Interlocked.Increment(ref serial);
        var waiting = asked[mine] = new TaskCompletionSource<CmdPacket>(TaskCreationOptions.RunContinuationsAsynchronously);
        await Write(NetPackage.Pack(new CmdPacket { Head = new PkgHead { Cmd = (uint)cmd, Serial = mine }, Body = body?.ToByteString() ?? ByteString.Empty }));
        return await waiting.Task.WaitAsync(Patience);
    }

    // A link on which nobody speaks is closed.
    async Task Beat(SslStream current)
    {
        using var time = new PeriodicTimer(TimeSpan.FromSeconds(5));
        while (await time.WaitForNextTickAsync() && current == stream && current.CanWrite)
            await Ask(GAME_CMD.GateCmdHeartbeat, new Md.Heartbeat());
    }

    async Task Listen(SslStream current)
    {
        try
        {
            await NetPackage.ReadAll(PipeReader.Create(current), 1 << 20, body => Take(CmdPacket.Parser.ParseFrom(body)));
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
