/*
 * Answers queries against one collider by moving them into its own space, where the kind picks the
 * geometry: Shapes for boxes and rods, the Surface object for triangles. That move only shifts and
 * turns, since scale is already in Half or in the surface, so distances hold in both spaces and
 * only points and directions are turned back. Place, Half and the kind must be set and Turn called
 * before anything is asked, because the From vectors of a fresh Solid are all zero.
 */
using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

enum SolidKind : byte
{
    Box,

    /// <summary>A line along its own y with round ends; a ball when it has no length.</summary>
    Rod,

    /// <summary>Triangles, which have no inside.</summary>
    Surface,
}

/// <summary>A collider as queries see it: placed in the world, scaled, without a look at its node.</summary>
struct Solid
{
    /// <summary>
    /// The middle of a box or rod; for a surface the origin of its space, which need not be the
    /// middle of its triangles.
    /// </summary>
    public V3 Place;

    /// <summary>What one step along the world's x, y and z is in the solid's own space.</summary>
    public V3 FromX, FromY, FromZ;

    /// <summary>Half the size of a box; radius and half the length of a rod's core.</summary>
    public V3 Half;

    public SolidKind Kind;
    public bool TwoSided;

    /// <summary>The mask that holds only this solid's layer.</summary>
    public int Layer;

    /// <summary>
    /// Must be set when the kind is Surface; the other kinds never read it.
    /// </summary>
    public TriangleSurface? Surface;
    /// <summary>
    /// The geometry doesn't read it, so a solid built only for a query, as in BoxAll, can go
    /// without.
    /// </summary>
    public Collider Owner;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly V3 DirToLocal(V3 d) => FromX * d.X + FromY * d.Y + FromZ * d.Z;

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public readonly V3 ToLocal(V3 p) => DirToLocal(p - Place);

    /// <summary>
    /// The From vectors are at right angles and of length 1, so dot products with them undo
    /// DirToLocal.
    /// </summary>
    public readonly V3 DirToWorld(V3 d) => new(SimMath.Dot(FromX, d), SimMath.Dot(FromY, d), SimMath.Dot(FromZ, d));
    public readonly V3 ToWorld(V3 p) => Place + DirToWorld(p);

    /// <summary>
    /// Dividing by the squared length makes a quaternion of any other length turn correctly, and
    /// one of all zeros leaves k at 0 and so gives no turn. A quarter turn about y, with Y and W
    /// both about 0.707, makes FromX (0, 0, 1) and FromZ (-1, 0, 0).
    /// </summary>
    public void Turn(Q q)
    {
        float squared = q.X * q.X + q.Y * q.Y + q.Z * q.Z + q.W * q.W;
        float k = squared > 0 ? 2 / squared : 0;
        float xx = q.X * q.X * k, yy = q.Y * q.Y * k, zz = q.Z * q.Z * k;
        float xy = q.X * q.Y * k, xz = q.X * q.Z * k, yz = q.Y * q.Z * k;
        float xw = q.X * q.W * k, yw = q.Y * q.W * k, zw = q.Z * q.W * k;
        FromX = new V3(1 - yy - zz, xy - zw, xz + yw);
        FromY = new V3(xy + zw, 1 - xx - zz, yz - xw);
        FromZ = new V3(xz - yw, yz + xw, 1 - xx - yy);
    }

    public readonly Extent Extent
    {
        get
        {
            V3 center = Place, half = Half;
            if (Kind == SolidKind.Rod)
            {
                // The three Y parts together are the rod's axis in the world. With radius 0.5 and
                // half a core of 1, an upright rod reaches (0.5, 1.5, 0.5), one lying along x
                // (1.5, 0.5, 0.5).
                half = new V3(Half.X) + V3.Abs(new V3(FromX.Y, FromY.Y, FromZ.Y)) * Half.Y;
                return Extent.Around(center, half);
            }
            if (Kind == SolidKind.Surface)
            {
                Extent own = Surface!.Extent;
                half = own.Half;
                center = ToWorld(own.Center);
            }
            // Absolute values add up the reach of all three sides along each world axis, so the
            // box holds the solid at any turn.
            return Extent.Around(center, new V3(
                SimMath.Dot(V3.Abs(FromX), half), SimMath.Dot(V3.Abs(FromY), half), SimMath.Dot(V3.Abs(FromZ), half)));
        }
    }

    /// <summary>
    /// Only surfaces make use of max. Boxes and rods may give a distance beyond it, so the caller
    /// has to compare.
    /// </summary>
    public readonly float Ray(V3 o, V3 d, float max, out int triangle)
    {
        triangle = -1;
        V3 p = ToLocal(o), along = DirToLocal(d);
        return Kind switch
        {
            SolidKind.Box => Shapes.RayBox(p, along, Half),
            SolidKind.Rod => Shapes.RayRod(p, along, Half.X, Half.Y),
            _ => Surface!.Ray(p, along, max, TwoSided, out triangle),
        };
    }

    public readonly float Sweep(V3 o, float r, V3 d, float max, out int triangle, out bool overlapped)
    {
        triangle = -1;
        V3 p = ToLocal(o), along = DirToLocal(d);
        float t;
        switch (Kind)
        {
            case SolidKind.Box:
                t = Shapes.Sweep(new BoxCore(Half), p, along, r, max);
                break;
            case SolidKind.Rod:
                t = Shapes.SweepRod(p, along, r, Half.X, Half.Y);
                break;
            default:
                return Surface!.Sweep(p, along, r, max, out triangle, out overlapped);
        }
        // Inside is a mark and no distance; it becomes the flag, and Miss keeps callers from
        // taking -1 for a very near hit.
        overlapped = t == Shapes.Inside;
        return overlapped ? Shapes.Miss : t;
    }

    /// <summary>The surface's direction where a ray entered it.</summary>
    public readonly V3 RayNormal(V3 o, V3 d, float t, int triangle)
    {
        V3 p = ToLocal(o), along = DirToLocal(d), n;
        if (Kind == SolidKind.Box)
        {
            n = Shapes.BoxNormal(p, along, Half);
        }
        else if (Kind == SolidKind.Rod)
        {
            V3 at = p + along * t;
            n = SimMath.Normalize(at - new RodCore(Half.Y).Closest(at));
        }
        else
        {
            Surface!.Corners(triangle, out V3 a, out V3 b, out V3 c);
            n = SimMath.UnitNormal(a, b, c);
            // A two-sided surface can be met from behind, and the normal is to face the ray's
            // start.
            if (SimMath.Dot(n, along) > 0)
                n = -n;
        }
        return DirToWorld(n);
    }

    /// <summary>The point nearest to another one; of a surface, on the given triangle.</summary>
    public readonly V3 Closest(V3 p, int triangle = -1)
    {
        V3 at = ToLocal(p), q;
        if (Kind == SolidKind.Box)
        {
            q = new BoxCore(Half).Closest(at);
        }
        else if (Kind == SolidKind.Rod)
        {
            V3 core = new RodCore(Half.Y).Closest(at), away = at - core;
            float far = SimMath.Length(away);
            // Within the radius the point itself is nearest. Outside, a point 2 from the core of a
            // rod with radius 0.5 moves to a quarter of the way out.
            if (far <= Half.X)
                return p;
            q = core + away * (Half.X / far);
        }
        else if (triangle >= 0)
        {
            Surface!.Corners(triangle, out V3 a, out V3 b, out V3 c);
            // Works with the point as origin, which keeps more digits when the triangle is far
            // from the surface's own origin.
            q = at + new TriangleCore(a - at, b - at, c - at).Closest(default);
        }
        else
        {
            q = Surface!.Closest(at);
        }
        // A point that didn't move is given back as it came, without rounding from the way there
        // and back.
        return q == at ? p : ToWorld(q);
    }

    /// <summary>Does a rod with round ends reach into the solid by more than a touch?</summary>
    public readonly bool MeetsRod(V3 a, V3 b, float r)
    {
        V3 from = ToLocal(a), to = ToLocal(b);
        // A radius of 0.5 reaches 0.499, so a rod that merely rests against the solid doesn't
        // count. Below the size of a touch only the core line is left.
        float reach = MathF.Max(0, r - Shapes.Touch);
        return Kind switch
        {
            SolidKind.Box => Shapes.Line(new BoxCore(Half), from, to, out _, out _) <= reach,
            SolidKind.Rod => Shapes.Line(new RodCore(Half.Y), from, to, out _, out _) <= reach + Half.X,
            _ => Surface!.MeetsRod(from, to, reach),
        };
    }

    public readonly bool MeetsBox(in Solid box)
    {
        if (Kind == SolidKind.Rod)
        {
            // Half the core as a step in the world; the rod's two ends then go into the box's
            // space and are measured against it.
            V3 up = new V3(FromX.Y, FromY.Y, FromZ.Y) * Half.Y;
            return Shapes.Line(new BoxCore(box.Half), box.ToLocal(Place - up), box.ToLocal(Place + up), out _, out _) <= Half.X;
        }

        V3 center = ToLocal(box.Place);
        // Takes the other box's x side into the world, then into this solid's space; y and z
        // follow in the same way.
        V3 x = DirToLocal(new V3(box.FromX.X, box.FromY.X, box.FromZ.X));
        V3 y = DirToLocal(new V3(box.FromX.Y, box.FromY.Y, box.FromZ.Y));
        V3 z = DirToLocal(new V3(box.FromX.Z, box.FromY.Z, box.FromZ.Z));
        return Kind == SolidKind.Box
            ? Shapes.BoxMeetsBox(Half, center, x, y, z, box.Half)
            : Surface!.MeetsBox(center, x, y, z, box.Half);
    }

    /// <summary>Do two solids overlap? Of two surfaces, one counts as its box.</summary>
    public readonly bool Meets(in Solid other)
    {
        if (other.Kind == SolidKind.Rod)
        {
            V3 up = new V3(other.FromX.Y, other.FromY.Y, other.FromZ.Y) * other.Half.Y;
            return MeetsRod(other.Place - up, other.Place + up, other.Half.X);
        }
        if (other.Kind == SolidKind.Box)
            return MeetsBox(other);
        // Swapping sides ends after one step, since this solid is a box or a rod and is caught by
        // one of the cases above.
        if (Kind != SolidKind.Surface)
            return other.Meets(this);

        // The copy keeps the other surface's turn, so its box lies along its own axes. This
        // surface is still tested by its triangles.
        Solid box = other;
        Extent own = other.Surface!.Extent;
        box.Kind = SolidKind.Box;
        box.Half = own.Half;
        box.Place = other.ToWorld(own.Center);
        return MeetsBox(box);
    }
}
