/*
 * Measures what views across a map cost in triangles and draw calls, with a recorder in place of
 * the graphics card. Run starts the game, runs frames until a battle of bots is under way, then
 * turns the tour through six directions at each place and reads the counters and the recorded
 * orders. The helpers take their figures from the text of those orders, so they depend on its
 * exact wording. Tell prints the twelve dearest views and then the summary.
 */
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.DevTools;
using LastCamp.Game.Render;

namespace LastCamp.Bench;

/// <summary>Looks round from all over a map with a squad in view, and tells what the dearest views cost. Nothing is really drawn.</summary>
sealed class ViewsBench : IBench
{
    const int Directions = 6, Rate = 30;

    readonly record struct View(long Triangles, int Draws, long WithoutGrass, int Bodies, V3 At, float Yaw);

    public string Name => "views";
    public string About => "[--map 1] [--tier 0..3] [--places 200] [--seed 1] [--all]: triangles and draw calls from all born points and so many other places; with --all nothing is left out because it is hidden";

    public void Run(CommandLine options)
    {
        using var peer = new Peer(new PeerSettings { Headless = false });
        using Peer.Scope _ = peer.Enter();
        BenchWindow.ShowOnlyProblems(peer.Get<LogSink>());
        Drawing drawing = peer.Get<Drawing>();
        var gpu = new RecordingGpu();
        drawing.Gpu = gpu;
        Engine.App.ScreenSize = new V2(1280, 720);
        ComponentTypes.Register(typeof(BattleBoot).Assembly);
        RenderFeatures.Install();
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        RunUntil(peer, () => boot.Ready);
        var tour = new MapTour(options.Number("places", 200), options.Number("seed", 1));
        new BotBattle { SceneId = options.Number("map", 1), Seed = 1 }.Start();
        RunUntil(peer, () => BattleManager.Instance!.BattlePhase == BattlePhase.Battle);
        // The option counts tiers from 0, the game its quality levels from 1.
        GameQualitySettings.SetQualityLevel(options.Number("tier", 0) + 1);
        // Can only switch hiding off: without --all the value stays as it is.
        Quality.Hiding &= !options.Has("all");

        var views = new List<View>();
        (long Triangles, string Orders) dearest = default;
        foreach (V3 place in tour.Places)
        {
            for (int i = 0; i < Directions; i++)
            {
                (tour.Place, tour.Yaw) = (place, i * 360f / Directions);
                // The first frame at a place also draws the far shadows anew.
                peer.RunFrame(1.0 / Rate);
                // Drops the orders of the first frame, so that the lines read below belong to the
                // same frame as the drawing's counters.
                gpu.Forget();
                peer.RunFrame(1.0 / Rate);
                // The list of orders is worked out only for a new maximum; on a tie the earlier
                // view stays.
                if (drawing.Triangles > dearest.Triangles)
                    dearest = (drawing.Triangles, Heaviest(gpu.Lines));
                // Bodies reads only the orders between the first "aim color" and the next. Without
                // such an order IndexOf gives -1, and the count starts at the first line.
                views.Add(new View(drawing.Triangles, drawing.Draws, WithoutGrass(gpu.Lines), Bodies(gpu.Lines), place, tour.Yaw));
            }
        }
        Tell(views, dearest.Orders);
    }

    static void Tell(List<View> views, string? dearest)
    {
        foreach (View v in views.OrderByDescending(v => v.Triangles).Take(12))
            Console.WriteLine(FormattableString.Invariant($"{v.Triangles,8} triangles {v.Draws,4} draws at {v.At.X:0.0} {v.At.Y:0.0} {v.At.Z:0.0} towards {v.Yaw:0}"));
        Console.WriteLine($"In the dearest: {dearest}");
        Measure.Print("views", views.Count, "");
        // The upper of the two middle values when the count is even: of four views, the third
        // smallest. There must be at least one view, or this and the averages throw.
        Measure.Print("median-triangles", views.Select(v => v.Triangles).Order().ElementAt(views.Count / 2), "");
        Measure.Print("mean-without-grass", views.Average(v => v.WithoutGrass), "");
        Measure.Print("mean-draws", views.Average(v => v.Draws), "");
        Measure.Print("mean-bodies", views.Average(v => v.Bodies), "");
        Measure.Print("most-triangles", views.Max(v => v.Triangles), "");
        Measure.Print("most-draws", views.Max(v => v.Draws), "");
    }

    /// <summary>
    /// Adds up each recorded draw order whose shader lacks "Grass" in its name, whichever target it
    /// went to.
    /// </summary>
    static long WithoutGrass(List<string> orders) => Triangles(orders).Where(static o => !o.Shader.Contains("Grass")).Sum(static o => o.Triangles);

    /// <summary>
    /// Groups by the shader's last name part and the mesh. "draw Project/Lit Chunk_3_4_1 3600 x 1"
    /// counts under "Lit Chunk_3_4_1" with 3600 / 3 * 1 = 1200 triangles; the twelve largest sums
    /// are kept.
    /// </summary>
    static string Heaviest(List<string> orders) =>
        string.Join(", ", Triangles(orders).GroupBy(static o => $"{o.Shader[(o.Shader.LastIndexOf('/') + 1)..]} {o.Mesh}").Select(static g => (g.Key, Sum: g.Sum(static o => o.Triangles))).OrderByDescending(static g => g.Sum).Take(12).Select(static g => $"{g.Key} {g.Sum}"));

    // Orders read "draw Project/Lit Chunk_3_4_1 3600 x 1".
    static IEnumerable<(string Shader, string Mesh, long Triangles)> Triangles(List<string> orders) =>
        orders.Where(static l => l.StartsWith("draw ", StringComparison.Ordinal)).Select(static l => l.Split(' ')).Select(static w => (w[1], w[2], long.Parse(w[^3]) / 3 * int.Parse(w[^1])));

    /// <summary>The people in the picture itself.</summary>
    static int Bodies(List<string> orders) =>
        orders.Skip(orders.IndexOf("aim color") + 1).TakeWhile(static l => l != "aim color").Where(static l => l.StartsWith("draw Project/Lit ", StringComparison.Ordinal)).Select(static l => l.Split(' ')).Where(static w => w[2] == "Combined")
            .Sum(static w => int.Parse(w[^1]));

    /// <summary>
    /// Only these frames move the game on, so the condition has to come true through them alone. If
    /// it holds already, no frame is run.
    /// </summary>
    static void RunUntil(Peer peer, Func<bool> reached)
    {
        while (!reached())
            peer.RunFrame(1.0 / Rate);
    }
}
