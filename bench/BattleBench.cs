using System.Diagnostics;
using System.Globalization;
using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.World;

namespace LastCamp.Bench;

/// <summary>Plays one battle of bots without window, as fast as the machine can.</summary>
sealed class BattleBench : IBench
{
    public string Name => "battle";
    public string About => "a whole battle of bots: --mode 10004 --map 0 --bots 10 --level 1 --seconds 0 --seed 1 --fps 15";

    public void Run(string[] args)
    {
        int seconds = Option(args, "seconds", 0), fps = Option(args, "fps", 15);
        using var peer = new Peer(new PeerSettings { Headless = true, Packaged = AppContext.GetData("LastCamp.Content") as string ?? "" });
        using Peer.Scope _ = peer.Enter();
        ComponentTypes.Register(typeof(GameSettings).Assembly);
        GameSettings settings = GameSettings.Instance;
        settings.FrameRate = Math.Max(fps, settings.FixFrameRate);
        settings.ResetFrame();
        double frame = settings.fixDeltaTime / settings.fixFrameCount;

        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        while (!boot.Ready)
            peer.RunFrame(frame);
        DebugLog.setLogSwitcher(false, true, true);
        var battle = new BotBattle
        {
            ModeId = Option(args, "mode", 10004),
            SceneId = Option(args, "map", 0),
            Bots = Option(args, "bots", 10),
            Level = Option(args, "level", 1),
            Seed = Option(args, "seed", 1),
        };
        battle.Start();
        BattleManager manager = BattleManager.Instance!;
        while (!manager.LogicStarted && !battle.Over)
            peer.RunFrame(frame);

        var hash = new BattleHash();
        hash.Start();
        using Process self = Process.GetCurrentProcess();
        TimeSpan before = self.TotalProcessorTime;
        long bytes = 0, peak = 0;
        int frames = 0, fought = 0;
        for (int last = 0; manager.LogicStarted && (seconds == 0 || frames < seconds * settings.FixFrameRate); last = ObjManager.CurrRenderFrameId)
        {
            bool fights = manager.BattlePhase == BattlePhase.Battle;
            long allocated = GC.GetAllocatedBytesForCurrentThread();
            peer.RunFrame(frame);
            int passed = Math.Max(0, ObjManager.CurrRenderFrameId - last);
            frames += passed;
            if (fights)
            {
                bytes += GC.GetAllocatedBytesForCurrentThread() - allocated;
                fought += passed;
            }
            if (frames % 150 == 0)
                peak = Math.Max(peak, Environment.WorkingSet);
        }
        self.Refresh();
        double cores = (self.TotalProcessorTime - before).TotalSeconds;
        hash.Stop();

        Measure.Print("core-seconds-per-second", cores / Math.Max(1e-9, frames * settings.fixDeltaTime), "s");
        Measure.Print("bytes-per-logic-frame", (double)bytes / Math.Max(1, fought), "B");
        Measure.Print("peak-memory", peak / 1048576.0, "MB");
        Measure.Print("frames", frames, "");
        Measure.Print("winner", BattleData.Instance.VictoryCampId, "");
        Console.WriteLine($"hash {(hash.All.Count > 0 ? hash.All[^1].Hash : 0):x16}");
    }

    static int Option(string[] args, string name, int usual)
    {
        int at = Array.IndexOf(args, "--" + name);
        return at >= 0 && at + 1 < args.Length && int.TryParse(args[at + 1], NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : usual;
    }
}
