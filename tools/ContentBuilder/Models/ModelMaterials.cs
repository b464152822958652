namespace LastCamp.ContentBuilder;

/// <summary>The two materials of everything that is drawn from sketches; colours stand in the meshes.</summary>
static class ModelMaterials
{
    internal static IEnumerable<string> Of(Mesh mesh) => new[] { "Materials/Lit", "Materials/Sheet" }.Take(Math.Max(1, mesh.Parts));
}
