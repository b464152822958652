using LastCamp.Game;
using LastCamp.Game.Battle;
using LastCamp.Game.DevTools;

namespace LastCamp.Bench;

/// <summary>One battle of a server and its clients. The last client is the one who comes late, loses his link or starts his program anew.</summary>
sealed class NetTrial : IDisposable
{
    /// <summary>Milliseconds for which a battle that is over is still shown.</summary>
    const double Ending = 15_000;
    const double Never = double.MaxValue;

    /// <summary>Milliseconds from one stall of the last client's network to the next.</summary>
    const double StallsApart = 20_000;

    readonly CommandLine options;
    readonly LocalNet net;
    readonly Reactions reactions = new();
    readonly Deeds deeds = new();
    readonly Rests? rests;
    readonly NetPeer server;
    readonly List<NetPeer> all;
    readonly int[] rates;
    readonly int clients, stall;
    int seconds;
    double end = Never, leaves = Never, returns = Never, anew = Never;
    long sentBefore;
    bool isOver;

    internal NetTrial(CommandLine options)
    {
        this.options = options;
        net = new LocalNet(options.Number("seed", 1)) { Delay = options.Number("delay", 60) / 2.0, Jitter = options.Number("jitter", 10), Lost = options.Number("loss", 0) / 100.0 };
        rates = options.Has("fps") ? options.Numbers("fps", ',') : [60, 45, 144];
        (clients, seconds) = (options.Number("clients", 3), options.Number("seconds", 120));
        stall = options.Number("stall", 0);
        bool isLate = options.Has("late");
        server = new NetPeer(net, 15, options);
        rests = options.Has("hasty") ? new Rests(server) : null;
        server.Host(options, clients - (isLate ? 1 : 0), reactions);
        all = [server];
        for (int i = 1; i <= clients; i++)
            all.Add(Client(i, isLate && i == clients ? all[1] : null));
        all[1].Count(deeds);
        if (isLate)
            Last.Next = Never;
    }

    NetPeer Last => all[^1];

    public void Dispose()
    {
        foreach (NetPeer client in all.Skip(1))
            client.Dispose();
        server.Dispose();
    }

    internal void Play()
    {
        for (NetPeer next = server; next.Next < end; next = all.MinBy(static p => p.Next)!)
        {
            next.RunFrame();
            if (next != server)
                rests?.Look(next);
            Disturb();
            if (end == Never && server.Phase == BattlePhase.Battle)
            {
                Begin();
            }
            else if (end < Never && server.Phase > BattlePhase.Battle && !isOver)
            {
                isOver = true;
                seconds -= (int)((end - net.Now) / 1000);
                end = net.Now + Ending;
            }
        }
    }

    internal void Tell()
    {
        foreach (NetPeer client in all.Skip(1))
            Tell(client);
        Measure.Print("rows", all.Sum(static p => p.Notes.Rows), "");
        Measure.Print("differing-rows", all.Sum(static p => p.Notes.DifferingRows), "");
        Measure.Print("kilobytes-per-second-and-client", (net.SentBy(NetPeer.ServerPort) - sentBefore) / 1000.0 / seconds / clients, "KB/s");
        Measure.Print("server-core-seconds-per-second", server.Spent.TotalSeconds / seconds, "s");
        if (options.Has("late") || options.Has("away"))
        {
            Measure.Print("caught-up-after-ms", Last.CaughtUpIn, "ms");
            Measure.Print("caught-up-with-core-ms", Last.CaughtUpWith.TotalMilliseconds, "ms");
            Measure.Print("frames-kept-in-megabytes", server.KeptBytes / 1e6, "MB");
        }
        rests?.Tell();
        all[1].Replays?.Tell();
        Console.WriteLine($"battle-hash {server.Hash:x16}");
        foreach (NetPeer client in all.Skip(1))
        {
            ((int skills, int rounds), (int served, int fired)) = (client.DeedsOf(client), server.DeedsOf(client));
            Console.WriteLine($"  {client.Name}: {skills} skills and {rounds} rounds there, {served} and {fired} on the server");
        }
        foreach ((string limit, (float value, float most)) in server.Highest)
            Console.WriteLine($"  {limit}: {value:0.##} of {most}");
        server.Corrected.ForEach(Console.WriteLine);
        server.Refused.ForEach(Measure.Fail);
        reactions.Tell();
        deeds.Tell(inDetail: options.Has("deeds"), wantsAll: rests is null);
    }

    static void Tell(NetPeer client)
    {
        Console.WriteLine($"{client.Name}: {client.Notes.Rows} rows, {client.Notes.DifferingRows} differ");
        foreach (string difference in client.Notes.Differences)
            Console.WriteLine("  " + difference);
        client.Census?.Tell();
        if (!client.IsAsChosen)
            Measure.Fail($"{client.Name} fights as somebody else than he has chosen");
    }

    /// <summary>The first one is the whole game, unless it only looks at deaths again.</summary>
    NetPeer Client(int number, NetPeer? like)
    {
        bool isFirst = number == 1, replays = isFirst && options.Has("replays");
        var client = new NetPeer(net, rates[(number - 1) % rates.Length], options, windowed: rests is not null || isFirst && (!replays || options.Has("pictures")))
        {
            Replays = replays ? new Replays(options.Number("replays", 0) == 1) { Pictures = options.Text("pictures") } : null,
        };
        client.Join(number, server, reactions, like);
        return client;
    }

    void Begin()
    {
        end = net.Now + 1000 * seconds;
        (server.Spent, sentBefore) = (default, net.SentBy(NetPeer.ServerPort));
        if (options.Has("late"))
            Last.Next = net.Now + 1000 * options.Number("late", 0);
        if (options.Has("anew"))
            anew = Last.Next + 1000 * options.Number("anew", 0);
        if (options.Has("away"))
            leaves = net.Now + 1000 * seconds / 3;
    }

    void Disturb()
    {
        if (net.Now >= leaves)
            (Last.Unplugged, leaves, returns) = (true, Never, leaves + 1000 * options.Number("away", 0));
        if (net.Now >= returns)
        {
            returns = Never;
            Last.Return();
        }
        if (stall > 0)
            Last.Unplugged = net.Now % StallsApart < stall;
        if (net.Now >= anew && !isOver)
        {
            anew += 1000 * options.Number("anew", 0);
            Tell(Last);
            Last.Dispose();
            all[^1] = Client(clients, all[1]);
        }
    }
}
