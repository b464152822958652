namespace LastCamp.Engine;

/// <summary>Where on a map grass can grow.</summary>
sealed class Soil(Terrain terrain, V3 corner, Rgba[] grassiness, int side)
{
    /// <summary>The layers of buildings, stones and small things.</summary>
    const int Covers = 1 << 13 | 1 << 24 | 1 << 26;

    /// <summary>A roof higher than this lets grass grow below it.</summary>
    const float HighestRoof = 12;

    readonly Hit[] hits = new Hit[1];
    readonly Collider[] things = new Collider[1];

    internal float HeightAt(float x, float z) => terrain.HeightAt(x - corner.X, z - corner.Z) + corner.Y;

    /// <summary>How much grass the ground's own colouring allows, 0 to 1.</summary>
    internal float Grassy(float x, float z)
    {
        V2 at = new V2(x - corner.X, z - corner.Z) * (side / (terrain.Cells * terrain.Cell));
        return at.X < 0 || at.Y < 0 || at.X >= side || at.Y >= side ? 0 : grassiness[(int)at.Y * side + (int)at.X].A / 255f;
    }

    /// <summary>Something covers a part of the square metre that begins here.</summary>
    internal bool IsBuilt(float x, float z)
    {
        V3 half = new(0.5f, HighestRoof / 2, 0.5f);
        return Physics.BoxAll(new V3(x + 0.5f, HeightAt(x + 0.5f, z + 0.5f) + half.Y, z + 0.5f), half, Q.Identity, things, Covers) > 0;
    }

    /// <summary>No grass grows below a roof, a stone or a floor.</summary>
    internal bool IsCovered(float x, float z) => Physics.RayAll(new V3(x, HeightAt(x, z) + HighestRoof, z), -V3.UnitY, hits, HighestRoof - 0.1f, Covers) > 0;
}
