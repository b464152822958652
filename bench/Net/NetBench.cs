using LastCamp.Game;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Server;

namespace LastCamp.Bench;

/// <summary>A battle server and its clients in one process, over a network as bad as wished. All must agree about every logic frame.</summary>
sealed class NetBench : IBench
{
    const int MostSeconds = 120;

    public string Name => "net";
    public string About => "[--mode 10004] [--clients 2] [--bots 8] [--seconds 120] [--delay 60] [--jitter 10] [--loss 0] [--fps 60,45] [--late 0] [--seed 1] [--log]: peers of one battle, compared frame by frame";

    public void Run(CommandLine options)
    {
        var net = new LocalNet(options.Number("seed", 1)) { Delay = options.Number("delay", 60) / 2.0, Jitter = options.Number("jitter", 10), Lost = options.Number("loss", 0) / 100.0 };
        int[] rates = options.Has("fps") ? options.Numbers("fps", ',') : [60, 45];
        using var server = new NetPeer(net, 15, options);
        server.Host(options);
        List<NetPeer> all = [server];
        for (int i = 1; i <= options.Number("clients", 2); i++)
        {
            var client = new NetPeer(net, rates[(i - 1) % rates.Length], options);
            client.Join(i, server.Notes);
            all.Add(client);
        }

        double end = double.MaxValue;
        while (true)
        {
            NetPeer next = all.MinBy(p => p.Next)!;
            if (next.Next > end)
                break;
            net.Now = next.Next;
            next.RunFrame();
            if (end == double.MaxValue && next == server && server.Phase == BattlePhase.Battle)
                end = net.Now + 1000 * options.Number("seconds", MostSeconds);
        }

        int rows = 0, differing = 0;
        foreach (NetPeer client in all.Skip(1))
        {
            rows += client.Notes.Rows;
            differing += client.Notes.DifferingRows;
            foreach (string difference in client.Notes.Differences)
                Console.WriteLine($"{client.Name}: {difference}");
        }
        Measure.Print("rows", rows, "");
        Measure.Print("differing-rows", differing, "");
        foreach (NetPeer peer in all.Skip(1))
            peer.Dispose();
    }
}
