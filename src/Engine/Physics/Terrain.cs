namespace LastCamp.Engine;

/// <summary>The heights of a map's ground, on a square grid, with holes above rooms and tunnels.</summary>
public sealed class Terrain : Asset
{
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
