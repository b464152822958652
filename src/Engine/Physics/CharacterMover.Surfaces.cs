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
