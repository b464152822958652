namespace LastCamp.Game.Core;

/// <summary>Integer arithmetic with one rule of rounding, so that all peers get the same bits: to the nearest, halves away from zero.</summary>
public static partial class IntMath
{
    public static int Round(double x) => (int)(x >= 0 ? x + 0.5 : x - 0.5);

    /// <summary>Metres in thousandths. The product is of single precision, as everywhere where places travel.</summary>
    public static int Thousandths(float metres) => Round(metres * Vet3Int.Precision);

    public static float Metres(int thousandths) => thousandths * 0.001f;

    public static int Divide(int a, int b) => (a + ((a ^ b) < 0 ? -1 : 1) * (b / 2)) / b;
    public static long Divide(long a, long b) => (a + ((a ^ b) < 0 ? -1 : 1) * (b / 2)) / b;

    public static Vet3Int Divide(Vet3Int a, long b) => Divide(a, 1, b);
    public static Vet2Int Divide(Vet2Int a, long b) => Divide(a, 1, b);

    /// <summary>Times a factor, then divided.</summary>
    public static Vet3Int Divide(Vet3Int a, long factor, long b) => new((int)Divide(a.x * factor, b), (int)Divide(a.y * factor, b), (int)Divide(a.z * factor, b));

    public static Vet2Int Divide(Vet2Int a, long factor, long b) => new((int)Divide(a.x * factor, b), (int)Divide(a.y * factor, b));

    /// <summary>The whole part of the root; 0 for what has none.</summary>
    public static int Sqrt(long a) => (int)SqrtLong(a);

    public static uint Sqrt32(uint a) => (uint)SqrtLong(a);
    public static ulong Sqrt64(ulong a) => (ulong)SqrtLong((long)a);

    public static long SqrtLong(long a)
    {
        if (a <= 0)
            return 0;
        long root = (long)Math.Sqrt(a);
        // A double is not exact for large numbers: it may be one off.
        while (root * root > a)
            root--;
        while ((root + 1) * (root + 1) <= a)
            root++;
        return root;
    }

    public static long Clamp(long a, long min, long max) => a < min ? min : a > max ? max : a;
    public static long Max(long a, long b) => a > b ? a : b;
    public static int Lerp(int from, int to, int nom, int den) => Divide(from * den + (to - from) * nom, den);
    public static long Lerp(long from, long to, long nom, long den) => Divide(from * den + (to - from) * nom, den);
    public static bool IsPowerOfTwo(int x) => (x & (x - 1)) == 0;
    public static int CeilPowerOfTwo(int x) => x <= 0 ? 0 : (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)x);

    /// <summary>Brings a point out of a frame, given by its axes and its place, into the world.</summary>
    public static Vet3Int Transform(Vet3Int point, Vet3Int right, Vet3Int up, Vet3Int forward, Vet3Int place) =>
        new Vet3Int(
            Divide(right.x * point.x + up.x * point.y + forward.x * point.z, Vet3Int.Precision),
            Divide(right.y * point.x + up.y * point.y + forward.y * point.z, Vet3Int.Precision),
            Divide(right.z * point.x + up.z * point.y + forward.z * point.z, Vet3Int.Precision)) + place;

    /// <summary>The same for a frame that is larger or smaller, alike along all axes.</summary>
    public static Vet3Int Transform(Vet3Int point, Vet3Int right, Vet3Int up, Vet3Int forward, Vet3Int place, int scale)
    {
        const long Parts = (long)Vet3Int.Precision * Vet3Int.Precision;
        long x = (long)point.x * scale, y = (long)point.y * scale, z = (long)point.z * scale;
        return new Vet3Int(
            (int)Divide(right.x * x + up.x * y + forward.x * z, Parts),
            (int)Divide(right.y * x + up.y * y + forward.y * z, Parts),
            (int)Divide(right.z * x + up.z * y + forward.z * z, Parts)) + place;
    }

    /// <summary>For a frame that stands upright and looks forward.</summary>
    public static Vet3Int Transform(Vet3Int point, Vet3Int forward, Vet3Int place) =>
        Transform(point, Vet3Int.Cross(Vet3Int.up, forward), Vet3Int.up, forward, place);

    public static Vet3Int Transform(Vet3Int point, Vet3Int forward, Vet3Int place, int scale) =>
        Transform(point, Vet3Int.Cross(Vet3Int.up, forward), Vet3Int.up, forward, place, scale);
}
