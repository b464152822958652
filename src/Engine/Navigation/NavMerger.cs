/*
 * Greedily grows triangles into larger convex polygons. The constructor makes each triangle a
 * piece and records which one owns each directed side; a side owned in both directions is a
 * possible join. Merge walks these once, finds the present piece of both owners through Root, and
 * lets TryJoin splice them. Triangles must go round against the clock, as the side lookup and the
 * convexity test both rely on it.
 */
namespace LastCamp.Engine;

/// <summary>Joins a tile's triangles over their longest common sides while the pieces stay convex.</summary>
sealed class NavMerger
{
    const int MostCorners = 12;

    readonly NavTile tile;
    readonly List<Triangle> triangles;
    readonly List<int>?[] pieces;
    readonly int[] joinedTo;
    readonly Dictionary<(int, int), int> owner = [];
    readonly List<(long Length, int A, int B)> sides = [];

    /// <param name="Kind">0 is terrain.</param>
    internal readonly record struct Triangle(int A, int B, int C, byte Kind);

    internal NavMerger(NavTile tile, List<Triangle> triangles)
    {
        (this.tile, this.triangles) = (tile, triangles);
        pieces = new List<int>?[triangles.Count];
        joinedTo = new int[triangles.Count];
        for (int i = 0; i < triangles.Count; i++)
        {
            (int a, int b, int c, _) = triangles[i];
            joinedTo[i] = i;
            pieces[i] = [a, b, c];
            AddSide(a, b, i);
            AddSide(b, c, i);
            AddSide(c, a, i);
        }
    }

    internal List<NavPolygon> Merge()
    {
        // List.Sort is not stable, so equal lengths fall back on the point numbers to keep the
        // result repeatable.
        sides.Sort(static (p, q) => p.Length != q.Length ? q.Length.CompareTo(p.Length) : p.A != q.A ? p.A.CompareTo(q.A) : p.B.CompareTo(q.B));
        foreach ((_, int a, int b) in sides)
            TryJoin(Root(owner[(a, b)]), Root(owner[(b, a)]), a, b);

        List<NavPolygon> all = [];
        for (int i = 0; i < pieces.Length; i++)
        {
            if (pieces[i] is { } corners)
                all.Add(new NavPolygon(triangles[i].Kind == 0, [.. corners.Select(p => tile.Points[p])]));
        }
        return all;
    }

    void AddSide(int a, int b, int triangle)
    {
        owner[(a, b)] = triangle;
        // The second of two neighbours finds the side already there in reverse, so the pair lists
        // it once.
        if (owner.ContainsKey((b, a)))
            sides.Add((tile.Squared(a, b), Math.Min(a, b), Math.Max(a, b)));
    }

    /// <summary>The piece that a triangle belongs to by now.</summary>
    int Root(int i)
    {
        // Shortens the chain while climbing: with 3 joined to 2 and 2 to 1, asking for 3 makes it
        // point straight at 1.
        while (joinedTo[i] != i)
            i = joinedTo[i] = joinedTo[joinedTo[i]];
        return i;
    }

    void TryJoin(int i, int j, int a, int b)
    {
        if (i == j || triangles[i].Kind != triangles[j].Kind)
            return;
        List<int> p = pieces[i]!, q = pieces[j]!;
        int ap = p.IndexOf(a), bq = q.IndexOf(b);
        if (ap < 0 || bq < 0 || p[(ap + 1) % p.Count] != b || q[(bq + 1) % q.Count] != a || p.Count + q.Count - 2 > MostCorners)
            return;
        int beforeA = p[(ap + p.Count - 1) % p.Count], afterB = p[(ap + 2) % p.Count];
        int beforeB = q[(bq + q.Count - 1) % q.Count], afterA = q[(bq + 2) % q.Count];
        // Only a and b get new neighbours, so no other corner can turn inwards. A turn of 0
        // passes: a corner may stay on a straight side.
        if (tile.Turn(beforeA, a, afterA) < 0 || tile.Turn(beforeB, b, afterB) < 0)
            return;

        List<int> joined = [];
        // Takes p from b up to the corner before a, then q from a up to the one before b: [1, 2,
        // 3] and [2, 1, 4] over side 1-2 give [2, 3, 1, 4].
        for (int k = 1; k < p.Count; k++)
            joined.Add(p[(ap + k) % p.Count]);
        for (int k = 1; k < q.Count; k++)
            joined.Add(q[(bq + k) % q.Count]);
        pieces[i] = joined;
        pieces[j] = null;
        joinedTo[j] = i;
    }
}
