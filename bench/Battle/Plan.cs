using LastCamp.Game.Core;

namespace LastCamp.Bench;

/// <summary>A part of a map seen from above, to draw on.</summary>
sealed class Plan(int width, int height, float left, float bottom, float scale)
{
    const float Deep = 300;

    readonly V3[] points = new V3[width * height];

    /// <summary>Walkable ground, brighter where it is higher; all else stays dark.</summary>
    public void Ground(float low, float high)
    {
        const int Step = 3;
        for (int row = 0; row < height; row += Step)
        {
            for (int column = 0; column < width; column += Step)
            {
                var at = new V3(left + column / scale, high + 1, bottom + row / scale);
                float shade = FloorBelow(at) is { } floor ? 0.14f + 0.14f * (floor - low) / MathF.Max(1, high - low) : 0.05f;
                for (int i = 0; i < Step * Step; i++)
                    Mix(column + i % Step, row + i / Step, new V3(shade), 1);
            }
        }
    }

    /// <summary>The highest one on which somebody can stand, also below roofs.</summary>
    static float? FloorBelow(V3 at)
    {
        for (; Physics.Ray(at, -V3.UnitY, out Hit hit, Deep, LayerHelper.GetGroundLayerMask()); at.Y = hit.Point.Y - 0.1f)
        {
            if (NavMesh.Nearest(hit.Point, 0.7f, out V3 on) && MathF.Abs(on.X - at.X) + MathF.Abs(on.Z - at.Z) < 0.05f)
                return on.Y;
        }
        return null;
    }

    public void Line(V3 from, V3 to, V3 color, float strength)
    {
        V3 way = (to - from) * scale;
        int steps = (int)MathF.Ceiling(MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Z)));
        for (int i = 0; i <= steps; i++)
            Dot(from + (to - from) * (steps == 0 ? 0 : (float)i / steps), color, strength);
    }

    public void Ring(V3 at, float radius, V3 color)
    {
        for (int i = 0; i < 360; i += 3)
            Dot(at + SimMath.Euler(0, i, 0) * new V3(0, 0, radius), color, 0.8f);
    }

    public byte[] Png() => Texture.Of(width, height, [.. points.Select(p => new Rgba(Byte(p.X), Byte(p.Y), Byte(p.Z), 255))]).Png();

    void Dot(V3 at, V3 color, float strength) => Mix((int)((at.X - left) * scale), (int)((at.Z - bottom) * scale), color, strength);

    void Mix(int x, int y, V3 color, float strength)
    {
        if ((uint)x < (uint)width && (uint)y < (uint)height)
            points[y * width + x] = points[y * width + x] * (1 - strength) + color * strength;
    }

    static byte Byte(float v) => (byte)Math.Clamp(v * 255, 0, 255);
}
