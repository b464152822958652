using System.Collections.Concurrent;
using System.IO.Pipelines;
using System.Net.Sockets;
using LastCamp.Game.App;
using LastCamp.Game.Net;
using LastCamp.Game.Tests.GameData;
using LastCamp.Service.Battles;

namespace LastCamp.Service.Tests;

/// <summary>Battle servers that do all a camp can hear of them, but nobody fights. The test says when a battle ends, and how.</summary>
sealed class PlayedBattles : IBattleServers
{
    readonly BlockingCollection<PlayedBattle> started = [];

    public Action Start(IReadOnlyList<string> options, Action<string> ended)
    {
        started.Add(new PlayedBattle(options, ended));
        return static () => { };
    }

    /// <summary>The next battle that the camp has asked for.</summary>
    public PlayedBattle Next() => started.TryTake(out PlayedBattle? battle, TimeSpan.FromSeconds(30)) ? battle : throw new TimeoutException("No battle was started.");
}

sealed class PlayedBattle(IReadOnlyList<string> options, Action<string> ended)
{
    /// <summary>The build that all tests play.</summary>
    static readonly string Shipped = BattleVersion.With(new AssetBundleBuildInfo(
        File.ReadAllText(Path.Combine(Tables.Packaged, AssetBundleConst.platform, AssetBundleConst.AssetBundleBuildInfo))).configMD5);

    readonly ConcurrentQueue<CmdPacket> heard = [];
    readonly SemaphoreSlim more = new(0);

    TcpClient client = new();
    uint serial;

    public string Id { get; } = Of(options, "-battleid");

    public async Task Dial()
    {
        string[] host = Of(options, "-host").Split(':');
        client = new TcpClient { NoDelay = true };
        await client.ConnectAsync(host[0], int.Parse(host[1]));
        _ = Listen();
    }

    public async Task Register()
    {
        await Introduce(Shipped);
        await Heard<RegisterRsp>(BATTLE_CMD.Register);
    }

    public async Task Introduce(string version)
    {
        await Dial();
        await Send(BATTLE_CMD.Register, new Register { BattleId = Id, TcpListenAddr = $"127.0.0.1:{Of(options, "-uport")}", Version = version });
    }

    public Task<BattleInfo> Info() => Heard<BattleInfo>(BATTLE_CMD.Battleinfo);

    /// <summary>Reports the end; the first camp has won.</summary>
    public async Task Report(BattleInfo info)
    {
        var close = new BattleClose { ResultList = { new CampResult { CampId = 1, CampScore = 30 }, new CampResult { CampId = 2, CampScore = 12 } } };
        foreach (BattleUserInfo user in info.UserInfo.Values)
            close.SettlementMap[user.UID] = new Settlement { UID = user.UID, CampId = user.CampId, KillCount = 3, Result = user.CampId == 1 ? BATTLE_RESULT.Win : BATTLE_RESULT.Lose };
        await Send(BATTLE_CMD.Battleclost, close);
        await Heard<BattleCloseRsp>(BATTLE_CMD.Battleclost);
    }

    public void Cut() => client.Dispose();

    public void Crash() => ended("crashed");

    public Task Send(BATTLE_CMD cmd, IMessage body) =>
        client.GetStream().WriteAsync(NetPackage.Pack(new CmdPacket { Head = new PkgHead { Cmd = (uint)cmd, Serial = ++serial }, Body = body.ToByteString() })).AsTask();

    public async Task<T> Heard<T>(BATTLE_CMD cmd) where T : IMessage<T>, new()
    {
        while (await more.WaitAsync(TimeSpan.FromSeconds(30)))
        {
            if (heard.TryDequeue(out CmdPacket? packet) && packet.Head.Cmd == (uint)cmd)
                return new MessageParser<T>(static () => new T()).ParseFrom(packet.Body);
        }
        throw new TimeoutException($"No {cmd}.");
    }

    async Task Listen()
    {
        try
        {
            await NetPackage.ReadAll(PipeReader.Create(client.GetStream()), 1 << 22, body =>
            {
                heard.Enqueue(CmdPacket.Parser.ParseFrom(body));
                more.Release();
            });
        }
        catch (Exception e) when (e is IOException or ObjectDisposedException or InvalidOperationException)
        {
            // The camp or the test has closed it.
        }
    }

    static string Of(IReadOnlyList<string> options, string name) => options[options.ToList().IndexOf(name) + 1];
}
