namespace LastCamp.ContentBuilder;

/// <summary>Cuts and shrinks flat outlines whose corners run against the clock.</summary>
static class Polygons
{
    /// <summary>Cuts off ears until nothing is left; the triangles run against the clock too.</summary>
    internal static List<(int A, int B, int C)> Triangles(ReadOnlySpan<V2> outline)
    {
        List<int> left = [];
        for (int i = 0; i < outline.Length; i++)
            left.Add(i);
        var cut = new List<(int, int, int)>(outline.Length);
        while (left.Count > 3)
        {
            int ear = FindEar(outline, left);
            int n = left.Count;
            cut.Add((left[(ear + n - 1) % n], left[ear], left[(ear + 1) % n]));
            left.RemoveAt(ear);
        }
        cut.Add((left[0], left[1], left[2]));
        return cut;
    }

    /// <summary>Moves every side inwards.</summary>
    internal static V2[] Inset(ReadOnlySpan<V2> outline, float by)
    {
        int n = outline.Length;
        var inner = new V2[n];
        for (int i = 0; i < n; i++)
        {
            V2 a = outline[(i + n - 1) % n], b = outline[i], c = outline[(i + 1) % n];
            V2 u = Inwards(a, b), v = Inwards(b, c);
            inner[i] = b + (u + v) * (by / MathF.Max(0.25f, 1 + u.X * v.X + u.Y * v.Y));
        }
        return inner;
    }

    static V2 Inwards(V2 a, V2 b)
    {
        V2 d = b - a;
        float l = MathF.Sqrt(d.X * d.X + d.Y * d.Y);
        return l > 0 ? new V2(-d.Y / l, d.X / l) : default;
    }

    static int FindEar(ReadOnlySpan<V2> outline, List<int> left)
    {
        int n = left.Count, best = 0;
        float flattest = float.MinValue;
        for (int i = 0; i < n; i++)
        {
            V2 a = outline[left[(i + n - 1) % n]], b = outline[left[i]], c = outline[left[(i + 1) % n]];
            float turn = Turn(a, b, c);
            if (turn <= 0)
                continue;
            bool free = true;
            foreach (int k in left)
            {
                V2 p = outline[k];
                free &= p == a || p == b || p == c || Turn(a, b, p) < 0 || Turn(b, c, p) < 0 || Turn(c, a, p) < 0;
            }
            // Among the ears the one that is least like a needle.
            float shape = turn / ((c - a).X * (c - a).X + (c - a).Y * (c - a).Y + 1e-9f);
            if (free && shape > flattest)
                (best, flattest) = (i, shape);
        }
        return best;
    }

    static float Turn(V2 a, V2 b, V2 c) => (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}
