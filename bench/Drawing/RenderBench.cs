/*
 * Starts a battle or the lobby in a window and measures what its frames cost from a round of
 * views. Run opens the window and hands over to Tour, which lets Begin load the map and then has
 * Visit call back once per view. The callback either times frames into the shared lists, which
 * Print sums up at the end, or lets HiddenThings compare pictures. Shares per stage come last,
 * because measuring them slows the frames down.
 */
using System.Diagnostics;
using LastCamp.Engine.Desktop;
using LastCamp.Game.Battle;
using LastCamp.Game.Controls;
using LastCamp.Game.DevTools;

namespace LastCamp.Bench;

/// <summary>Plays the real game, HUD and all, looks over the shoulder of each of its ten fighters, and tells what frames cost.</summary>
sealed class RenderBench : IBench
{
    const int Rate = 30, SecondsBetweenTours = 20;

    /// <summary>What stands for the lobby among the maps, and the one that only its own mode is played on.</summary>
    const int Lobby = 0, TrainingGround = 9;

    /// <summary>
    /// One entry per timed frame in each. Print sorts them separately, after which equal indices no
    /// longer mean the same frame.
    /// </summary>
    readonly List<double> wall = new(4096), processor = new(4096);
    long mostTriangles, mostDraws, drawingBytes;

    public string Name => "render";
    public string About => "[--tier 0..3] [--frames 8] [--tours 3] [--size 1280x720] [--map 7] [--shots DIR] [--all] [--compare]: what drawing a map costs, with so many frames of each view; map 0 is the lobby. With --all nothing is left out because it is hidden, and --compare looks whether that shows";

    public void Run(CommandLine options) => BenchWindow.Open(options.Size("size", 1280, 720), Rate, program => Tour(program, options));

    void Tour(DesktopProgram program, CommandLine options)
    {
        var rehearsal = new Rehearsal(Peer.Current, Rate);
        if (!Begin(program, rehearsal, options.Number("tier", 0), options.Number("map", 7)))
        {
            Measure.Fail("The battle did not begin.");
            return;
        }
        // Can only switch hiding off, never on. When comparing, HiddenThings sets it anew before
        // each picture.
        Quality.Hiding &= !options.Has("all");
        var tour = new ViewTour();
        Drawing drawing = Peer.Current.Get<Drawing>();
        int tours = options.Number("tours", 3);
        if (options.Has("compare"))
        {
            var hidden = new HiddenThings(options.Has("shots") ? options.Text("shots") : null);
            // Neither the loading screen nor the HUD may cover what differs.
            rehearsal.Do($"wait {SecondsBetweenTours}");
            CameraManager.Instance?.layerUIRoot?.Active = false;
            Visit(rehearsal, tour, tours, hidden.Compare);
            hidden.Print();
            return;
        }
        // Must come before the first visit, as it only counts frames drawn from here on.
        CountGarbage(drawing);
        string? shots = options.Has("shots") ? Directory.CreateDirectory(options.Text("shots")).FullName : null;
        Visit(rehearsal, tour, tours, view =>
        {
            // Timed before the screenshot, so that reading back and packing the picture stays out
            // of the figures.
            Time(program, drawing, options.Number("frames", 8));
            if (shots is not null)
                File.WriteAllBytes(Path.Combine(shots, view + ".png"), drawing.Screenshot().Png());
        });
        Print();
        PrintShares(program, drawing, tour);
        Measure.Print("memory", Environment.WorkingSet / 1048576.0, "MB");
        Measure.Print("managed-memory", GC.GetGCMemoryInfo().TotalCommittedBytes / 1048576.0, "MB");
        // Comes last because it forces a full collection, which would change the two figures
        // above.
        Measure.Print("living-memory", GC.GetTotalMemory(forceFullCollection: true) / 1048576.0, "MB");
        Console.WriteLine(program.Gpu.Device);
    }

    /// <summary>Looks at every view as often as asked for, with some seconds of the game in between.</summary>
    static void Visit(Rehearsal rehearsal, ViewTour tour, int tours, Action<string> see)
    {
        for (int round = 0; round < tours; round++)
        {
            // Round 0 waits 0 seconds, later ones 20, so that each round meets the battle at
            // another moment.
            rehearsal.Do($"wait {SecondsBetweenTours * Math.Min(round, 1)}");
            Peer.Current.Get<Drawing>().Paused = false;
            for (tour.Fighter = 0; tour.Fighter < ViewTour.Views; tour.Fighter++)
                see($"view-{round}-{tour.Fighter}");
        }
    }

    // Loading is drawn as a player would see it, so that the very first frames of the battle count.
    static bool Begin(DesktopProgram program, Rehearsal rehearsal, int tier, int map)
    {
        if (!Rehearsal.Launch(tier) || !rehearsal.Do("until ViewHelper.isOpen(\"Login\")"))
            return false;
        if (map == Lobby)
            return rehearsal.Do("wait 1") && rehearsal.Do("press Enter") && rehearsal.Do("until ViewHelper.isOpen(\"Lobby\")");
        // Other maps are chosen by replacing the function that names the map; for map 7 it returns
        // 7 when Flow.start asks. The assert below turns a nil or false result into a Lua error.
        string start = map == TrainingGround ? "Flow.start(20001)" : $"(function() MatchService.map = function() return {map} end return Flow.start() end)()";
        if (!rehearsal.Do($"lua assert({start})"))
            return false;
        Peer.Current.Get<Drawing>().Paused = false;
        while (!BattleManager.Instance!.LogicStarted && !App.IsQuitting)
            program.Step();
        // Lets the graphics card finish what loading has queued, or the first timed frame would
        // pay for it.
        program.Gpu.Finish();
        return !App.IsQuitting;
    }

    void CountGarbage(Drawing drawing)
    {
        long before = 0;
        // The counter belongs to the calling thread, so what other threads allocate is not in it.
        drawing.FrameBegins += () => before = GC.GetAllocatedBytesForCurrentThread();
        drawing.FrameEnds += () => drawingBytes += drawing.Paused ? 0 : GC.GetAllocatedBytesForCurrentThread() - before;
    }

    void Time(DesktopProgram program, Drawing drawing, int frames)
    {
        for (int i = 0; i < frames; i++)
        {
            long start = Stopwatch.GetTimestamp();
            TimeSpan used = Environment.CpuUsage.TotalTime;
            program.Step();
            // Without this wait the clock would stop while the card is still drawing.
            program.Gpu.Finish();
            wall.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            // Covers all threads of the process, so it can be more than the time on the clock.
            processor.Add((Environment.CpuUsage.TotalTime - used).TotalMilliseconds);
            (mostTriangles, mostDraws) = (Math.Max(mostTriangles, drawing.Triangles), Math.Max(mostDraws, drawing.Draws));
        }
    }

    void Print()
    {
        wall.Sort();
        processor.Sort();
        Measure.Print("triangles", mostTriangles, "");
        Measure.Print("draw-calls", mostDraws, "");
        // The median, which a few slow frames hardly move; of 240 values it is the one at index
        // 120. At least one frame must have been timed.
        Measure.Print("frame-ms", wall[wall.Count / 2], "ms");
        Measure.Print("longest-frame-ms", wall[^1], "ms");
        Measure.Print("processor-ms", processor[processor.Count / 2], "ms of all cores together");
        Measure.Print("longest-processor-ms", processor[^1], "ms of all cores together");
        Measure.Print("bytes-a-frame", (double)drawingBytes / wall.Count, "B");
    }

    // Waiting after each pass costs a little, so shares are measured apart.
    static void PrintShares(DesktopProgram program, Drawing drawing, ViewTour tour)
    {
        drawing.Stages.On = true;
        // Two frames for each fighter: i = 0 and 1 look at fighter 0, 2 and 3 at fighter 1.
        for (int i = 0; i < ViewTour.Fighters * 2; i++)
        {
            tour.Fighter = i / 2;
            program.Step();
        }
        double all = drawing.Stages.Taken.Values.Sum();
        foreach ((string stage, double taken) in drawing.Stages.Taken)
            Measure.Print($"{stage}-share", taken / all * 100, "%");
    }
}
