namespace LastCamp.Engine;

/// <summary>Names by which shaders know the engine's own pictures and values.</summary>
static class Ids
{
    internal static readonly int Bones = Shader.Id("_Bones"), ShadowMap = Shader.Id("_ShadowMap"), Noise = Shader.Id("_Noise"), SkyMap = Shader.Id("_SkyMap");

    internal static readonly int HeightMap = Shader.Id("_HeightMap"), NormalMap = Shader.Id("_NormalMap"), SunMap = Shader.Id("_SunMap"),
        Control = Shader.Id("_Control"), GroundMap = Shader.Id("_GroundMap"), Meadow = Shader.Id("_Meadow");

    internal static readonly int Source = Shader.Id("_Source"), Second = Shader.Id("_Second"), Place = Shader.Id("_Place"), Metres = Shader.Id("_Metres"),
        Occlusion = Shader.Id("_Occlusion"), Bloom = Shader.Id("_Bloom"), Shafts = Shader.Id("_Shafts");

    internal static readonly int Cull = Shader.Id("_Cull"), DepthTest = Shader.Id("_ZTest"), DepthWrite = Shader.Id("_ZWrite"),
        SourceBlend = Shader.Id("_SrcBlend"), TargetBlend = Shader.Id("_DstBlend"), OpaqueBlend = Shader.Id("_OpaqueBlend"),
        StencilTest = Shader.Id("_StencilComp"), StencilValue = Shader.Id("_StencilRef");
}
