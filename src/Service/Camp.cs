using System.Buffers;
using System.IO.Pipelines;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using LastCamp.Game.App;
using LastCamp.Service.Battles;
using LastCamp.Service.Gathering;
using LastCamp.Service.Links;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Connections;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.FileProviders;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;
using BattleVersion = LastCamp.Game.Net.BattleVersion;
using NetPackage = LastCamp.Game.Net.NetPackage;
using SafeLink = LastCamp.Game.Net.SafeLink;

namespace LastCamp.Service;

/// <summary>A running camp: its doors for players, content and battle servers, and the lobby behind them.</summary>
sealed class Camp : IAsyncDisposable
{
    /// <summary>Beside the players there is always room for as many strangers, some of whom only fetch content.</summary>
    const int MostStrangers = 200, MostFromOne = 64, MostBattleServers = 200;

    const int LargestFromPlayer = 16 * 1024, LargestFromBattle = 4 * 1024 * 1024, HandshakeRecord = 22;
    const double RequestsASecond = 20, RequestsAtOnce = 60;

    static readonly TimeSpan FirstWords = TimeSpan.FromSeconds(10);

    readonly Journal journal;
    readonly WebApplication doors;
    readonly Crowd players, battleServers = new(MostBattleServers, MostBattleServers);

    Camp(ServiceOptions options, IBattleServers servers, Journal journal, string content)
    {
        this.journal = journal;
        players = new Crowd(options.MostPlayers + MostStrangers, MostFromOne);
        string tables = File.ReadAllText(Path.Combine(content, "Packaged", "ServerOnly", "config.txt")), web = Path.Combine(content, "Web");
        string played = BuildIn(Path.Combine(content, "Packaged"));
        bool isPublished = played.Length > 0 && played == BuildIn(web);
        X509Certificate2 certificate = NewCertificate();
        Lobby = new Lobby(options, tables, BattleVersion.With(new AssetBundleBuildInfo(played).configMD5), servers, journal)
        {
            OffersContent = isPublished,
            Mark = SafeLink.Mark(certificate),
        };
        if (Directory.Exists(web) && !isPublished)
            journal.Write("What was published is not what this camp plays, so players with another version can't get it here.");

        // Else it would watch the folder from which it was started, with all that lies in it.
        WebApplicationBuilder builder = WebApplication.CreateSlimBuilder(new WebApplicationOptions { Args = ["--hostBuilder:reloadConfigOnChange=false"] });
        builder.Logging.ClearProviders();
        builder.Services.AddSingleton<IHostLifetime, OwnersLifetime>();
        builder.WebHost.ConfigureKestrel(kestrel =>
        {
            kestrel.ListenAnyIP(options.Port, listen =>
            {
                // Content goes past the encryption, which is for players.
                ConnectionDelegate content = null!;
                listen.Use(next => connection => Sort(connection, next, content));
                listen.UseHttps(certificate, https => https.HandshakeTimeout = FirstWords);
                listen.Use(next =>
                {
                    content = next;
                    return TakePlayer;
                });
            });
            kestrel.Listen(options.Host.Length > 0 ? IPAddress.IPv6Any : IPAddress.Loopback, options.BattleDoor, listen => listen.Run(TakeBattleServer));
        });
        doors = builder.Build();
        if (Directory.Exists(web))
            doors.UseStaticFiles(new StaticFileOptions { FileProvider = new PhysicalFileProvider(Path.GetFullPath(web)), RequestPath = "/web", ServeUnknownFileTypes = true });
    }

    public Lobby Lobby { get; }

    /// <summary>Opens a camp. "content" is the folder of what the game is made of.</summary>
    /// <exception cref="IOException">A port is taken, or there is no content.</exception>
    public static async Task<Camp> Open(ServiceOptions options, IBattleServers servers, Journal journal, string content)
    {
        Camp? camp = null;
        try
        {
            camp = new Camp(options, servers, journal, content);
            await camp.doors.StartAsync();
            return camp;
        }
        catch (Exception e)
        {
            if (camp is not null)
                await camp.DisposeAsync();
            if (e.GetBaseException() is SocketException { SocketErrorCode: SocketError.AddressAlreadyInUse })
                throw new IOException($"{e.Message.TrimEnd('.')}. Perhaps a camp is open already, or one whose terminal was closed waits for its battles; --port takes others.", e);
            throw;
        }
    }

    public async ValueTask DisposeAsync()
    {
        await doors.DisposeAsync();
        Lobby.Dispose();
    }

    static string BuildIn(string folder)
    {
        string info = Path.Combine(folder, AssetBundleConst.platform, AssetBundleConst.AssetBundleBuildInfo);
        return File.Exists(info) ? File.ReadAllText(info) : "";
    }

    // Nobody remembers it: a player's proof names it, and counts only here and now. So it is made anew each time, and there is no file to steal.
    static X509Certificate2 NewCertificate()
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        DateTimeOffset now = DateTimeOffset.UtcNow;
        using X509Certificate2 own = new CertificateRequest("CN=Last Camp", key, HashAlgorithmName.SHA256).CreateSelfSigned(now.AddDays(-1), now.AddYears(10));
        // Windows can't use it as it comes.
        return X509CertificateLoader.LoadPkcs12(own.Export(X509ContentType.Pfx), password: null);
    }

    static Visitor Announce(ConnectionContext connection)
    {
        var visitor = new Visitor(Link.AddressOf(connection), () => connection.Abort(new ConnectionAbortedException("no more room")));
        connection.Features.Set(visitor);
        return visitor;
    }

    // Players and content come through one port: the first four bytes tell them apart.
    async Task Sort(ConnectionContext connection, ConnectionDelegate toPlayers, ConnectionDelegate toContent)
    {
        Visitor visitor = Announce(connection);
        players.Enter(visitor);
        try
        {
            using var patience = new CancellationTokenSource(FirstWords);
            ReadResult first = await connection.Transport.Input.ReadAtLeastAsync(NetPackage.TAG.Length, patience.Token);
            byte[] start = first.Buffer.Slice(0, Math.Min(first.Buffer.Length, NetPackage.TAG.Length)).ToArray();
            connection.Transport.Input.AdvanceTo(first.Buffer.Start);
            visitor.HasSpoken = true;
            if (NetPackage.TAG.SequenceEqual(start))
                await TellOlderProgram(connection);
            else
                await (start is [HandshakeRecord, ..] ? toPlayers(connection) : toContent(connection));
        }
        catch (Exception e) when (e is IOException or OperationCanceledException)
        {
            // Gone, or silent for too long.
        }
        finally
        {
            players.Leave(visitor);
        }
    }

    // It speaks before anything is encrypted, and understands only this.
    static async Task TellOlderProgram(ConnectionContext connection) =>
        await connection.Transport.Output.WriteAsync(Packets.Push(GAME_CMD.GateCmdLoginOutPush, new LoginOutPush { Cause = (int)Farewell.OtherVersion }));

    async Task TakePlayer(ConnectionContext connection)
    {
        var link = new Link(connection, () => Lobby.Kept, new Rate(RequestsASecond, RequestsAtOnce));
        connection.Features.Get<Visitor>()!.Link = link;
        Lobby.Arrive(link);
        string wrong = await link.Run(LargestFromPlayer, packet => Lobby.Take(link, packet));
        Lobby.Leave(link);
        if (wrong.Length > 0)
            Lobby.Blame(link, wrong);
    }

    async Task TakeBattleServer(ConnectionContext connection)
    {
        Visitor visitor = Announce(connection);
        battleServers.Enter(visitor);
        Link link = visitor.Link = new Link(connection, () => Lobby.Kept);
        Lobby.ArriveFromBattle(link);
        string wrong = await link.Run(LargestFromBattle, packet =>
        {
            visitor.HasSpoken = true;
            Lobby.TakeReport(link, packet);
        });
        Lobby.LeaveFromBattle(link);
        battleServers.Leave(visitor);
        if (wrong.Length > 0)
            journal.Write($"a battle server was dropped: {wrong}");
    }

    /// <summary>When the camp closes is the owner's affair, not that of its doors.</summary>
    sealed class OwnersLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
