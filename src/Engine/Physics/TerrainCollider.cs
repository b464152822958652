namespace LastCamp.Engine;

/// <summary>The ground of a map. Its low-x, low-z corner lies on the node; rotation and scale don't count.</summary>
public sealed class TerrainCollider : Collider
{
    public Terrain? Terrain { get; set; }
}
