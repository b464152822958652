using System.Numerics;

namespace LastCamp.Game.Animation;

/// <summary>Several pictures in one, so that what they cover can be drawn together.</summary>
sealed class TextureAtlas
{
    const int Largest = 1024;

    TextureAtlas(Texture picture, V4[] places) => (Picture, Places) = (picture, places);

    internal Texture Picture { get; }

    /// <summary>Where each one lies: the middles of its first and its last point, from 0 to 1. Nothing is read beyond them, so neighbours don't shine through.</summary>
    internal V4[] Places { get; }

    /// <summary>The smallest power of two that is not below a length, but at most 1024.</summary>
    internal static int get2Pow(int into) => (int)Math.Min(Largest, BitOperations.RoundUpToPowerOf2((uint)Math.Max(into, 1)));

    /// <summary>Packs them side by side, the tallest first, and halves them all until they fit. White stands for those that are missing.</summary>
    internal static TextureAtlas Pack(IReadOnlyList<Texture?> textures)
    {
        Texture white = Texture.Of(1, 1, [Rgba.White]);
        Texture[] all = [.. textures.Select(t => t ?? white)];
        foreach (Texture texture in all)
        {
            if (texture.Pixels.Length == 0)
                texture.Open();
        }
        int width = get2Pow(all.Sum(static t => t.Width)), height = get2Pow(all.Sum(static t => t.Height)), halvings = 0;
        (int X, int Y)[]? corners;
        while ((corners = Arrange(all, width, height, halvings)) is null)
            halvings++;

        var points = new Rgba[width * height];
        var places = new V4[all.Length];
        for (int i = 0; i < all.Length; i++)
        {
            (int x, int y) = corners[i];
            int w = Side(all[i].Width, halvings), h = Side(all[i].Height, halvings);
            for (int row = 0; row < h; row++)
            {
                for (int column = 0; column < w; column++)
                    points[(y + row) * width + x + column] = Mean(all[i], column << halvings, row << halvings, 1 << halvings);
            }
            places[i] = new V4((x + 0.5f) / width, (y + 0.5f) / height, (x + w - 0.5f) / width, (y + h - 0.5f) / height);
        }
        Texture atlas = Texture.Of(width, height, points);
        (atlas.Name, atlas.Sampling) = ("atlas", Sampling.Clamped);
        return new TextureAtlas(atlas, places);
    }

    /// <summary>Rows of equal height; null when they don't fit.</summary>
    static (int X, int Y)[]? Arrange(Texture[] all, int width, int height, int halvings)
    {
        var corners = new (int X, int Y)[all.Length];
        int x = 0, y = 0, row = 0;
        foreach (int i in Enumerable.Range(0, all.Length).OrderByDescending(i => all[i].Height))
        {
            int w = Side(all[i].Width, halvings), h = Side(all[i].Height, halvings);
            if (x + w > width)
                (x, y, row) = (0, y + row, 0);
            if (w > width || y + h > height)
                return null;
            corners[i] = (x, y);
            (x, row) = (x + w, Math.Max(row, h));
        }
        return corners;
    }

    static int Side(int length, int halvings) => Math.Max(1, length >> halvings);

    static Rgba Mean(Texture texture, int x, int y, int side)
    {
        int r = 0, g = 0, b = 0, a = 0, count = 0;
        for (int row = y; row < Math.Min(y + side, texture.Height); row++)
        {
            for (int column = x; column < Math.Min(x + side, texture.Width); column++, count++)
            {
                Rgba p = texture.Pixels[row * texture.Width + column];
                (r, g, b, a) = (r + p.R, g + p.G, b + p.B, a + p.A);
            }
        }
        return new Rgba((byte)(r / count), (byte)(g / count), (byte)(b / count), (byte)(a / count));
    }
}
