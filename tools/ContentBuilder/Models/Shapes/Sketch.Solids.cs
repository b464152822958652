namespace LastCamp.ContentBuilder;

sealed partial class Sketch
{
    /// <summary>A box by its middle and size. Its bevelled edges catch the sun; only the finest level has them.</summary>
    internal void Box(V3 center, V3 size, float bevel = 0.02f)
    {
        int first = TriangleCount;
        if (Bend is null)
            NoteBox(center, size);
        V3 half = V3.Abs(size) / 2;
        bevel = detail > 0 ? 0 : MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.95f);

        // The corner of a side: the full size along the side's axis, less the bevel along the others.
        V3 P(int axis, int x, int y, int z)
        {
            V3 far = half - new V3(bevel);
            return center + new V3(x * (axis == 0 ? half.X : far.X), y * (axis == 1 ? half.Y : far.Y), z * (axis == 2 ? half.Z : far.Z));
        }

        for (int s = -1; s <= 1; s += 2)
        {
            Face(center, P(0, s, -1, -1), P(0, s, 1, -1), P(0, s, 1, 1), P(0, s, -1, 1));
            Face(center, P(1, -1, s, -1), P(1, 1, s, -1), P(1, 1, s, 1), P(1, -1, s, 1));
            Face(center, P(2, -1, -1, s), P(2, 1, -1, s), P(2, 1, 1, s), P(2, -1, 1, s));
            for (int t = -1; t <= 1 && bevel > 0; t += 2)
            {
                Face(center, P(0, s, t, -1), P(0, s, t, 1), P(1, s, t, 1), P(1, s, t, -1));
                Face(center, P(0, s, -1, t), P(0, s, 1, t), P(2, s, 1, t), P(2, s, -1, t));
                Face(center, P(1, -1, s, t), P(1, 1, s, t), P(2, 1, s, t), P(2, -1, s, t));
                Face(center, P(0, s, t, -1), P(1, s, t, -1), P(2, s, t, -1));
                Face(center, P(0, s, t, 1), P(1, s, t, 1), P(2, s, t, 1));
            }
        }
        if (Bend is not null)
            NoteSolid(first);
    }

    /// <summary>A box by two opposite corners.</summary>
    internal void Block(V3 from, V3 to, float bevel = 0.02f) => Box((from + to) / 2, to - from, bevel);

    /// <summary>A beam of a square or flat section between two points.</summary>
    internal void Beam(V3 from, V3 to, float width, float height, float bevel = 0.015f)
    {
        V3 along = to - from;
        Q turn = SimMath.Look(along, MathF.Abs(along.Y) > 0.98f * SimMath.Length(along) ? V3.UnitX : V3.UnitY);
        In((from + to) / 2, SimMath.ReadEuler(turn), () => Box(default, new V3(width, height, SimMath.Length(along)), bevel));
    }

    /// <summary>
    /// A flat outline in x and y, drawn out along z from 0 to <paramref name="depth"/>. Its corners run against the clock when x points right
    /// and y up; it may have dents, but no holes.
    /// </summary>
    internal void Prism(ReadOnlySpan<V2> outline, float depth, float bevel = 0)
    {
        if (detail > 0)
            bevel = 0;
        int n = outline.Length, first = TriangleCount;
        V2[] rim = outline.ToArray(), cap = bevel > 0 ? Polygons.Inset(rim, bevel) : rim;
        float shade = Shade();
        foreach ((int a, int b, int c) in Polygons.Triangles(cap))
        {
            Face([At(cap[a], 0), At(cap[c], 0), At(cap[b], 0)], shade);
            Face([At(cap[a], depth), At(cap[b], depth), At(cap[c], depth)], shade);
        }
        for (int i = 0; i < n; i++)
        {
            V2 a = rim[i], b = rim[(i + 1) % n], p = cap[i], q = cap[(i + 1) % n];
            Quad(At(a, bevel), At(b, bevel), At(b, depth - bevel), At(a, depth - bevel));
            if (bevel > 0)
            {
                Quad(At(p, 0), At(q, 0), At(b, bevel), At(a, bevel));
                Quad(At(a, depth - bevel), At(b, depth - bevel), At(q, depth), At(p, depth));
            }
        }
        NoteSolid(first);

        static V3 At(V2 p, float z) => new(p.X, p.Y, z);
    }

    /// <summary>
    /// A tube through rings along a path. Each ring has two radii, the second one towards <paramref name="front"/>.
    /// </summary>
    /// <param name="power">2 gives round sections, 4 boxy ones.</param>
    /// <param name="colors">A colour for each ring, in place of the pen's.</param>
    internal void Loft(ReadOnlySpan<V3> path, ReadOnlySpan<V2> radii, V3 front, int sides = 10, float power = 2, bool closed = true, ReadOnlySpan<int> colors = default)
    {
        sides = Math.Max(3, detail switch { 0 => sides, 1 => (sides * 2 + 2) / 3, _ => (sides + 1) / 2 });
        int n = path.Length, first = TriangleCount;
        var rings = new V3[n, sides];
        for (int i = 0; i < n; i++)
        {
            V3 along = SimMath.Normalize(path[Math.Min(i + 1, n - 1)] - path[Math.Max(i - 1, 0)]);
            V3 side = SimMath.Cross(front, along);
            if (SimMath.Length(side) < 0.01f)
                side = SimMath.Cross(front + new V3(0.1f, 0.2f, 0.3f), along);
            side = SimMath.Normalize(side);
            V3 ahead = SimMath.Cross(along, side);
            for (int k = 0; k < sides; k++)
            {
                float angle = (k + 0.5f) * 2 * MathF.PI / sides;
                rings[i, k] = path[i] + side * (Rounded(SimMath.Cos(angle)) * radii[i].X) + ahead * (Rounded(SimMath.Sin(angle)) * radii[i].Y);
            }
        }

        Rgba pen = Color;
        for (int i = 0; i < n - 1; i++)
        {
            if (colors.Length > 0)
                Color = Rgba.Hex(colors[i]);
            for (int k = 0; k < sides; k++)
            {
                int next = (k + 1) % sides;
                float shade = Shade();
                V3 a = rings[i, k], b = rings[i, next], c = rings[i + 1, next], d = rings[i + 1, k];
                // Rings may be turned against each other, so that four corners need not lie in one plane.
                Face([a, b, c], shade);
                Face([a, c, d], shade);
            }
        }
        if (closed)
        {
            Cap(0, -1);
            if (colors.Length > 0)
                Color = Rgba.Hex(colors[n - 1]);
            Cap(n - 1, 1);
            NoteSolid(first);
        }
        Color = pen;

        float Rounded(float v) => power == 2 ? v : MathF.Sign(v) * SimMath.Pow(MathF.Abs(v), 2 / power);

        void Cap(int ring, int direction)
        {
            Span<V3> points = stackalloc V3[sides];
            for (int k = 0; k < sides; k++)
                points[direction > 0 ? k : sides - 1 - k] = rings[ring, k];
            Face(points, Shade());
        }
    }

    /// <summary>A straight or tapered round bar between two points.</summary>
    internal void Cylinder(V3 from, V3 to, float radius, float endRadius = -1, int sides = 10, float bevel = 0)
    {
        float end = endRadius < 0 ? radius : endRadius;
        V3 along = to - from, front = MathF.Abs(along.Y) > 0.8f * SimMath.Length(along) ? V3.UnitZ : V3.UnitY;
        if (bevel <= 0 || detail > 0)
        {
            Loft([from, to], [new V2(radius), new V2(end)], front, sides);
            return;
        }
        V3 in1 = SimMath.Normalize(along) * bevel;
        Loft([from, from + in1, to - in1, to], [new V2(radius - bevel), new V2(radius), new V2(end), new V2(MathF.Max(0.001f, end - bevel))], front, sides);
    }

    /// <summary>A shape of turned work about the y axis: each point is a radius and a height, from the bottom up.</summary>
    internal void Lathe(ReadOnlySpan<V2> profile, int sides = 14, ReadOnlySpan<int> colors = default)
    {
        Span<V3> path = stackalloc V3[profile.Length];
        Span<V2> radii = stackalloc V2[profile.Length];
        for (int i = 0; i < profile.Length; i++)
        {
            path[i] = new V3(0, profile[i].Y, 0);
            radii[i] = new V2(MathF.Max(profile[i].X, 0.0005f));
        }
        Loft(path, radii, V3.UnitZ, sides, colors: colors);
    }
}
