using Google.Protobuf;
using LastCamp.Game.DevTools;
using LastCamp.Game.FrameSync;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Plays a battle twice, the second time without using anything again, and names where the two part: something has outlived its use.</summary>
sealed class TwinsBench : IBench
{
    const int Shown = 40, MostFrames = 60;

    readonly Dictionary<int, Dictionary<string, string>> frames = [];
    bool parted;

    public string Name => "twins";
    public string About => "--mode 10004 --seed 1 [--from FRAME]: where a battle parts from the same one that uses nothing twice; from a frame on, by every private value";

    public void Run(CommandLine options)
    {
        foreach (bool anew in new[] { false, true })
        {
            using var peer = new Peer(new PeerSettings { MakesAnew = anew });
            using Peer.Scope _ = peer.Enter();
            var series = new BattleSeries(options, () => peer.RunFrame(1.0 / 15));
            series.FrameRan += () => Look(ObjManager.CurrRenderFrameId, anew, options);
            series.Run(15);
        }
    }

    void Look(int frame, bool anew, CommandLine options)
    {
        // Every private value of a whole battle would fill the memory.
        if (parted || frame - options.Number("from", frame) > MostFrames || frame < options.Number("from", 0) || !BattleSeries.Fights)
            return;
        var now = new Dictionary<string, string>();
        if (options.Has("from"))
        {
            InnerState.Save(new SharedThings(), (path, value) => now[path] = value?.ToString() ?? "nothing");
        }
        else
        {
            foreach (((string what, int id), IMessage state) in SharedState.Write())
                now[$"{what} {id}"] = state.ToString()!;
        }
        if (!anew)
        {
            frames[frame] = now;
            return;
        }
        if (!frames.TryGetValue(frame, out Dictionary<string, string>? before))
            return;
        string[] differing = [.. before.Keys.Union(now.Keys).Where(path => before.GetValueOrDefault(path) != now.GetValueOrDefault(path))];
        if (differing.Length == 0)
            return;
        parted = true;
        Console.WriteLine($"frame {frame}: {differing.Length} differ");
        foreach (string path in differing.Take(Shown))
            Console.WriteLine($"  {path}: {before.GetValueOrDefault(path, "missing")}\n    {now.GetValueOrDefault(path, "missing")}");
    }
}
