/*
 * Works out rays, ball sweeps and distances to a single collider slowly and in double precision,
 * as a measure for faster queries. The constructor turns the collider into one of two forms: a
 * function giving the closest point of a simple core with a radius around it, or a list of
 * triangles. Ray, Sweep and Distance then work on whichever form there is, and Travel moves a
 * point or ball towards it. The collider's place is read once, so make a new Exact after moving
 * the node. Directions must have length 1.
 */
namespace LastCamp.Engine.Tests;

readonly record struct D3(double X, double Y, double Z)
{
    /// <summary>
    /// Widening from float loses nothing. There is no conversion back, so a result can't be rounded
    /// unnoticed.
    /// </summary>
    public static implicit operator D3(V3 v) => new(v.X, v.Y, v.Z);
    public static D3 operator +(D3 a, D3 b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static D3 operator -(D3 a, D3 b) => new(a.X - b.X, a.Y - b.Y, a.Z - b.Z);
    public static D3 operator *(D3 a, double s) => new(a.X * s, a.Y * s, a.Z * s);
    public static double Dot(D3 a, D3 b) => a.X * b.X + a.Y * b.Y + a.Z * b.Z;
    public static D3 Cross(D3 a, D3 b) => new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);
    public double Length => Math.Sqrt(Dot(this, this));
}

/// <summary>The slow truth: one collider at a time, one triangle at a time, in double precision, worked out from what its node says.</summary>
sealed class Exact
{
    const double Never = double.PositiveInfinity;

    readonly Func<D3, D3>? closest;
    readonly List<(D3 A, D3 B, D3 C)> triangles = [];
    readonly double radius;
    readonly D3 middle;
    /// <summary>
    /// Radius around the middle of a ball that holds the whole collider; IsNear uses it to dismiss
    /// far ones early.
    /// </summary>
    readonly double size;

    public Exact(Collider c)
    {
        Collider = c;
        Node n = c.Node;
        D3 place = n.Position, x = n.Right, y = n.Up, z = n.Forward;
        V3 scale = n.WorldScale;
        // Scales in the node's own axes first, then turns and shifts, all in double precision.
        D3 World(V3 p) => place + x * ((double)p.X * scale.X) + y * ((double)p.Y * scale.Y) + z * ((double)p.Z * scale.Z);
        double largest = Math.Max(Math.Abs(scale.X), Math.Max(Math.Abs(scale.Y), Math.Abs(scale.Z)));
        switch (c)
        {
            case BoxCollider box:
                middle = World(box.Center);
                // Abs keeps the half sizes positive under a mirroring scale, as Clamp needs a
                // lower bound that isn't above the upper one.
                V3 half = V3.Abs(box.Size * scale) / 2;
                size = ((D3)half).Length;
                closest = p =>
                {
                    D3 d = p - middle;
                    // Limits the point along each of the box's axes. A point inside comes back
                    // unchanged, so its distance is 0.
                    return middle + x * Clamp(D3.Dot(d, x), half.X) + y * Clamp(D3.Dot(d, y), half.Y) + z * Clamp(D3.Dot(d, z), half.Z);
                };
                break;
            case SphereCollider ball:
                middle = World(ball.Center);
                radius = size = ball.Radius * largest;
                closest = _ => middle;
                break;
            case CapsuleCollider rod:
                middle = World(rod.Center);
                radius = rod.Radius * largest;
                D3 along = rod.Axis == 0 ? x : rod.Axis == 1 ? y : z;
                // Half the length of the line between the round ends: height 2 and radius 0.5 give
                // 0.5. A capsule no taller than it is wide becomes a ball.
                double core = Math.Max(0, rod.Height * Math.Abs(scale[rod.Axis]) / 2 - radius);
                size = core + radius;
                closest = p => middle + along * Clamp(D3.Dot(p - middle, along), core);
                break;
            case MeshCollider mesh:
                V3[] v = mesh.Mesh!.Vertices;
                int[] t = mesh.Mesh.Triangles(0);
                for (int i = 0; i < t.Length; i += 3)
                    triangles.Add((World(v[t[i]]), World(v[t[i + 1]]), World(v[t[i + 2]])));
                middle = place;
                size = triangles.Max(q => Math.Max((q.A - place).Length, Math.Max((q.B - place).Length, (q.C - place).Length)));
                break;
            case TerrainCollider ground:
                Terrain g = ground.Terrain!;
                for (int j = 0; j < g.Cells; j++)
                {
                    for (int i = 0; i < g.Cells; i++)
                    {
                        // Corners lie at whole x and z and the node's place isn't added, so the
                        // terrain has to start at the origin with cells 1 wide.
                        D3 near = new(i, g.At(i, j), j), right = new(i + 1, g.At(i + 1, j), j), far = new(i + 1, g.At(i + 1, j + 1), j + 1), left = new(i, g.At(i, j + 1), j + 1);
                        if (g.Hole(i, j))
                            continue;
                        // Both triangles are wound so that their normals point up, which Ray needs
                        // to hit the ground from above. They share the diagonal from near to far.
                        triangles.Add((near, far, right));
                        triangles.Add((near, left, far));
                    }
                }
                size = Never;
                break;
        }
    }

    public Collider Collider { get; }

    static double Clamp(double v, double half) => Math.Clamp(v, -half, half);

    /// <summary>How far a ray travels to the collider, or never.</summary>
    public double Ray(D3 o, D3 d, double max)
    {
        if (!IsNear(o, d, 0))
            return Never;
        // A ray that starts inside a simple shape or on its surface doesn't hit it.
        if (closest is not null)
            return (o - closest(o)).Length < radius + 1e-9 ? Never : Travel(closest, o, d, radius, max);
        double best = Never;
        foreach ((D3 a, D3 b, D3 c) in triangles)
        {
            D3 n = D3.Cross(b - a, c - a);
            double towards = D3.Dot(n, d);
            // The ray runs along the triangle or comes from behind; only front sides are hit.
            if (towards >= 0)
                continue;
            double t = D3.Dot(a - o, n) / towards;
            D3 p = o + d * t;
            // The point must lie on the inner side of all three edges. Zero counts as inside, so
            // no ray slips between two triangles that share an edge.
            if (t >= 0 && t < best && D3.Dot(D3.Cross(b - a, p - a), n) >= 0 && D3.Dot(D3.Cross(c - b, p - b), n) >= 0 && D3.Dot(D3.Cross(a - c, p - c), n) >= 0)
                best = t;
        }
        return best;
    }

    /// <summary>How far a ball travels to what it doesn't overlap at the start.</summary>
    public double Sweep(D3 o, D3 d, double r, double max, out bool overlaps)
    {
        overlaps = false;
        if (!IsNear(o, d, r))
            return Never;
        double best = Never;
        // Simple shapes have no triangles but need one round, in which closest is used and the
        // empty list isn't touched.
        for (int i = 0; i < Math.Max(1, triangles.Count); i++)
        {
            Func<D3, D3> near = closest ?? Nearest(triangles[i]);
            // Up to 0.001 of overlap still counts as touching. A triangle that overlaps is left
            // out of the travel, while the others can still give a distance.
            if ((o - near(o)).Length < r + radius - 0.001)
                overlaps = true;
            else
                best = Math.Min(best, Travel(near, o, d, r + radius, max));
        }
        return best;
    }

    /// <summary>How far away the collider is.</summary>
    public double Distance(D3 p) => closest is not null
        ? Math.Max(0, (p - closest(p)).Length - radius)
        : triangles.Min(t => (p - Nearest(t)(p)).Length);

    bool IsNear(D3 o, D3 d, double r)
    {
        if (size == Never)
            return true;
        D3 to = middle - o;
        // Never negative, so a collider behind the start is measured from the start itself.
        double along = Math.Max(0, D3.Dot(to, d));
        return (to - d * along).Length <= size + r + 0.01;
    }

    /// <summary>
    /// Goes forward until the point is r away from the shape. Each round advances to the plane that
    /// touches the rounded shape at the nearest point; a convex shape lies wholly behind that
    /// plane, so the step can't go too far. With a gap of 2, heading straight at it advances 2, and
    /// heading 60 degrees off advances 4.
    /// </summary>
    static double Travel(Func<D3, D3> near, D3 o, D3 d, double r, double max)
    {
        double t = 0;
        for (int i = 0; i < 400 && t <= max; i++)
        {
            D3 p = o + d * t, away = p - near(p);
            double length = away.Length, gap = length - r;
            if (gap <= 1e-9)
                return t;
            double towards = D3.Dot(away, d) / length;
            // Not getting closer to the nearest point of a convex shape means that it won't be met
            // later either.
            if (towards >= -1e-12)
                return Never;
            t -= gap / towards;
        }
        return t <= max ? t : Never;
    }

    /// <summary>
    /// Gives a function, so that a triangle can be handed to Travel just like a simple shape.
    /// </summary>
    static Func<D3, D3> Nearest((D3 A, D3 B, D3 C) t) => p =>
    {
        (D3 a, D3 b, D3 c) = t;
        // Drops p onto the triangle's plane. Dividing by the square of n's length saves making n a
        // unit vector.
        D3 n = D3.Cross(b - a, c - a), q = p - n * (D3.Dot(p - a, n) / D3.Dot(n, n));
        if (D3.Dot(D3.Cross(b - a, q - a), n) >= 0 && D3.Dot(D3.Cross(c - b, q - b), n) >= 0 && D3.Dot(D3.Cross(a - c, q - c), n) >= 0)
            return q;
        D3 best = a;
        foreach ((D3 u, D3 v) in (ReadOnlySpan<(D3, D3)>)[(a, b), (b, c), (c, a)])
        {
            D3 e = v - u, on = u + e * Math.Clamp(D3.Dot(p - u, e) / D3.Dot(e, e), 0, 1);
            if ((p - on).Length < (p - best).Length)
                best = on;
        }
        return best;
    };
}
