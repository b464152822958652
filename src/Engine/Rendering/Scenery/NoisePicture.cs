namespace LastCamp.Engine;

/// <summary>Clouds of different sizes in one picture that repeats without a seam: red the largest, blue the finest.</summary>
static class NoisePicture
{
    internal const int Size = 512;

    internal static Rgba[] Make()
    {
        var points = new Rgba[Size * Size];
        Parallel.For(0, Size, y =>
        {
            for (int x = 0; x < Size; x++)
                points[y * Size + x] = new Rgba(Layers(x, y, 8, 5), Layers(x, y, 32, 4), Layers(x, y, 128, 1), Layers(x, y, 4, 3));
        });
        return points;
    }

    static byte Layers(int x, int y, int cells, int count)
    {
        float sum = 0, share = 0.5f, all = 0;
        for (int i = 0; i < count; i++, cells *= 2, share /= 2)
        {
            sum += share * Smooth(x * cells / (float)Size, y * cells / (float)Size, cells, i);
            all += share;
        }
        return (byte)(sum / all * 255);
    }

    static float Smooth(float x, float y, int cells, int layer)
    {
        int x0 = (int)x, y0 = (int)y;
        float fx = x - x0, fy = y - y0;
        fx = fx * fx * (3 - 2 * fx);
        fy = fy * fy * (3 - 2 * fy);
        int x1 = (x0 + 1) % cells, y1 = (y0 + 1) % cells;
        float low = Mix(Point(x0, y0, layer), Point(x1, y0, layer), fx), high = Mix(Point(x0, y1, layer), Point(x1, y1, layer), fx);
        return Mix(low, high, fy);
    }

    static float Mix(float a, float b, float t) => a + (b - a) * t;

    static float Point(int x, int y, int layer)
    {
        uint h = (uint)(x * 374761393 + y * 668265263 + layer * 1274126177);
        h = (h ^ (h >> 13)) * 1274126177;
        return ((h ^ (h >> 16)) & 0xFFFF) / 65535f;
    }
}
