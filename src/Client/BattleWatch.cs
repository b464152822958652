using System.Diagnostics;
using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.Controls;
using LastCamp.Game.DevTools;
using LastCamp.Game.Render;

namespace LastCamp.Client;

/// <summary>Shows battles of bots, each from over the shoulder, and prints the same lines as their measurement without a window.</summary>
sealed class BattleWatch
{
    // A picture needs some frames before it is whole: shadows and grass come a piece at a time.
    const int FramesForShot = 4;
    const int UsualRate = 60;

    readonly Drawing drawing = Peer.Current.Get<Drawing>();
    readonly WatchDirector director = new();
    readonly ChaseCamera chase = new();
    readonly Stopwatch watching = new();
    readonly StartOptions options;
    readonly BattleSeries series;
    readonly Queue<int> shots;
    readonly int tier, rate;
    int pictures;
    int? warmedSeed;
    bool warmsUp;
    long mostTriangles, mostDraws;

    public BattleWatch(DesktopProgram program, StartOptions options)
    {
        this.options = options;
        tier = options.Tier ?? (program.Gpu.InSoftware ? 0 : 2);
        rate = options.Rate > 0 ? options.Rate : UsualRate;
        shots = new Queue<int>(options.Shots);
        series = new BattleSeries(options.Line, program.Step);
        series.Booted += Prepare;
        series.FrameRan += Follow;
    }

    public void Run()
    {
        RenderFeatures.Install();
        App.AtFirstScene(Boost.InitializeScene);
        drawing.Paused = shots.Count > 0;
        series.Run(rate);

        BattleSeries.Print("pictures-per-second", pictures / Math.Max(watching.Elapsed.TotalSeconds, 0.001), "");
        foreach ((string stage, double milliseconds) in drawing.Stages.Taken)
            BattleSeries.Print($"{stage}-ms", milliseconds / Math.Max(pictures, 1), "ms");
        BattleSeries.Print("triangles", mostTriangles, "");
        BattleSeries.Print("draw-calls", mostDraws, "");
    }

    void Prepare()
    {
        GameQualitySettings.SetQualityLevel(tier + 1);
        CameraManager.Instance!.onlyWatches = true;
        drawing.FrameBegins += PlaceCamera;
    }

    void PlaceCamera()
    {
        if (BattleSeries.Fights && director.Watched is { isRecycleState: false } fighter && CameraManager.Instance!.mainCameraTrans is { } eye)
            chase.Place(eye, fighter);
    }

    void Follow()
    {
        watching.Start();
        drawing.Stages.On = options.Measure;
        if (!drawing.Paused && !warmsUp)
            Count();
        float now = series.Played / (float)GameSettings.Instance.FixFrameRate;
        director.Follow(now);
        if (options.Shots.Length == 0)
            return;
        if (shots.TryPeek(out int due) && now >= due)
            Store(shots.Dequeue());
        // Between shots nothing is drawn, so the warm-up that belongs to the loading of a map gets a frame of its own.
        (warmsUp, warmedSeed) = (warmedSeed != series.Seed, series.Seed);
        drawing.Paused = !shots.TryPeek(out due) || (!warmsUp && now < due - FramesForShot / (float)rate);
    }

    void Count()
    {
        pictures++;
        mostTriangles = Math.Max(mostTriangles, drawing.Triangles);
        mostDraws = Math.Max(mostDraws, drawing.Draws);
    }

    void Store(int second)
    {
        string file = Path.Combine(Directory.CreateDirectory(options.ShotFolder).FullName, $"watch-{second:000}.png");
        File.WriteAllBytes(file, drawing.Screenshot().Png());
        Console.WriteLine(file);
    }
}
