/*
 * Holds a 4x4 transform and applies it to points, directions and four-part vectors. Place builds
 * one from position, rotation and scale, the product chains them through SimMath.Mul, and Inverse
 * leads back. Since vectors are rows, a chain reads from left to right: local * parent takes a
 * point out of the local space into the parent's.
 */
using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>
/// A transform for row vectors: the translation stands in the fourth row, and in a product the first matrix acts first.
/// Laid out in memory like the runtime's own type.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
public struct M4
{
    /// <summary>
    /// Declared row by row, which is also the order in memory; moving a field changes what is read
    /// from the raw bytes.
    /// </summary>
    public float M11, M12, M13, M14;
    public float M21, M22, M23, M24;
    public float M31, M32, M33, M34;
    public float M41, M42, M43, M44;

    public static M4 Identity => new() { M11 = 1, M22 = 1, M33 = 1, M44 = 1 };

    public readonly V3 Translation => new(M41, M42, M43);

    public static M4 Place(V3 position, Q rotation, V3 scale)
    {
        // Each row is where a unit axis lands, so scale acts first, along the object's own axes,
        // then rotation, then position.
        V3 x = SimMath.Rotate(rotation, new V3(1, 0, 0)) * scale.X;
        V3 y = SimMath.Rotate(rotation, new V3(0, 1, 0)) * scale.Y;
        V3 z = SimMath.Rotate(rotation, new V3(0, 0, 1)) * scale.Z;
        return new M4
        {
            M11 = x.X, M12 = x.Y, M13 = x.Z,
            M21 = y.X, M22 = y.Y, M23 = y.Z,
            M31 = z.X, M32 = z.Y, M33 = z.Z,
            M41 = position.X, M42 = position.Y, M43 = position.Z, M44 = 1,
        };
    }

    public static M4 operator *(in M4 a, in M4 b) => SimMath.Mul(a, b);

    /// <summary>
    /// Takes W as 1 and ignores the fourth column: there is no division, so a projection needs
    /// Transform instead.
    /// </summary>
    public readonly V3 Point(V3 p) => new(
        p.X * M11 + p.Y * M21 + p.Z * M31 + M41,
        p.X * M12 + p.Y * M22 + p.Z * M32 + M42,
        p.X * M13 + p.Y * M23 + p.Z * M33 + M43);

    /// <summary>
    /// Leaves out the fourth row, so moving has no effect; scale still changes the length.
    /// </summary>
    public readonly V3 Direction(V3 d) => new(
        d.X * M11 + d.Y * M21 + d.Z * M31,
        d.X * M12 + d.Y * M22 + d.Z * M32,
        d.X * M13 + d.Y * M23 + d.Z * M33);

    public readonly V4 Transform(V4 v) => new(
        v.X * M11 + v.Y * M21 + v.Z * M31 + v.W * M41,
        v.X * M12 + v.Y * M22 + v.Z * M32 + v.W * M42,
        v.X * M13 + v.Y * M23 + v.Z * M33 + v.W * M43,
        v.X * M14 + v.Y * M24 + v.Z * M34 + v.W * M44);

    /// <summary>The inverse of any matrix; a singular one gives the identity.</summary>
    public readonly M4 Inverse()
    {
        // The 2x2 determinants of rows 3 and 4, shared by the cofactors of the first row and,
        // further down, of the second.
        float a = M33 * M44 - M34 * M43, b = M32 * M44 - M34 * M42, c = M32 * M43 - M33 * M42;
        float d = M31 * M44 - M34 * M41, e = M31 * M43 - M33 * M41, f = M31 * M42 - M32 * M41;
        float c11 = M22 * a - M23 * b + M24 * c;
        float c12 = -(M21 * a - M23 * d + M24 * e);
        float c13 = M21 * b - M22 * d + M24 * f;
        float c14 = -(M21 * c - M22 * e + M23 * f);
        // Expanded along the first row. Only exactly 0 or a value that is not finite counts as
        // singular; a small determinant is still inverted.
        float det = M11 * c11 + M12 * c12 + M13 * c13 + M14 * c14;
        if (det == 0 || !float.IsFinite(det))
            return Identity;

        float i = 1 / det;
        // The same kind of determinants, here from rows 2 and 4, then from rows 2 and 3.
        float g = M23 * M44 - M24 * M43, h = M22 * M44 - M24 * M42, j = M22 * M43 - M23 * M42;
        float k = M21 * M44 - M24 * M41, l = M21 * M43 - M23 * M41, m = M21 * M42 - M22 * M41;
        float n = M23 * M34 - M24 * M33, o = M22 * M34 - M24 * M32, p = M22 * M33 - M23 * M32;
        float q = M21 * M34 - M24 * M31, r = M21 * M33 - M23 * M31, s = M21 * M32 - M22 * M31;
        // Cofactors over the determinant, with rows and columns swapped. For scale 2 and position
        // (3, 0, 0), det is 8, M11 becomes 0.5 and M41 -1.5, so x = 5 goes back to 1.
        return new M4
        {
            M11 = c11 * i, M21 = c12 * i, M31 = c13 * i, M41 = c14 * i,
            M12 = -(M12 * a - M13 * b + M14 * c) * i, M22 = (M11 * a - M13 * d + M14 * e) * i,
            M32 = -(M11 * b - M12 * d + M14 * f) * i, M42 = (M11 * c - M12 * e + M13 * f) * i,
            M13 = (M12 * g - M13 * h + M14 * j) * i, M23 = -(M11 * g - M13 * k + M14 * l) * i,
            M33 = (M11 * h - M12 * k + M14 * m) * i, M43 = -(M11 * j - M12 * l + M13 * m) * i,
            M14 = -(M12 * n - M13 * o + M14 * p) * i, M24 = (M11 * n - M13 * q + M14 * r) * i,
            M34 = -(M11 * o - M12 * q + M14 * s) * i, M44 = (M11 * p - M12 * r + M13 * s) * i,
        };
    }
}
