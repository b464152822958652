/*
 * Times the physics and navigation calls of a logic frame without running the game's own logic.
 * Run bakes the ways, lets FindGoals collect places for the path searches, runs 200 frames to warm
 * up, clears the measure and then times the frames that count. Each LogicFrame times five kinds of
 * work inside one outer timing. All of them draw from the same dice with a fixed seed, so a
 * changed number of draws in one alters what the others do.
 */
using System.Diagnostics;

namespace LastCamp.Bench;

/// <summary>What physics and navigation cost in one logic frame of a full battle.</summary>
sealed class EngineBench : IBench
{
    /// <summary>
    /// Sweeps must not exceed the number of bodies, because Throw takes one body for each sweep;
    /// the rays go round the bodies by remainder and may be more.
    /// </summary>
    const int Moves = Crowd.Characters, ShortRays = 300, LongRays = 200, Sweeps = 100, Paths = 10;

    /// <summary>Scenery, ground and hurt boxes: what bullets look for.</summary>
    const int Shots = 0x07536010;

    const int Scenery = 0x07502290;

    readonly Dice dice = new(3);
    readonly List<V3> corners = new(256);
    readonly List<V3> goals = [];
    /// <summary>
    /// Each body's step for one frame, kept until the next turn. Walk fills it when frame % 30 is
    /// 0, so counting has to begin at 0.
    /// </summary>
    V3[] heading = [];

    public string Name => "engine";
    public string About => "physics and navigation in one logic frame with 100 characters";

    public void Run(string[] args)
    {
        int frames = args.Length > 0 ? int.Parse(args[0]) : 600;
        using Crowd crowd = new();
        using (crowd.Peer.Enter())
        {
            long start = Stopwatch.GetTimestamp();
            NavData ways = crowd.AddWays();
            Measure.Print("bake-ways", Stopwatch.GetElapsedTime(start).TotalSeconds, "s");
            Measure.Print("way-polygons", ways.Polygons, "polygons");
            FindGoals(crowd);
            heading = new V3[Crowd.Characters];
            Measure measure = new();
            for (int i = 0; i < 200; i++)
                LogicFrame(crowd, measure, i);
            measure.Clear();

            // Counts only what this thread allocates, including what the timing itself needs.
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < frames; i++)
                LogicFrame(crowd, measure, i);
            long bytes = GC.GetAllocatedBytesForCurrentThread() - before;

            // The measure holds microseconds, hence the division for milliseconds.
            Measure.Print("logic-frame-ms", measure.Median("logic-frame") / 1000, "ms");
            Measure.Print("logic-frame-90%", measure.Share("logic-frame", 0.9) / 1000, "ms");
            Measure.Print("bytes-per-frame", (double)bytes / frames, "bytes");
            foreach (string name in measure.Names.Where(n => n != "logic-frame"))
                Measure.Print(name, measure.Median(name), "us");
        }
    }

    void LogicFrame(Crowd crowd, Measure measure, int frame) => measure.Time("logic-frame", 1, () =>
    {
        measure.Time("move", Moves, () => Walk(crowd, frame));
        measure.Time("short-ray", ShortRays, () => FeelGround(crowd));
        measure.Time("long-ray", LongRays, () => Look(crowd));
        measure.Time("sphere-sweep", Sweeps, () => Throw(crowd));
        measure.Time("path", Paths, FindWays);
    });

    /// <summary>Places all over the map that can be reached from each other.</summary>
    void FindGoals(Crowd crowd)
    {
        for (int i = 0; i < 20000 && goals.Count < 400; i++)
        {
            if (!NavMesh.Nearest(crowd.TownPlace(dice), 3, out V3 on))
                continue;
            // From the second goal on, goals[0] is fixed and each new place must be reachable from
            // it.
            if (goals.Count > 1 && NavMesh.Path(goals[0], on, corners) != PathState.Complete)
                continue;
            // The second goal must be reachable and at least 300 from the first; otherwise the
            // list is emptied and the new place becomes the first. With A alone, a B 120 away
            // replaces A; a C reachable from B and 350 away is then kept beside it. So the search
            // does not settle on a start in a small closed-off patch.
            if (goals.Count == 1 && (NavMesh.Path(goals[0], on, corners) != PathState.Complete || SimMath.Distance(goals[0], on) < 300))
                goals.Clear();
            goals.Add(on);
        }
    }

    void Walk(Crowd crowd, int frame)
    {
        for (int i = 0; i < Moves; i++)
        {
            CharacterController body = crowd.Bodies[i];
            if (frame % 30 == 0)
            {
                float angle = dice.Range(0, 360);
                heading[i] = SimMath.Euler(0, angle, 0) * new V3(0, 0, 0.4f);
                body.Node.Rotation = SimMath.Euler(0, angle, 0);
            }
            // The small downward step keeps a grounded body in touch with the ground; in the air
            // it sinks twice as fast.
            body.Move(heading[i] + new V3(0, body.Grounded ? -0.2f : -0.4f, 0));
            V3 p = body.Node.Position;
            // Whoever comes within 5 of the map's edge is put down elsewhere in town, 1 above the
            // place, and so never walks off.
            if (p.X < 5 || p.Z < 5 || p.X > Crowd.Size - 5 || p.Z > Crowd.Size - 5)
                body.Node.Position = crowd.TownPlace(dice) + new V3(0, 1, 0);
        }
    }

    void FeelGround(Crowd crowd)
    {
        // Begins 0.4 above the body's position and is 0.9 long, so it reaches 0.5 below it.
        for (int i = 0; i < ShortRays; i++)
            Physics.Ray(crowd.Bodies[i % Moves].Node.Position + new V3(0, 0.4f, 0), new V3(0, -1, 0), out _, 0.9f, Scenery);
    }

    void Look(Crowd crowd)
    {
        for (int i = 0; i < LongRays; i++)
        {
            V3 d = dice.Direction();
            // Flattens the direction so that most rays run along the land instead of soon ending
            // in sky or ground. It is no longer of length 1 afterwards.
            d.Y *= 0.1f;
            Physics.Ray(crowd.Bodies[i % Moves].Node.Position + new V3(0, 1.6f, 0), d, out _, 500, Shots);
        }
    }

    void Throw(Crowd crowd)
    {
        for (int i = 0; i < Sweeps; i++)
            Physics.Sphere(crowd.Bodies[i].Node.Position + new V3(0, 1.6f, 0), 0.2f, dice.Direction(), out _, 10, Shots);
    }

    void FindWays()
    {
        // Needs at least one goal, as the remainder by zero throws. Both ends may be the same
        // place.
        for (int i = 0; i < Paths; i++)
            NavMesh.Path(goals[(int)(dice.Next() % goals.Count)], goals[(int)(dice.Next() % goals.Count)], corners);
    }
}
