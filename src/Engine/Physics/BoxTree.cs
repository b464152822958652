using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace LastCamp.Engine;

/// <summary>Gets the items whose boxes a path meets, roughly nearest first, and may shorten the path.</summary>
interface IPathVisitor
{
    void Meet(int item, ref float max);
}

/// <summary>Gets the items whose boxes meet a box; true ends the search.</summary>
interface IBoxVisitor
{
    bool Meet(int item);
}

/// <summary>Gets the items that may lie nearer to a point than the square of the best distance so far.</summary>
interface INearVisitor
{
    void Meet(int item, ref float best);
}

/// <summary>
/// Finds numbered boxes along paths and in boxes. Each node compares four boxes at once.
/// The tree only leaves out what can't matter, so its history never changes a result.
/// </summary>
sealed unsafe partial class BoxTree
{
    // Paths are this much wider than asked for, which covers all rounding of the comparisons.
    const float Slack = 0.001f;
    const int StackSize = 256;
    const int Empty = int.MaxValue;

    Node4[] nodes = new Node4[1];
    int nodeCount;

    /// <summary>Boxes of four children in rows: lowest x, y, z, then highest x, y, z.</summary>
    [StructLayout(LayoutKind.Sequential, Size = 128)]
    struct Node4
    {
        public fixed float Sides[24];

        /// <summary>A node, or the complement of an item.</summary>
        public fixed int Child[4];

        /// <summary>Four times the node above plus the lane in it; -1 at the root.</summary>
        public int Parent;
    }

    struct Waiting
    {
        public float At;
        public int Child;
    }

    /// <summary>Follows a ball of a radius along a unit direction.</summary>
    [SkipLocalsInit]
    public void Follow<T>(V3 o, V3 d, float radius, ref float max, ref T visitor) where T : struct, IPathVisitor, allows ref struct
    {
        // A path from nowhere would seem to meet even what isn't there.
        if (nodeCount == 0 || !float.IsFinite(o.X + o.Y + o.Z + d.X + d.Y + d.Z + radius))
            return;

        int nearX = d.X >= 0 ? 0 : 12, nearY = d.Y >= 0 ? 4 : 16, nearZ = d.Z >= 0 ? 8 : 20;
        int farX = 12 - nearX, farY = 20 - nearY, farZ = 28 - nearZ;
        float r = radius + Slack;
        Vector128<float> nearOx = Vector128.Create(d.X >= 0 ? o.X + r : o.X - r), farOx = Vector128.Create(d.X >= 0 ? o.X - r : o.X + r);
        Vector128<float> nearOy = Vector128.Create(d.Y >= 0 ? o.Y + r : o.Y - r), farOy = Vector128.Create(d.Y >= 0 ? o.Y - r : o.Y + r);
        Vector128<float> nearOz = Vector128.Create(d.Z >= 0 ? o.Z + r : o.Z - r), farOz = Vector128.Create(d.Z >= 0 ? o.Z - r : o.Z + r);
        Vector128<float> ix = Vector128.Create(Inverse(d.X)), iy = Vector128.Create(Inverse(d.Y)), iz = Vector128.Create(Inverse(d.Z));

        Waiting* stack = stackalloc Waiting[StackSize];
        float* at = stackalloc float[4];
        int top = 0;
        ref Node4 first = ref MemoryMarshal.GetArrayDataReference(nodes);
        int child = 0;
        while (true)
        {
            if (child < 0)
            {
                visitor.Meet(~child, ref max);
            }
            else
            {
                ref Node4 n = ref Unsafe.Add(ref first, child);
                ref float sides = ref n.Sides[0];
                Vector128<float> near = Vector128.MaxNative(
                    Vector128.MaxNative((Row(ref sides, nearX) - nearOx) * ix, (Row(ref sides, nearY) - nearOy) * iy),
                    Vector128.MaxNative((Row(ref sides, nearZ) - nearOz) * iz, Vector128<float>.Zero));
                Vector128<float> far = Vector128.MinNative(
                    Vector128.MinNative((Row(ref sides, farX) - farOx) * ix, (Row(ref sides, farY) - farOy) * iy),
                    Vector128.MinNative((Row(ref sides, farZ) - farOz) * iz, Vector128.Create(max)));
                uint met = Vector128.LessThanOrEqual(near, far).ExtractMostSignificantBits();
                if (met != 0)
                {
                    near.Store(at);
                    int bottom = top;
                    do
                    {
                        int lane = System.Numerics.BitOperations.TrailingZeroCount(met);
                        met &= met - 1;
                        float t = at[lane];
                        int k = top++;
                        for (; k > bottom && stack[k - 1].At < t; k--)
                            stack[k] = stack[k - 1];
                        stack[k].At = t;
                        stack[k].Child = n.Child[lane];
                    }
                    while (met != 0);
                }
            }

            do
            {
                if (top == 0)
                    return;
                top--;
            }
            while (stack[top].At > max);
            child = stack[top].Child;
        }
    }

    /// <summary>Visits all items whose boxes meet a box; true when the visitor ended the search.</summary>
    [SkipLocalsInit]
    public bool Visit<T>(in Extent box, ref T visitor) where T : struct, IBoxVisitor
    {
        if (nodeCount == 0)
            return false;

        Vector128<float> minX = Vector128.Create(box.Min.X), minY = Vector128.Create(box.Min.Y), minZ = Vector128.Create(box.Min.Z);
        Vector128<float> maxX = Vector128.Create(box.Max.X), maxY = Vector128.Create(box.Max.Y), maxZ = Vector128.Create(box.Max.Z);
        int* stack = stackalloc int[StackSize];
        int top = 0;
        stack[top++] = 0;
        while (top > 0)
        {
            ref Node4 n = ref nodes[stack[--top]];
            ref float sides = ref n.Sides[0];
            Vector128<float> meets =
                Vector128.LessThanOrEqual(Row(ref sides, 0), maxX) & Vector128.GreaterThanOrEqual(Row(ref sides, 12), minX)
                & Vector128.LessThanOrEqual(Row(ref sides, 4), maxY) & Vector128.GreaterThanOrEqual(Row(ref sides, 16), minY)
                & Vector128.LessThanOrEqual(Row(ref sides, 8), maxZ) & Vector128.GreaterThanOrEqual(Row(ref sides, 20), minZ);
            for (uint met = meets.ExtractMostSignificantBits(); met != 0; met &= met - 1)
            {
                int child = n.Child[System.Numerics.BitOperations.TrailingZeroCount(met)];
                if (child >= 0)
                    stack[top++] = child;
                else if (visitor.Meet(~child))
                    return true;
            }
        }
        return false;
    }

    /// <summary>Visits items by the distance of their boxes from a point; <paramref name="best"/> is the square of the limit.</summary>
    [SkipLocalsInit]
    public void Near<T>(V3 p, ref float best, ref T visitor) where T : struct, INearVisitor
    {
        if (nodeCount == 0)
            return;

        Vector128<float> x = Vector128.Create(p.X), y = Vector128.Create(p.Y), z = Vector128.Create(p.Z);
        Waiting* stack = stackalloc Waiting[StackSize];
        float* at = stackalloc float[4];
        int top = 0;
        stack[top++] = default;
        while (top > 0)
        {
            Waiting next = stack[--top];
            if (next.At > best)
                continue;
            if (next.Child < 0)
            {
                visitor.Meet(~next.Child, ref best);
                continue;
            }
            ref Node4 n = ref nodes[next.Child];
            ref float sides = ref n.Sides[0];
            Vector128<float> dx = Outside(Row(ref sides, 0) - x, x - Row(ref sides, 12));
            Vector128<float> dy = Outside(Row(ref sides, 4) - y, y - Row(ref sides, 16));
            Vector128<float> dz = Outside(Row(ref sides, 8) - z, z - Row(ref sides, 20));
            // A little less than the true distance, so that rounding never hides an item.
            Vector128<float> apart = (dx * dx + dy * dy + dz * dz) * Vector128.Create(0.9999f);
            uint met = Vector128.LessThanOrEqual(apart, Vector128.Create(best)).ExtractMostSignificantBits();
            apart.Store(at);
            int bottom = top;
            for (; met != 0; met &= met - 1)
            {
                int lane = System.Numerics.BitOperations.TrailingZeroCount(met);
                int k = top++;
                for (; k > bottom && stack[k - 1].At < at[lane]; k--)
                    stack[k] = stack[k - 1];
                stack[k].At = at[lane];
                stack[k].Child = n.Child[lane];
            }
        }
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<float> Row(ref float sides, int row) => Vector128.LoadUnsafe(ref sides, (nuint)row);

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static Vector128<float> Outside(Vector128<float> below, Vector128<float> above) =>
        Vector128.MaxNative(Vector128.MaxNative(below, above), Vector128<float>.Zero);

    /// <summary>A stand-in for the infinite inverse of 0 that never gives NaN.</summary>
    internal static float Inverse(float x) => MathF.Abs(x) > 1e-20f ? 1 / x : x < 0 ? -1e20f : 1e20f;
}
