/*
 * Photographs the characters in a row, or one alone, and prints how many triangles each has at its
 * levels of detail. Draw dresses, arms and places them first, then aims the camera and lets some
 * frames pass before the picture.
 */
using LastCamp.Game.Animation;

namespace LastCamp.Bench;

/// <summary>Draws the six characters side by side, so that one sees whether they differ.</summary>
sealed class FiguresBench : IBench
{
    public string Name => "figures";
    public string About => "--shot file.png [--yaw 200] [--metres 2.4] [--size 1600x560] [--enemy] [--level 0..2] [--only 0..5] [--outfit 0..1] [--state AimIdle]: the characters in a row";

    public void Run(CommandLine options) => Stage.Play(options.Size("size", 1600, 560), stage => Draw(stage, options));

    static void Draw(Stage stage, CommandLine options)
    {
        float yaw = options.Real("yaw", 200);
        int only = options.Number("only", -1), level = options.Number("level", -1);
        Q turn = SimMath.Euler(0, yaw, 0);
        for (int i = 0; i < 6; i++)
        {
            if (only >= 0 && i != only)
                continue;
            // The places run from -2.625 to 2.625 m, 1.05 m apart. They are turned by the camera's
            // yaw, so the row stays square to the view; a single character stands in the middle.
            AvatarSystem avatar = stage.Dress(i, only >= 0 ? default : turn * new V3((i - 2.5f) * 1.05f, 0, 0), options.Number("outfit", 0));
            stage.Arm(avatar, options.Text("state", "UI_Show_Stand_01"));
            avatar.ShowTeam(options.Has("enemy"));
            LodGroup g = avatar.mainObj!.Child("AvatarRoot")!.Get<LodGroup>()!;
            // Only skinned renderers with a mesh count, so the rifle's plain meshes would add
            // nothing.
            Console.WriteLine($"character {i}: {string.Join(", ", g.Levels.Select(l => l.Renderers.Sum(r => r is SkinnedRenderer { Mesh: { } m } ? m.TriangleCount : 0)))} triangles");
            g.Forced = level;
        }
        stage.Aim(new V3(0, 0.95f, 0), yaw, options.Real("pitch", 6), options.Real("metres", 2.4f));
        stage.Step(20);
        File.WriteAllBytes(options.Text("shot", "figures.png"), stage.Shoot().Png());
    }
}
