using System.Collections.Immutable;
using LastCamp.Game.Core;

namespace LastCamp.Bench;

/// <summary>Runs through a street, a pit and a wood, draws every frame, and tells how much of each changes though nothing moved.</summary>
sealed class SeriesBench : IBench
{
    const int Rate = 30, Frames = 60, Settling = 60;
    const float Speed = 7, EyeHeight = 1.7f, Sky = 60;

    /// <summary>The share of a picture whose sudden change catches the eye.</summary>
    const double Striking = 0.002;

    public string Name => "series";
    public string About => "[--tier 0..3] [--size 960x540] [--only Street] [--out DIR]: sixty frames of a run through street, pit and wood, and what pops in them";

    static ImmutableArray<(string Name, string Map, float X, float Z, float Yaw)> Runs { get; } =
    [
        ("Street", "Quarry", 60, 92, 0),
        ("Pit", "Quarry", 74, 96, 90),
        ("Wood", "Island", 385, 690, 40),
    ];

    public void Run(CommandLine options) => Stage.Play(options.Size("size", 960, 540), stage =>
    {
        Quality.Level = options.Number("tier", 0);
        foreach ((string name, string map, float x, float z, float yaw) in Runs)
        {
            if (options.Text("only", name) == name)
                stage.Visit(map, camera => Follow(stage, camera, name, new V3(x, 0, z), yaw, options.Has("out") ? options.Text("out") : null));
        }
    });

    static void Follow(Stage stage, Camera camera, string name, V3 from, float yaw, string? folder)
    {
        V3 way = SimMath.Euler(0, yaw, 0) * V3.UnitZ * (Speed / Rate);
        camera.Node.Euler = new V3(2, yaw, 0);
        Put(camera, from);
        stage.Step(Settling);
        double all = 0, most = 0;
        for (int i = 0; i < Frames; i++)
        {
            Put(camera, from + way * i);
            stage.Step();
            Texture shot = stage.Shoot();
            if (folder is not null)
                File.WriteAllBytes(Path.Combine(folder, $"{name}-{i:00}.png"), shot.Png());
            double popped = Popped(stage, camera, shot, way);
            if (popped > Striking)
            {
                Console.WriteLine($"{name} frame {i}: {popped:0.0%} changes at once");
                if (folder is not null)
                    File.WriteAllBytes(Path.Combine(folder, $"{name}-{i:00}-again.png"), stage.Shoot().Png());
            }
            (all, most) = (all + popped / Frames, Math.Max(most, popped));
        }
        Measure.Print($"{name.ToLowerInvariant()}-popping", all * 100, "% of a frame");
        Measure.Print($"{name.ToLowerInvariant()}-most-popping", most * 100, "% of a frame");
    }

    /// <summary>Takes the next step and comes back, all in one moment: what looks different then has changed its shape, its shadow or its being there.</summary>
    static double Popped(Stage stage, Camera camera, Texture before, V3 way)
    {
        V3 here = camera.Node.Position;
        foreach (V3 place in (ReadOnlySpan<V3>)[here + way, here])
        {
            camera.Node.Position = place;
            stage.Pass(0);
        }
        return (double)HiddenThings.Differing(before, stage.Shoot()) / before.Pixels.Length;
    }

    static void Put(Camera camera, V3 at)
    {
        const int Ground = 1 << (int)ELayer.Terrain | 1 << (int)ELayer.Bound;
        // The eye glides over small steps.
        float height = Physics.Ray(at with { Y = camera.Node.Position.Y + 1 }, -V3.UnitY, out Hit below, Sky * 4, Ground) || Physics.Ray(at with { Y = Sky * 3 }, -V3.UnitY, out below, Sky * 6, Ground) ? below.Point.Y + EyeHeight : EyeHeight;
        camera.Node.Position = at with { Y = MathF.Abs(height - camera.Node.Position.Y) < 2 ? SimMath.Lerp(camera.Node.Position.Y, height, 0.2f) : height };
    }
}
