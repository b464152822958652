namespace LastCamp.Engine;

/// <summary>The geometry of single shapes, each in its own space. Directions have length 1; results are distances along them.</summary>
static class Shapes
{
    public const float Miss = float.MaxValue;

    /// <summary>What a sweep gives when it starts deeper in a shape than a touch.</summary>
    public const float Inside = -1;

    /// <summary>Less overlap than this is only a touch.</summary>
    public const float Touch = 0.001f;

    const float Near = 1e-5f;

    public static float RayBox(V3 o, V3 d, V3 half)
    {
        V3 inverse = new(BoxTree.Inverse(d.X), BoxTree.Inverse(d.Y), BoxTree.Inverse(d.Z));
        V3 a = (-half - o) * inverse, b = (half - o) * inverse;
        V3 near = V3.MinNative(a, b), far = V3.MaxNative(a, b);
        float enter = float.MaxNative(near.X, float.MaxNative(near.Y, near.Z));
        float leave = float.MinNative(far.X, float.MinNative(far.Y, far.Z));
        return enter >= 0 && enter <= leave ? enter : Miss;
    }

    /// <summary>The side through which a ray entered a box.</summary>
    public static V3 BoxNormal(V3 o, V3 d, V3 half)
    {
        float x = d.X == 0 ? -Miss : (-MathF.CopySign(half.X, d.X) - o.X) / d.X;
        float y = d.Y == 0 ? -Miss : (-MathF.CopySign(half.Y, d.Y) - o.Y) / d.Y;
        float z = d.Z == 0 ? -Miss : (-MathF.CopySign(half.Z, d.Z) - o.Z) / d.Z;
        return x >= y && x >= z ? new V3(-MathF.Sign(d.X), 0, 0) : y >= z ? new V3(0, -MathF.Sign(d.Y), 0) : new V3(0, 0, -MathF.Sign(d.Z));
    }

    /// <summary>A ball is a rod of no length.</summary>
    public static float RayRod(V3 o, V3 d, float r, float half)
    {
        V3 core = new RodCore(half).Closest(o);
        if (SimMath.DistanceSquared(o, core) < r * r)
            return Miss;

        // Starting close to the rod keeps the digits.
        float before = MathF.Max(0, -SimMath.Dot(o, d) - (r + half));
        o += d * before;
        float across = d.X * d.X + d.Z * d.Z, y;
        if (across > 1e-12f)
        {
            float middle = -(o.X * d.X + o.Z * d.Z) / across;
            float x = o.X + d.X * middle, z = o.Z + d.Z * middle, left = r * r - (x * x + z * z);
            if (left < 0)
                return Miss;
            float t = middle - MathF.Sqrt(left / across);
            y = o.Y + d.Y * t;
            if (y >= -half && y <= half)
                return t + before < 0 ? Miss : t + before;
            y = y < 0 ? -half : half;
        }
        else
        {
            if (o.X * o.X + o.Z * o.Z > r * r)
                return Miss;
            y = d.Y > 0 ? -half : half;
        }

        V3 m = new(o.X, o.Y - y, o.Z);
        float nearest = -SimMath.Dot(m, d);
        float rest = r * r - SimMath.LengthSquared(m + d * nearest);
        if (rest < 0)
            return Miss;
        float hit = nearest - MathF.Sqrt(rest) + before;
        return hit < 0 ? Miss : hit;
    }

    /// <summary>A moving ball against a shape.</summary>
    public static float Sweep<T>(in T shape, V3 o, V3 d, float r, float max) where T : struct, IConvex
    {
        V3 apart = o - shape.Closest(o);
        float length = SimMath.Length(apart), gap = length - r, towards = SimMath.Dot(apart, d);
        if (gap < -Touch || length < 1e-9f)
            return Inside;
        if (gap <= Near)
            return towards < 0 ? 0 : Miss;

        float t = 0;
        for (int i = 0; i < 32; i++)
        {
            if (towards >= -1e-7f * length)
                return Miss;
            t -= gap * length / towards;
            if (t > max)
                return Miss;
            V3 p = o + d * t;
            apart = p - shape.Closest(p);
            length = SimMath.Length(apart);
            gap = length - r;
            if (gap <= Near)
                return t;
            towards = SimMath.Dot(apart, d);
        }
        return t;
    }

    /// <summary>A moving ball against a rod, which is a ray against a thicker rod.</summary>
    public static float SweepRod(V3 o, V3 d, float r, float rodRadius, float half)
    {
        V3 apart = o - new RodCore(half).Closest(o);
        float gap = SimMath.Length(apart) - r - rodRadius;
        if (gap < -Touch)
            return Inside;
        if (gap <= Near)
            return SimMath.Dot(apart, d) < 0 ? 0 : Miss;
        return RayRod(o, d, r + rodRadius, half);
    }

    /// <summary>
    /// The distance between a shape and the line from a to b, and the points where they are nearest.
    /// Its slope rises steadily along the line, so it is closed in from both ends.
    /// </summary>
    public static float Line<T>(in T shape, V3 a, V3 b, out V3 onLine, out V3 onShape) where T : struct, IConvex
    {
        V3 along = b - a;
        float squared = SimMath.LengthSquared(along);
        onLine = a;
        onShape = shape.Closest(a);
        float low = SimMath.Dot(a - onShape, along);
        if (squared < 1e-12f || low >= 0)
            return SimMath.Length(onLine - onShape);
        V3 atEnd = shape.Closest(b);
        float high = SimMath.Dot(b - atEnd, along);
        if (high <= 0)
        {
            onLine = b;
            onShape = atEnd;
            return SimMath.Length(onLine - onShape);
        }

        float from = 0, to = 1, small = 1e-6f * squared;
        int side = 0;
        for (int i = 0; i < 24; i++)
        {
            float x = from - low * (to - from) / (high - low);
            onLine = a + along * x;
            onShape = shape.Closest(onLine);
            float slope = SimMath.Dot(onLine - onShape, along);
            if (MathF.Abs(slope) <= small || to - from < 1e-6f)
                break;
            // Halving the end that stays put keeps it from holding up the other one.
            if (slope < 0)
            {
                from = x;
                low = slope;
                if (side < 0)
                    high *= 0.5f;
                side = -1;
            }
            else
            {
                to = x;
                high = slope;
                if (side > 0)
                    low *= 0.5f;
                side = 1;
            }
        }
        return SimMath.Length(onLine - onShape);
    }

    /// <summary>Do two boxes overlap? The second one is given in the space of the first, by its centre and sides.</summary>
    public static bool BoxMeetsBox(V3 half, V3 center, V3 x, V3 y, V3 z, V3 otherHalf)
    {
        // Slightly too wide, so that nearly parallel sides don't cancel out.
        V3 ax = V3.Abs(x) + new V3(1e-6f), ay = V3.Abs(y) + new V3(1e-6f), az = V3.Abs(z) + new V3(1e-6f);
        V3 reach = half + ax * otherHalf.X + ay * otherHalf.Y + az * otherHalf.Z;
        if (V3.GreaterThanAny(V3.Abs(center), reach))
            return false;
        if (MathF.Abs(SimMath.Dot(center, x)) > otherHalf.X + SimMath.Dot(half, ax)
            || MathF.Abs(SimMath.Dot(center, y)) > otherHalf.Y + SimMath.Dot(half, ay)
            || MathF.Abs(SimMath.Dot(center, z)) > otherHalf.Z + SimMath.Dot(half, az))
        {
            return false;
        }
        return !Apart(half, center, x, ay * otherHalf.Z, az * otherHalf.Y)
            && !Apart(half, center, y, ax * otherHalf.Z, az * otherHalf.X)
            && !Apart(half, center, z, ax * otherHalf.Y, ay * otherHalf.X);
    }

    /// <summary>The axes across one side of the second box and each side of the first.</summary>
    static bool Apart(V3 half, V3 center, V3 side, V3 reach1, V3 reach2)
    {
        V3 s = V3.Abs(side) + new V3(1e-6f), r = reach1 + reach2;
        return MathF.Abs(center.Z * side.Y - center.Y * side.Z) > half.Y * s.Z + half.Z * s.Y + r.X
            || MathF.Abs(center.X * side.Z - center.Z * side.X) > half.X * s.Z + half.Z * s.X + r.Y
            || MathF.Abs(center.Y * side.X - center.X * side.Y) > half.X * s.Y + half.Y * s.X + r.Z;
    }

    /// <summary>Does a triangle overlap a box round the origin?</summary>
    public static bool BoxMeetsTriangle(V3 half, V3 a, V3 b, V3 c)
    {
        Extent box = Extent.Of(a, b, c);
        if (!box.Meets(new Extent(-half, half)))
            return false;
        V3 ab = b - a, bc = c - b, ca = a - c, normal = SimMath.Cross(ab, bc);
        return MathF.Abs(SimMath.Dot(normal, a)) <= SimMath.Dot(half, V3.Abs(normal)) && Edge(ab) && Edge(bc) && Edge(ca);

        bool Edge(V3 e) => Axis(new V3(0, -e.Z, e.Y)) && Axis(new V3(e.Z, 0, -e.X)) && Axis(new V3(-e.Y, e.X, 0));

        bool Axis(V3 axis)
        {
            float p = SimMath.Dot(axis, a), q = SimMath.Dot(axis, b), r = SimMath.Dot(axis, c), reach = SimMath.Dot(half, V3.Abs(axis));
            return float.MinNative(p, float.MinNative(q, r)) <= reach && float.MaxNative(p, float.MaxNative(q, r)) >= -reach;
        }
    }
}
