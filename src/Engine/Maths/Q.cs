using System.Runtime.InteropServices;

namespace LastCamp.Engine;

/// <summary>A rotation. Its product gives the same bits on every machine, which the runtime's own type does not promise.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Q(float x, float y, float z, float w) : IEquatable<Q>
{
    public float X = x, Y = y, Z = z, W = w;

    public static Q Identity => new(0, 0, 0, 1);

    /// <summary>The turn that applies <paramref name="b"/> first, then <paramref name="a"/>.</summary>
    public static Q operator *(Q a, Q b) => SimMath.Mul(a, b);

    public static V3 operator *(Q q, V3 v) => SimMath.Rotate(q, v);

    public static bool operator ==(Q a, Q b) => a.Equals(b);
    public static bool operator !=(Q a, Q b) => !a.Equals(b);

    public readonly Q Inverse => new(-X, -Y, -Z, W);

    public readonly bool Equals(Q o) => X == o.X && Y == o.Y && Z == o.Z && W == o.W;
    public override readonly bool Equals(object? obj) => obj is Q q && Equals(q);
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Z, W);
    public override readonly string ToString() => $"({X}, {Y}, {Z}, {W})";
}
