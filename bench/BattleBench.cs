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
    public string About => "whole battles of bots: --mode 10004 --map 0 --bots 10 --level 1 --seconds 0 --seed 1 --battles 1 --fps 15 --picture FILE --garbage";

    /// <summary>Logic frames after which everybody has shot, died and come back, so that pools are filled.</summary>
    const int WarmUp = 900;

    long bytes, peak;
    int frames, fought;
    Garbage? garbage;

    public void Run(string[] args)
    {
        int fps = Option(args, "fps", 15), battles = Option(args, "battles", 1);
        string picture = Text(args, "picture");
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

        using Process self = Process.GetCurrentProcess();
        double cores = 0;
        using BattleCourse? course = picture == "" ? null : new BattleCourse();
        garbage = args.Contains("--garbage") ? new Garbage() : null;
        for (int i = 0; i < battles; i++)
        {
            var battle = new BotBattle
            {
                ModeId = Option(args, "mode", 10004),
                SceneId = Option(args, "map", 0),
                Bots = Option(args, "bots", 10),
                Level = Option(args, "level", 1),
                Seed = Option(args, "seed", 1) + i,
            };
            battle.Start();
            while (!BattleManager.Instance!.LogicStarted && !battle.Over)
                peer.RunFrame(frame);
            self.Refresh();
            TimeSpan before = self.TotalProcessorTime;
            Play(peer, frame, Option(args, "seconds", 0), course, battle.Seed!.Value);
            self.Refresh();
            cores += (self.TotalProcessorTime - before).TotalSeconds;
            if (i + 1 == battles)
            {
                course?.Tell();
                course?.Save(picture);
            }
            battle.Stop();
            while (i + 1 < battles && !battle.Over)
                peer.RunFrame(frame);
        }

        garbage?.Print();
        Measure.Print("core-seconds-per-second", cores / Math.Max(1e-9, frames * settings.fixDeltaTime), "s");
        Measure.Print("bytes-per-logic-frame", (double)bytes / Math.Max(1, fought), "B");
        Measure.Print("peak-memory", peak / 1048576.0, "MB");
        Measure.Print("frames", frames, "");
    }

    void Play(Peer peer, double frame, int seconds, BattleCourse? course, int seed)
    {
        BattleManager manager = BattleManager.Instance!;
        if (course is not null)
            course.Seed = seed;
        var hash = new BattleHash();
        hash.Start();
        int played = 0, longest = seconds == 0 ? int.MaxValue : seconds * GameSettings.Instance.FixFrameRate;
        string score = "";
        for (int last = 0; manager.LogicStarted && played < longest; last = ObjManager.CurrRenderFrameId)
        {
            bool fights = manager.BattlePhase == BattlePhase.Battle;
            long allocated = GC.GetAllocatedBytesForCurrentThread();
            peer.RunFrame(frame);
            if (garbage is not null)
                garbage.Counts = fights && played > WarmUp;
            int passed = Math.Max(0, ObjManager.CurrRenderFrameId - last);
            played += passed;
            if (fights)
                course?.Look();
            if (fights && played > WarmUp)
            {
                bytes += GC.GetAllocatedBytesForCurrentThread() - allocated;
                fought += passed;
            }
            if (played % 150 != 0)
                continue;
            peak = Math.Max(peak, Environment.WorkingSet);
            score = string.Join(':', BattleData.Instance.camps.Values.Select(c => c.KillTimes));
        }
        hash.Stop();
        frames += played;
        Console.WriteLine($"seed {seed} frames {played} kills {score} winner {BattleData.Instance.VictoryCampId} hash {(hash.All.Count > 0 ? hash.All[^1].Hash : 0):x16}");
    }

    static string Text(string[] args, string name)
    {
        int at = Array.IndexOf(args, "--" + name);
        return at >= 0 && at + 1 < args.Length ? args[at + 1] : "";
    }

    static int Option(string[] args, string name, int usual)
    {
        int at = Array.IndexOf(args, "--" + name);
        return at >= 0 && at + 1 < args.Length && int.TryParse(args[at + 1], NumberStyles.Integer, CultureInfo.InvariantCulture, out int value) ? value : usual;
    }
}
