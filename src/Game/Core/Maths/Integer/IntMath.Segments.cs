namespace LastCamp.Game.Core;

// Segments on a plane, each a start and a way, and closed polygons.
public static partial class IntMath
{
    /// <summary>Is a point of the segment's line on the segment itself?</summary>
    public static bool IsPointOnSegment(Vet2Int start, Vet2Int way, long x, long y)
    {
        long dx = x - start.x, dy = y - start.y;
        return dx * way.x + dy * way.y >= 0 && dx * dx + dy * dy <= way.sqrMagnitudeLong;
    }

    /// <summary>Where the lines of two segments cross, and whether the segments do. Parallel ones never do.</summary>
    public static bool IntersectSegment(Vet2Int start1, Vet2Int way1, Vet2Int start2, Vet2Int way2, out Vet2Int at)
    {
        (long a1, long b1, long c1) = SegvecToLinegen(start1, way1);
        (long a2, long b2, long c2) = SegvecToLinegen(start2, way2);
        long d = a1 * b2 - a2 * b1;
        at = d == 0 ? default : new Vet2Int((int)Divide(b1 * c2 - b2 * c1, d), (int)Divide(a2 * c1 - a1 * c2, d));
        return d != 0 && IsPointOnSegment(start1, way1, at.x, at.y) && IsPointOnSegment(start2, way2, at.x, at.y);
    }

    public static bool PointInPolygon(Vet2Int point, Vet2Int[]? polygon)
    {
        bool inside = false;
        if (polygon is null or { Length: < 3 })
            return inside;
        Vet2Int last = polygon[^1];
        foreach (Vet2Int corner in polygon)
        {
            if (corner.y > point.y != last.y > point.y)
            {
                long side = Vet2Int.DetLong(last - corner, point - corner);
                inside ^= last.y > corner.y ? side > 0 : side < 0;
            }
            last = corner;
        }
        return inside;
    }

    /// <summary>Where a move first meets a polygon's edge, and how it slides on along that edge.</summary>
    public static bool SegIntersectPlg(Vet2Int start, Vet2Int way, Vet2Int[]? polygon, out Vet2Int nearest, out Vet2Int slide)
    {
        nearest = slide = default;
        if (polygon is null or { Length: < 2 })
            return false;
        Vet2Int wall = default;
        long best = long.MaxValue;
        for (int i = 0; i < polygon.Length; i++)
        {
            Vet2Int edge = polygon[(i + 1) % polygon.Length] - polygon[i];
            if (!IntersectSegment(start, way, polygon[i], edge, out Vet2Int at) || (at - start).sqrMagnitudeLong >= best)
                continue;
            (best, nearest, wall) = ((at - start).sqrMagnitudeLong, at, edge);
        }
        if (best == long.MaxValue)
            return false;
        slide = Divide(wall, Vet2Int.DotLong(wall, start + way - nearest), wall.sqrMagnitudeLong);
        return true;
    }

    /// <summary>The line through a segment, as ax + by + c = 0.</summary>
    public static (long A, long B, long C) SegvecToLinegen(Vet2Int start, Vet2Int way) => (way.y, -way.x, Vet2Int.DetLong(way, start));
}
