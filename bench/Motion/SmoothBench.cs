/*
 * Runs a battle at a chosen rate of pictures and compares how bodies are shown with how the rules
 * move them. BattleSeries asks for the frames; logic updates feed each Walker's Moved, and the
 * main camera's drawing feeds its Shown. Both go through Each, so they meet in the same Walker,
 * whose samples are sorted and printed after the run.
 */
using LastCamp.Game.App;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.Render;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Plays a battle as a window would, without one, and tells how evenly the shown bodies move and how far their feet slide.</summary>
sealed class SmoothBench : IBench
{
    public string Name => "smooth";
    public string About => "--fps 60 [--unsteady 10] [--setting 60] [--seconds 60]: how evenly bodies move at a rate of pictures, and how their feet slide";

    public void Run(CommandLine options)
    {
        int rate = options.Number("fps", 60), unsteady = options.Number("unsteady", 0);
        using var peer = new Peer(new PeerSettings { Headless = false });
        using Peer.Scope _ = peer.Enter();
        // The fixed seed gives the same uneven frames in each run. At 60 pictures and an
        // unsteadiness of 10, a frame lasts between 15 and 18.3 ms.
        var random = new Random(3);
        var series = new BattleSeries(options, () => peer.RunFrame((1 + unsteady / 100.0 * (random.NextDouble() * 2 - 1)) / rate));
        Dictionary<Player, Walker> walkers = [];
        series.Booted += () => GameLooper.AddLogicUpdate(dt => Each(walker => walker.Moved(dt)));
        Camera.Begin += camera =>
        {
            // Other cameras are left out, since a second call in the same frame would compare a
            // body with itself.
            if (camera == Camera.Main)
                Each(static walker => walker.Shown());
        };
        series.Run(options.Number("setting", 60));

        float[] misses = [.. walkers.Values.SelectMany(static w => w.Misses).Order()];
        Measure.Print("median-miss-of-speed", misses[misses.Length / 2] * 100, "%");
        Measure.Print("99th-miss-of-speed", misses[misses.Length * 99 / 100] * 100, "%");
        // The actions with the most samples come first.
        foreach (var gait in walkers.Values.SelectMany(static w => w.Slides).GroupBy(static s => s.Action).OrderByDescending(static g => g.Count()))
            Measure.Print($"slide-{gait.Key}", gait.Average(static s => s.Speed), "m/s");

        void Each(Action<Walker> visit)
        {
            // A walker is made when its player is first seen; without a camera manager nobody is
            // visited.
            foreach (Player player in CameraManager.Instance ? ObjManager.Instance.playerOnList : [])
                visit(walkers.TryGetValue(player, out Walker? known) ? known : walkers[player] = new Walker(player));
        }
    }
}
