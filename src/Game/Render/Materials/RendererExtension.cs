namespace LastCamp.Game.Render;

/// <summary>Small helpers for the values that renderers have of their own.</summary>
public static class RendererExtension
{
    /// <summary>Colours above 1 reach the shader as they are.</summary>
    public static void SetHDRColor(this Overrides block, int nameID, Color value) => block.Set(nameID, value.Vector);
    public static void SetHDRColor(this Overrides block, string name, Color value) => block.SetHDRColor(Shader.Id(name), value);
}
