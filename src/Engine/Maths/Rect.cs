/*
 * Stores a corner and a size, and works out the far edges and the centre on each read, so they
 * follow when a field changes.
 */
namespace LastCamp.Engine;

/// <summary>An upright rectangle by its lowest corner and its size: a part of the map, the screen or a picture.</summary>
public struct Rect(float x, float y, float width, float height) : IEquatable<Rect>
{
    public float X = x, Y = y, Width = width, Height = height;

    /// <summary>
    /// Centre (10, 10) and size (4, 2) give the corner (8, 9) and the far edges 12 and 11.
    /// </summary>
    public static Rect Around(V2 center, V2 size) => new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);

    public readonly float XMin => X;
    public readonly float YMin => Y;
    public readonly float XMax => X + Width;
    public readonly float YMax => Y + Height;
    public readonly V2 Center => new(X + Width / 2, Y + Height / 2);

    /// <summary>
    /// All four edges count as inside, so a point on the common edge of two neighbours is in both.
    /// A negative width or height contains nothing.
    /// </summary>
    public readonly bool Contains(V2 p) => p.X >= X && p.Y >= Y && p.X <= XMax && p.Y <= YMax;

    public static bool operator ==(Rect a, Rect b) => a.Equals(b);
    public static bool operator !=(Rect a, Rect b) => !a.Equals(b);

    public readonly bool Equals(Rect o) => X == o.X && Y == o.Y && Width == o.Width && Height == o.Height;
    public override readonly bool Equals(object? obj) => obj is Rect r && Equals(r);
    public override readonly int GetHashCode() => HashCode.Combine(X, Y, Width, Height);
    public override readonly string ToString() => $"({X}, {Y}, {Width}, {Height})";
}
