namespace LastCamp.ContentBuilder;

sealed partial class Sketch
{
    /// <summary>A wall along x from 0, standing on y = 0, its middle on z = 0. One can look, walk and shoot through its openings.</summary>
    internal void Wall(float length, float height, float thickness, params ReadOnlySpan<Opening> openings)
    {
        SortedSet<float> columns = [0, length], rows = [0, height];
        foreach (Opening o in openings)
        {
            columns.UnionWith([MathF.Max(0, o.X), MathF.Min(length, o.X + o.Width)]);
            rows.UnionWith([MathF.Max(0, o.Y), MathF.Min(height, o.Y + o.Height)]);
        }
        float[] x = [.. columns], y = [.. rows];
        int across = x.Length - 1, up = y.Length - 1;
        var solid = new bool[across + 2, up + 2];
        for (int i = 0; i < across; i++)
        {
            for (int j = 0; j < up; j++)
            {
                solid[i + 1, j + 1] = true;
                foreach (Opening o in openings)
                    solid[i + 1, j + 1] &= !o.Holds((x[i] + x[i + 1]) / 2, (y[j] + y[j + 1]) / 2);
            }
        }

        int first = TriangleCount;
        float front = Shade(), back = Shade(), z = thickness / 2;
        for (int i = 0; i < across; i++)
        {
            for (int j = 0; j < up; j++)
            {
                if (!solid[i + 1, j + 1])
                    continue;
                float l = x[i], r = x[i + 1], b = y[j], t = y[j + 1];
                Face([new(l, b, z), new(r, b, z), new(r, t, z), new(l, t, z)], front);
                Face([new(l, b, -z), new(l, t, -z), new(r, t, -z), new(r, b, -z)], back);
                if (!solid[i, j + 1])
                    Quad(new(l, b, -z), new(l, b, z), new(l, t, z), new(l, t, -z));
                if (!solid[i + 2, j + 1])
                    Quad(new(r, b, z), new(r, b, -z), new(r, t, -z), new(r, t, z));
                if (!solid[i + 1, j])
                    Quad(new(l, b, z), new(l, b, -z), new(r, b, -z), new(r, b, z));
                if (!solid[i + 1, j + 2])
                    Quad(new(l, t, -z), new(l, t, z), new(r, t, z), new(r, t, -z));
            }
        }
        NoteSolid(first);
    }

    /// <summary>A solid flight of steps that rises along z from 0, its middle on x = 0.</summary>
    internal void Stairs(float width, float rise, float run, int steps)
    {
        float up = rise / steps, along = run / steps;
        for (int i = 0; i < steps; i++)
            Block(new V3(-width / 2, 0, i * along), new V3(width / 2, (i + 1) * up, run), 0.015f);
    }

    /// <summary>A rope, cable or string that sags between two points.</summary>
    internal void Rope(V3 from, V3 to, float sag, float radius = 0.012f, int pieces = 10)
    {
        pieces = Math.Max(2, pieces >> detail);
        Span<V3> path = stackalloc V3[pieces + 1];
        Span<V2> radii = stackalloc V2[pieces + 1];
        for (int i = 0; i <= pieces; i++)
        {
            path[i] = Sagging(from, to, sag, (float)i / pieces);
            radii[i] = new V2(radius);
        }
        V3 along = to - from;
        Loft(path, radii, MathF.Abs(along.Y) > 0.8f * SimMath.Length(along) ? V3.UnitZ : V3.UnitY, detail > 0 ? 3 : 5);
    }

    /// <summary>A point of a sagging rope, from 0 at its start to 1 at its end.</summary>
    internal static V3 Sagging(V3 from, V3 to, float sag, float t) => SimMath.Lerp(from, to, t) - new V3(0, 4 * t * (1 - t) * sag, 0);

    /// <summary>Thin cloth seen from both sides, given by a function of two shares from 0 to 1.</summary>
    internal void Cloth(int across, int down, Func<float, float, V3> point)
    {
        across = Math.Max(1, across >> detail);
        down = Math.Max(1, down >> detail);
        int before = Part;
        Part = Sheets;
        for (int i = 0; i < across; i++)
        {
            for (int j = 0; j < down; j++)
            {
                V3 a = P(i, j), b = P(i + 1, j), c = P(i + 1, j + 1), d = P(i, j + 1);
                float shade = Shade();
                Face([a, b, c], shade);
                Face([a, c, d], shade);
            }
        }
        Part = before;

        V3 P(int i, int j) => point((float)i / across, (float)j / down);
    }
}
