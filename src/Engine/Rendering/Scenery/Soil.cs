namespace LastCamp.Engine;

/// <summary>Where on a map grass can grow.</summary>
sealed class Soil(Terrain terrain, V3 corner, Rgba[] grassiness, int side)
{
    /// <summary>The layers of buildings, stones and small things.</summary>
    const int Covers = 1 << 13 | 1 << 24 | 1 << 26;

    /// <summary>A roof higher than this lets grass grow below it.</summary>
    const float HighestRoof = 12;

    /// <summary>Nearer to a wall, the blades of a tuft come out on its other side.</summary>
    const float FromWalls = 0.5f;

    /// <summary>What is lower doesn't keep grass away.</summary>
    const float AStep = 0.1f;

    readonly Hit[] hits = new Hit[1];
    readonly Collider[] things = new Collider[1];

    internal float HeightAt(float x, float z) => terrain.HeightAt(x - corner.X, z - corner.Z) + corner.Y;

    /// <summary>How much grass the ground's own colouring allows, 0 to 1.</summary>
    internal float Grassy(float x, float z)
    {
        V2 at = new V2(x - corner.X, z - corner.Z) * (side / (terrain.Cells * terrain.Cell));
        return at.X < 0 || at.Y < 0 || at.X >= side || at.Y >= side ? 0 : grassiness[(int)at.Y * side + (int)at.X].A / 255f;
    }

    /// <summary>In a part of the square metre that begins here something keeps grass away.</summary>
    internal bool IsBuilt(float x, float z) => Stands(x + 0.5f, z + 0.5f, 0.5f + FromWalls, HighestRoof);

    /// <summary>No grass grows below a roof, a stone or a floor, nor right at a wall.</summary>
    internal bool IsCovered(float x, float z) =>
        Physics.RayAll(new V3(x, HeightAt(x, z) + HighestRoof, z), -V3.UnitY, hits, HighestRoof - AStep, Covers) > 0 || Stands(x, z, FromWalls, 1);

    bool Stands(float x, float z, float around, float high)
    {
        V3 half = new(around, (high - AStep) / 2, around);
        return Physics.BoxAll(new V3(x, HeightAt(x, z) + AStep + half.Y, z), half, Q.Identity, things, Covers) > 0;
    }
}
