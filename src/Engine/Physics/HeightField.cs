/*
 * Answers height, slope, hole and triangle queries on a square grid of heights that runs from 0 to
 * cells * cell along x and z. The constructor copies the heights and builds ranges of low and high
 * from single cells up to one group over the whole map. FollowCells walks these ranges from the
 * top down along a path, while VisitCells needs only the finest step because it goes straight to
 * the cells under a box. All of them rest on one split of a cell, along the diagonal from its low
 * corner to its high one, and on one numbering of triangles.
 */
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace LastCamp.Engine;

/// <summary>
/// The triangles of a terrain. Squares of cells know their lowest and highest point, each four times as many as the step below,
/// so a path over open land looks at few of them.
/// </summary>
sealed unsafe class HeightField : TriangleSurface
{
    const float Slack = 0.001f;
    /// <summary>
    /// An empty range is stored as low = Nothing and high = -Nothing, so merging it by minimum and
    /// maximum leaves the other ranges as they are, and low &gt; high marks it as empty.
    /// </summary>
    const float Nothing = 1e30f;

    readonly int cells;
    readonly float cell;
    readonly float[] heights;
    readonly Terrain terrain;

    /// <summary>For each step the lowest, then the highest points of four neighbours at a time.</summary>
    readonly float[][] steps;

    /// <summary>How many groups of four a row has, for each step.</summary>
    readonly int[] rows;

    struct Waiting
    {
        /// <summary>
        /// Where the path enters the box, as a multiple of the direction, in the same unit as max.
        /// </summary>
        public float At;

        /// <summary>Step and place of a group of four; step 0 stands for a single cell.</summary>
        public uint Code;
    }

    /// <summary>
    /// Heights and ranges are a snapshot, whereas IsHole asks the terrain each time. A later change
    /// to the source would therefore reach IsHole but not the paths and visits.
    /// </summary>
    public HeightField(Terrain source)
    {
        terrain = source;
        cells = source.Cells;
        cell = source.Cell;
        int side = cells + 1;
        heights = new float[side * side];
        for (int z = 0; z < side; z++)
        {
            for (int x = 0; x < side; x++)
                heights[z * side + x] = source.At(x, z);
        }

        List<float[]> all = [];
        List<int> widths = [];
        int length = cells;
        do
        {
            // Rounds up so that an odd row keeps its last cell: 5 cells give rows of 3, 2 and 1
            // groups. Children past the edge are filled as empty.
            int row = (length + 1) / 2;
            float[] step = new float[row * row * 8];
            for (int z = 0; z < row * 2; z++)
            {
                for (int x = 0; x < row * 2; x++)
                {
                    // Each group takes eight floats, four lows and then four highs, with x in bit
                    // 0 and z in bit 1 of the place. With row = 3, the cell x = 3, z = 2 lies in
                    // group 4, so its low is at 33 and its high at 37.
                    int at = (z / 2 * row + x / 2) * 8 + (z & 1) * 2 + (x & 1);
                    (step[at], step[at + 4]) = x >= length || z >= length ? (Nothing, -Nothing)
                        : all.Count == 0 ? CellRange(x, z) : GroupRange(all[^1], z * length + x);
                }
            }
            all.Add(step);
            widths.Add(row);
            length = row;
        }
        while (length > 1);
        steps = [.. all];
        rows = [.. widths];

        (float low, float high) = GroupRange(steps[^1], 0);
        Extent = new Extent(new V3(0, low, 0), new V3(cells * cell, high, cells * cell));
    }

    public override Extent Extent { get; }

    (float Low, float High) CellRange(int x, int z)
    {
        // An empty range is what keeps holes out of FollowCells and VisitCells; neither asks the
        // terrain.
        if (terrain.Hole(x, z))
            return (Nothing, -Nothing);
        int p = z * (cells + 1) + x;
        float a = heights[p], b = heights[p + 1], c = heights[p + cells + 1], d = heights[p + cells + 2];
        return (MathF.Min(MathF.Min(a, b), MathF.Min(c, d)), MathF.Max(MathF.Max(a, b), MathF.Max(c, d)));
    }

    static (float Low, float High) GroupRange(float[] step, int group)
    {
        ReadOnlySpan<float> s = step.AsSpan(group * 8, 8);
        return (MathF.Min(MathF.Min(s[0], s[1]), MathF.Min(s[2], s[3])), MathF.Max(MathF.Max(s[4], s[5]), MathF.Max(s[6], s[7])));
    }

    public override void Corners(int triangle, out V3 a, out V3 b, out V3 c)
    {
        // Undoes number = (z * cells + x) * 2, plus 1 for the left triangle. With 4 cells,
        // triangle 13 is the left one of cell 6, at x = 2, z = 1.
        int at = triangle >> 1, x = at % cells, z = at / cells;
        if ((triangle & 1) == 0)
            Right(x, z, out a, out b, out c);
        else
            Left(x, z, out a, out b, out c);
    }

    V3 Point(int x, int z) => new(x * cell, heights[z * (cells + 1) + x], z * cell);

    /// <summary>
    /// The half where x runs ahead of z. Both halves list their corners so that the cross product
    /// of b - a and c - a points up; keep that order when changing either.
    /// </summary>
    void Right(int x, int z, out V3 a, out V3 b, out V3 c)
    {
        a = Point(x, z);
        b = Point(x + 1, z + 1);
        c = Point(x + 1, z);
    }

    void Left(int x, int z, out V3 a, out V3 b, out V3 c)
    {
        a = Point(x, z);
        b = Point(x, z + 1);
        c = Point(x + 1, z + 1);
    }

    /// <summary>The height above or below a point; the border's height outside. Holes don't count.</summary>
    public float HeightAt(float x, float z)
    {
        float u = Math.Clamp(x / cell, 0, cells), v = Math.Clamp(z / cell, 0, cells);
        // The last cell also takes the far border, where u or v then becomes 1, so the corner at p
        // + cells + 2 stays inside the array.
        int i = Math.Min((int)u, cells - 1), j = Math.Min((int)v, cells - 1), p = j * (cells + 1) + i;
        u -= i;
        v -= j;
        float near = heights[p], far = heights[p + cells + 2];
        // Picks the triangle as Right and Left split the cell, so the height lies on the same
        // surface that paths meet. With near = 0, right = 1, far = 3, u = 0.5 and v = 0.25 it
        // gives 0.5 + 0.5 = 1.
        if (u >= v)
        {
            float right = heights[p + 1];
            return near + (right - near) * u + (far - right) * v;
        }
        float left = heights[p + cells + 1];
        return near + (left - near) * v + (far - left) * u;
    }

    /// <summary>Certain where no height of the cell differs from another by more than half a cell's side: then no slope is steep.</summary>
    public bool IsGentleAround(float x, float z)
    {
        int i = Index(x), j = Index(z), at = (j / 2 * rows[0] + i / 2) * 8 + (j & 1) * 2 + (i & 1);
        // Both slopes of a triangle then stay below 0.5, so together they are below 0.71, about 35
        // degrees.
        return steps[0][at + 4] - steps[0][at] < cell * 0.5f;
    }

    /// <summary>How much the steepest triangle within a few centimetres faces up: 1 is level.</summary>
    public float SteepnessAt(float x, float z)
    {
        const float Near = 0.02f;
        float least = 1;
        for (int i = 0; i < 4; i++)
        {
            // Tries four points diagonally around the place, so that an edge or corner between
            // triangles close by shows the slopes on its sides.
            float u = x + ((i & 1) == 0 ? -Near : Near), v = z + (i < 2 ? -Near : Near), here = HeightAt(u, v);
            float alongX = (HeightAt(u + Near / 2, v) - here) / (Near / 2), alongZ = (HeightAt(u, v + Near / 2) - here) / (Near / 2);
            // This is the y of the unit normal for the two slopes: slopes of 1 and 0 give 0.71,
            // which is 45 degrees.
            least = MathF.Min(least, 1 / MathF.Sqrt(1 + alongX * alongX + alongZ * alongZ));
        }
        return least;
    }

    public bool IsHole(float x, float z)
    {
        // Floor rather than a plain cast, which would turn -0.3 into cell 0. Everything off the
        // map counts as a hole.
        int i = (int)MathF.Floor(x / cell), j = (int)MathF.Floor(z / cell);
        return i < 0 || j < 0 || i >= cells || j >= cells || terrain.Hole(i, j);
    }

    /// <summary>The lowest and highest grid point of the cells that a box meets on the map.</summary>
    public V2 RangeIn(in Extent box)
    {
        // One more than the last cell, since a cell's far corners belong to it: a box within one
        // cell reads four points. Holes are not left out, and a box off the map reads the cells at
        // the border.
        int x1 = Math.Min(cells, Index(box.Max.X) + 1), z1 = Math.Min(cells, Index(box.Max.Z) + 1);
        V2 range = new(Nothing, -Nothing);
        for (int z = Index(box.Min.Z); z <= z1; z++)
        {
            for (int x = Index(box.Min.X); x <= x1; x++)
            {
                float y = heights[z * (cells + 1) + x];
                range = new V2(MathF.Min(range.X, y), MathF.Max(range.Y, y));
            }
        }
        return range;
    }

    /// <summary>The point of the ground straight above or below.</summary>
    public V3 Below(V3 p) =>
        new(Math.Clamp(p.X, 0, cells * cell), HeightAt(p.X, p.Z), Math.Clamp(p.Z, 0, cells * cell));

    /// <summary>
    /// The stack is not zeroed, so entries and lanes must be written before they are read, as they
    /// are here.
    /// </summary>
    [SkipLocalsInit]
    public void FollowCells<T>(V3 o, V3 d, float radius, float max, ref T path) where T : struct, ITrianglePath
    {
        float r = radius + Slack;
        Vector128<float> ix = Vector128.Create(BoxTree.Inverse(d.X)), iy = Vector128.Create(BoxTree.Inverse(d.Y)), iz = Vector128.Create(BoxTree.Inverse(d.Z));
        Vector128<float> grow = Vector128.Create(r), oy = Vector128.Create(o.Y), zero = Vector128<float>.Zero;
        // Each step down swaps one entry for at most four, so the stack grows by three a step. The
        // 14 bits each for x and z allow 16384 cells a side, which makes 14 steps and 43 entries
        // at most.
        Waiting* stack = stackalloc Waiting[96];
        float* at = stackalloc float[4];
        int top = 0;
        // Starts at the only group of the highest step, with x = z = 0.
        uint code = (uint)steps.Length << 28;
        while (true)
        {
            int step = (int)(code >> 28), x = (int)(code & 0x3FFF), z = (int)(code >> 14 & 0x3FFF);
            if (step == 0)
            {
                int number = (z * cells + x) * 2;
                Right(x, z, out V3 a, out V3 b, out V3 c);
                // Meet may shorten max, which then cuts off the entries still waiting.
                path.Meet(number, a, b, c, ref max);
                Left(x, z, out a, out b, out c);
                path.Meet(number + 1, a, b, c, ref max);
            }
            else
            {
                float size = cell * (1 << (step - 1));
                ref float group = ref steps[step - 1][(z * rows[step - 1] + x) * 8];
                // The lanes are the four children in the order of the stored ranges, relative to
                // the path's start.
                Vector128<float> lowX = Vector128.Create(0, size, 0, size) + Vector128.Create(x * 2 * size - o.X);
                Vector128<float> lowZ = Vector128.Create(0, 0, size, size) + Vector128.Create(z * 2 * size - o.Z);
                Vector128<float> low = Vector128.LoadUnsafe(ref group) - oy, high = Vector128.LoadUnsafe(ref group, 4) - oy;
                // Boxes grow by the radius, so the path can be tested as a thin line against them.
                Vector128<float> x1 = (lowX - grow) * ix, x2 = (lowX + Vector128.Create(size + r)) * ix;
                Vector128<float> z1 = (lowZ - grow) * iz, z2 = (lowZ + Vector128.Create(size + r)) * iz;
                Vector128<float> y1 = (low - grow) * iy, y2 = (high + grow) * iy;
                Vector128<float> near = Vector128.MaxNative(
                    Vector128.MaxNative(Vector128.MinNative(x1, x2), Vector128.MinNative(z1, z2)), Vector128.MaxNative(Vector128.MinNative(y1, y2), zero));
                Vector128<float> far = Vector128.MinNative(
                    Vector128.MinNative(Vector128.MaxNative(x1, x2), Vector128.MaxNative(z1, z2)), Vector128.MinNative(Vector128.MaxNative(y1, y2), Vector128.Create(max)));
                // An empty group's lowest point lies above its highest.
                uint met = (Vector128.LessThanOrEqual(near, far) & Vector128.LessThanOrEqual(low, high)).ExtractMostSignificantBits();
                near.Store(at);
                int bottom = top;
                uint below = (uint)(step - 1) << 28;
                for (; met != 0; met &= met - 1)
                {
                    int lane = System.Numerics.BitOperations.TrailingZeroCount(met);
                    int k = top++;
                    // Sorts only this group's children, the nearest on top, so that near hits
                    // shorten max before farther boxes are opened.
                    for (; k > bottom && stack[k - 1].At < at[lane]; k--)
                        stack[k] = stack[k - 1];
                    stack[k].At = at[lane];
                    stack[k].Code = below | (uint)(z * 2 + (lane >> 1)) << 14 | (uint)(x * 2 + (lane & 1));
                }
            }

            do
            {
                if (top == 0)
                    return;
                top--;
            }
            while (stack[top].At > max);
            // Entries that began within the old max but lie beyond the present one were dropped
            // just above, without reading their ranges.
            code = stack[top].Code;
        }
    }

    public bool VisitCells<T>(in Extent box, ref T visitor) where T : struct, ITriangleVisitor
    {
        int x0 = Index(box.Min.X), x1 = Index(box.Max.X), z0 = Index(box.Min.Z), z1 = Index(box.Max.Z);
        // Index clamps to the border cells, so without this check a box beside the map would meet
        // the triangles there.
        if (box.Max.X < 0 || box.Max.Z < 0 || box.Min.X > cells * cell || box.Min.Z > cells * cell)
            return false;
        float[] ranges = steps[0];
        for (int z = z0; z <= z1; z++)
        {
            for (int x = x0; x <= x1; x++)
            {
                int at = (z / 2 * rows[0] + x / 2) * 8 + (z & 1) * 2 + (x & 1);
                // Passes over holes too, as their low of 1e30 lies above any ordinary box.
                if (ranges[at] > box.Max.Y || ranges[at + 4] < box.Min.Y)
                    continue;
                int number = (z * cells + x) * 2;
                Right(x, z, out V3 a, out V3 b, out V3 c);
                // The visitor ends the whole visit by returning true.
                if (visitor.Meet(number, a, b, c))
                    return true;
                Left(x, z, out a, out b, out c);
                if (visitor.Meet(number + 1, a, b, c))
                    return true;
            }
        }
        return false;
    }

    /// <summary>
    /// Clamps before the cast, so places outside give the nearest border cell and the result can
    /// index the ranges.
    /// </summary>
    int Index(float x) => (int)Math.Clamp(x / cell, 0, cells - 1);
}
