namespace LastCamp.Game.Render;

/// <summary>Small helpers for renderers and their own values.</summary>
public static class RendererExtension
{
    /// <summary>Gives the renderer exactly these materials.</summary>
    public static void SetSharedMaterials(this Renderer renderer, List<Material?> materials)
    {
        // The renderer keeps its array while the materials stay the same in number.
        if (renderer.Shared.Length != materials.Count)
            renderer.Shared = new Material?[materials.Count];
        materials.CopyTo(renderer.Shared);
    }

    /// <summary>Colours above 1 reach the shader as they are.</summary>
    public static void SetHDRColor(this Overrides block, int nameID, Color value) => block.Set(nameID, value.Vector);
    public static void SetHDRColor(this Overrides block, string name, Color value) => block.SetHDRColor(Shader.Id(name), value);
}
