namespace LastCamp.ContentBuilder;

/// <summary>Knows for each point of a picture which triangle is nearest there.</summary>
sealed class Raster
{
    internal const int Nothing = -1;

    readonly int width, height;
    readonly float[] depths;
    readonly int[] nearest;

    internal Raster(int width, int height)
    {
        (this.width, this.height) = (width, height);
        depths = new float[width * height];
        nearest = new int[depths.Length];
        Array.Fill(depths, float.MaxValue);
        Array.Fill(nearest, Nothing);
    }

    internal int TriangleAt(int x, int y) => nearest[y * width + x];

    internal float DepthAt(int x, int y) => (uint)x < (uint)width && (uint)y < (uint)height ? depths[y * width + x] : float.MaxValue;

    /// <summary>Corners are given in points of the picture, with their depth as z.</summary>
    internal void Fill(int triangle, V3 a, V3 b, V3 c)
    {
        V3 low = V3.Min(a, V3.Min(b, c)), high = V3.Max(a, V3.Max(b, c));
        for (int y = Math.Max(0, (int)low.Y); y < height && y <= high.Y; y++)
        {
            for (int x = Math.Max(0, (int)low.X); x < width && x <= high.X; x++)
            {
                V3 share = Shares(x, y, a, b, c);
                float depth = a.Z * share.X + b.Z * share.Y + c.Z * share.Z;
                if (share is { X: >= 0, Y: >= 0, Z: >= 0 } && depth < depths[y * width + x])
                    (depths[y * width + x], nearest[y * width + x]) = (depth, triangle);
            }
        }
    }

    /// <summary>How much each corner of a triangle counts at a point.</summary>
    internal static V3 Shares(int x, int y, V3 a, V3 b, V3 c)
    {
        V3 ab = b - a, ac = c - a;
        float across = x + 0.5f - a.X, up = y + 0.5f - a.Y, area = ab.X * ac.Y - ab.Y * ac.X;
        float second = (across * ac.Y - up * ac.X) / area, third = (ab.X * up - ab.Y * across) / area;
        return new V3(1 - second - third, second, third);
    }
}
