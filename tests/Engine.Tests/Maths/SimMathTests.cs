/*
 * Compares the engine's own maths with that of the runtime. Scalar functions are measured against
 * double precision by the number of floats between the results, with random inputs and a list of
 * special cases. Rotations and matrices are built twice from the same random numbers, once with
 * System.Numerics and once with the engine's types, and must agree within a tolerance. Fixed seeds
 * make a failure repeatable.
 */
using System.Numerics;

namespace LastCamp.Engine.Tests;

public class SimMathTests
{
    /// <summary>How many floats lie between two values.</summary>
    static long Apart(float a, double exact)
    {
        float b = (float)exact;
        // Also covers equal infinities, and treats 0 and -0 as the same.
        if (a == b || (float.IsNaN(a) && float.IsNaN(b)))
            return 0;
        // Neighbouring floats of one sign have neighbouring bit patterns, so subtracting them as
        // integers counts the steps. Signs are stripped first, and differing ones add 1000, far
        // beyond the limit of 1.
        return Math.Abs((long)BitConverter.SingleToInt32Bits(MathF.Abs(a)) - BitConverter.SingleToInt32Bits(MathF.Abs(b))) + (MathF.Sign(a) == MathF.Sign(b) ? 0 : 1000);
    }

    [Fact]
    public void Scalar_functions_are_as_exact_as_a_float_can_be()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(1);
            for (int i = 0; i < 100_000; i++)
            {
                // A random exponent spreads the sizes evenly from a millionth to ten thousand,
                // where a plain range would hardly ever give small values. unit stays within what
                // Asin and Acos accept.
                float scale = MathF.Pow(10, Chance.Range(-6, 4)), x = Chance.Range(-1, 1) * scale, y = Chance.Range(-1, 1) * scale, unit = Chance.Range(-1, 1);
                Assert.InRange(Apart(SimMath.Sin(x), Math.Sin(x)), 0, 1);
                Assert.InRange(Apart(SimMath.Cos(x), Math.Cos(x)), 0, 1);
                Assert.InRange(Apart(SimMath.Tan(x), Math.Tan(x)), 0, 1);
                Assert.InRange(Apart(SimMath.Asin(unit), Math.Asin(unit)), 0, 1);
                Assert.InRange(Apart(SimMath.Acos(unit), Math.Acos(unit)), 0, 1);
                Assert.InRange(Apart(SimMath.Atan2(x, y), Math.Atan2(x, y)), 0, 1);
                Assert.InRange(Apart(SimMath.Pow(MathF.Abs(x), unit * 5), Math.Pow(MathF.Abs(x), unit * 5)), 0, 1);
            }
        }
    }

    /// <summary>
    /// Among them: a negative base gives -8 for the power 3 but NaN for 0.5, 2 to the 128 overflows
    /// to infinity, -140 gives a subnormal number, -151 rounds to zero, and 1 to the NaN is 1.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0, 2)]
    [InlineData(0, -1)]
    [InlineData(-2, 3)]
    [InlineData(-2, 0.5f)]
    [InlineData(-1.5f, 101)]
    [InlineData(2, 128)]
    [InlineData(2, -140)]
    [InlineData(2, -151)]
    [InlineData(1, float.NaN)]
    [InlineData(float.PositiveInfinity, -1)]
    [InlineData(0.5f, float.PositiveInfinity)]
    public void Powers_have_the_usual_special_cases(float x, float y) =>
        Assert.InRange(Apart(SimMath.Pow(x, y), Math.Pow(x, y)), 0, 1);

    /// <summary>
    /// Compared exactly, without a tolerance. In the pair 1e-30 and -1e30 the quotient is too small
    /// for a float, yet the angle must still come out as pi.
    /// </summary>
    [Theory]
    [InlineData(0f, -1f)]
    [InlineData(0f, 0f)]
    [InlineData(1f, 0f)]
    [InlineData(-1f, 0f)]
    [InlineData(1e-30f, -1e30f)]
    [InlineData(float.PositiveInfinity, 1f)]
    [InlineData(1f, float.NegativeInfinity)]
    public void Directions_have_the_usual_special_cases(float y, float x) =>
        Assert.Equal((float)Math.Atan2(y, x), SimMath.Atan2(y, x));

    [Fact]
    public void Rotations_and_matrices_do_what_the_runtimes_own_do()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(2);
            for (int i = 0; i < 2000; i++)
            {
                // X keeps away from 90 degrees, where different angles describe the same rotation
                // and could not be read back. e is in degrees, r the same in radians.
                V3 e = new(Chance.Range(-80, 80), Chance.Range(-180, 180), Chance.Range(-170, 170)), r = e * SimMath.Radians;
                V3 v = new(Chance.Range(-9, 9), Chance.Range(-9, 9), Chance.Range(-9, 9)), w = new(Chance.Range(-9, 9), Chance.Range(-9, 9), Chance.Range(-9, 9));
                Quaternion a = Quaternion.CreateFromYawPitchRoll(r.Y, r.X, r.Z), b = Quaternion.CreateFromAxisAngle(V3.Normalize(v), 2);
                // Turn takes degrees and an axis of any length, while the runtime wants radians
                // and a unit axis.
                Q p = SimMath.Euler(e), q = SimMath.Turn(v, 2 * SimMath.Degrees);
                Near(a, p);
                Near(b, q);
                Near(a * b, p * q);
                Near(Quaternion.Slerp(a, b, 0.3f), SimMath.Slerp(p, q, 0.3f));
                Near(V3.Transform(v, a), p * v);
                // Turning the direction of w onto that of v and stretching it to v's length must
                // give v.
                Near(v, SimMath.Rotate(SimMath.FromTo(w, v), SimMath.Unit(w)) * SimMath.Length(v));
                // Brings each angle to the nearest turn around zero, so that 350 compares as -10.
                Near(e, SimMath.ReadEuler(p) switch { var x => new V3(SimMath.DeltaAngle(0, x.X), SimMath.DeltaAngle(0, x.Y), SimMath.DeltaAngle(0, x.Z)) }, 0.01f);

                Matrix4x4 m = Matrix4x4.CreateScale(w) * Matrix4x4.CreateFromQuaternion(a) * Matrix4x4.CreateTranslation(v);
                M4 n = M4.Place(v, p, w);
                Near(V3.Transform(w, m), n.Point(w), 0.001f);
                Near(V3.Transform(w, m * m), (n * n).Point(w), 0.1f);
                // w is the scale here. If its product is near zero the matrix is almost flat, and
                // its inverse would magnify rounding beyond the limit.
                if (MathF.Abs(w.X * w.Y * w.Z) > 1)
                    Near(w, n.Inverse().Point(n.Point(w)), 0.01f);
            }
        }
    }

    /// <summary>
    /// The limit grows with the expected length: a vector of length 9 may be off by 0.0009.
    /// </summary>
    static void Near(V3 expected, V3 actual, float by = 0.0001f) =>
        Assert.True(SimMath.Distance(expected, actual) < by * MathF.Max(1, SimMath.Length(expected)), $"expected {expected}, got {actual}");

    static void Near(Quaternion expected, Q actual)
    {
        // A quaternion and its negative are the same rotation, so the dot product may be 1 or -1.
        float dot = expected.X * actual.X + expected.Y * actual.Y + expected.Z * actual.Z + expected.W * actual.W;
        Assert.Equal(1, MathF.Abs(dot), 0.00001f);
    }
}
