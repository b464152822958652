/*
 * Measures how fast standing feet slide over the ground and how long it takes to pose ten people.
 * Run goes through five gaits at full and at 0.8 speed, and calls Slide for 24 directions of each,
 * all on the same avatar and animator. Cost follows with people of its own and calls the animators
 * directly, without running frames.
 */
using System.Diagnostics;
using LastCamp.Game.Animation;

namespace LastCamp.Bench;

/// <summary>Tells how far feet slide on the ground, for each gait in all directions and at other speeds, and what posing people costs.</summary>
sealed class MotionBench : IBench
{
    const float Step = 1 / 240f;

    public string Name => "motion";
    public string About => "sliding feet, and the time of a pose";

    public void Run(CommandLine options) => Stage.Play((320, 200), stage =>
    {
        Peer.Current.Get<Drawing>().Paused = true;
        AvatarSystem avatar = stage.Dress(0, default);
        Animator animator = avatar.mainObj!.Get<Animator>()!;
        animator.Culling = Culling.Always;
        animator.Set(AnimConst.m_WeaponTypeHashId, 1);
        foreach (string gait in (ReadOnlySpan<string>)["Walk", "Run", "Dash", "CrouchWalk", "CrouchRun"])
        {
            foreach (float speed in (ReadOnlySpan<float>)[1, 0.8f])
            {
                float sum = 0, most = 0;
                int worst = 0;
                // Steps of 15 degrees make 24 directions, which is what the sum is divided by
                // below.
                for (int direction = 0; direction < 360; direction += 15)
                {
                    float slide = Slide(stage, avatar, animator, gait, direction, speed);
                    sum += slide;
                    if (slide > most)
                        (most, worst) = (slide, direction);
                }
                Console.WriteLine($"{gait,-11} at {speed:0.0}: {sum / 24:0.000} m/s on average, {most:0.000} at {worst} degrees");
            }
        }
        Cost(stage);
    });

    /// <summary>
    /// Moves the body at a share of the clip's own speed and returns the mean sliding speed of the
    /// feet in metres a second.
    /// </summary>
    static float Slide(Stage stage, AvatarSystem avatar, Animator animator, string gait, float direction, float speed)
    {
        V3 way = SimMath.Euler(0, direction, 0) * V3.UnitZ;
        animator.Set(AnimConst.m_PosXHashId, way.X);
        animator.Set(AnimConst.m_PosYHashId, way.Z);
        animator.Fade(0, Animator.Id(gait), 0, 0);
        Clip clip = animator.ShownClip(0)!;
        V3 pace = way * (SimMath.Length(clip.Pace) * speed);
        // Far people are posed less often, so the camera stays near.
        avatar.Node.Position = default;
        stage.Aim(default, 90, 7, 3);
        // Despite its name, this is the number of steps in one round of the clip: about 240 for a
        // clip of 1 s.
        int rounds = (int)(clip.Length / Step), samples = 0;
        float sum = 0;
        V3[,] last = new V3[2, 2];
        // Three rounds and half a second go by unjudged, so that the pose has settled and the last
        // points are real ones; only the final round counts. For 240 steps a round that is 1080
        // steps, judged after number 840.
        for (int i = 0; i < rounds * 4 + 120; i++)
        {
            avatar.Node.Position += pace * Step;
            stage.Pass(Step);
            for (int side = 0; side < 2; side++)
            {
                Node foot = animator.Bone(side == 0 ? HumanBone.LeftFoot : HumanBone.RightFoot)!;
                V3 ball = foot.ToWorld(new V3(Sole.Ball, 0, -Sole.Ankle)), heel = foot.ToWorld(new V3(-Sole.Heel, 0, -Sole.Ankle));
                // The foot turns about the lower one; the other may move.
                int lower = ball.Y <= heel.Y ? 0 : 1;
                V3 at = lower == 0 ? ball : heel, before = last[side, lower];
                // The same point must have been within 0.6 mm of the ground both now and a step
                // ago; otherwise the foot is landing or lifting, and its movement is no slide.
                if (i > rounds * 3 + 120 && at.Y < 0.0006f && before.Y < 0.0006f)
                {
                    sum += SimMath.Length((at - before) with { Y = 0 }) / Step;
                    samples++;
                }
                (last[side, 0], last[side, 1]) = (ball, heel);
            }
        }
        // A gait whose feet never touched in the judged round counts as 0.
        return samples > 0 ? sum / samples : 0;
    }

    /// <summary>
    /// Poses ten people for 40 rounds of 50 frames. The time is that of the fastest round, divided
    /// by its frames, which leaves out warming up and disturbances; the bytes are those of the
    /// whole last round.
    /// </summary>
    static void Cost(Stage stage)
    {
        var animators = new List<Animator>();
        for (int i = 0; i < 10; i++)
            animators.Add(stage.Dress(i % 6, new V3(i, 0, 0)).mainObj!.Get<Animator>()!);
        foreach (Animator a in animators)
            a.Culling = Culling.Always;
        stage.Aim(default, 90, 7, 3);
        var timer = new Stopwatch();
        float best = float.MaxValue;
        long bytes = 0;
        for (int round = 0; round < 40; round++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            timer.Restart();
            for (int frame = 0; frame < 50; frame++)
            {
                foreach (Animator a in animators)
                {
                    // Three centimetres to and fro, so the bodies move but end each round where
                    // they began.
                    a.Node.Position += new V3(0, 0, frame % 2 == 0 ? 0.03f : -0.03f);
                    a.PoseNow(1 / 60f);
                }
            }
            best = MathF.Min(best, (float)timer.Elapsed.TotalMilliseconds / 50);
            bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Console.WriteLine($"poses of 10 people: {best:0.000} ms a frame, {bytes} bytes");
    }
}
