namespace LastCamp.Game.Render;

/// <summary>A list of meshes that belong together.</summary>
public sealed class MeshAssets : Record
{
    public List<Mesh> meshes = [];
}
