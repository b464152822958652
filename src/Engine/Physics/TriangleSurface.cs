using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

/// <summary>Gets triangles near a path, roughly nearest first, and may shorten the path.</summary>
interface ITrianglePath
{
    void Meet(int triangle, V3 a, V3 b, V3 c, ref float max);
}

/// <summary>Gets triangles whose boxes meet a box; true ends the search.</summary>
interface ITriangleVisitor
{
    bool Meet(int triangle, V3 a, V3 b, V3 c);
}

/// <summary>What has no inside: the triangles of a mesh or of the ground, in the collider's own space.</summary>
abstract class TriangleSurface
{
    public abstract Extent Extent { get; }

    public virtual bool IsEmpty => false;

    public abstract void Corners(int triangle, out V3 a, out V3 b, out V3 c);

    // PERF: calls through the two known classes are several times faster than generic virtual ones.
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public void Follow<T>(V3 o, V3 d, float radius, float max, ref T path) where T : struct, ITrianglePath
    {
        if (this is TriangleMesh mesh)
            mesh.FollowTree(o, d, radius, max, ref path);
        else
            Unsafe.As<HeightField>(this).FollowCells(o, d, radius, max, ref path);
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public bool Visit<T>(in Extent box, ref T visitor) where T : struct, ITriangleVisitor =>
        this is TriangleMesh mesh ? mesh.VisitTree(box, ref visitor) : Unsafe.As<HeightField>(this).VisitCells(box, ref visitor);

    public float Ray(V3 o, V3 d, float max, bool twoSided, out int triangle)
    {
        TriangleRay ray = new(o, d, twoSided);
        Follow(o, d, 0, max, ref ray);
        triangle = ray.Triangle;
        return ray.Distance;
    }

    /// <summary>The nearest triangle ahead of a moving ball; those it overlaps at the start are only told.</summary>
    public float Sweep(V3 o, V3 d, float r, float max, out int triangle, out bool overlapped)
    {
        TriangleSweep sweep = new(o, d, r);
        Follow(o, d, r, max, ref sweep);
        triangle = sweep.Triangle;
        overlapped = sweep.Overlapped;
        return sweep.Distance;
    }

    public bool MeetsRod(V3 a, V3 b, float r)
    {
        TriangleRod rod = new(a, b, r);
        return Visit(Extent.OfRod(a, b, r), ref rod);
    }

    /// <summary>Does any triangle overlap a box, given by its centre, its sides as rows, and half its size?</summary>
    public bool MeetsBox(V3 center, V3 x, V3 y, V3 z, V3 half)
    {
        V3 reach = V3.Abs(x) * half.X + V3.Abs(y) * half.Y + V3.Abs(z) * half.Z;
        TriangleBox box = new(center, x, y, z, half);
        return Visit(Extent.Around(center, reach), ref box);
    }

    public V3 Closest(V3 p)
    {
        if (IsEmpty)
            return p;
        // Any point of the surface limits the search; the box then holds the nearest one.
        Corners(0, out V3 a, out _, out _);
        if (this is HeightField field)
            a = field.Below(p);
        float reach = SimMath.Distance(p, a) + 0.001f;
        TriangleNear near = new(p, a);
        Visit(Extent.Around(p, new V3(reach)), ref near);
        return near.Best;
    }

    struct TriangleRay(V3 o, V3 d, bool twoSided) : ITrianglePath
    {
        readonly RayFrame ray = new(o, d);
        public float Distance = Shapes.Miss;
        public int Triangle = -1;

        public void Meet(int triangle, V3 a, V3 b, V3 c, ref float max)
        {
            if (!ray.Crosses(a, b, c, out float t, out bool fromOutside) || !(fromOutside || twoSided))
                return;
            if (t < 0 || t > max || (t == Distance && triangle > Triangle))
                return;
            Distance = max = t;
            Triangle = triangle;
        }
    }

    struct TriangleSweep(V3 o, V3 d, float r) : ITrianglePath
    {
        public float Distance = Shapes.Miss;
        public int Triangle = -1;
        public bool Overlapped;

        public void Meet(int triangle, V3 a, V3 b, V3 c, ref float max)
        {
            float t = Shapes.Sweep(new TriangleCore(a - o, b - o, c - o), default, d, r, max);
            if (t == Shapes.Inside)
            {
                Overlapped = true;
                return;
            }
            if (t > max || (t == Distance && triangle > Triangle))
                return;
            Distance = max = t;
            Triangle = triangle;
        }
    }

    readonly struct TriangleRod(V3 from, V3 to, float r) : ITriangleVisitor
    {
        readonly V3 along = to - from;

        public bool Meet(int triangle, V3 a, V3 b, V3 c) =>
            Shapes.Line(new TriangleCore(a - from, b - from, c - from), default, along, out _, out _) < r;
    }

    readonly struct TriangleBox(V3 center, V3 x, V3 y, V3 z, V3 half) : ITriangleVisitor
    {
        public bool Meet(int triangle, V3 a, V3 b, V3 c) => Shapes.BoxMeetsTriangle(half, Turn(a), Turn(b), Turn(c));

        V3 Turn(V3 p)
        {
            V3 d = p - center;
            return new V3(SimMath.Dot(d, x), SimMath.Dot(d, y), SimMath.Dot(d, z));
        }
    }

    struct TriangleNear(V3 p, V3 start) : ITriangleVisitor
    {
        float best = SimMath.DistanceSquared(p, start);
        public V3 Best = start;

        public bool Meet(int triangle, V3 a, V3 b, V3 c)
        {
            V3 q = p + new TriangleCore(a - p, b - p, c - p).Closest(default);
            float d = SimMath.DistanceSquared(p, q);
            if (d < best)
            {
                best = d;
                Best = q;
            }
            return false;
        }
    }
}
