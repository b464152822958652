using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

sealed partial class CharacterMover
{
    /// <summary>So many pieces are near somebody who stands in rubble among others; more than that is rare.</summary>
    const int Usual = 512;

    /// <summary>A gap that is as good as none.</summary>
    const float Touch = 1e-4f;

    /// <summary>Metres from somebody who falls in a tunnel to its floor.</summary>
    const float DeepestTunnel = 20;

    readonly PhysicsWorld world = Peer.Current.Get<PhysicsWorld>();
    Piece[] pieces = new Piece[Usual];
    Outline[] outlines = new Outline[Usual];
    int count;

    /// <summary>
    /// What decides whether a piece matters at all: its box, and a triangle's plane (zero for a solid).
    /// PERF: kept apart from the rest, since every way that is tried looks at all of them.
    /// </summary>
    struct Outline
    {
        public V4 Low, High, Plane;
    }

    /// <summary>A solid or one triangle near the move, placed relative to the origin.</summary>
    struct Piece
    {
        public Extent Box;
        public Collider Owner;

        /// <summary>The number of the triangle, or -1 for a solid.</summary>
        public int Triangle;
        public V3 A, B, C, Normal;
        public Solid Solid;
    }

    struct Contact
    {
        public float Distance;
        public V3 Normal, Point;
    }

    /// <summary>A capsule whose lower end lies under the terrain came there by mistake, unless it is in a tunnel.</summary>
    void LiftOntoGround(int mask)
    {
        if (world.TerrainHeight(origin, mask, out float height) && origin.Y < height + core && !IsInTunnel(height, mask))
            origin.Y = height + core + radius;
    }

    /// <summary>Something to stand on is below, and a ceiling keeps the ground off.</summary>
    bool IsInTunnel(float terrain, int mask) =>
        origin.Y + core + radius < terrain && world.Ray(origin, Up, terrain - origin.Y, mask, out _) && world.Ray(origin, -Up, DeepestTunnel, mask, out _);

    /// <summary>Gathers what the capsule can meet while its middle stays in a box round the origin.</summary>
    void Gather(CharacterController who, in Extent middles)
    {
        count = 0;
        V3 size = new(reach, reach + core, reach);
        Extent near = new(origin + middles.Min - size, origin + middles.Max + size);
        Gatherer gatherer = new() { Mover = this, Who = who, Middles = middles, Near = near, Mask = who.Blocks };
        world.Visit(near, who.Blocks, ref gatherer);
    }

    ref Piece NewPiece(in Extent box, V4 plane)
    {
        if (count == pieces.Length)
        {
            Array.Resize(ref pieces, count * 2);
            Array.Resize(ref outlines, count * 2);
        }
        outlines[count] = new Outline { Low = new V4(box.Min, 0), High = new V4(box.Max, 0), Plane = plane };
        ref Piece p = ref pieces[count++];
        p.Box = box;
        return ref p;
    }

    struct Gatherer : PhysicsWorld.ISolidVisitor
    {
        public CharacterMover Mover;
        public CharacterController Who;
        public Extent Near, Middles;
        public int Mask;

        public readonly bool Meet(ref Solid s)
        {
            if ((s.Layer & Mask) == 0 || s.Owner.IsTrigger || s.Owner is CharacterController)
                return false;
            V3 origin = Mover.origin;
            if (s.Kind != SolidKind.Surface)
            {
                Solid placed = s;
                placed.Place -= origin;
                ref Piece p = ref Mover.NewPiece(placed.Extent, default);
                p.Owner = s.Owner;
                p.Triangle = -1;
                p.Solid = placed;
                return false;
            }

            V3 center = s.ToLocal(Near.Center), half = Near.Half;
            V3 reach = V3.Abs(s.FromX) * half.X + V3.Abs(s.FromY) * half.Y + V3.Abs(s.FromZ) * half.Z;
            Triangles triangles = new()
            {
                Mover = Mover,
                Owner = s.Owner,
                Place = s.Place - origin,
                ToX = new V3(s.FromX.X, s.FromY.X, s.FromZ.X),
                ToY = new V3(s.FromX.Y, s.FromY.Y, s.FromZ.Y),
                ToZ = new V3(s.FromX.Z, s.FromY.Z, s.FromZ.Z),
                Near = new Extent(Near.Min - origin, Near.Max - origin),
                Center = Middles.Center,
                Half = Middles.Half + new V3(0, Mover.core, 0),
            };
            s.Surface!.Visit(Extent.Around(center, reach), ref triangles);
            return false;
        }
    }

    struct Triangles : ITriangleVisitor
    {
        public CharacterMover Mover;
        public Collider Owner;
        public V3 Place, ToX, ToY, ToZ, Center, Half;
        public Extent Near;

        public readonly bool Meet(int triangle, V3 a, V3 b, V3 c)
        {
            a = Put(a);
            b = Put(b);
            c = Put(c);
            Extent box = Extent.Of(a, b, c);
            if (!box.Meets(Near))
                return false;
            V3 normal = SimMath.UnitNormal(a, b, c);
            float height = SimMath.Dot(normal, Center - a), range = SimMath.Dot(V3.Abs(normal), Half);
            if (height - range >= Mover.reach || height + range <= -Mover.radius)
                return false;
            ref Piece p = ref Mover.NewPiece(box, new V4(normal, -SimMath.Dot(normal, a)));
            p.Owner = Owner;
            p.Triangle = triangle;
            p.A = a;
            p.B = b;
            p.C = c;
            p.Normal = normal;
            return false;
        }

        readonly V3 Put(V3 p) => Place + (ToX * p.X + ToY * p.Y + ToZ * p.Z);
    }

    /// <summary>
    /// A quick look that most pieces don't pass: can the capsule come nearer than <paramref name="limit"/> on its way,
    /// and does it start no farther than <paramref name="behind"/> behind a triangle?
    /// </summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    bool MayMeet(int piece, V4 low, V4 high, V4 at, V4 way, float limit, float behind)
    {
        ref Outline o = ref outlines[piece];
        if (V4.GreaterThanAny(o.Low, high) || V4.LessThanAny(o.High, low))
            return false;
        V4 start = o.Plane * at, change = o.Plane * way;
        float height = start.X + start.Y + start.Z + start.W, half = MathF.Abs(o.Plane.Y) * core;
        return height - half + MathF.Min(change.X + change.Y + change.Z, 0) < limit && height + half > -behind;
    }

    /// <summary>The same look along the sides of a box.</summary>
    bool MayMeetBox(in Solid s, V3 at, V3 way, float limit)
    {
        V3 step = s.DirToLocal(way) * 0.5f, middle = s.ToLocal(at) + step;
        return V3.LessThanOrEqualAll(V3.Abs(middle) - V3.Abs(step) - V3.Abs(s.FromY) * core - s.Half, new V3(limit));
    }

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

    /// <summary>
    /// Pushes the capsule out of what it overlaps, the deepest first. What its core is in or behind waits, and lets it out at the nearest side:
    /// the far side of a thin wall is behind somebody who only touches the near one. False when it was free.
    /// </summary>
    bool Unstick(ref V3 at)
    {
        bool stuck = false;
        V3 half = new(radius, radius + core, radius);
        float last = float.MaxValue, beforeLast = float.MaxValue;
        for (int i = 0; i < 12; i++)
        {
            float deepest = 0, first = float.MinValue;
            int worst = -1;
            V3 push = default;
            V4 low = new(at - half, 0), high = new(at + half, 0), place = new(at, 1);
            for (int k = 0; k < count; k++)
            {
                if (!MayMeet(k, low, high, place, default, radius, radius))
                    continue;
                ref Piece p = ref pieces[k];
                if (!Overlap(ref p, at, out V3 way, out float depth) || depth <= 1e-4f)
                    continue;
                float order = depth < radius ? depth : -depth;
                if (order > first || (order == first && IsBefore(p, pieces[worst])))
                {
                    (deepest, first) = (depth, order);
                    worst = k;
                    push = way * (depth + 1e-3f);
                }
            }
            // Between two walls that are too close, each push only undoes the one before.
            if (worst < 0 || (deepest < radius && deepest > beforeLast * 0.98f))
                return stuck;
            beforeLast = last;
            last = deepest;
            at += push;
            stuck = true;
        }
        return stuck;
    }

    /// <summary>The shortest way out of a piece that the capsule overlaps.</summary>
    bool Overlap(ref Piece p, V3 at, out V3 way, out float depth)
    {
        float far = Distance(ref p, at, out V3 away);
        way = default;
        depth = 0;
        if (far >= radius)
            return false;

        if (p.Triangle >= 0)
        {
            float facing = far < 1e-6f ? 0 : SimMath.Dot(away, p.Normal) / far;
            // From far behind a triangle the way leads through it; from beside it, the neighbours decide.
            bool through = far < 1e-6f || facing < -0.5f;
            if (!through && facing < 0)
                return false;
            way = through ? p.Normal : away / far;
            depth = through ? radius + far : radius - far;
            return true;
        }
        if (far > 1e-6f)
        {
            way = away / far;
            depth = radius - far;
            return true;
        }
        if (p.Solid.Kind != SolidKind.Box)
        {
            way = Up;
            depth = 0.1f;
            return true;
        }

        // The core is inside the box: out through the side that lets the whole capsule leave soonest.
        ref Solid s = ref p.Solid;
        V3 q = s.ToLocal(at), along = V3.Abs(s.DirToLocal(Up)) * core, ways = s.Half + along + new V3(radius) - V3.Abs(q);
        int axis = ways.X <= ways.Y && ways.X <= ways.Z ? 0 : ways.Y <= ways.Z ? 1 : 2;
        depth = ways[axis];
        V3 side = default;
        side[axis] = q[axis] < 0 ? -1 : 1;
        way = s.DirToWorld(side);
        return true;
    }
}
