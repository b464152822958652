/*
 * Draws each asked movement as rows of ten pictures, one row for each view, and saves them as one
 * image. Run opens the stage at the size of a cell, and Draw dresses a single character that the
 * movements share. Begin puts the animator into a state and returns its clip and direction; Play
 * then moves the body and calls back at each moment, when Look takes the pictures. Place and
 * animator settings carry over from one movement to the next.
 */
using LastCamp.Game.Animation;

namespace LastCamp.Bench;

/// <summary>
/// Draws movements as a sheet: ten moments of each from the side and from the front, on a body that really goes as fast as its gait.
/// </summary>
sealed class ClipsBench : IBench
{
    const int Moments = 10;

    public string Name => "clips";
    public string About => "--states Idle,Run@90,1:Kestrel_Reload [--shot file.png] [--cell 200x220] [--weapon 1] [--who 0] [--views sf] [--metres 2.2]: sheets of movements";

    public void Run(CommandLine options)
    {
        (int width, int height) = options.Size("cell", 200, 220);
        Stage.Play((width, height), stage => Draw(stage, options, width, height));
    }

    static void Draw(Stage stage, CommandLine options, int width, int height)
    {
        string[] states = options.Text("states", "Idle").Split(',');
        string views = options.Text("views", "sf");
        float weapon = options.Real("weapon", 1), metres = options.Real("metres", 2.2f);
        AvatarSystem avatar = stage.Dress(options.Number("who", 0), default);
        Animator animator = avatar.mainObj!.Get<Animator>()!;
        animator.Culling = Culling.Always;
        animator.Set(AnimConst.m_WeaponTypeHashId, weapon);
        if (weapon is > 0 and < 4)
            stage.Arm(avatar, "Idle");
        // With two states and the views "sf" there are four rows, and the second state seen from
        // the front goes to row 1 * 2 + 1 = 3.
        var sheet = new Sheet(width, height, Moments, states.Length * views.Length);
        for (int row = 0; row < states.Length; row++)
        {
            (Clip? clip, V3 way) = Begin(stage, animator, states[row]);
            // The rows of a movement without a clip stay blank, and the others are still drawn.
            if (clip is null)
            {
                Measure.Fail($"There is no clip for {states[row]}");
                continue;
            }
            Play(stage, avatar, clip, way, moment =>
            {
                for (int view = 0; view < views.Length; view++)
                    sheet.Put(moment, row * views.Length + view, Look(stage, avatar.Node.Position, views[view], metres));
            });
            Console.WriteLine($"{states[row],-28} {clip.Length:0.###} s {SimMath.Length(clip.Pace):0.#} m/s");
        }
        sheet.Save(options.Text("shot", "clips.png"));
    }

    /// <summary>"1:Run@90" is the state "Run" of the layer 1, going to the right. An asset path is played as an emote.</summary>
    static (Clip? Clip, V3 Way) Begin(Stage stage, Animator animator, string asked)
    {
        if (asked.Contains('/'))
        {
            animator.SetClip(AnimConst.DefaultDisplayClip, stage.Load<Clip>(asked));
            asked = "Display";
        }
        string[] at = asked.Split('@'), parts = at[0].Split(':');
        int layer = parts.Length > 1 ? int.Parse(parts[0]) : 0;
        V3 way = SimMath.Euler(0, at.Length > 1 ? float.Parse(at[1]) : 0, 0) * V3.UnitZ;
        animator.Set(AnimConst.m_PosXHashId, way.X);
        animator.Set(AnimConst.m_PosYHashId, way.Z);
        // An upper layer asked for without a direction plays over a standing body; with one, layer
        // 0 keeps the state it had.
        if (layer > 0 && at.Length == 1)
            animator.Fade(0, Animator.Id("Idle"), 0, 0);
        animator.Fade(layer, Animator.Id(parts[^1]), 0, 0);
        return (animator.ShownClip(layer), way);
    }

    static void Play(Stage stage, AvatarSystem avatar, Clip clip, V3 way, Action<int> show)
    {
        const float Step = 1 / 120f;
        V3 pace = way * SimMath.Length(clip.Pace);
        float seconds = 0;
        // A gait runs a few rounds first, so that the body knows its speed.
        Walk(clip.Loop ? MathF.Ceiling(1 / clip.Length) * clip.Length : 0);
        float start = seconds;
        for (int i = 0; i < Moments; i++)
        {
            // A loop ends where it begins, so it is split into tenths: 1 s gives 0 to 0.9 s.
            // Another clip is split into ninths, so that the last picture shows its end.
            Walk(start + clip.Length * i / (clip.Loop ? Moments : Moments - 1));
            show(i);
        }

        void Walk(float until)
        {
            // The time goes on from the call before, and the millisecond of margin keeps rounding
            // from adding a step.
            for (; seconds < until - 0.001f; seconds += Step)
            {
                avatar.Node.Position += pace * Step;
                stage.Pass(Step);
            }
        }
    }

    /// <summary>From the side, the front, behind or a little aside.</summary>
    static Texture Look(Stage stage, V3 body, char view, float metres)
    {
        float yaw = view switch { 's' => 90, 'f' => 180, 'b' => 12, _ => 145 };
        stage.KeepGroundBelow(body);
        stage.Aim(body + new V3(0, metres * 0.43f, 0), yaw, 7, metres);
        // No time passes here, so the views of one moment show the same pose.
        stage.Pass(0);
        return stage.Shoot();
    }
}
