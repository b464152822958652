using LastCamp.Game;
using LastCamp.Game.Battle;
using LastCamp.Game.DevTools;

namespace LastCamp.Bench;

/// <summary>A battle server and its clients in one process, over a network as bad as wished. All must agree about every logic frame.</summary>
sealed class NetBench : IBench
{
    /// <summary>Milliseconds.</summary>
    const double Ending = 15_000;

    public string Name => "net";
    public string About => "[--mode 10004] [--clients 3] [--bots 7] [--level 0] [--seconds 120] [--delay 60] [--jitter 10] [--loss 0] [--fps 60,45,144] [--late SECONDS] [--anew SECONDS] [--snapshot] [--away SECONDS] [--replays 0|1] [--pictures FOLDER] [--seed 1] [--turning] [--deeds] [--census FIRST-FRAME] [--log]: peers of one battle, compared frame by frame; the first client is the whole game";

    public void Run(CommandLine options)
    {
        var net = new LocalNet(options.Number("seed", 1)) { Delay = options.Number("delay", 60) / 2.0, Jitter = options.Number("jitter", 10), Lost = options.Number("loss", 0) / 100.0 };
        int[] rates = options.Has("fps") ? options.Numbers("fps", ',') : [60, 45, 144];
        int clients = options.Number("clients", 3), seconds = options.Number("seconds", 120);
        var reactions = new Reactions();
        var deeds = new Deeds();
        using var server = new NetPeer(net, 15, options);
        server.Host(options, clients - (options.Has("late") ? 1 : 0), reactions);
        // It knows its battle before anybody can ask.
        while (server.Phase == BattlePhase.None)
            Run(server);
        List<NetPeer> all = [server];
        for (int i = 1; i <= clients; i++)
        {
            var client = new NetPeer(net, rates[(i - 1) % rates.Length], options, windowed: i == 1 && (!options.Has("replays") || options.Has("pictures")))
            {
                Replays = i == 1 && options.Has("replays") ? new Replays(options.Number("replays", 0) == 1) { Pictures = options.Text("pictures") } : null,
            };
            client.Join(i, server, reactions, options.Has("late") && i == clients ? all[1] : null);
            all.Add(client);
        }
        all[1].Count(deeds);
        if (options.Has("late"))
            all[^1].Next = double.MaxValue;

        double end = double.MaxValue, leaves = double.MaxValue, returns = double.MaxValue, anew = double.MaxValue;
        long sent = 0;
        bool over = false;
        for (NetPeer next = server; next.Next < end; next = all.MinBy(static p => p.Next)!)
        {
            Run(next);
            if (net.Now >= leaves)
                (all[^1].Unplugged, leaves, returns) = (true, double.MaxValue, leaves + 1000 * options.Number("away", 0));
            if (net.Now >= returns)
            {
                returns = double.MaxValue;
                all[^1].Return();
            }
            if (net.Now >= anew)
            {
                anew += 1000 * options.Number("anew", 0);
                Tell(all[^1]);
                all[^1].Dispose();
                all[^1] = Late(clients);
            }
            // A battle that is over is still shown for a while.
            if (!over && end < double.MaxValue && server.Phase > BattlePhase.Battle)
            {
                over = true;
                seconds -= (int)((end - net.Now) / 1000);
                end = net.Now + Ending;
            }
            if (end < double.MaxValue || server.Phase != BattlePhase.Battle)
                continue;
            end = net.Now + 1000 * seconds;
            (server.Spent, sent) = (default, net.SentBy(NetPeer.ServerPort));
            if (options.Has("late"))
                all[^1].Next = net.Now + 1000 * options.Number("late", 0);
            if (options.Has("anew"))
                anew = all[^1].Next + 1000 * options.Number("anew", 0);
            if (options.Has("away"))
                leaves = net.Now + 1000 * seconds / 3;
        }

        foreach (NetPeer client in all.Skip(1))
            Tell(client);
        Measure.Print("rows", all.Sum(static p => p.Notes.Rows), "");
        Measure.Print("differing-rows", all.Sum(static p => p.Notes.DifferingRows), "");
        Measure.Print("kilobytes-per-second-and-client", (net.SentBy(NetPeer.ServerPort) - sent) / 1000.0 / seconds / clients, "KB/s");
        Measure.Print("server-core-seconds-per-second", server.Spent.TotalSeconds / seconds, "s");
        if (options.Has("late") || options.Has("away"))
        {
            Measure.Print("caught-up-after-ms", all[^1].CaughtUpIn, "ms");
            Measure.Print("caught-up-with-core-ms", all[^1].CaughtUpWith.TotalMilliseconds, "ms");
            Measure.Print("frames-kept-in-megabytes", server.KeptBytes / 1e6, "MB");
        }
        all[1].Replays?.Tell();
        Console.WriteLine($"battle-hash {server.Hash:x16}");
        reactions.Tell();
        deeds.Tell(inDetail: options.Has("deeds"));
        foreach (NetPeer client in all.Skip(1))
            client.Dispose();

        // Somebody whose program has just been started.
        NetPeer Late(int number)
        {
            var client = new NetPeer(net, rates[(number - 1) % rates.Length], options);
            client.Join(number, server, reactions, all[1]);
            return client;
        }

        void Tell(NetPeer client)
        {
            Console.WriteLine($"{client.Name}: {client.Notes.Rows} rows, {client.Notes.DifferingRows} differ");
            foreach (string difference in client.Notes.Differences)
                Console.WriteLine("  " + difference);
            client.Census?.Tell();
        }

        void Run(NetPeer peer)
        {
            net.Now = peer.Next;
            peer.RunFrame();
        }
    }
}
