using System.Globalization;

namespace LastCamp.Game.DevTools;

/// <summary>
/// Plays battles of bots one after the other, and prints how each ended and what they cost. The same loop serves with and without
/// a window, so that the lines of the two can be compared.
/// </summary>
public sealed class BattleSeries(CommandLine options, Action runFrame, int usualMode = 10004)
{
    /// <summary>Logic frames after which everybody has shot, died and come back, so that pools are filled.</summary>
    const int WarmUp = 900;

    readonly int battles = options.Number("battles", 1), seconds = options.Number("seconds", 0), firstSeed = options.Number("seed", 1);
    readonly List<int> kills = [];
    TimeSpan processorTime;
    long warmBytes, peakMemory;
    int allFrames, warmFrames;

    /// <summary>The program's managers stand; no battle has begun.</summary>
    public event Action? Booted;

    /// <summary>After each engine frame of a running battle.</summary>
    public event Action? FrameRan;

    public int Seed { get; private set; }

    /// <summary>Logic frames of the running battle.</summary>
    public int Played { get; private set; }

    public static bool Fights => BattleManager.Instance!.BattlePhase == BattlePhase.Battle;

    /// <summary>From now on nothing should be allocated.</summary>
    public bool IsWarm => Fights && Played > WarmUp;

    /// <summary>Plays all battles, for a program that shows so many pictures a second.</summary>
    /// <exception cref="FormatException">There is no such battle.</exception>
    public void Run(int pictureRate)
    {
        ComponentTypes.Register(typeof(BattleSeries).Assembly);
        GameSettings settings = GameSettings.Instance;
        settings.FrameRate = Math.Max(pictureRate, settings.FixFrameRate);
        settings.ResetFrame();
        BattleBoot boot = new Node("Boot").Add<BattleBoot>();
        if (!RunUntil(() => boot.Ready))
            return;
        if (BattleChoice.WhyNot(options.Number("mode", usualMode), options.Number("map", 0), options.Number("level", 1)) is { } why)
            throw new FormatException(why);
        DebugLog.setLogSwitcher(info: false, error: true, warning: true);
        Booted?.Invoke();

        for (Seed = firstSeed; Seed < firstSeed + battles; Seed++)
        {
            var battle = new BotBattle
            {
                ModeId = options.Number("mode", usualMode),
                SceneId = options.Number("map", 0),
                Bots = options.Number("bots", 10),
                Level = options.Number("level", 1),
                OwnLevel = options.Has("own") ? options.Number("own", 1) : null,
                HasPerson = options.Has("person"),
                Seed = Seed,
            };
            battle.Start();
            if (!RunUntil(() => BattleManager.Instance!.LogicStarted || battle.Over))
                break;
            Play(seconds == 0 ? int.MaxValue : seconds * settings.FixFrameRate);
            if (Seed + 1 == firstSeed + battles)
                break;
            battle.Stop();
            if (!RunUntil(() => battle.Over))
                break;
        }

        Print("core-seconds-per-second", processorTime.TotalSeconds / Math.Max(1e-9, allFrames * settings.fixDeltaTime), "s");
        Print("bytes-per-logic-frame", (double)warmBytes / Math.Max(1, warmFrames), "B");
        Print("peak-memory", peakMemory / 1048576.0, "MB");
        Print("frames", allFrames, "");
    }

    /// <summary>One figure a line: name, value, unit.</summary>
    public static void Print(string name, double value, string unit) =>
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {value:0.###} {unit}"));

    /// <summary>False when the program was ended first.</summary>
    bool RunUntil(Func<bool> reached)
    {
        while (!reached() && !Engine.App.IsQuitting)
            runFrame();
        return !Engine.App.IsQuitting;
    }

    void Play(int longest)
    {
        var hash = new BattleHash();
        hash.Start();
        Played = 0;
        while (BattleManager.Instance!.LogicStarted && Played < longest && !Engine.App.IsQuitting)
        {
            RunCounted();
            NoteKills();
            FrameRan?.Invoke();
        }
        hash.Stop();
        allFrames += Played;
        peakMemory = Math.Max(peakMemory, Environment.WorkingSet);
        ulong last = hash.All.Count > 0 ? hash.All[^1].Hash : 0;
        Console.WriteLine($"seed {Seed} frames {Played} kills {string.Join(':', kills)} winner {BattleData.Instance.VictoryCampId} hash {last:x16}");
    }

    // The camps are forgotten in the frame in which the battle ends.
    void NoteKills()
    {
        if (BattleData.Instance.camps.Count == 0)
            return;
        kills.Clear();
        foreach (CampBattleInfo camp in BattleData.Instance.camps.Values)
            kills.Add(camp.KillTimes);
    }

    /// <summary>Runs a frame and counts what it costs, without those who look on.</summary>
    void RunCounted()
    {
        bool warm = IsWarm;
        int before = ObjManager.CurrRenderFrameId;
        TimeSpan began = Environment.CpuUsage.TotalTime;
        long allocated = GC.GetAllocatedBytesForCurrentThread();
        runFrame();
        // Each round counts its frames anew.
        int passed = Math.Max(0, ObjManager.CurrRenderFrameId - before);
        Played += passed;
        processorTime += Environment.CpuUsage.TotalTime - began;
        if (!warm)
            return;
        warmBytes += GC.GetAllocatedBytesForCurrentThread() - allocated;
        warmFrames += passed;
    }
}
