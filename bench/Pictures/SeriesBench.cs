using System.Collections.Immutable;
using LastCamp.Game.Core;
using LastCamp.Game.Render;

namespace LastCamp.Bench;

/// <summary>Runs through streets, pits and woods, draws every frame, and tells how much of each changes or flickers though nothing moved.</summary>
sealed class SeriesBench : IBench
{
    const int Rate = 30, Frames = 60, FramesBetweenLooks = 10;
    const float Speed = 7, EyeHeight = 1.7f, Sky = 60;

    /// <summary>Detail follows the budget by steps, of which each takes some seconds.</summary>
    const int DetailSteps = 12, DetailSeconds = 2;

    /// <summary>So short a step that hardly an edge passes a point, in metres.</summary>
    const float Hair = 0.001f;

    /// <summary>The share of a picture whose sudden change catches the eye.</summary>
    const double Striking = 0.002;

    public string Name => "series";
    public string About => "[--tier 0..3] [--size 960x540] [--only Street] [--first 0] [--frames 60] [--out DIR]: runs through streets, pits and a wood, and what pops and flickers in them";

    static ImmutableArray<(string Name, string Map, float X, float Z, float Yaw)> Runs { get; } =
    [
        ("Street", "Quarry", 60, 92, 0),
        ("Pit", "Quarry", 74, 96, 90),
        ("Wood", "Island", 385, 690, 40),
        ("Village", "Island", 346, 393, 90),
        ("Quarry", "Island", 490, 140, 60),
        ("Summit", "Island", 512, 530, 0),
    ];

    public void Run(CommandLine options) => Stage.Play(options.Size("size", 960, 540), stage =>
    {
        foreach ((string name, string map, float x, float z, float yaw) in Runs)
        {
            if (options.Text("only", name) == name)
                stage.Visit(map, camera => Follow(stage, camera, name, new V3(x, 0, z), yaw, options));
        }
    });

    static void Follow(Stage stage, Camera camera, string name, V3 from, float yaw, CommandLine options)
    {
        // As in a battle, what is small ends sooner than what is large.
        GameQualitySettings.SetQualityLevel(options.Number("tier", 0) + 1);
        camera.Node.Add<CameraLayerCullDistance>().CopyFromArray(GameQualitySettings.GetDefaultLayerCullingDistances());
        V3 way = SimMath.Euler(0, yaw, 0) * V3.UnitZ * (Speed / Rate);
        camera.Node.Euler = new V3(2, yaw, 0);
        int first = options.Number("first", 0), frames = options.Number("frames", Frames);
        Put(camera, from + way * first);
        for (int i = 0; i < DetailSteps; i++)
            stage.Pass(DetailSeconds);
        double all = 0, most = 0, flickering = 0;
        for (int i = first; i < first + frames; i++)
        {
            Put(camera, from + way * i);
            stage.Pass(1.0 / Rate);
            Texture shot = stage.Shoot();
            Store(shot, $"{name}-{i:00}");
            double popped = Popped(stage, camera, shot, way);
            if (popped > Striking)
            {
                Console.WriteLine($"{name} frame {i}: {popped:0.0%} changes at once");
                Store(stage.Shoot(), $"{name}-{i:00}-again");
            }
            (all, most) = (all + popped / frames, Math.Max(most, popped));
            if (i % FramesBetweenLooks == 0)
                flickering = Math.Max(flickering, Flickering(stage, camera, way));
        }
        Measure.Print($"{name.ToLowerInvariant()}-popping", all * 100, "% of a frame");
        Measure.Print($"{name.ToLowerInvariant()}-most-popping", most * 100, "% of a frame");
        Measure.Print($"{name.ToLowerInvariant()}-most-flickering", flickering * 100, "% of a frame");

        void Store(Texture shot, string file)
        {
            if (options.Has("out"))
                File.WriteAllBytes(Path.Combine(options.Text("out"), file + ".png"), shot.Png());
        }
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

    /// <summary>Goes on by hairs' breadths: an edge that passes a point changes it once, but what flickers changes there and back.</summary>
    static double Flickering(Stage stage, Camera camera, V3 way)
    {
        V3 here = camera.Node.Position;
        Texture[] shots = [.. Enumerable.Range(0, 3).Select(i =>
        {
            camera.Node.Position = here + SimMath.Normalize(way) * (Hair * i);
            stage.Pass(0);
            return stage.Shoot();
        })];
        camera.Node.Position = here;
        int flickering = 0;
        for (int i = 0; i < shots[0].Pixels.Length; i++)
        {
            if (HiddenThings.Differ(shots[0].Pixels[i], shots[1].Pixels[i]) && HiddenThings.Differ(shots[1].Pixels[i], shots[2].Pixels[i]) && !HiddenThings.Differ(shots[0].Pixels[i], shots[2].Pixels[i]))
                flickering++;
        }
        return (double)flickering / shots[0].Pixels.Length;
    }

    static void Put(Camera camera, V3 at)
    {
        const int Ground = 1 << (int)ELayer.Terrain | 1 << (int)ELayer.Bound;
        // The eye glides over small steps.
        float height = Physics.Ray(at with { Y = camera.Node.Position.Y + 1 }, -V3.UnitY, out Hit below, Sky * 4, Ground) || Physics.Ray(at with { Y = Sky * 3 }, -V3.UnitY, out below, Sky * 6, Ground) ? below.Point.Y + EyeHeight : EyeHeight;
        camera.Node.Position = at with { Y = MathF.Abs(height - camera.Node.Position.Y) < 2 ? SimMath.Lerp(camera.Node.Position.Y, height, 0.2f) : height };
    }
}
