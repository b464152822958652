using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

/// <summary>
/// A small picture of big boxes, drawn by the processor. It only holds points that a box covers whole, no nearer than the box is, so that nothing
/// counts as hidden of which a corner shows.
/// </summary>
sealed class BoxScreen
{
    const int Width = 160, Height = 90;
    const float PointX = 2f / Width, PointY = 2f / Height;

    /// <summary>Nearer than this, in metres, a place has no point on the screen.</summary>
    const float Near = 0.1f;

    /// <summary>One by the distance of the nearest cover; 0 where there is none.</summary>
    readonly float[] cover = new float[Width * Height];
    readonly V2[] points = new V2[32], hull = new V2[33];
    readonly float[] left = new float[Height + 1], right = new float[Height + 1];
    M4 toClip;

    /// <summary>Nothing can be hidden.</summary>
    internal bool IsEmpty { get; private set; } = true;

    internal void Begin(in M4 view)
    {
        toClip = view;
        if (!IsEmpty)
            Array.Clear(cover);
        IsEmpty = true;
    }

    /// <summary>Draws a box, given as the matrix that makes it from the cube between -1 and 1.</summary>
    internal void Add(in M4 box)
    {
        V4 o = Clip(box.Translation), x = Way(box.M11, box.M12, box.M13), y = Way(box.M21, box.M22, box.M23), z = Way(box.M31, box.M32, box.M33);
        int edges = Hull(Outline(o, x, y, z));
        if (edges < 3)
            return;
        // A ray enters a box through the farthest of the planes that look towards the eye.
        Span<V3> slopes = stackalloc V3[3];
        int planes = 0;
        planes += Slope(o, x, y, z, slopes, planes);
        planes += Slope(o, y, z, x, slopes, planes);
        planes += Slope(o, z, x, y, slopes, planes);
        if (planes > 0)
            Fill(edges, slopes[..planes]);
    }

    /// <summary>True only when all of a box that lies within the screen is behind what was drawn.</summary>
    /// <param name="beyond">What counts for boxes outside the screen.</param>
    internal bool Hides(in Box box, bool beyond = false)
    {
        V4 o = Clip(box.Center), x = Way(box.Half.X, 0, 0), y = Way(0, box.Half.Y, 0), z = Way(0, 0, box.Half.Z);
        float nearest = o.W - MathF.Abs(x.W) - MathF.Abs(y.W) - MathF.Abs(z.W);
        if (nearest < Near)
            return false;
        V2 min = new(float.MaxValue), max = new(float.MinValue);
        for (int i = 0; i < 8; i++)
        {
            V2 p = Screen(Corner(i, o, x, y, z));
            (min, max) = (V2.Min(min, p), V2.Max(max, p));
        }
        if (max.X < 0 || max.Y < 0 || min.X >= Width || min.Y >= Height)
            return beyond;
        int x0 = Math.Max(0, (int)min.X), x1 = Math.Min(Width - 1, (int)max.X), y0 = Math.Max(0, (int)min.Y), y1 = Math.Min(Height - 1, (int)max.Y);
        float own = 1 / nearest;
        for (int row = y0; row <= y1; row++)
        {
            foreach (float c in cover.AsSpan(row * Width + x0, x1 - x0 + 1))
            {
                if (c <= own)
                    return false;
            }
        }
        return true;
    }

    V4 Clip(V3 p) => new V4(toClip.M41, toClip.M42, toClip.M43, toClip.M44) + Way(p.X, p.Y, p.Z);

    V4 Way(float x, float y, float z) =>
        new V4(toClip.M11, toClip.M12, toClip.M13, toClip.M14) * x + new V4(toClip.M21, toClip.M22, toClip.M23, toClip.M24) * y + new V4(toClip.M31, toClip.M32, toClip.M33, toClip.M34) * z;

    static V4 Corner(int i, V4 o, V4 x, V4 y, V4 z) => o + x * ((i & 1) * 2 - 1) + y * ((i & 2) - 1) + z * ((i >> 1 & 2) - 1);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static V2 Screen(V4 c) => new((c.X / c.W * 0.5f + 0.5f) * Width, (c.Y / c.W * 0.5f + 0.5f) * Height);

    /// <summary>The corners of a box on the screen, and where its edges come before the eye.</summary>
    int Outline(V4 o, V4 x, V4 y, V4 z)
    {
        Span<V4> corners = stackalloc V4[8];
        for (int i = 0; i < 8; i++)
            corners[i] = Corner(i, o, x, y, z);
        int count = 0;
        for (int i = 0; i < 8; i++)
        {
            V4 a = corners[i];
            if (a.W >= Near)
                points[count++] = Screen(a);
            for (int bit = 1; bit < 8; bit <<= 1)
            {
                V4 b = corners[i | bit];
                if ((i & bit) == 0 && a.W < Near != b.W < Near)
                    points[count++] = Screen(a + (b - a) * ((Near - a.W) / (b.W - a.W)));
            }
        }
        return count;
    }

    /// <summary>Of a box's two sides across <paramref name="n"/>, the one that looks towards the eye: one by its distance is an even slope over the screen.</summary>
    static int Slope(V4 o, V4 a, V4 b, V4 n, Span<V3> into, int place)
    {
        V3 across = SimMath.Cross(new V3(a.X, a.Y, a.W), new V3(b.X, b.Y, b.W));
        float middle = SimMath.Dot(across, new V3(o.X, o.Y, o.W)), half = SimMath.Dot(across, new V3(n.X, n.Y, n.W));
        // The eye is at 0; the nearer plane lies between it and the middle, or both planes lie round the eye.
        float plane = middle > 0 ? middle - MathF.Abs(half) : middle + MathF.Abs(half);
        if (plane * middle <= 0 || MathF.Abs(plane) < 1e-6f)
            return 0;
        into[place] = across / plane;
        return 1;
    }

    void Fill(int edges, ReadOnlySpan<V3> slopes)
    {
        float low = float.MaxValue, high = float.MinValue;
        for (int i = 0; i < edges; i++)
            (low, high) = (MathF.Min(low, hull[i].Y), MathF.Max(high, hull[i].Y));
        int first = (int)MathF.Ceiling(MathF.Max(low, 0)), last = (int)MathF.Min(high, Height);
        if (last <= first)
            return;
        IsEmpty = false;
        FindSides(edges, first, last);
        for (int y = first; y < last; y++)
        {
            int from = (int)MathF.Ceiling(Math.Clamp(MathF.Max(left[y], left[y + 1]), 0, Width)), to = (int)Math.Clamp(MathF.Min(right[y], right[y + 1]), 0, Width);
            Span<float> row = cover.AsSpan(y * Width, Width);
            for (int x = from; x < to; x++)
            {
                float own = float.MaxValue, cx = (x + 0.5f) * PointX - 1, cy = (y + 0.5f) * PointY - 1;
                foreach (V3 s in slopes)
                    own = MathF.Min(own, s.X * cx + s.Y * cy + s.Z - (MathF.Abs(s.X) * PointX + MathF.Abs(s.Y) * PointY) / 2);
                row[x] = MathF.Max(row[x], own);
            }
        }
    }

    /// <summary>Where the hull begins and ends on each line between two rows of points.</summary>
    void FindSides(int edges, int first, int last)
    {
        left.AsSpan(first, last - first + 1).Fill(float.MaxValue);
        right.AsSpan(first, last - first + 1).Fill(float.MinValue);
        for (int i = 0; i < edges; i++)
        {
            V2 a = hull[i], b = hull[(i + 1) % edges];
            if (a.Y > b.Y)
                (a, b) = (b, a);
            float step = (b.X - a.X) / MathF.Max(b.Y - a.Y, 1e-6f);
            int from = (int)MathF.Ceiling(Math.Clamp(a.Y, first, last + 1)), to = (int)MathF.Floor(Math.Clamp(b.Y, first - 1, last));
            for (int y = from; y <= to; y++)
            {
                float x = a.X + (y - a.Y) * step;
                (left[y], right[y]) = (MathF.Min(left[y], x), MathF.Max(right[y], x));
            }
        }
    }

    /// <summary>The corners of the smallest convex shape round the points, in order.</summary>
    int Hull(int count)
    {
        if (count < 3)
            return 0;
        Span<V2> p = points.AsSpan(0, count);
        p.Sort(static (a, b) => a.X != b.X ? a.X.CompareTo(b.X) : a.Y.CompareTo(b.Y));
        int k = 0;
        for (int i = 0; i < count; i++)
            Append(p[i], 2, ref k);
        for (int i = count - 2, lower = k + 1; i >= 0; i--)
            Append(p[i], lower, ref k);
        return k - 1;
    }

    void Append(V2 p, int least, ref int k)
    {
        while (k >= least && Turn(hull[k - 2], hull[k - 1], p) <= 0)
            k--;
        hull[k++] = p;
    }

    static float Turn(V2 a, V2 b, V2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
