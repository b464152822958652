namespace LastCamp.ContentBuilder;

/// <summary>A unit sphere of even triangles.</summary>
sealed record Ball(V3[] Points, int[] Triangles)
{
    internal static Ball Cut(int times)
    {
        const float G = 1.618034f;
        List<V3> points = [.. new V3[]
        {
            new(-1, G, 0), new(1, G, 0), new(-1, -G, 0), new(1, -G, 0), new(0, -1, G), new(0, 1, G),
            new(0, -1, -G), new(0, 1, -G), new(G, 0, -1), new(G, 0, 1), new(-G, 0, -1), new(-G, 0, 1),
        }.Select(SimMath.Normalize)];
        List<int> sides =
        [
            0, 11, 5, 0, 5, 1, 0, 1, 7, 0, 7, 10, 0, 10, 11, 1, 5, 9, 5, 11, 4, 11, 10, 2, 10, 7, 6, 7, 1, 8,
            3, 9, 4, 3, 4, 2, 3, 2, 6, 3, 6, 8, 3, 8, 9, 4, 9, 5, 2, 4, 11, 6, 2, 10, 8, 6, 7, 9, 8, 1,
        ];
        for (; times > 0; times--)
        {
            var middles = new Dictionary<(int, int), int>();
            List<int> smaller = new(sides.Count * 4);
            for (int i = 0; i < sides.Count; i += 3)
            {
                int a = sides[i], b = sides[i + 1], c = sides[i + 2], ab = Middle(a, b), bc = Middle(b, c), ca = Middle(c, a);
                smaller.AddRange([a, ab, ca, b, bc, ab, c, ca, bc, ab, bc, ca]);
            }
            sides = smaller;

            int Middle(int a, int b)
            {
                (int, int) key = (Math.Min(a, b), Math.Max(a, b));
                if (!middles.TryGetValue(key, out int i))
                {
                    middles[key] = i = points.Count;
                    points.Add(SimMath.Normalize(points[a] + points[b]));
                }
                return i;
            }
        }
        return new Ball([.. points], [.. sides]);
    }
}
