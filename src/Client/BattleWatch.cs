using System.Diagnostics;
using System.Globalization;
using LastCamp.Engine.Desktop;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.World;

namespace LastCamp.Client;

/// <summary>Shows a battle of bots, each from over the shoulder, and prints the same lines as its measurement without a window.</summary>
sealed class BattleWatch(Peer peer, DesktopProgram program, StartOptions options)
{
    // A picture needs some frames before it is whole: shadows and grass come a piece at a time.
    const int FramesForShot = 4;

    readonly Drawing drawing = peer.Get<Drawing>();
    readonly Queue<int> shots = new(options.Shots);
    readonly WatchDirector director = new();

    public void Run()
    {
        GameSettings settings = GameSettings.Instance;
        settings.FrameRate = Math.Max(options.Rate > 0 ? options.Rate : 60, settings.FixFrameRate);
        settings.ResetFrame();
        // A logic frame must fall into whole pictures, or the same battle would be cut into other steps than without a window.
        if (options.Rate > 0)
            program.FixedLength = settings.fixDeltaTime / settings.fixFrameCount;
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        while (!boot.Ready && !Engine.App.IsQuitting)
            program.Step();
        DebugLog.setLogSwitcher(false, true, true);

        var battle = new BotBattle
        {
            ModeId = options.Number("mode", 10004),
            SceneId = options.Number("map", 0),
            Bots = options.Number("bots", 10),
            Level = options.Number("level", 1),
            Seed = options.Number("seed", 1),
        };
        CameraManager.Instance!.onlyWatches = true;
        Frame.Append(Phase.PostLateUpdate, director.Place);
        battle.Start();
        BattleManager manager = BattleManager.Instance!;
        while (!manager.LogicStarted && !battle.Over && !Engine.App.IsQuitting)
            program.Step();
        Watch(manager, settings);
    }

    void Watch(BattleManager manager, GameSettings settings)
    {
        int seconds = options.Number("seconds", 0), frames = 0, pictures = 0;
        bool onlyShots = shots.Count > 0;
        var hash = new BattleHash();
        hash.Start();
        drawing.Stages.On = options.Measure;
        long start = Stopwatch.GetTimestamp();
        for (int last = 0; manager.LogicStarted && !Engine.App.IsQuitting && (seconds == 0 || frames < seconds * settings.FixFrameRate); last = ObjManager.CurrRenderFrameId)
        {
            director.Follow(frames / (float)settings.FixFrameRate);
            float now = frames / (float)settings.FixFrameRate, ahead = FramesForShot / (float)settings.FrameRate;
            drawing.Paused = onlyShots && !(shots.TryPeek(out int next) && now >= next - ahead);
            program.Step();
            pictures++;
            frames += Math.Max(0, ObjManager.CurrRenderFrameId - last);
            if (shots.TryPeek(out int due) && now >= due)
                Store(shots.Dequeue());
        }
        double taken = Stopwatch.GetElapsedTime(start).TotalSeconds;
        hash.Stop();
        Print("pictures-per-second", pictures / Math.Max(taken, 0.001));
        foreach ((string stage, double milliseconds) in drawing.Stages.Taken)
            Print($"{stage}-ms", milliseconds / Math.Max(pictures, 1));
        Print("triangles", drawing.Triangles);
        Print("draw-calls", drawing.Draws);
        Print("frames", frames);
        Print("winner", BattleData.Instance.VictoryCampId);
        Console.WriteLine($"hash {(hash.All.Count > 0 ? hash.All[^1].Hash : 0):x16}");
    }

    void Store(int second)
    {
        string file = Path.Combine(options.Text("out", "."), $"watch-{second:000}.png");
        File.WriteAllBytes(file, drawing.Screenshot().Png());
        Console.WriteLine(file);
    }

    static void Print(string name, double value) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {value:0.###}"));
}
