using System.Runtime.InteropServices;
using SkiaSharp;

namespace LastCamp.Bench;

/// <summary>Photographs our maps for loading screens and cards, and tells what each view costs.</summary>
sealed class PicturesBench : IBench
{
    // Smoke must rise first; shadows and grass come a piece at a time.
    const int SettlingFrames = 400, DrawnFrames = 4;

    /// <summary>A view that has room for more detail gets it by steps, some seconds apart.</summary>
    const int DetailSteps = 9;
    const float SecondsForDetail = 2.1f, SecondsForMixing = 0.3f;

    const int MostKilobytes = 150, BestQuality = 90, QualityStep = 3;

    public string Name => "pictures";
    public string About => "[--views content/maps/pictures.json] [--out content/assets/UI/Picture] [--only Mode] [--size 2400x1350] [--kilobytes 150] [--tier 0..3]: photographs of the maps";

    public void Run(CommandLine options)
    {
        string only = options.Text("only"), folder = options.Text("out", "content/assets/UI/Picture");
        IEnumerable<ViewPoint> views = ViewPoint.Read(options.Text("views", "content/maps/pictures.json")).Where(v => v.Name.StartsWith(only, StringComparison.Ordinal));
        int most = options.Number("kilobytes", MostKilobytes) * 1000;
        Stage.Play(options.Size("size", 2400, 1350), stage =>
        {
            Quality.Level = options.Number("tier", 3);
            foreach (IGrouping<string, ViewPoint> map in views.GroupBy(v => v.Map))
            {
                stage.Visit(map.Key, camera =>
                {
                    foreach (ViewPoint view in map)
                        File.WriteAllBytes(Path.Combine(folder, view.Name + ".jpg"), Jpeg(Take(stage, camera, view), view.Size[0], view.Size[1], most));
                });
            }
        });
    }

    static Texture Take(Stage stage, Camera camera, ViewPoint view)
    {
        Node[] guests = [.. view.Fighters.Select(f => f.Pose(stage, view.At(f.Pos))), .. view.Things.Select(t => t.Place(stage, view.At(t.Pos)))];
        camera.Node.Position = view.At(view.Pos);
        camera.Node.Euler = new V3(view.Euler[0], view.Euler[1], 0);
        (camera.Fov, camera.Focus) = (view.Fov, view.Focus);
        stage.Skip(SettlingFrames);
        for (int i = 0; i < DetailSteps; i++)
            stage.Pass(SecondsForDetail);
        // The last step is mixed in for a moment.
        stage.Pass(SecondsForMixing);
        stage.Pass(SecondsForMixing);
        stage.Step(DrawnFrames);
        Drawing drawing = Peer.Current.Get<Drawing>();
        Console.WriteLine($"{view.Name,-16} {drawing.Triangles,9} triangles {drawing.Draws,4} draw calls");
        Texture shot = stage.Shoot();
        foreach (Node guest in guests)
            guest.Active = false;
        return shot;
    }

    static byte[] Jpeg(Texture shot, int width, int height, int mostBytes)
    {
        using SKImage whole = SKImage.FromPixelCopy(new SKImageInfo(shot.Width, shot.Height, SKColorType.Rgba8888, SKAlphaType.Opaque), MemoryMarshal.AsBytes(shot.Pixels.AsSpan()));
        using var surface = SKSurface.Create(new SKImageInfo(width, height));
        float wide = (float)shot.Height * width / height;
        // Our pictures have their rows from the bottom.
        surface.Canvas.Scale(1, -1, 0, height / 2f);
        surface.Canvas.DrawImage(whole, SKRect.Create((shot.Width - wide) / 2, 0, wide, shot.Height), SKRect.Create(width, height), new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        using SKImage cut = surface.Snapshot();
        for (int quality = BestQuality; ; quality -= QualityStep)
        {
            using SKData file = cut.Encode(SKEncodedImageFormat.Jpeg, quality);
            if (file.Size <= mostBytes || quality <= QualityStep)
                return file.ToArray();
        }
    }
}
