using System.Diagnostics;

namespace LastCamp.Bench;

/// <summary>What physics and navigation cost in one logic frame of a full battle.</summary>
sealed class EngineBench : IBench
{
    const int ShortRays = 300, LongRays = 200, Sweeps = 100, Paths = 10;

    /// <summary>Scenery, ground and hurt boxes: what bullets look for.</summary>
    const int Shots = 0x07536010;

    readonly Dice dice = new(3);
    readonly List<V3> corners = new(256);
    readonly List<V3> goals = [];

    public string Name => "engine";
    public string About => "[--frames 600]: physics and navigation in one logic frame with 100 characters";

    public void Run(CommandLine options)
    {
        int frames = options.Number("frames", 600);
        using Crowd crowd = new();
        using (crowd.Peer.Enter())
        {
            long start = Stopwatch.GetTimestamp();
            NavData ways = crowd.AddWays();
            Measure.Print("bake-ways", Stopwatch.GetElapsedTime(start).TotalSeconds, "s");
            Measure.Print("way-polygons", ways.Polygons, "polygons");
            FindGoals(crowd);

            (string Name, int Count, Action Step)[] steps =
            [
                ("move", Crowd.Characters, crowd.Walk),
                ("short-ray", ShortRays, () => FeelGround(crowd)),
                ("long-ray", LongRays, () => Look(crowd)),
                ("sphere-sweep", Sweeps, () => Throw(crowd)),
                ("path", Paths, FindWays),
            ];
            Measure measure = new();
            Action frame = () =>
            {
                foreach ((string name, int count, Action step) in steps)
                    measure.Time(name, count, step);
            };
            for (int i = 0; i < 300; i++)
                measure.Time("logic-frame", 1, frame);
            measure.Clear();

            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < frames; i++)
                measure.Time("logic-frame", 1, frame);
            long bytes = GC.GetAllocatedBytesForCurrentThread() - before;

            Measure.Print("logic-frame-ms", measure.Median("logic-frame") / 1000, "ms");
            Measure.Print("logic-frame-90%", measure.Share("logic-frame", 0.9) / 1000, "ms");
            Measure.Print("bytes-per-frame", (double)bytes / frames, "bytes");
            foreach ((string name, _, _) in steps)
                Measure.Print(name, measure.Median(name), "us");
        }
    }

    /// <summary>Places all over the map that can be reached from each other.</summary>
    void FindGoals(Crowd crowd)
    {
        while (goals.Count < 400)
        {
            if (!NavMesh.Nearest(crowd.TownPlace(dice), 3, out V3 on))
                continue;
            bool reached = goals.Count == 0 || NavMesh.Path(goals[0], on, corners) == PathState.Complete;
            // The first place may lie on a roof: start again until two towns are joined.
            if (goals.Count == 1 && (!reached || SimMath.Distance(goals[0], on) < 300))
                goals.Clear();
            if (reached || goals.Count == 0)
                goals.Add(on);
        }
    }

    void FeelGround(Crowd crowd)
    {
        for (int i = 0; i < ShortRays; i++)
            Physics.Ray(crowd.Bodies[i % Crowd.Characters].Node.Position + new V3(0, 0.4f, 0), new V3(0, -1, 0), out _, 0.9f, Crowd.Scenery);
    }

    void Look(Crowd crowd)
    {
        for (int i = 0; i < LongRays; i++)
        {
            V3 d = dice.Direction();
            d.Y *= 0.1f;
            Physics.Ray(crowd.Bodies[i % Crowd.Characters].Node.Position + new V3(0, 1.6f, 0), d, out _, 500, Shots);
        }
    }

    void Throw(Crowd crowd)
    {
        for (int i = 0; i < Sweeps; i++)
            Physics.Sphere(crowd.Bodies[i].Node.Position + new V3(0, 1.6f, 0), 0.2f, dice.Direction(), out _, 10, Shots);
    }

    void FindWays()
    {
        for (int i = 0; i < Paths; i++)
            NavMesh.Path(goals[(int)(dice.Next() % goals.Count)], goals[(int)(dice.Next() % goals.Count)], corners);
    }
}
