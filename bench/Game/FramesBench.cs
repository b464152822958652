using System.Diagnostics;
using System.Runtime;
using System.Runtime.CompilerServices;
using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.DevTools;

namespace LastCamp.Bench;

/// <summary>Plays a battle of the real game with restless hands, and tells what its frames cost the main thread. All orders to draw are given, but no card follows them.</summary>
sealed class FramesBench : IBench
{
    const int Rate = 60, WarmSeconds = 60, Listed = 12;

    static readonly Key[] Tried = [Key.Space, Key.R, Key.Q, Key.LeftCtrl, Key.F, Key.Z, Key.Tab, Key.LeftCtrl, Key.D4, Key.D1, Key.LeftShift, Key.E];

    readonly InputFrame hands = new();

    readonly record struct Cost(int Frame, double Milliseconds, double Compiling, long Bytes);

    public string Name => "frames";
    public string About => "[--mode 10004] [--seconds 180] [--cold] [--log]: garbage and the longest frames of a battle with scripts, HUD, sound and drawing";

    public void Run(CommandLine options)
    {
        if (!options.Has("cold"))
            Precompiler.Run(typeof(Peer).Assembly, typeof(DesktopProgram).Assembly, typeof(GameMain).Assembly);
        using var peer = new Peer(new PeerSettings { Headless = false });
        using Peer.Scope _ = peer.Enter();
        peer.Get<Drawing>().Gpu = new RecordingGpu { Writes = false };
        peer.Set<Glyphs>(new DesktopGlyphs());
        Mixer mixer = new SoundStage(peer).Mixer;
        if (!options.Has("log"))
            BenchWindow.ShowOnlyProblems(peer.Get<LogSink>());
        string[] steps =
        [
            "until ViewHelper.isOpen('Login')", "lua Backend.set('offered', true)", "wait 1", "press Enter", "until ViewHelper.isOpen('Lobby')", "wait 1",
            $"lua Backend.set('mode', {options.Number("mode", 10004)})", "press Enter", "until ViewHelper.isOpen('HUD')", "wait 1",
        ];
        if (!GameMain.Launch() || !Array.TrueForAll(steps, new Rehearsal(peer, Rate) { DrawsAll = true }.Do))
            return;

        List<Cost> costs = [];
        int collections = GC.CollectionCount(0), longest = options.Number("seconds", 180) * Rate, fought = 0;
        for (int frame = 0, mixed = 0; fought < longest && (fought == 0 || BattleSeries.Fights); frame++)
        {
            for (; mixed < (long)frame * Mixer.Rate / Rate; mixed += Mixer.Block)
                mixer.Next();
            if (!BattleSeries.Fights)
                peer.RunFrame(1.0 / Rate);
            else
                costs.Add(fought < WarmSeconds * Rate ? Fight(peer, fought++) : FightWarm(peer, fought++));
        }
        Tell(costs);
        Measure.Print("collections", GC.CollectionCount(0) - collections, "");
    }

    /// <summary>A name of its own in the stacks of a trace.</summary>
    [MethodImpl(MethodImplOptions.NoInlining | MethodImplOptions.NoOptimization)]
    Cost FightWarm(Peer peer, int frame) => Fight(peer, frame);

    [MethodImpl(MethodImplOptions.NoInlining)]
    Cost Fight(Peer peer, int frame)
    {
        int second = frame / Rate;
        hands.Keys.Clear();
        hands.Buttons.Clear();
        hands.Keys.Add(Key.W);
        if (frame % Rate < Rate / 4)
            hands.Keys.Add(Tried[second % Tried.Length]);
        else if (second % 3 == 0)
            hands.Buttons.Add(MouseButton.Left);
        hands.MouseMove = new V2(MathF.Sin(second) / 4, 0);
        Input.Feed(hands);

        (long bytes, TimeSpan compiled, long began) = (GC.GetAllocatedBytesForCurrentThread(), JitInfo.GetCompilationTime(currentThread: true), Stopwatch.GetTimestamp());
        peer.RunFrame(1.0 / Rate);
        return new Cost(frame, Stopwatch.GetElapsedTime(began).TotalMilliseconds, (JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds, GC.GetAllocatedBytesForCurrentThread() - bytes);
    }

    static void Tell(List<Cost> costs)
    {
        foreach (Cost cost in costs.OrderByDescending(c => c.Milliseconds).Take(Listed).OrderBy(c => c.Frame))
            Console.WriteLine(FormattableString.Invariant($"second {(double)cost.Frame / Rate:0.00}: {cost.Milliseconds:0.0} ms, {cost.Compiling:0.0} of them compiling, {cost.Bytes} B"));
        Measure.Print("frames", costs.Count, "");
        Measure.Print("median-frame", costs.Select(c => c.Milliseconds).Order().ElementAt(costs.Count / 2), "ms");
        Measure.Print("late-frames", costs.Count(c => c.Milliseconds > 1000.0 / Rate), "");
        Measure.Print("compiling", costs.Sum(c => c.Compiling), "ms");
        Measure.Print("bytes-in-all", costs.Sum(c => c.Bytes), "B");
        Measure.Print("most-bytes-in-a-frame", costs.Max(c => c.Bytes), "B");
        Measure.Print("bytes-per-warm-frame", costs.Skip(WarmSeconds * Rate).DefaultIfEmpty().Average(c => c.Bytes), "B");
    }
}
