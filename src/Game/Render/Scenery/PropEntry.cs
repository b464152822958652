namespace LastCamp.Game.Render;

/// <summary>One kind of small thing, and where it lies.</summary>
public sealed class PropEntry
{
    /// <summary>Cells are so many metres wide.</summary>
    internal const int CellSize = 10;

    /// <summary>A thing with levels of detail; its first two are drawn near by, its last one farther away.</summary>
    public Template? template;

    /// <summary>For each thing its place, its turn round y in degrees and its size.</summary>
    public float[] places = [];

    internal Instances? Near { get; set; }
    internal Instances? Far { get; set; }
    internal Dictionary<(int X, int Z), M4[]> Cells { get; private set; } = [];

    internal static (int X, int Z) CellOf(V3 p) => ((int)MathF.Floor(p.X / CellSize), (int)MathF.Floor(p.Z / CellSize));

    internal void RebuildCells()
    {
        const int Numbers = 5;
        Cells = places.Chunk(Numbers).Where(static p => p.Length == Numbers).Select(static p => M4.Place(new V3(p[0], p[1], p[2]), SimMath.Euler(0, p[3], 0), new V3(p[4])))
            .GroupBy(static at => CellOf(at.Translation)).ToDictionary(static cell => cell.Key, static cell => cell.ToArray());
    }
}
