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
        var sheet = new Rgba[width * Moments * height * states.Length * views.Length];
        for (int row = 0; row < states.Length; row++)
        {
            // "1:Run@90" is the state "Run" of the layer 1, going to the right.
            // An asset path is played as an emote.
            if (states[row].Contains('/'))
            {
                animator.SetClip(AnimConst.DefaultDisplayClip, stage.Load<Clip>(states[row]));
                states[row] = "Display";
            }
            string[] at = states[row].Split('@'), parts = at[0].Split(':');
            int layer = parts.Length > 1 ? int.Parse(parts[0]) : 0;
            float direction = at.Length > 1 ? float.Parse(at[1]) : 0;
            V3 way = SimMath.Euler(0, direction, 0) * V3.UnitZ;
            animator.Set(AnimConst.m_PosXHashId, way.X);
            animator.Set(AnimConst.m_PosYHashId, way.Z);
            if (layer > 0 && at.Length == 1)
                animator.Fade(0, Animator.Id("Idle"), 0, 0);
            animator.Fade(layer, Animator.Id(parts[^1]), 0, 0);
            Clip? clip = animator.ShownClip(layer);
            if (clip is null)
            {
                Measure.Fail($"There is no clip for {states[row]}");
                continue;
            }
            V3 pace = way * SimMath.Length(clip.Pace);
            // A gait runs a few rounds first, so that the body knows its speed.
            float seconds = 0;
            void Walk(float until)
            {
                while (seconds < until - 0.001f)
                {
                    avatar.Node.Position += pace / 120;
                    stage.Pass(1 / 120f);
                    seconds += 1 / 120f;
                }
            }
            Walk(clip.Loop ? MathF.Ceiling(1 / clip.Length) * clip.Length : 0);
            float start = seconds;
            for (int i = 0; i < Moments; i++)
            {
                Walk(start + clip.Length * i / (clip.Loop ? Moments : Moments - 1));
                for (int v = 0; v < views.Length; v++)
                {
                    float yaw = views[v] switch { 's' => 90, 'f' => 180, 'b' => 12, _ => 145 };
                    V3 body = avatar.Node.Position;
                    stage.MoveGround(new V3(MathF.Round(body.X), 0, MathF.Round(body.Z)));
                    stage.Aim(body + new V3(0, metres * 0.43f, 0), yaw, 7, metres);
                    stage.Pass(0);
                    Rgba[] picture = stage.Shoot().Pixels;
                    int left = i * width, top = (row * views.Length + v) * height;
                    for (int y = 0; y < height; y++)
                        picture.AsSpan(y * width, width).CopyTo(sheet.AsSpan((states.Length * views.Length * height - top - height + y) * width * Moments + left));
                }
            }
            Console.WriteLine($"{states[row],-28} {clip.Length:0.###} s {SimMath.Length(clip.Pace):0.#} m/s");
        }
        Texture all = Texture.Of(width * Moments, height * states.Length * views.Length, sheet);
        File.WriteAllBytes(options.Text("shot", "clips.png"), all.Png());
    }
}
