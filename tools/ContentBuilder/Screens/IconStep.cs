/*
 * Renders each sign described in one text file as a PNG and adds it to the bundles. Build goes
 * through the lines in order and keeps the drawn pictures by name, so that a later line can offer
 * the same bytes under a second name; Draw renders the shapes of one line. Mistakes in the form of
 * a line or shape are reported with their place, and the work goes on with the next one.
 */
using System.Globalization;
using SkiaSharp;

namespace LastCamp.ContentBuilder;

/// <summary>Draws the signs of menus and HUD from their outlines, white on nothing, so that screens give them any colour.</summary>
sealed class IconStep : ContentStep
{
    const string File = "signs.txt";

    /// <summary>Points of the picture for a unit of the grid: sharp at the largest size that menus use.</summary>
    const float Scale = 5;

    internal override IEnumerable<string> Units(SourceTree tree) => tree.Has(File) ? [File] : [];

    internal override string[]? Code => ["tools/ContentBuilder/Screens"];

    internal override void Build(string unit, Workbench bench)
    {
        string[] lines = bench.Text(unit).Split('\n');
        var drawn = new Dictionary<string, byte[]>();
        for (int i = 0; i < lines.Length; i++)
        {
            string line = lines[i].Trim();
            if (line.Length == 0 || line[0] == '#')
                continue;
            string[] parts = line.Split(' ', 3);
            // The other sign is written without "Sign/", but the drawn ones are kept under their
            // full names: "Sign/b = a" looks for "Sign/a". It must stand on an earlier line and be
            // drawn itself, as a second name is not entered in the dictionary. If it isn't found,
            // the line falls through to the error below.
            if (parts is [_, "=", var other] && drawn.TryGetValue("Sign/" + other, out byte[]? same))
            {
                bench.Add(Target.Bundle, $"UI/{parts[0]}.png", same);
                continue;
            }
            float[] size = parts.Length == 3 && parts[1] != "=" ? Array.ConvertAll(parts[1].Split('x'), n => float.Parse(n, CultureInfo.InvariantCulture)) : [];
            if (size.Length != 2)
                bench.Error(new Place(unit, i + 1), "a sign is written: name, grid such as 24x24, shapes; or: name = another sign");
            else
                bench.Add(Target.Bundle, $"UI/{parts[0]}.png", drawn[parts[0]] = Draw(parts[2], size[0], size[1], new Place(unit, i + 1), bench));
        }
    }

    static byte[] Draw(string shapes, float width, float height, Place at, Workbench bench)
    {
        using var surface = SKSurface.Create(new SKImageInfo((int)(width * Scale), (int)(height * Scale), SKColorType.Rgba8888, SKAlphaType.Premul));
        SKCanvas canvas = surface.Canvas;
        // From here on, shapes count in units of the grid: a 24x24 sign fills 120x120 pixels, and
        // a stroke of width 2 becomes 10 pixels wide.
        canvas.Scale(Scale);
        foreach (string shape in shapes.Split('|', StringSplitOptions.TrimEntries))
        {
            int space = shape.IndexOf(' ');
            using SKPath? outline = space > 0 ? SKPath.ParseSvgPathData(shape[space..]) : null;
            // An empty shape has no space and so no outline, which ends the test before its first
            // letter is read.
            if (outline is null || shape[0] is not ('s' or 'f'))
            {
                bench.Error(at, $"'{shape}' is no shape");
                continue;
            }
            // Digits between the letter and the space are a percentage: "s50 M2 2" gives 0.5,
            // while "s M2 2" has none and is drawn in full.
            float opacity = space > 1 ? int.Parse(shape.AsSpan(1, space - 1), CultureInfo.InvariantCulture) / 100f : 1;
            // An outline inside another cuts a hole, whichever way round it runs.
            outline.FillType = SKPathFillType.EvenOdd;
            using var paint = new SKPaint
            {
                IsAntialias = true,
                Color = SKColors.White.WithAlpha((byte)(opacity * 255)),
                Style = shape[0] == 's' ? SKPaintStyle.Stroke : SKPaintStyle.Fill,
                StrokeWidth = 2,
                StrokeCap = SKStrokeCap.Round,
                StrokeJoin = SKStrokeJoin.Round,
            };
            canvas.DrawPath(outline, paint);
        }
        using SKImage picture = surface.Snapshot();
        using SKData png = picture.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
