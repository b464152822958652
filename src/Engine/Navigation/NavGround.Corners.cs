/*
 * Turns the links that the search left in way into the corners of a path. Pull follows their gaps
 * from the start and writes the tightest line through them; Straighten then drops corners that
 * CanWalk can cut across, going from polygon to polygon with Leave. cornerPolygons has one entry
 * for each place in the path list, so Pull must come first and be given an empty list.
 */
namespace LastCamp.Engine;

sealed partial class NavGround
{
    /// <summary>For each corner of the path the polygon from which it goes on.</summary>
    int[] cornerPolygons = new int[256];

    static bool IsSame(V3 a, V3 b)
    {
        float x = a.X - b.X, z = a.Z - b.Z;
        return x * x + z * z < 1e-6f;
    }

    /// <summary>Pulls the way tight through its gaps; corners remain where it bends round one.</summary>
    void Pull(int start, V3 from, V3 to, int length, List<V3> into)
    {
        if (cornerPolygons.Length < length + 2)
            cornerPolygons = new int[length * 2];
        cornerPolygons[0] = start;
        into.Add(from);
        V3 apex = from, left = from, right = from;
        int leftGap = -1, rightGap = -1;
        for (int i = 0; i <= length; i++)
        {
            // After the last gap the goal counts as one of no width, which brings out the last
            // bends.
            V3 l = to, r = to;
            if (i < length)
            {
                ref NavLink gap = ref links[way[length - 1 - i]];
                l = gap.Left;
                r = gap.Right;
            }
            if (Side(apex, right, r) >= 0)
            {
                if (!IsSame(apex, right) && Side(apex, left, r) >= 0)
                {
                    // The new right end has crossed the left edge, so the way bends at left. The
                    // walk goes back to the gap that gave it, as later gaps were judged from the
                    // old apex.
                    AddCorner(left, leftGap, length, into);
                    apex = right = left;
                    i = rightGap = leftGap;
                    continue;
                }
                right = r;
                rightGap = i;
            }
            if (Side(apex, left, l) <= 0)
            {
                if (!IsSame(apex, left) && Side(apex, right, l) <= 0)
                {
                    AddCorner(right, rightGap, length, into);
                    apex = left = right;
                    i = leftGap = rightGap;
                    continue;
                }
                left = l;
                leftGap = i;
            }
        }
        if (!IsSame(into[^1], to))
            into.Add(to);
    }

    void AddCorner(V3 corner, int gap, int length, List<V3> into)
    {
        if (IsSame(into[^1], corner))
            return;
        // This is the polygon behind the gap. The goal itself can be a corner, with gap == length;
        // that would give -1, and link 0 leads into the goal's polygon.
        cornerPolygons[into.Count] = links[way[Math.Max(0, length - 1 - gap)]].To;
        into.Add(corner);
    }

    /// <summary>Drops corners that only follow the chosen polygons, not a wall.</summary>
    void Straighten(List<V3> path)
    {
        int kept = 0, count = path.Count;
        for (int i = 1; i < count - 1; i++)
        {
            if (CanWalk(cornerPolygons[kept], path[kept], path[i + 1]))
                continue;
            // Kept corners move to the front; kept never passes i, so nothing unread is
            // overwritten. Of four corners with only the second dropped, kept ends at 1 and one
            // entry is removed.
            kept++;
            path[kept] = path[i];
            cornerPolygons[kept] = cornerPolygons[i];
        }
        if (count < 2)
            return;
        path[kept + 1] = path[count - 1];
        path.RemoveRange(kept + 2, count - kept - 2);
    }

    /// <summary>Does the straight line stay on the ground?</summary>
    bool CanWalk(int polygon, V3 from, V3 to)
    {
        float x = to.X - from.X, z = to.Z - from.Z, length = MathF.Sqrt(x * x + z * z);
        if (length < 0.05f)
            return false;
        // Corners belong to several polygons: look a little ahead for the right one.
        float ahead = 0.03f / length;
        polygon = Around(polygon, new V3(from.X + x * ahead, from.Y, from.Z + z * ahead));
        for (int steps = 0; polygon >= 0 && steps < 300; steps++)
        {
            // The line is followed on the map only and may arrive above or below the goal, so the
            // height must tell floors apart.
            if (IsInside(polygon, to))
                return MathF.Abs(Clamp(polygon, to).Y - to.Y) < 0.6f;
            polygon = Leave(polygon, from, to);
        }
        return false;
    }

    int Leave(int polygon, V3 from, V3 to)
    {
        for (int k = firstLinks[polygon]; k < firstLinks[polygon + 1]; k++)
        {
            // The gap by which the line came in has its ends the other way round when seen from in
            // here, so the walk goes on, not back.
            if (Side(from, to, links[k].Left) >= 0 && Side(from, to, links[k].Right) <= 0)
                return links[k].To;
        }
        return -1;
    }

    int Around(int polygon, V3 p)
    {
        if (IsInside(polygon, p))
            return polygon;
        for (int k = firstLinks[polygon]; k < firstLinks[polygon + 1]; k++)
        {
            if (IsInside(links[k].To, p))
                return links[k].To;
        }
        for (int k = firstLinks[polygon]; k < firstLinks[polygon + 1]; k++)
        {
            int beside = links[k].To;
            for (int j = firstLinks[beside]; j < firstLinks[beside + 1]; j++)
            {
                if (IsInside(links[j].To, p))
                    return links[j].To;
            }
        }
        return -1;
    }

    bool IsInside(int polygon, V3 p)
    {
        int end = firsts[polygon + 1];
        V3 a = corners[end - 1];
        for (int i = firsts[polygon]; i < end; i++)
        {
            V3 b = corners[i];
            // Side grows with the length of the side: p may lie 1 mm outside one of 1 m, but half
            // that for 2 m.
            if (Side(a, b, p) < -1e-3f)
                return false;
            a = b;
        }
        return true;
    }
}
