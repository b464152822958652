namespace LastCamp.Engine;

/// <summary>The heights of a map's ground, on a square grid, with holes above rooms and tunnels.</summary>
public sealed class Terrain : Asset
{
    /// <summary>"TER1", read as a number.</summary>
    const int Mark = 0x31524554;

    readonly bool[] holes;

    public Terrain(int cells, float cell, float low, float high, ushort[] heights, bool[]? holes = null)
    {
        Cells = cells;
        Cell = cell;
        Low = low;
        High = high;
        Heights = heights;
        this.holes = holes ?? [];
    }

    /// <summary>Reads what <see cref="Write"/> gave. Damaged data gives null and an error in the log.</summary>
    public static Terrain? Read(ReadOnlySpan<byte> bytes)
    {
        BlockReader blocks = new(bytes);
        int[] head = blocks.Next<int>(2);
        float[] sizes = blocks.Next<float>(3);
        long cells = head[1];
        ushort[] heights = blocks.Next<ushort>();
        bool[] holes = blocks.Next<bool>();
        bool sound = head[0] == Mark && blocks.IsComplete && cells is > 0 and <= 1 << 14 && heights.Length == (cells + 1) * (cells + 1)
            && (holes.Length == 0 || holes.Length == cells * cells) && sizes[0] is > 0 and < 1000 && MathF.Abs(sizes[1]) < 1e5f && MathF.Abs(sizes[2]) < 1e5f;
        if (sound)
            return new Terrain((int)cells, sizes[0], sizes[1], sizes[2], heights, holes);
        Log.Write(Level.Error, "This is no terrain, or it is damaged");
        return null;
    }

    public byte[] Write() => new BlockWriter().Add(Mark, Cells).Add(Cell, Low, High).Add<ushort>(Heights).Add<bool>(holes).ToArray();

    /// <summary>How many cells each side has; there is one height more than cells.</summary>
    public int Cells { get; }

    /// <summary>The length of a cell's side.</summary>
    public float Cell { get; }

    /// <summary>The height that 0 stands for.</summary>
    public float Low { get; }

    /// <summary>The height that 65535 stands for.</summary>
    public float High { get; }

    /// <summary>Row by row along x, the rows along z.</summary>
    public ushort[] Heights { get; }

    public bool Hole(int x, int z) => holes.Length > 0 && holes[z * Cells + x];

    /// <summary>The height of a grid point.</summary>
    public float At(int x, int z) => Low + Heights[z * (Cells + 1) + x] * ((High - Low) / 65535);

    /// <summary>The height above or below a point, holes or not; beyond the border that of the border.</summary>
    public float HeightAt(float x, float z) => Field.HeightAt(x, z);

    internal HeightField Field => field ??= new HeightField(this);
}
