/*
 * Finds what a ray or a moving ball meets. Cast and Sweep follow the path through the tree of each
 * set that Ask gives, and their visitors put hits into Kept, which sorts them and cuts the path
 * short once it is full. Hits are first stored as small Found records; only those that remain at
 * the end are turned into a Hit with point, normal and collider. The versions for one result use
 * the same way with room for a single record.
 */
using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

sealed partial class PhysicsWorld
{
    /// <summary>
    /// Scratch space shared by RayAll and SphereAll, so its results last only until the next such
    /// call. It grows to the longest array a caller has passed.
    /// </summary>
    Found[] buffer = new Found[64];

    /// <summary>
    /// Points to a solid by set and slot instead of copying it, so it must be described before the
    /// sets change.
    /// </summary>
    struct Found
    {
        public float Distance;
        public int Set, Slot;

        /// <summary>The triangle that was met, or one of the two marks below.</summary>
        public int Triangle;
    }

    /// <summary>
    /// Both marks are negative, so neither can be taken for a triangle's index. Solid.Ray also
    /// gives -1 for boxes and rods.
    /// </summary>
    const int NoTriangle = -1;
    const int OverlappedAtStart = -2;

    public bool Ray(V3 o, V3 dir, float max, int mask, out Hit h)
    {
        h = default;
        V3 d = SimMath.Unit(dir);
        Found found = default;
        // With room for one record the first hit fills it, and from then on the path ends at the
        // nearest hit so far.
        Kept kept = new(this, new Span<Found>(ref found));
        if (d == default || Cast(o, d, max, mask, kept) == 0)
            return false;
        DescribeRay(found, o, d, out h);
        return true;
    }

    public int RayAll(V3 o, V3 dir, Hit[] into, float max, int mask)
    {
        V3 d = SimMath.Unit(dir);
        // A direction without length finds nothing, and an empty array would make Kept look at
        // index -1.
        if (d == default || into.Length == 0)
            return 0;
        Kept kept = new(this, Buffer(into.Length));
        int count = Cast(o, d, max, mask, kept);
        for (int i = 0; i < count; i++)
            DescribeRay(buffer[i], o, d, out into[i]);
        return count;
    }

    public bool Sphere(V3 o, float r, V3 dir, float max, int mask, out Hit h)
    {
        h = default;
        V3 d = SimMath.Unit(dir);
        Found found = default;
        Kept kept = new(this, new Span<Found>(ref found));
        if (d == default || Sweep(o, r, d, max, mask, tellOverlapped: false, kept) == 0)
            return false;
        DescribeSweep(found, o, d, out h);
        return true;
    }

    public int SphereAll(V3 o, float r, V3 dir, Hit[] into, float max, int mask)
    {
        V3 d = SimMath.Unit(dir);
        if (d == default || into.Length == 0)
            return 0;
        Kept kept = new(this, Buffer(into.Length));
        int count = Sweep(o, r, d, max, mask, tellOverlapped: true, kept);
        for (int i = 0; i < count; i++)
            DescribeSweep(buffer[i], o, d, out into[i]);
        return count;
    }

    Span<Found> Buffer(int length)
    {
        if (buffer.Length < length)
            buffer = new Found[length];
        return buffer.AsSpan(0, length);
    }

    /// <summary>
    /// Since max is passed on by reference, a hit in one set shortens the path through the next
    /// ones. The count must come from cast.Kept: the visitor holds its own copy of Kept, and only
    /// the records behind the span are shared with the caller.
    /// </summary>
    int Cast(V3 o, V3 d, float max, int mask, Kept kept)
    {
        RayCast cast = new() { O = o, D = d, Mask = mask, Kept = kept };
        for (ulong rest = Ask(mask); rest != 0;)
        {
            cast.Set = Next(ref rest);
            ColliderSet set = sets[cast.Set]!;
            cast.Solids = set.Solids;
            set.Tree.Follow(o, d, 0, ref max, ref cast);
        }
        return cast.Kept.Count;
    }

    int Sweep(V3 o, float r, V3 d, float max, int mask, bool tellOverlapped, Kept kept)
    {
        SphereCast cast = new() { O = o, D = d, R = r, Mask = mask, TellOverlapped = tellOverlapped, Kept = kept };
        for (ulong rest = Ask(mask); rest != 0;)
        {
            cast.Set = Next(ref rest);
            ColliderSet set = sets[cast.Set]!;
            cast.Solids = set.Solids;
            set.Tree.Follow(o, d, r, ref max, ref cast);
        }
        return cast.Kept.Count;
    }

    void DescribeRay(in Found f, V3 o, V3 d, out Hit h)
    {
        ref Solid s = ref sets[f.Set]!.Solids[f.Slot];
        h = new Hit
        {
            Distance = f.Distance,
            Point = o + d * f.Distance,
            Normal = s.RayNormal(o, d, f.Distance, f.Triangle),
            Collider = s.Owner,
            Triangle = NoTriangle,
        };
        // Terrain also needs its triangle for the normal above, but only meshes show it in the
        // result.
        if (s.Surface is TriangleMesh mesh)
        {
            h.Triangle = f.Triangle;
            h.UV = mesh.UVAt(f.Triangle, s.ToLocal(h.Point));
        }
    }

    void DescribeSweep(in Found f, V3 o, V3 d, out Hit h)
    {
        ref Solid s = ref sets[f.Set]!.Solids[f.Slot];
        h = new Hit { Distance = f.Distance, Collider = s.Owner, Triangle = NoTriangle };
        if (f.Triangle == OverlappedAtStart)
        {
            // There is no contact to describe here, so the start and the reversed direction stand
            // for point and normal; Distance is already 0.
            h.Point = o;
            h.Normal = -d;
            return;
        }
        V3 center = o + d * f.Distance;
        h.Point = s.Closest(center, f.Triangle);
        h.Normal = SimMath.Unit(center - h.Point);
        // A ball without size, or one that only just touches, has no line to its contact.
        if (h.Normal == default)
            h.Normal = -d;
    }

    /// <summary>The best results so far, nearest first, ties by the colliders' order. When full, it shortens the path.</summary>
    ref struct Kept(PhysicsWorld world, Span<Found> found)
    {
        readonly Span<Found> found = found;

        public int Count;

        public void Add(in Found f, ref float max)
        {
            // Say a buffer of two holds distances 2 and 5. A hit at 3 beats the last one, replaces
            // it and makes max 3; a hit at 6 is dropped. Until the buffer is full, max stays as it
            // is, because farther hits still have room.
            int i = Count;
            if (i == found.Length)
            {
                if (!world.IsBefore(f, found[i - 1]))
                    return;
                i--;
            }
            else
            {
                Count++;
            }
            for (; i > 0 && world.IsBefore(f, found[i - 1]); i--)
                found[i] = found[i - 1];
            found[i] = f;
            if (Count == found.Length)
                max = found[Count - 1].Distance;
        }
    }

    /// <summary>
    /// Equal distances fall to the colliders' order, so the result doesn't depend on which set or
    /// slot is looked at first.
    /// </summary>
    bool IsBefore(in Found a, in Found b) =>
        a.Distance < b.Distance || (a.Distance == b.Distance && Collider.Compare(OwnerOf(a), OwnerOf(b)) < 0);

    Collider OwnerOf(in Found f) => sets[f.Set]!.Solids[f.Slot].Owner;

    ref struct RayCast : IPathVisitor
    {
        public V3 O, D;
        public int Mask, Set;
        public Solid[] Solids;
        public Kept Kept;

        [MethodImpl(MethodImplOptions.AggressiveInlining)]
        public void Meet(int slot, ref float max)
        {
            ref Solid s = ref Solids[slot];
            if ((s.Layer & Mask) == 0)
                return;
            float t = s.Ray(O, D, max, out int triangle);
            // An endless max would let Miss through the first test, so the second one is needed. A
            // hit at exactly max still counts, which lets a tie be settled by order. Adding 0f
            // turns a negative zero into a plain one.
            if (t <= max && t < Shapes.Miss)
                Kept.Add(new Found { Distance = t + 0f, Set = Set, Slot = slot, Triangle = triangle }, ref max);
        }
    }

    ref struct SphereCast : IPathVisitor
    {
        public V3 O, D;
        public float R;
        public int Mask, Set;
        public bool TellOverlapped;
        public Solid[] Solids;
        public Kept Kept;

        public void Meet(int slot, ref float max)
        {
            ref Solid s = ref Solids[slot];
            if ((s.Layer & Mask) == 0)
                return;
            float t = s.Sweep(O, R, D, max, out int triangle, out bool overlapped);
            // Boxes and rods that overlap at the start report Miss as their distance, so the test
            // below doesn't add them a second time.
            if (overlapped && TellOverlapped)
                Kept.Add(new Found { Set = Set, Slot = slot, Triangle = OverlappedAtStart }, ref max);
            if (t <= max && t < Shapes.Miss)
                Kept.Add(new Found { Distance = t + 0f, Set = Set, Slot = slot, Triangle = triangle }, ref max);
        }
    }
}
