/*
 * Answers what a place on a node is made of by turning it into an index into the author's list. On
 * a terrain the index is the strongest painted layer at the position; on a mesh it is the part
 * that holds the triangle. Decals, penetration and density go through OfMesh, which gives null for
 * a terrain, so there they fall back to false, false and 1.
 */
namespace LastCamp.Game.Platform;

/// <summary>Gives each material of its node's mesh, or each layer of its terrain, a <see cref="SurfaceData"/>.</summary>
public sealed class SurfaceIdentifier : Component
{
    [Setting] SurfaceData?[] m_SurfaceList = [null];

    public TerrainRenderer? ActiveTerrain => Node.Get<TerrainRenderer>();
    public bool IsTerrain => ActiveTerrain;
    public Material?[]? Materials => Node.Get<Renderer>()?.Shared;
    public Texture?[]? Textures => ActiveTerrain is { } ground ? SurfaceHelper.LayersOf(ground) : null;
    public int SurfacesCount => m_SurfaceList.Length;

    public SurfaceType GetSurfaceType(V3 position, int triangleIndex)
    {
        // An empty list is only logged: At then finds nothing and the answer is None.
        if (m_SurfaceList.Length == 0)
            DebugLog.LogError("The surfaces aren't loaded yet");
        return (ActiveTerrain is { } ground ? At(SurfaceHelper.GetMainTexture(position, ground)) : OfMesh(triangleIndex))?.SurfaceType ?? SurfaceType.None;
    }

    public bool AllowDecals(int triangleIndex) => OfMesh(triangleIndex)?.AllowDecals ?? false;
    public bool CanPenetrate(int triangleIndex) => OfMesh(triangleIndex)?.Penetration ?? false;
    public float Density(int triangleIndex) => OfMesh(triangleIndex)?.Density ?? 1;

    public void Reset() => m_SurfaceList = GetSurfaceList();

    /// <summary>
    /// A terrain gets one entry for each splat layer, another renderer one for each material, and a
    /// node without either still gets one.
    /// </summary>
    public SurfaceData[] GetSurfaceList() =>
        [.. Enumerable.Range(0, Math.Max(1, Textures?.Length ?? Materials?.Length ?? 0)).Select(static _ => new SurfaceData())];

    SurfaceData? OfMesh(int triangleIndex) => IsTerrain ? null : At(SurfaceHelper.GetMaterialIndex(triangleIndex, Node));

    SurfaceData? At(int index) => index < m_SurfaceList.Length ? m_SurfaceList[index] : null;
}
