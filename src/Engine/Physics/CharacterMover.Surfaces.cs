namespace LastCamp.Engine;

sealed partial class CharacterMover
{
    readonly PhysicsWorld world = Peer.Current.Get<PhysicsWorld>();
    Piece[] pieces = new Piece[64];
    int count;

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

    /// <summary>A capsule whose lower end lies under the terrain came there by mistake.</summary>
    void LiftOntoGround(int mask)
    {
        if (!world.TerrainHeight(origin, mask, out float height))
            return;
        if (origin.Y < height + core)
            origin.Y = height + core + radius;
    }

    void Gather(CharacterController who, in Extent near)
    {
        count = 0;
        Gatherer gatherer = new() { Mover = this, Who = who, Near = near, Mask = who.Blocks };
        world.Visit(near, who.Blocks, ref gatherer);
    }

    ref Piece NewPiece()
    {
        if (count == pieces.Length)
            Array.Resize(ref pieces, count * 2);
        return ref pieces[count++];
    }

    struct Gatherer : PhysicsWorld.ISolidVisitor
    {
        public CharacterMover Mover;
        public CharacterController Who;
        public Extent Near;
        public int Mask;

        public readonly bool Meet(ref Solid s)
        {
            if ((s.Layer & Mask) == 0 || s.Owner.IsTrigger || s.Owner is CharacterController)
                return false;
            V3 origin = Mover.origin;
            if (s.Kind != SolidKind.Surface)
            {
                ref Piece p = ref Mover.NewPiece();
                p.Owner = s.Owner;
                p.Triangle = -1;
                p.Solid = s;
                p.Solid.Place -= origin;
                p.Box = p.Solid.Extent;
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
            };
            s.Surface!.Visit(Extent.Around(center, reach), ref triangles);
            return false;
        }
    }

    struct Triangles : ITriangleVisitor
    {
        public CharacterMover Mover;
        public Collider Owner;
        public V3 Place, ToX, ToY, ToZ;
        public Extent Near;

        public readonly bool Meet(int triangle, V3 a, V3 b, V3 c)
        {
            a = Put(a);
            b = Put(b);
            c = Put(c);
            Extent box = Extent.Of(a, b, c);
            if (!box.Meets(Near))
                return false;
            ref Piece p = ref Mover.NewPiece();
            p.Owner = Owner;
            p.Triangle = triangle;
            p.Box = box;
            p.A = a;
            p.B = b;
            p.C = c;
            p.Normal = SimMath.UnitNormal(a, b, c);
            return false;
        }

        readonly V3 Put(V3 p) => Place + (ToX * p.X + ToY * p.Y + ToZ * p.Z);
    }

    /// <summary>
    /// A quick look along the piece's own sides: true when the capsule can't come nearer than <paramref name="limit"/> on its way.
    /// Most pieces are done with here.
    /// </summary>
    bool IsApart(ref Piece p, V3 at, V3 way, float limit)
    {
        if (p.Triangle >= 0)
        {
            float height = SimMath.Dot(p.Normal, at - p.A), half = MathF.Abs(p.Normal.Y) * core, change = SimMath.Dot(p.Normal, way);
            return height - half + MathF.Min(change, 0) >= limit || height + half + MathF.Max(change, 0) <= -limit;
        }
        ref Solid s = ref p.Solid;
        if (s.Kind != SolidKind.Box)
            return false;
        V3 step = s.DirToLocal(way) * 0.5f, middle = s.ToLocal(at) + step;
        return V3.GreaterThanAny(V3.Abs(middle) - V3.Abs(step) - V3.Abs(s.FromY) * core - s.Half, new V3(limit));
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
        TriangleCore triangle = new(p.A, p.B, p.C);
        if (p.Box.Min.Y < high.Y)
        {
            V3 away = low - triangle.Closest(low);
            if (away.Y >= 0)
                return away;
        }
        if (p.Box.Max.Y > low.Y)
        {
            V3 away = high - triangle.Closest(high);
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
        V3 half = new(reach, reach + core, reach), end = at + d * max;
        Extent path = new(V3.MinNative(at, end) - half, V3.MaxNative(at, end) + half);
        hit = new Contact { Distance = max };
        int best = -1;
        for (int i = 0; i < count; i++)
        {
            ref Piece p = ref pieces[i];
            if (!p.Box.Meets(path) || IsApart(ref p, at, d * hit.Distance, reach))
                continue;
            float t = 0;
            for (int k = 0; k < 24; k++)
            {
                float far = Distance(ref p, at + d * t, out V3 away), gap = far - reach;
                if (far < 1e-6f)
                    break;
                V3 n = away / far;
                float towards = SimMath.Dot(n, d);
                if (towards > -1e-3f || (k == 0 && p.Triangle >= 0 && SimMath.Dot(n, p.Normal) < -1e-3f))
                    break;
                if (gap <= 1e-4f)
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

    /// <summary>Pushes the capsule out of what it overlaps, the deepest first. False when it was free.</summary>
    bool Unstick(ref V3 at)
    {
        bool stuck = false;
        V3 half = new(radius, radius + core, radius);
        for (int i = 0; i < 12; i++)
        {
            float deepest = 1e-4f;
            int worst = -1;
            V3 push = default;
            Extent own = Extent.Around(at, half);
            for (int k = 0; k < count; k++)
            {
                ref Piece p = ref pieces[k];
                if (!p.Box.Meets(own) || IsApart(ref p, at, default, radius) || !Overlap(ref p, at, out V3 way, out float depth))
                    continue;
                if (depth > deepest || (depth == deepest && worst >= 0 && IsBefore(p, pieces[worst])))
                {
                    deepest = depth;
                    worst = k;
                    push = way * (depth + 1e-3f);
                }
            }
            if (worst < 0)
                return stuck;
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
