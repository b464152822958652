/*
 * Small value types for space and colour: a box kept as centre and half size, a ray, and a colour
 * whose arithmetic works on each channel by itself.
 */
namespace LastCamp.Engine;

/// <summary>An upright box by its centre and half its size.</summary>
public struct Box(V3 center, V3 half)
{
    public V3 Center = center, Half = half;

    public readonly V3 Min => Center - Half;
    public readonly V3 Max => Center + Half;

    /// <summary>
    /// Expects min below max on each axis; swapped corners give a negative Half, and Contains is
    /// then false for every point.
    /// </summary>
    public static Box Between(V3 min, V3 max) => new((min + max) / 2, (max - min) / 2);

    /// <summary>
    /// Points on the faces count as inside.
    /// </summary>
    public readonly bool Contains(V3 p) =>
        MathF.Abs(p.X - Center.X) <= Half.X && MathF.Abs(p.Y - Center.Y) <= Half.Y && MathF.Abs(p.Z - Center.Z) <= Half.Z;
}

public struct Ray(V3 origin, V3 direction)
{
    /// <summary>
    /// The direction is kept as given, not brought to unit length.
    /// </summary>
    public V3 Origin = origin, Direction = direction;
}

/// <summary>Red, green, blue and opacity, each 0 to 1; more than 1 shines.</summary>
public struct Color(float r, float g, float b, float a = 1) : IEquatable<Color>
{
    public float R = r, G = g, B = b, A = a;

    public static Color White => new(1, 1, 1);
    public static Color Black => new(0, 0, 0);
    public static Color Clear => new(0, 0, 0, 0);

    /// <summary>
    /// Opacity is multiplied too, so tinting with White changes nothing.
    /// </summary>
    public static Color operator *(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A * b.A);
    public static bool operator ==(Color a, Color b) => a.Equals(b);
    public static bool operator !=(Color a, Color b) => !a.Equals(b);

    public static Color Lerp(Color a, Color b, float t)
    {
        // Only t is limited; channels above 1 keep their brightness.
        t = SimMath.Clamp01(t);
        return new Color(a.R + (b.R - a.R) * t, a.G + (b.G - a.G) * t, a.B + (b.B - a.B) * t, a.A + (b.A - a.A) * t);
    }

    public readonly V4 Vector => new(R, G, B, A);

    public readonly bool Equals(Color o) => R == o.R && G == o.G && B == o.B && A == o.A;
    public override readonly bool Equals(object? obj) => obj is Color c && Equals(c);
    public override readonly int GetHashCode() => HashCode.Combine(R, G, B, A);
}
