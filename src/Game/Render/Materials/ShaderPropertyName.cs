namespace LastCamp.Game.Render;

/// <summary>Properties of our shaders.</summary>
public static class ShaderPropertyName
{
    public static readonly int CullID = Shader.Id("_Cull");
    public static readonly int ZTestID = Shader.Id("_ZTest");
    public static readonly int ZWriteID = Shader.Id("_ZWrite");
    public static readonly int StencilRefD = Shader.Id("_StencilRef");
    public static readonly int StencilCompD = Shader.Id("_StencilComp");
    public static readonly int ShadowHeightID = Shader.Id("_ShadowHeight");
    public static readonly int ShadowColorID = Shader.Id("_ShadowColor");
    public static readonly int ShadowDirID = Shader.Id("_ShadowDir");
    public static readonly int OutlineWidthID = Shader.Id("_OutlineWidth");
    public static readonly int OutlineColorID = Shader.Id("_OutlineColor");
    public static readonly int EdgeColorID = Shader.Id("_EdgeColor");
    public static readonly int EdgeWidthID = Shader.Id("_EdgeWidth");
    public static readonly int EdgePowerID = Shader.Id("_EdgePower");
    public static readonly int DissolveAmountID = Shader.Id("_DissolveAmount");
    public static readonly int DissolveEdgeID = Shader.Id("_DissolveEdge");
    public static readonly int DissolveColorID = Shader.Id("_DissolveColor");
    public static readonly int SurfaceTypeID = Shader.Id("_Surface");
    public static readonly int SrcBlendID = Shader.Id("_SrcBlend");
    public static readonly int DstBlendID = Shader.Id("_DstBlend");
    public static readonly int BaseColorID = Shader.Id("_BaseColor");
    public static readonly int ColorID = Shader.Id("_Color");
    public static readonly int HightlightColorID = Shader.Id("_HightlightColor");
    public static readonly int FresnelPowerID = Shader.Id("_FresnelPower");
}
