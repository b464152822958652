/*
 * Stores a corner and a size, and derives edges, corners and centre from them. The setters differ
 * in what they hold still: position and center move the rectangle, while the edges, min and max
 * resize it. Negative sizes are kept as given; tests handle them only with allowInverse or after
 * OrderMinMax.
 */
using System.Globalization;

namespace LastCamp.Game.Core;

/// <summary>A rectangle in thousandths. Given from its far corner, it has a negative width or height.</summary>
public struct VRect(int left, int top, int width, int height) : IEquatable<VRect>
{
    public int x = left, y = top, width = width, height = height;

    /// <summary>The edges. Moving one leaves the other where it is.</summary>
    public int xMin
    {
        readonly get => x;
        // The right side is worked out before x changes: x 2 and width 5 with xMin set to 4 give
        // width 3, and xMax stays 7.
        set => (x, width) = (value, width + x - value);
    }

    public int yMin
    {
        readonly get => y;
        set => (y, height) = (value, height + y - value);
    }

    public int xMax
    {
        readonly get => x + width;
        set => width = value - x;
    }

    public int yMax
    {
        readonly get => y + height;
        set => height = value - y;
    }

    public Vet2Int position
    {
        readonly get => new(x, y);
        set => (x, y) = (value.x, value.y);
    }

    public Vet2Int min
    {
        readonly get => new(x, y);
        set => (xMin, yMin) = (value.x, value.y);
    }

    public Vet2Int max
    {
        readonly get => new(xMax, yMax);
        set => (xMax, yMax) = (value.x, value.y);
    }

    public Vet2Int size
    {
        readonly get => new(width, height);
        set => (width, height) = (value.x, value.y);
    }

    public Vet2Int center
    {
        // The shift rounds down, also below zero: a width of 5 gives 2, one of -5 gives -3. The
        // setter uses the same shift, so setting what was read moves nothing.
        readonly get => new(x + (width >> 1), y + (height >> 1));
        set => (x, y) = (value.x - (width >> 1), value.y - (height >> 1));
    }

    public static bool operator ==(VRect a, VRect b) => a.Equals(b);
    public static bool operator !=(VRect a, VRect b) => !a.Equals(b);

    public static VRect MinMaxRect(int left, int top, int right, int bottom) => new(left, top, right - left, bottom - top);

    /// <summary>The same rectangle, given from its near corner.</summary>
    public static VRect OrderMinMax(VRect r) =>
        MinMaxRect(Math.Min(r.xMin, r.xMax), Math.Min(r.yMin, r.yMax), Math.Max(r.xMin, r.xMax), Math.Max(r.yMin, r.yMax));

    /// <summary>The near edges belong to it, the far ones don't.</summary>
    public readonly bool Contains(Vet2Int p) => p.x >= xMin && p.x < xMax && p.y >= yMin && p.y < yMax;

    /// <summary>
    /// Only x and y count, z is ignored. Without allowInverse a negative width or height contains
    /// no point.
    /// </summary>
    public readonly bool Contains(Vet3Int p, bool allowInverse = false) =>
        allowInverse ? Spans(xMin, xMax, p.x) && Spans(yMin, yMax, p.y) : Contains(new Vet2Int(p.x, p.y));

    public readonly bool Overlaps(VRect o, bool allowInverse = false)
    {
        if (allowInverse)
            return OrderMinMax(this).Overlaps(OrderMinMax(o));
        // Strict comparisons: rectangles that merely share an edge don't overlap.
        return o.xMax > xMin && o.xMin < xMax && o.yMax > yMin && o.yMin < yMax;
    }

    public readonly bool Equals(VRect o) => x == o.x && y == o.y && width == o.width && height == o.height;
    public override readonly bool Equals(object? obj) => obj is VRect o && Equals(o);
    /// <summary>
    /// Built from fields that can change, so a rectangle must not be altered while it is a key in a
    /// hash table.
    /// </summary>
    public override readonly int GetHashCode() => x ^ (width << 2) ^ (y >> 2) ^ (height >> 1);
    public override readonly string ToString() => FormattableString.Invariant($"(x:{x:F2}, y:{y:F2}, width:{width:F2}, height:{height:F2})");

    /// <summary>With a number format for its four values.</summary>
    public readonly string ToString(string format)
    {
        CultureInfo plain = CultureInfo.InvariantCulture;
        return $"(x:{x.ToString(format, plain)}, y:{y.ToString(format, plain)}, width:{width.ToString(format, plain)}, height:{height.ToString(format, plain)})";
    }

    /// <summary>
    /// The edge at from belongs to the span, the one at to doesn't, whichever is larger: from 10 to
    /// 4 holds 10 but not 4.
    /// </summary>
    static bool Spans(int from, int to, int at) => to >= from ? at >= from && at < to : at > to && at <= from;
}
