using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

// How far a body gets.
sealed partial class CharacterMover
{
    float PlaneAhead(in Piece p, V3 at, V3 d)
    {
        float towards = SimMath.Dot(p.Normal, d), gap = SimMath.Dot(p.Normal, at - p.A) - MathF.Abs(p.Normal.Y) * core - reach;
        return gap > 0 && towards < -1e-3f ? gap / -towards : 0;
    }

    /// <summary>How far the capsule's core lies from a piece; <paramref name="away"/> leads from the piece to the core.</summary>
    float Distance(ref Piece p, V3 at, out V3 away)
    {
        V3 low = new(at.X, at.Y - core, at.Z), high = new(at.X, at.Y + core, at.Z);
        if (p.Triangle >= 0)
        {
            away = AwayFromTriangle(p, low, high);
            return SimMath.Length(away);
        }

        ref Solid s = ref p.Solid;
        V3 from = s.ToLocal(low), to = s.ToLocal(high), onCore, onPiece;
        float d;
        if (s.Kind == SolidKind.Box)
        {
            d = Shapes.Line(new BoxCore(s.Half), from, to, out onCore, out onPiece);
            away = s.DirToWorld(onCore - onPiece);
            return d;
        }
        float toLine = Shapes.Line(new RodCore(s.Half.Y), from, to, out onCore, out onPiece);
        d = toLine - s.Half.X;
        away = toLine > 1e-9f ? s.DirToWorld(onCore - onPiece) * (d / toLine) : default;
        return d;
    }

    /// <summary>
    /// The distance grows to both sides of its lowest point, so a triangle is nearest to an end of the core when it lies beyond it.
    /// Else the core's height doesn't matter, and everything is decided on the map.
    /// </summary>
    static V3 AwayFromTriangle(in Piece p, V3 low, V3 high)
    {
        if (p.Box.Min.Y < high.Y)
        {
            V3 away = low - TriangleCore.Closest(p.A, p.B, p.C, low);
            if (away.Y >= 0)
                return away;
        }
        if (p.Box.Max.Y > low.Y)
        {
            V3 away = high - TriangleCore.Closest(p.A, p.B, p.C, high);
            if (away.Y <= 0)
                return away;
        }

        V3 a = p.A - low, b = p.B - low, c = p.C - low;
        float ab = a.Z * b.X - a.X * b.Z, bc = b.Z * c.X - b.X * c.Z, ca = c.Z * a.X - c.X * a.Z;
        if ((ab > 0 && bc > 0 && ca > 0) || (ab < 0 && bc < 0 && ca < 0))
            return default;
        V3 best = OnMap(a, b), other = OnMap(b, c);
        if (SimMath.LengthSquared(other) < SimMath.LengthSquared(best))
            best = other;
        other = OnMap(c, a);
        return SimMath.LengthSquared(other) < SimMath.LengthSquared(best) ? other : best;
    }

    /// <summary>From the nearest point of a line to the origin, seen from above.</summary>
    static V3 OnMap(V3 a, V3 b)
    {
        float x = b.X - a.X, z = b.Z - a.Z, squared = x * x + z * z;
        float t = squared > 0 ? Math.Clamp(-(a.X * x + a.Z * z) / squared, 0, 1) : 0;
        return new V3(-a.X - x * t, 0, -a.Z - z * t);
    }

    /// <summary>
    /// The nearest surface on the way, at most <paramref name="max"/> off, where the contact's distance ends too when there is none.
    /// Surfaces that are only grazed or left don't count, nor do the backs of triangles.
    /// </summary>
    bool Cast(V3 at, V3 d, float max, out Contact hit)
    {
        V3 half = new V3(reach, reach + core, reach) + new V3(2 * Touch), end = at + d * max;
        V4 low = new(V3.MinNative(at, end) - half, 0), high = new(V3.MaxNative(at, end) + half, 0), place = new(at, 1);
        hit = new Contact { Distance = max };
        int best = -1;
        for (int i = 0; i < count; i++)
        {
            // A contact counts a little before it is one. Without that little here, a nearly equal piece would depend on which of the two came first.
            if (!MayMeet(i, low, high, place, new V4(d * hit.Distance, 0), reach + 2 * Touch, 0.01f))
                continue;
            ref Piece p = ref pieces[i];
            if (p.Triangle < 0 && p.Solid.Kind == SolidKind.Box && !MayMeetBox(p.Solid, at, d * hit.Distance, reach + 2 * Touch))
                continue;
            // No triangle is met before its plane.
            float t = p.Triangle >= 0 ? PlaneAhead(p, at, d) : 0;
            for (int k = 0; k < 24; k++)
            {
                float far = Distance(ref p, at + d * t, out V3 away), gap = far - reach;
                if (far < 1e-6f)
                    break;
                V3 n = away / far;
                float towards = SimMath.Dot(n, d);
                if (towards > -1e-3f || (k == 0 && p.Triangle >= 0 && SimMath.Dot(n, p.Normal) < -1e-3f))
                    break;
                if (gap <= Touch)
                {
                    if (best < 0 || t < hit.Distance || (t == hit.Distance && IsBefore(p, pieces[best])))
                    {
                        best = i;
                        hit.Distance = t;
                        hit.Normal = n;
                        V3 center = at + d * t;
                        center.Y += n.Y > 0.01f ? -core : n.Y < -0.01f ? core : 0;
                        hit.Point = center - n * far;
                    }
                    break;
                }
                t -= gap / towards;
                if (t > hit.Distance)
                    break;
            }
        }
        return best >= 0;
    }

    /// <summary>Equal contacts must not depend on the order in which the trees gave the pieces.</summary>
    static bool IsBefore(in Piece a, in Piece b)
    {
        int by = ReferenceEquals(a.Owner, b.Owner) ? 0 : Collider.Compare(a.Owner, b.Owner);
        return by < 0 || (by == 0 && a.Triangle < b.Triangle);
    }

    /// <summary>Is the surface itself flat enough? A capsule that rests on an edge has a tilted contact.</summary>
    bool IsWalkable(in Contact hit)
    {
        V3 n = hit.Normal;
        if (n.Y >= steepest)
            return true;
        if (n.Y < 0.05f)
            return false;
        V3 beside = SimMath.Unit(new V3(-n.X, 0, -n.Z)) * 0.03f, from = hit.Point + beside + Up * 0.05f;
        float nearest = 0.1f, slope = 0;
        for (int i = 0; i < count; i++)
        {
            ref Piece p = ref pieces[i];
            if (from.X < p.Box.Min.X || from.X > p.Box.Max.X || from.Z < p.Box.Min.Z || from.Z > p.Box.Max.Z)
                continue;
            float t, y;
            if (p.Triangle >= 0)
            {
                t = Below(p, from);
                y = p.Normal.Y;
            }
            else if (p.Solid.Kind == SolidKind.Box)
            {
                t = p.Solid.Ray(from, -Up, nearest, out _);
                y = t < nearest ? p.Solid.RayNormal(from, -Up, t, -1).Y : 0;
            }
            else
            {
                continue;
            }
            if (t < nearest || (t == nearest && y > slope))
            {
                nearest = t;
                slope = y;
            }
        }
        return slope >= steepest;
    }

    /// <summary>How far a triangle that faces up lies below a point.</summary>
    static float Below(in Piece p, V3 from)
    {
        if (p.Normal.Y <= 1e-6f || Side(p.A, p.B, from) < -1e-6f || Side(p.B, p.C, from) < -1e-6f || Side(p.C, p.A, from) < -1e-6f)
            return Shapes.Miss;
        float t = SimMath.Dot(from - p.A, p.Normal) / p.Normal.Y;
        return t < 0 ? Shapes.Miss : t;
    }

    static float Side(V3 a, V3 b, V3 p) => (b.Z - a.Z) * (p.X - a.X) - (b.X - a.X) * (p.Z - a.Z);
}
