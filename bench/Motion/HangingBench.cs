/*
 * Films runners who turn round, one row of the sheet for each character, and then measures the
 * time and memory that swinging their chains takes. Film steps the game finely without drawing and
 * draws only the ten moments it hands back. Cost comes last, on the same stage, with a crowd of
 * its own whose chains it swings directly.
 */
using System.Diagnostics;
using LastCamp.Game.Animation;

namespace LastCamp.Bench;

/// <summary>Draws moments of people who run and then turn round, to see how their coats and capes follow, and tells what that costs.</summary>
sealed class HangingBench : IBench
{
    const int Moments = 10, Lark = 1, Flint = 4, Wren = 5;
    const float Step = 1 / 120f, UntilTurn = 0.4f, TurnSeconds = 0.3f, Apart = 0.09f;

    public string Name => "hanging";
    public string About => "[--shot hanging.png] [--cell 180x220] [--who 1,4,5] [--yaw 60] [--speed 4] [--off]: what hangs on bodies while they run and turn";

    public void Run(CommandLine options)
    {
        (int width, int height) = options.Size("cell", 180, 220);
        int[] who = options.Has("who") ? options.Numbers("who", ',') : [Lark, Flint, Wren];
        Stage.Play((width, height), stage =>
        {
            SpringBoneManager.Instance.isStop = options.Has("off");
            var sheet = new Sheet(width, height, Moments, who.Length);
            for (int row = 0; row < who.Length; row++)
                Film(stage, who[row], options.Real("yaw", 60), options.Real("speed", 4), (moment, picture) => sheet.Put(moment, row, picture));
            sheet.Save(options.Text("shot", "hanging.png"));
            Cost(stage);
        });
    }

    static void Film(Stage stage, int who, float yaw, float speed, Action<int, Texture> show)
    {
        Drawing drawing = Peer.Current.Get<Drawing>();
        AvatarSystem avatar = stage.Dress(who, default);
        avatar.Hang([]);
        Animator animator = avatar.mainObj!.Get<Animator>()!;
        animator.Culling = Culling.Always;
        stage.Arm(avatar, "Run");
        animator.Set(AnimConst.m_PosYHashId, 1);
        // The run begins 1.5 s before the first picture, so that coats have settled into it.
        // Pictures follow every 0.09 s: numbers 0 to 4 come before the turn at 0.4 s, 5 to 7
        // within it, and 8 and 9 after its end at 0.7 s.
        float time = -1.5f;
        for (int i = 0; i < Moments; i++)
        {
            drawing.Paused = true;
            for (; time < i * Apart; time += Step)
            {
                avatar.Node.Euler = new V3(0, 180 * SimMath.Clamp01((time - UntilTurn) / TurnSeconds), 0);
                avatar.Node.Position += avatar.Node.Forward * (speed * Step);
                stage.Aim(avatar.Node.Position + new V3(0, 0.95f, 0), yaw, 5, 2.3f);
                stage.Pass(Step);
            }
            stage.KeepGroundBelow(avatar.Node.Position);
            drawing.Paused = false;
            // Draws the moment just reached without moving the time on.
            stage.Pass(0);
            show(i, stage.Shoot());
        }
        // The next character starts from the same place, so this one must not stay in the picture.
        avatar.Node.Active = false;
    }

    static void Cost(Stage stage)
    {
        const int People = 40, Pictures = 600;
        List<SpringBoneEntity> chains = [];
        List<AvatarSystem> all = [];
        for (int i = 0; i < People; i++)
        {
            all.Add(stage.Dress(i % 6, new V3(i % 8, 0, i / 8)));
            all[i].Hang(chains);
        }
        stage.Aim(default, 0, 5, 3);
        var taken = new double[Pictures];
        long garbage = GC.GetAllocatedBytesForCurrentThread();
        for (int i = 0; i < Pictures; i++)
        {
            // Fifty pictures forward and fifty back, 2.5 m each way, keep the bodies moving
            // without letting them wander off. This happens before the clock starts, so only the
            // swinging is timed.
            foreach (AvatarSystem one in all)
                one.Node.Position += new V3(0, 0, i % 100 < 50 ? 0.05f : -0.05f);
            long start = Stopwatch.GetTimestamp();
            foreach (SpringBoneEntity chain in chains)
                chain.Swing(1);
            taken[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        // The memory is counted over the whole loop, moving the bodies included; the array of
        // times was made before it.
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        // Once sorted, entry 300 of 600 is the median and entry 60 the bound of the fastest tenth.
        Array.Sort(taken);
        Console.WriteLine($"{People} people, {chains.Count} chains: {taken[Pictures / 2]:0.000} ms a step, {taken[Pictures / 10]:0.000} in the best tenth, {garbage / Pictures} bytes of garbage");
    }
}
