namespace LastCamp.Game.Platform;

/// <summary>What the ground is made of.</summary>
public static class SurfaceHelper
{
    /// <summary>The strongest layer of a terrain's material at a place.</summary>
    public static string GetTerrainMeshType(V2 uv, Material material) => HitMatType.Stone;
}
