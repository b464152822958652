using SkiaSharp;

namespace LastCamp.Engine.Desktop;

/// <summary>Keeps the pictures of letters on a few pages, each letter in the sizes in which it is shown.</summary>
sealed class GlyphAtlas
{
    const int PageSize = 1024, Gap = 1;

    /// <summary>The side of the white square that each page begins with.</summary>
    const int White = 2;

    readonly Dictionary<Key, Entry> known = [];
    int x, y, rowHeight, pages;

    internal GlyphAtlas() => Page = NewPage();

    /// <summary>The page that is being filled.</summary>
    internal Texture Page { get; private set; }

    /// <param name="Shift">The part of a pixel by which the letter stands further right.</param>
    internal readonly record struct Key(SKFont Font, ushort Glyph, float Shift);

    /// <summary>Null pictures belong to letters without ink.</summary>
    internal readonly record struct Entry(Texture? Page, V2 At, V2 Size, V2 From, V2 To);

    internal Entry Get(Key key)
    {
        if (!known.TryGetValue(key, out Entry entry))
            known[key] = entry = Draw(key);
        return entry;
    }

    Entry Draw(Key key)
    {
        using SKPath? path = key.Font.GetGlyphPath(key.Glyph);
        if (path is null || path.IsEmpty)
            return default;
        SKRect box = path.TightBounds;
        int left = (int)MathF.Floor(box.Left) - 1, top = (int)MathF.Floor(box.Top) - 1;
        int width = (int)MathF.Ceiling(box.Right + key.Shift) + 1 - left, height = (int)MathF.Ceiling(box.Bottom) + 1 - top;
        if (width > PageSize - White || height > PageSize - White)
            return default;

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        // Only the ink's opacity is kept, but its colour decides how bold edges get: grey suits both light and dark letters.
        using (var canvas = new SKCanvas(bitmap))
        using (var ink = new SKPaint { IsAntialias = true, Color = SKColors.Gray })
        using (var letter = SKTextBlob.Create(BitConverter.GetBytes(key.Glyph), SKTextEncoding.GlyphId, key.Font))
        {
            canvas.Clear();
            canvas.DrawText(letter, key.Shift - left, -top, ink);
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
        if (y + height > PageSize)
            Page = NewPage();
        (int left, int low) = (x, y);
        x += width + Gap;
        rowHeight = Math.Max(rowHeight, height);
        return (Page, left, low);
    }

    Texture NewPage()
    {
        Texture page = Texture.Of(PageSize, PageSize);
        Array.Fill(page.Pixels, Rgba.White with { A = 0 });
        page.Write(0, 0, White, White, [Rgba.White, Rgba.White, Rgba.White, Rgba.White]);
        page.Sampling = Sampling.Clamped;
        page.Name = $"letters {pages++}";
        (x, y, rowHeight) = (White + Gap, 0, White);
        return page;
    }
}
