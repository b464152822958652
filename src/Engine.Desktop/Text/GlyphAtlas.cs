using SkiaSharp;

namespace LastCamp.Engine.Desktop;

/// <summary>Keeps the pictures of letters on a few pages, each letter in the sizes in which it is shown.</summary>
sealed class GlyphAtlas
{
    const int PageSize = 1024, Gap = 1;

    readonly Dictionary<Key, Entry> known = [];
    readonly List<Texture> pages = [];
    int x, y, rowHeight;

    internal readonly record struct Key(SKTypeface Face, ushort Glyph, int Pixels64, bool Narrow);

    /// <summary>Null pictures belong to letters without ink.</summary>
    internal readonly record struct Entry(Texture? Page, V2 At, V2 Size, V2 From, V2 To);

    internal Entry Get(Key key, SKFont font)
    {
        if (!known.TryGetValue(key, out Entry entry))
            known[key] = entry = Draw(key, font);
        return entry;
    }

    Entry Draw(Key key, SKFont font)
    {
        using SKPath? path = font.GetGlyphPath(key.Glyph);
        if (path is null || path.IsEmpty)
            return default;
        SKRect box = path.TightBounds;
        int left = (int)MathF.Floor(box.Left) - 1, top = (int)MathF.Floor(box.Top) - 1;
        int width = (int)MathF.Ceiling(box.Right) + 1 - left, height = (int)MathF.Ceiling(box.Bottom) + 1 - top;
        if (width > PageSize || height > PageSize)
            return default;

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        using (var ink = new SKPaint { IsAntialias = true, Color = SKColors.White })
        {
            canvas.Clear();
            canvas.Translate(-left, -top);
            canvas.DrawPath(path, ink);
        }

        (Texture page, int px, int py) = Reserve(width, height);
        var points = new Rgba[width * height];
        ReadOnlySpan<byte> shades = bitmap.GetPixelSpan();
        for (int row = 0; row < height; row++)
        {
            // Skia's rows run down, the atlas' run up.
            ReadOnlySpan<byte> from = shades.Slice((height - 1 - row) * bitmap.RowBytes, width);
            for (int i = 0; i < width; i++)
                points[row * width + i] = new Rgba(255, 255, 255, from[i]);
        }
        page.Write(px, py, width, height, points);
        return new Entry(page, new V2(left, -(top + height)), new V2(width, height),
            new V2(px, py) / PageSize, new V2(px + width, py + height) / PageSize);
    }

    (Texture Page, int X, int Y) Reserve(int width, int height)
    {
        if (x + width > PageSize)
            (x, y, rowHeight) = (0, y + rowHeight + Gap, 0);
        if (pages.Count == 0 || y + height > PageSize)
        {
            Texture page = Texture.Of(PageSize, PageSize);
            Array.Fill(page.Pixels, new Rgba(255, 255, 255, 0));
            page.Sampling = Sampling.Pixels;
            page.Name = $"letters {pages.Count}";
            pages.Add(page);
            (x, y, rowHeight) = (0, 0, 0);
        }
        (int, int) at = (x, y);
        x += width + Gap;
        rowHeight = Math.Max(rowHeight, height);
        return (pages[^1], at.Item1, at.Item2);
    }
}
