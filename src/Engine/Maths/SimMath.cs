/*
 * Supplies the engine's scalar, vector, rotation and matrix arithmetic without calling the
 * runtime's trigonometry, exponentials or logarithms. Sine and cosine share SinCos, the inverse
 * functions share Arc, and Pow combines Exp and Log; these cores work in double, and the float
 * versions round once at the end. Rotations are built on them, mostly as unit quaternions, which
 * Rotate and Angle rely on. The order of operations is part of the result: regrouping a sum can
 * change its last bits. The methods keep no state.
 */
using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

/// <summary>
/// Mathematics that gives the same bits on every machine: only the four basic operations and square roots, in written order.
/// Angles of the scalar functions are radians, those of vectors and rotations are degrees.
/// </summary>
public static class SimMath
{
    public const float Degrees = (float)(180 / Math.PI);
    public const float Radians = (float)(Math.PI / 180);

    const double HalfPi = Math.PI / 2;
    /// <summary>
    /// Pi/2 in two parts. The high one has its low bits empty, so k * HalfPiHigh stays exact for
    /// moderate k; the low one then restores the missing digits.
    /// </summary>
    const double HalfPiHigh = 1.5707963267341256;
    const double HalfPiLow = 6.077100506506192e-11;

    public static float Sin(float x) => (float)SinCos(x, 0);
    public static float Cos(float x) => (float)SinCos(x, 1);

    public static float Tan(float x)
    {
        double c = SinCos(x, 1);
        return (float)(SinCos(x, 0) / c);
    }

    /// <summary>
    /// Values beyond 1, as rounding may leave them, give the end angle instead of NaN. (1 - x) * (1
    /// + x) keeps more digits near 1 than 1 - x * x would.
    /// </summary>
    public static float Asin(float x) => x >= 1 ? (float)HalfPi : x <= -1 ? (float)-HalfPi : (float)Arc(x, Math.Sqrt((1.0 - x) * (1.0 + x)));

    public static float Acos(float x) => x >= 1 ? 0 : x <= -1 ? (float)Math.PI : (float)Arc(Math.Sqrt((1.0 - x) * (1.0 + x)), x);

    public static double Acos(double x) => x >= 1 ? 0 : x <= -1 ? Math.PI : Arc(Math.Sqrt((1 - x) * (1 + x)), x);

    public static float Atan2(float y, float x) => (float)Arc(y, x);

    /// <summary>x to the power of y; a negative x needs a whole y.</summary>
    public static float Pow(float x, float y)
    {
        if (y == 0 || x == 1)
            return 1;
        if (x == 0)
            return y > 0 ? 0 : float.PositiveInfinity;
        bool whole = MathF.Floor(y) == y;
        if (x < 0 && !whole)
            return float.NaN;
        // Small whole powers go by multiplication, which is closer than the logarithm and keeps
        // the sign: Pow(-2, 3) is -8.
        if (whole && MathF.Abs(y) <= 64)
            return (float)WholePower(x, (int)y);

        double r = Exp(y * Log(x < 0 ? -(double)x : x));
        // A negative x was raised without its sign, which returns here for odd y. From 2^24 on,
        // every whole float is even.
        bool odd = MathF.Abs(y) < 1 << 24 && ((long)y & 1) == 1;
        return (float)(x < 0 && odd ? -r : r);
    }

    static double WholePower(double x, int n)
    {
        double r = 1;
        // Squares x for each binary digit of n and multiplies in those that are set: for n = 5, x
        // and x^4. A negative n gives the reciprocal.
        for (int k = n < 0 ? -n : n; k > 0; k >>= 1, x *= x)
        {
            if ((k & 1) == 1)
                r *= x;
        }
        return n < 0 ? 1 / r : r;
    }

    static double SinCos(double x, int quarter)
    {
        if (!double.IsFinite(x))
            return double.NaN;
        // The nearest whole number of quarter turns; what is left, r, lies within about pi/4 of 0,
        // where the short series are accurate.
        double k = Math.Floor(x / HalfPi + 0.5);
        double r = x - k * HalfPiHigh - k * HalfPiLow;
        double s = r * r;
        // Cosine is sine a quarter turn on. Even quarters use the sine series, odd ones the cosine
        // series, and the last two change the sign. For Sin(3), k is 2 and r about -0.1416; the
        // series gives -0.1411, negated 0.1411. The mask also works for negative k: -1 becomes 3.
        int part = (int)((long)k + quarter & 3);
        double v = (part & 1) == 0
            ? r * (1 + s * (-1 / 6.0 + s * (1 / 120.0 + s * (-1 / 5040.0 + s * (1 / 362880.0 + s * (-1 / 39916800.0 + s / 6227020800.0))))))
            : 1 + s * (-0.5 + s * (1 / 24.0 + s * (-1 / 720.0 + s * (1 / 40320.0 + s * (-1 / 3628800.0 + s * (1 / 479001600.0 - s / 87178291200.0))))));
        return part >= 2 ? -v : v;
    }

    static double Arc(double y, double x)
    {
        if (double.IsNaN(x) || double.IsNaN(y))
            return double.NaN;
        double ax = Math.Abs(x), ay = Math.Abs(y);
        if (ax == 0 && ay == 0)
            return 0;
        // The smaller side is divided by the larger, so ArcTangent gets 0 to 1. The signs then
        // choose the quadrant: y = 1, x = -1 gives pi/4, then 3 pi/4.
        double a = ay <= ax ? ArcTangent(ay / ax) : HalfPi - ArcTangent(ax / ay);
        if (x < 0)
            a = Math.PI - a;
        return y < 0 ? -a : a;
    }

    // For 0..1: halves the angle twice, so that the series needs few terms.
    static double ArcTangent(double t)
    {
        // Turns the tangent of an angle into that of its half: 1 becomes 0.414, then 0.199. The
        // factor 4 in the result undoes both halvings.
        t /= 1 + Math.Sqrt(1 + t * t);
        t /= 1 + Math.Sqrt(1 + t * t);
        double s = t * t, sum = 0;
        // Sums 1 - s/3 + s^2/5 and so on from the smallest term inward.
        for (int n = 21; n >= 1; n -= 2)
            sum = 1.0 / n - s * sum;
        return 4 * t * sum;
    }

    public static double Exp(double x)
    {
        if (x > 700)
            return double.PositiveInfinity;
        if (x < -700)
            return 0;
        // Splits x into k * ln 2 + r, with r at most about 0.35 either way. Exp(1) has k = 1 and r
        // = 0.307, thus 2 * 1.359 = 2.718.
        double k = Math.Floor(x / 0.6931471805599453 + 0.5);
        double r = x - k * 0.6931471805599453, sum = 1;
        for (int n = 14; n >= 1; n--)
            sum = 1 + r / n * sum;
        // Builds 2^k straight from its exponent bits. The limits of 700 above keep k within 1010
        // either way, inside the range of normal doubles.
        return sum * BitConverter.Int64BitsToDouble((long)k + 1023 << 52);
    }

    /// <summary>The natural logarithm.</summary>
    public static double Log(double x)
    {
        // Written as a negation so that NaN ends here too.
        if (!(x > 0))
            return x == 0 ? double.NegativeInfinity : double.NaN;
        long bits = BitConverter.DoubleToInt64Bits(x);
        int exponent = (int)(bits >> 52 & 2047) - 1023;
        double m = BitConverter.Int64BitsToDouble(bits & 0xFFFFFFFFFFFFF | 1023L << 52);
        // Brings m to between about 0.707 and 1.414, so t stays below 0.172 in size and the series
        // ends quickly. Log(3) starts with 1.5 and exponent 1, and goes on with 0.75 and 2.
        if (m > 1.4142135623730951)
        {
            m /= 2;
            exponent++;
        }
        double t = (m - 1) / (m + 1), s = t * t, sum = 0;
        for (int n = 23; n >= 1; n -= 2)
            sum = 1.0 / n + s * sum;
        return 2 * t * sum + exponent * 0.6931471805599453;
    }

    public static float Clamp01(float t) => t < 0 ? 0 : t > 1 ? 1 : t;
    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);

    /// <summary>
    /// Lands exactly on the goal once it is within a step, so it does not swing around it.
    /// </summary>
    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : to > from ? from + step : from - step;

    /// <summary>An angle brought into 0 up to 360.</summary>
    public static float Wrap(float angle)
    {
        float a = angle - MathF.Floor(angle / 360) * 360;
        // A tiny negative angle plus 360 can round to 360 itself, which must read as 0.
        return a >= 360 ? 0 : a;
    }

    /// <summary>The short way from one angle to another, above -180 and up to 180.</summary>
    public static float DeltaAngle(float from, float to)
    {
        // From 10 to 350 the difference wraps to 340 and becomes -20; from 350 to 10 it is 20.
        float d = Wrap(to - from);
        return d > 180 ? d - 360 : d;
    }

    /// <summary>
    /// The result is not wrapped: halfway from 350 to 10 is 360.
    /// </summary>
    public static float LerpAngle(float a, float b, float t) => a + DeltaAngle(a, b) * Clamp01(t);

    /// <summary>Nears a goal like a critically damped spring; <paramref name="speed"/> is kept by the caller.</summary>
    public static float SmoothDamp(float from, float to, ref float speed, float seconds, float dt, float maxSpeed = float.PositiveInfinity)
    {
        // No time has passed: speed stays as it is, and the division by dt below is avoided.
        if (dt <= 0)
            return from;
        seconds = MathF.Max(0.0001f, seconds);
        float omega = 2 / seconds, x = omega * dt;
        // Approximates e^-x by a polynomial in the denominator.
        float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
        float limit = maxSpeed * seconds, change = from - to;
        // Limiting the distance limits the speed: a far goal is replaced by a nearer one for this
        // step.
        change = change < -limit ? -limit : change > limit ? limit : change;
        float goal = from - change;
        float temp = (speed + omega * change) * dt;
        speed = (speed - omega * temp) * decay;
        float result = goal + (change + temp) * decay;
        // True when a rising value has passed the goal or a falling one has reached or passed it;
        // it is then set on the goal and its speed becomes 0.
        if (to - from > 0 == result > to)
        {
            result = to;
            speed = (result - to) / dt;
        }
        return result;
    }

    public static V3 SmoothDamp(V3 from, V3 to, ref V3 speed, float seconds, float dt) => new(
        SmoothDamp(from.X, to.X, ref speed.X, seconds, dt),
        SmoothDamp(from.Y, to.Y, ref speed.Y, seconds, dt),
        SmoothDamp(from.Z, to.Z, ref speed.Z, seconds, dt));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static float Dot(V3 a, V3 b)
    {
        V3 m = a * b;
        return m.X + m.Y + m.Z;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static V3 Cross(V3 a, V3 b) => new(a.Y * b.Z - a.Z * b.Y, a.Z * b.X - a.X * b.Z, a.X * b.Y - a.Y * b.X);

    /// <summary>The largest of three numbers without their signs.</summary>
    public static float Largest(V3 v) => MathF.Max(MathF.Abs(v.X), MathF.Max(MathF.Abs(v.Y), MathF.Abs(v.Z)));

    /// <summary>The direction out of a triangle whose corners run clockwise when seen from outside.</summary>
    public static V3 UnitNormal(V3 a, V3 b, V3 c)
    {
        // A triangle without area has no normal and gives zero.
        V3 n = Cross(b - a, c - a);
        float l = Length(n);
        return l > 0 ? n / l : default;
    }
    public static float Length(V3 v) => MathF.Sqrt(Dot(v, v));
    public static float LengthSquared(V3 v) => Dot(v, v);
    public static float Distance(V3 a, V3 b) => Length(a - b);
    public static float DistanceSquared(V3 a, V3 b) => Dot(a - b, a - b);

    /// <summary>The unit vector, or zero for a vector too short to have a direction.</summary>
    public static V3 Normalize(V3 v)
    {
        float l = Length(v);
        return l > 0.00001f ? new V3(v.X / l, v.Y / l, v.Z / l) : default;
    }

    /// <summary>The unit vector of any length but 0, however small; zero for what has no direction.</summary>
    public static V3 Unit(V3 v)
    {
        float size = Largest(v);
        if (!(size > 0) || !float.IsFinite(size))
            return default;
        // Scaling by the largest part first keeps the squares in Length from vanishing: 1e-30
        // squared is 0 in a float.
        v /= size;
        return v / Length(v);
    }

    /// <summary>The angle between two directions, 0 to 180 degrees.</summary>
    public static float Angle(V3 a, V3 b)
    {
        // The product of both lengths; if it is next to nothing there is no direction to compare,
        // and the angle counts as 0.
        float l = MathF.Sqrt(Dot(a, a) * Dot(b, b));
        return l < 1e-15f ? 0 : Acos(Dot(a, b) / l) * Degrees;
    }

    public static V3 Lerp(V3 a, V3 b, float t) => a + (b - a) * Clamp01(t);

    public static V3 MoveTowards(V3 from, V3 to, float step)
    {
        V3 d = to - from;
        float l = Length(d);
        return l <= step || l == 0 ? to : from + d * (step / l);
    }

    /// <summary>
    /// The normal must have unit length: (1, -1, 0) on a floor with normal (0, 1, 0) becomes (1, 1,
    /// 0).
    /// </summary>
    public static V3 Reflect(V3 v, V3 normal) => v - normal * (2 * Dot(v, normal));

    /// <summary>The part of v that lies in the plane with this unit normal.</summary>
    public static V3 OnPlane(V3 v, V3 normal) => v - normal * Dot(v, normal);

    public static Q Mul(Q a, Q b) => new(
        a.W * b.X + a.X * b.W + a.Y * b.Z - a.Z * b.Y,
        a.W * b.Y + a.Y * b.W + a.Z * b.X - a.X * b.Z,
        a.W * b.Z + a.Z * b.W + a.X * b.Y - a.Y * b.X,
        a.W * b.W - a.X * b.X - a.Y * b.Y - a.Z * b.Z);

    public static V3 Rotate(Q q, V3 v)
    {
        // The short form of q * v * inverse(q), valid only for a unit q.
        V3 u = new(q.X, q.Y, q.Z);
        V3 t = Cross(u, v) * 2;
        return v + t * q.W + Cross(u, t);
    }

    public static Q Normalize(Q q)
    {
        float l = MathF.Sqrt(q.X * q.X + q.Y * q.Y + q.Z * q.Z + q.W * q.W);
        return l > 0 ? new Q(q.X / l, q.Y / l, q.Z / l, q.W / l) : Q.Identity;
    }

    public static Q Turn(V3 axis, float degrees)
    {
        V3 n = Normalize(axis);
        // A quaternion holds half the angle: 90 degrees about y gives (0, 0.707, 0, 0.707), which
        // turns z to x.
        float s = Sin(degrees * Radians / 2);
        return new Q(n.X * s, n.Y * s, n.Z * s, Cos(degrees * Radians / 2));
    }

    public static Q Euler(V3 angles) => Euler(angles.X, angles.Y, angles.Z);

    /// <summary>Roll z first, then pitch x (positive looks down), then yaw y (positive turns to the right).</summary>
    public static Q Euler(float x, float y, float z)
    {
        // The product Turn(y) * Turn(x) * Turn(z) about the three axes, written out; changing the
        // order changes the rotation.
        float half = Radians / 2;
        float sx = Sin(x * half), cx = Cos(x * half);
        float sy = Sin(y * half), cy = Cos(y * half);
        float sz = Sin(z * half), cz = Cos(z * half);
        return new Q(
            cy * sx * cz + sy * cx * sz,
            sy * cx * cz - cy * sx * sz,
            cy * cx * sz - sy * sx * cz,
            cy * cx * cz + sy * sx * sz);
    }

    /// <summary>The three angles of a rotation, each from 0 up to 360.</summary>
    public static V3 ReadEuler(Q q)
    {
        V3 f = Rotate(q, new V3(0, 0, 1)), r = Rotate(q, new V3(1, 0, 0)), u = Rotate(q, new V3(0, 1, 0));
        // Pitch comes out within 90 degrees of level, so other angles may return for the same
        // rotation: (100, 0, 0) reads as (80, 180, 180).
        float x = Asin(-f.Y) * Degrees;
        // Looking almost straight up or down, yaw and roll turn about the same axis; all of it is
        // given to yaw and roll is 0.
        return MathF.Abs(f.Y) > 0.999999f
            ? new V3(Wrap(x), Wrap(Atan2(-r.Z, r.X) * Degrees), 0)
            : new V3(Wrap(x), Wrap(Atan2(f.X, f.Z) * Degrees), Wrap(Atan2(r.Y, u.Y) * Degrees));
    }

    /// <summary>The rotation that looks along a direction, its top as near to <paramref name="up"/> as can be.</summary>
    public static Q Look(V3 forward, V3 up)
    {
        V3 f = Normalize(forward);
        if (f == default)
            return Q.Identity;
        V3 r = Normalize(Cross(up, f));
        // The direction runs along up, so no side can be derived from it; any roll will do.
        if (r == default)
            return FromTo(new V3(0, 0, 1), f);
        return FromAxes(r, Cross(f, r), f);
    }

    public static Q Look(V3 forward) => Look(forward, new V3(0, 1, 0));

    public static Q FromAxes(V3 r, V3 u, V3 f)
    {
        // Expects perpendicular unit axes. The trace is 4w^2 - 1; when it is not positive, the
        // largest diagonal entry picks the part to take the root for, so that no division is by
        // nearly 0.
        float trace = r.X + u.Y + f.Z;
        if (trace > 0)
        {
            float s = MathF.Sqrt(trace + 1) * 2;
            return new Q((u.Z - f.Y) / s, (f.X - r.Z) / s, (r.Y - u.X) / s, s / 4);
        }
        if (r.X > u.Y && r.X > f.Z)
        {
            float s = MathF.Sqrt(1 + r.X - u.Y - f.Z) * 2;
            return new Q(s / 4, (r.Y + u.X) / s, (f.X + r.Z) / s, (u.Z - f.Y) / s);
        }
        if (u.Y > f.Z)
        {
            float s = MathF.Sqrt(1 + u.Y - r.X - f.Z) * 2;
            return new Q((r.Y + u.X) / s, s / 4, (u.Z + f.Y) / s, (f.X - r.Z) / s);
        }
        float t = MathF.Sqrt(1 + f.Z - r.X - u.Y) * 2;
        return new Q((f.X + r.Z) / t, (u.Z + f.Y) / t, t / 4, (r.Y - u.X) / t);
    }

    /// <summary>The shortest turn from one direction to another.</summary>
    public static Q FromTo(V3 from, V3 to)
    {
        V3 a = Normalize(from), b = Normalize(to);
        float d = Dot(a, b);
        if (d < -0.999999f)
        {
            // Opposite directions leave the axis open: any one at right angles serves, made from
            // x, or from y when a itself runs along x.
            V3 side = Cross(new V3(1, 0, 0), a);
            return Turn(LengthSquared(side) < 0.000001f ? Cross(new V3(0, 1, 0), a) : side, 180);
        }
        V3 c = Cross(a, b);
        // The cross product has length sin and the last part is 1 + cos, which is the half-angle
        // quaternion up to its length.
        return Normalize(new Q(c.X, c.Y, c.Z, 1 + d));
    }

    /// <summary>Turns by a share of the short way between two rotations.</summary>
    public static Q Slerp(Q a, Q b, float t)
    {
        t = Clamp01(t);
        float d = a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W;
        // q and -q are the same rotation; flipping one sign takes the shorter way round.
        if (d < 0)
        {
            b = new Q(-b.X, -b.Y, -b.Z, -b.W);
            d = -d;
        }
        float u = 1 - t, v = t;
        // For nearly equal rotations s comes close to 0, so the plain weights stay, and Normalize
        // restores the length.
        if (d < 0.9995f)
        {
            float angle = Acos(d), s = Sin(angle);
            u = Sin(u * angle) / s;
            v = Sin(v * angle) / s;
        }
        return Normalize(new Q(a.X * u + b.X * v, a.Y * u + b.Y * v, a.Z * u + b.Z * v, a.W * u + b.W * v));
    }

    /// <summary>The angle of the turn between two rotations, 0 to 180 degrees.</summary>
    public static float Angle(Q a, Q b)
    {
        // The sign is dropped because q and -q turn alike; the dot is the cosine of half the
        // angle, hence the doubling.
        float d = MathF.Abs(a.X * b.X + a.Y * b.Y + a.Z * b.Z + a.W * b.W);
        return d >= 1 ? 0 : 2 * Acos(d) * Degrees;
    }

    /// <summary>
    /// Each entry is a row of a times a column of b. The fourth row thus carries a's translation
    /// through b and adds b's own.
    /// </summary>
    public static M4 Mul(in M4 a, in M4 b) => new()
    {
        M11 = a.M11 * b.M11 + a.M12 * b.M21 + a.M13 * b.M31 + a.M14 * b.M41,
        M12 = a.M11 * b.M12 + a.M12 * b.M22 + a.M13 * b.M32 + a.M14 * b.M42,
        M13 = a.M11 * b.M13 + a.M12 * b.M23 + a.M13 * b.M33 + a.M14 * b.M43,
        M14 = a.M11 * b.M14 + a.M12 * b.M24 + a.M13 * b.M34 + a.M14 * b.M44,
        M21 = a.M21 * b.M11 + a.M22 * b.M21 + a.M23 * b.M31 + a.M24 * b.M41,
        M22 = a.M21 * b.M12 + a.M22 * b.M22 + a.M23 * b.M32 + a.M24 * b.M42,
        M23 = a.M21 * b.M13 + a.M22 * b.M23 + a.M23 * b.M33 + a.M24 * b.M43,
        M24 = a.M21 * b.M14 + a.M22 * b.M24 + a.M23 * b.M34 + a.M24 * b.M44,
        M31 = a.M31 * b.M11 + a.M32 * b.M21 + a.M33 * b.M31 + a.M34 * b.M41,
        M32 = a.M31 * b.M12 + a.M32 * b.M22 + a.M33 * b.M32 + a.M34 * b.M42,
        M33 = a.M31 * b.M13 + a.M32 * b.M23 + a.M33 * b.M33 + a.M34 * b.M43,
        M34 = a.M31 * b.M14 + a.M32 * b.M24 + a.M33 * b.M34 + a.M34 * b.M44,
        M41 = a.M41 * b.M11 + a.M42 * b.M21 + a.M43 * b.M31 + a.M44 * b.M41,
        M42 = a.M41 * b.M12 + a.M42 * b.M22 + a.M43 * b.M32 + a.M44 * b.M42,
        M43 = a.M41 * b.M13 + a.M42 * b.M23 + a.M43 * b.M33 + a.M44 * b.M43,
        M44 = a.M41 * b.M14 + a.M42 * b.M24 + a.M43 * b.M34 + a.M44 * b.M44,
    };
}
