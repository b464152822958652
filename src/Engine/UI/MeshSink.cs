namespace LastCamp.Engine;

/// <summary>Takes the triangles of one widget, seen from its node. Edges can be softened by a rim that fades out.</summary>
public sealed class MeshSink
{
    readonly List<V2> outline = [];

    public List<FlatVertex> Corners { get; } = [];
    public List<int> Triangles { get; } = [];

    internal List<Part> Parts { get; } = [];

    /// <summary>Half a pixel in the widget's units: how far soft edges reach.</summary>
    public float Soft { get; internal set; } = 0.5f;

    public void Clear()
    {
        Corners.Clear();
        Triangles.Clear();
        Parts.Clear();
    }

    /// <summary>What follows takes its colours from this picture; null is plain white.</summary>
    public void Use(Texture? picture)
    {
        if (Parts.Count > 0 && ReferenceEquals(Parts[^1].Picture, picture))
            return;
        Parts.Add(new Part(picture, Corners.Count, 0, 0));
    }

    /// <summary>How much there is so far.</summary>
    internal Mark End => new(Parts.Count, Corners.Count, Triangles.Count);

    /// <summary>Adds all up to a mark once more, shifted and, if one is given, in another colour.</summary>
    internal void Repeat(Mark upTo, V2 shift, Rgba? color)
    {
        int first = Corners.Count;
        for (int i = 0; i < upTo.Parts; i++)
            Parts.Add(Parts[i] with { FirstCorner = Parts[i].FirstCorner + first });
        for (int i = 0; i < upTo.Corners; i++)
        {
            FlatVertex v = Corners[i];
            Corners.Add(v with { Position = v.Position + shift, Color = color is { } c ? c with { A = (byte)(c.A * v.Color.A / byte.MaxValue) } : v.Color });
        }
        for (int i = 0; i < upTo.Triangles; i++)
            Triangles.Add(Triangles[i] + first);
    }

    public void Quad(V2 min, V2 max, V2 uvMin, V2 uvMax, Rgba color)
    {
        Begin();
        int at = Corners.Count;
        Corners.Add(new FlatVertex(min, uvMin, color));
        Corners.Add(new FlatVertex(new V2(min.X, max.Y), new V2(uvMin.X, uvMax.Y), color));
        Corners.Add(new FlatVertex(max, uvMax, color));
        Corners.Add(new FlatVertex(new V2(max.X, min.Y), new V2(uvMax.X, uvMin.Y), color));
        Triangle(at, at + 1, at + 2);
        Triangle(at, at + 2, at + 3);
        Count();
    }

    /// <summary>What lies between two ellipses, given by their half widths and heights; its colour runs from the inner to the outer.</summary>
    public void Band(V2 middle, V2 innerHalf, V2 outerHalf, Rgba inner, Rgba outer)
    {
        const int Pieces = 72;
        Begin();
        int first = Corners.Count;
        for (int i = 0; i < Pieces; i++)
        {
            V2 way = new(SimMath.Cos(i * MathF.Tau / Pieces), SimMath.Sin(i * MathF.Tau / Pieces));
            Corners.Add(new FlatVertex(middle + way * innerHalf, default, inner));
            Corners.Add(new FlatVertex(middle + way * outerHalf, default, outer));
            int at = first + 2 * i, next = first + 2 * ((i + 1) % Pieces);
            Triangle(at, at + 1, next + 1);
            Triangle(at, next + 1, next);
        }
        Count();
    }

    /// <summary>Triangles as they are, with hard edges: three numbers of corners each.</summary>
    public void Shape(ReadOnlySpan<V2> points, ReadOnlySpan<int> triangles, Rgba color)
    {
        Begin();
        int first = Corners.Count;
        foreach (V2 p in points)
            Corners.Add(new FlatVertex(p, default, color));
        foreach (int corner in triangles)
            Triangles.Add(first + corner);
        Count();
    }

    /// <summary>A convex shape with soft edges; the corners run one way round.</summary>
    public void Polygon(ReadOnlySpan<V2> points, Rgba low, Rgba high, bool sideways = false)
    {
        if (points.Length < 3)
            return;
        Begin();
        V2 min = points[0], max = points[0], middle = default;
        foreach (V2 p in points)
        {
            min = V2.Min(min, p);
            max = V2.Max(max, p);
            middle += p / points.Length;
        }
        V2 span = V2.Max(max - min, new V2(0.0001f));
        Rgba At(V2 p) => low == high ? low : Rgba.Mix(low, high, sideways ? (p.X - min.X) / span.X : (p.Y - min.Y) / span.Y);

        int center = Corners.Count;
        Corners.Add(new FlatVertex(middle, default, At(middle)));
        int n = points.Length;
        for (int i = 0; i < n; i++)
        {
            V2 away = Outwards(points, i, middle) * Soft;
            Rgba c = At(points[i]);
            Corners.Add(new FlatVertex(points[i] - away, default, c));
            Corners.Add(new FlatVertex(points[i] + away, default, c with { A = 0 }));
        }
        for (int i = 0; i < n; i++)
        {
            int a = center + 1 + i * 2, b = center + 1 + (i + 1) % n * 2;
            Triangle(center, a, b);
            Triangle(a, a + 1, b + 1);
            Triangle(a, b + 1, b);
        }
        Count();
    }

    /// <summary>Lays the picture over all that was built so far, as if it filled this rectangle.</summary>
    public void LayPicture(V2 min, V2 size)
    {
        for (int i = 0; i < Corners.Count; i++)
            Corners[i] = Corners[i] with { UV = (Corners[i].Position - min) / size };
    }

    /// <summary>A line of some width along points, with soft sides; closed ones join their ends.</summary>
    public void Line(ReadOnlySpan<V2> points, float width, Rgba color, bool closed = false)
    {
        int n = points.Length;
        if (n < 2 || width <= 0)
            return;
        Begin();
        int first = Corners.Count;
        float half = width / 2;
        for (int i = 0; i < n; i++)
        {
            V2 before = i > 0 ? points[i - 1] : closed ? points[n - 1] : points[0] * 2 - points[1];
            V2 after = i < n - 1 ? points[i + 1] : closed ? points[0] : points[n - 1] * 2 - points[n - 2];
            V2 a = Side(points[i] - before), b = Side(after - points[i]);
            V2 side = Unit(a + b);
            float stretch = 1 / MathF.Max(side.X * b.X + side.Y * b.Y, 0.4f);
            V2 inner = side * (MathF.Max(half - Soft, 0) * stretch), outer = side * ((half + Soft) * stretch);
            Corners.Add(new FlatVertex(points[i] - outer, default, color with { A = 0 }));
            Corners.Add(new FlatVertex(points[i] - inner, default, color));
            Corners.Add(new FlatVertex(points[i] + inner, default, color));
            Corners.Add(new FlatVertex(points[i] + outer, default, color with { A = 0 }));
        }
        int pieces = closed ? n : n - 1;
        for (int i = 0; i < pieces; i++)
        {
            int a = first + i * 4, b = first + (i + 1) % n * 4;
            for (int k = 0; k < 3; k++)
            {
                Triangle(a + k, a + k + 1, b + k + 1);
                Triangle(a + k, b + k + 1, b + k);
            }
        }
        Count();
    }

    /// <summary>A piece of an ellipse's picture between two shares of the way round, clockwise from the top.</summary>
    public void Wedge(V2 middle, V2 half, float from, float to, Rgba color)
    {
        Begin();
        int at = Corners.Count;
        Corners.Add(new FlatVertex(middle, new V2(0.5f), color));
        AddRound(middle, half, from, color);
        AddRound(middle, half, to, color);
        Triangle(at, at + 1, at + 2);
        Count();
    }

    // The fan reaches to the rectangle's border, so that square pictures are shown whole.
    void AddRound(V2 middle, V2 half, float share, Rgba color)
    {
        float angle = share * MathF.Tau;
        V2 way = new(SimMath.Sin(angle), SimMath.Cos(angle));
        way /= MathF.Max(MathF.Abs(way.X), MathF.Abs(way.Y));
        Corners.Add(new FlatVertex(middle + way * half, new V2(0.5f) + way / 2, color));
    }

    /// <summary>The outline of a rectangle that leans to the right and has round corners.</summary>
    public ReadOnlySpan<V2> Plate(V2 min, V2 max, float lean, float radius)
    {
        outline.Clear();
        float half = lean / 2;
        ReadOnlySpan<V2> four =
        [
            new(min.X - half, min.Y), new(min.X + half, max.Y), new(max.X + half, max.Y), new(max.X - half, min.Y),
        ];
        radius = MathF.Min(radius, MathF.Min(max.X - min.X, max.Y - min.Y) / 2);
        for (int i = 0; i < 4; i++)
        {
            V2 p = four[i], before = Unit(four[(i + 3) % 4] - p), after = Unit(four[(i + 1) % 4] - p);
            if (radius < 0.5f)
            {
                Reach(p);
                continue;
            }
            V2 from = p + before * radius, to = p + after * radius;
            const int Steps = 5;
            for (int k = 0; k <= Steps; k++)
            {
                float t = k / (float)Steps, u = 1 - t;
                Reach(from * (u * u) + p * (2 * u * t) + to * (t * t));
            }
        }
        // Where round corners meet, one point is enough: a line has no direction between two equal ones.
        if (outline.Count > 1 && V2.DistanceSquared(outline[0], outline[^1]) < 0.0001f)
            outline.RemoveAt(outline.Count - 1);
        return System.Runtime.InteropServices.CollectionsMarshal.AsSpan(outline);
    }

    void Reach(V2 point)
    {
        if (outline.Count == 0 || V2.DistanceSquared(outline[^1], point) >= 0.0001f)
            outline.Add(point);
    }

    void Begin()
    {
        if (Parts.Count == 0)
            Use(null);
    }

    void Triangle(int a, int b, int c)
    {
        Triangles.Add(a);
        Triangles.Add(b);
        Triangles.Add(c);
    }

    void Count()
    {
        Part last = Parts[^1];
        int before = 0;
        for (int i = 0; i < Parts.Count - 1; i++)
            before += Parts[i].TriangleCount;
        Parts[^1] = last with { CornerCount = Corners.Count - last.FirstCorner, TriangleCount = Triangles.Count - before };
    }

    static V2 Outwards(ReadOnlySpan<V2> points, int i, V2 middle)
    {
        int n = points.Length;
        V2 side = Unit(Side(points[i] - points[(i + n - 1) % n]) + Side(points[(i + 1) % n] - points[i]));
        V2 out1 = points[i] - middle;
        return side.X * out1.X + side.Y * out1.Y < 0 ? -side : side;
    }

    static V2 Side(V2 along)
    {
        V2 u = Unit(along);
        return new V2(-u.Y, u.X);
    }

    static V2 Unit(V2 v)
    {
        float l = MathF.Sqrt(v.X * v.X + v.Y * v.Y);
        return l < 0.00001f ? default : v / l;
    }

    internal readonly record struct Mark(int Parts, int Corners, int Triangles);

    internal readonly record struct Part(Texture? Picture, int FirstCorner, int CornerCount, int TriangleCount);
}
