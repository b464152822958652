namespace LastCamp.Game.Render;

/// <summary>Properties of our shaders.</summary>
public static class ShaderPropertyName
{
    public static readonly int _EdgeColor = Shader.Id("_EdgeColor");
    public static readonly int _EdgeWidth = Shader.Id("_EdgeWidth");
    public static readonly int _EdgePower = Shader.Id("_EdgePower");
    public static readonly int _DissolveColor = Shader.Id("_DissolveColor");
    public static readonly int _DissolveEdge = Shader.Id("_DissolveEdge");
    public static readonly int _DissolveAmount = Shader.Id("_DissolveAmount");
}
