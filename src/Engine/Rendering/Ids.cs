namespace LastCamp.Engine;

/// <summary>Names by which shaders know the engine's own pictures and values.</summary>
static class Ids
{
    internal static readonly int ShadowMap = Shader.Id("_ShadowMap"), SunMap = Shader.Id("_SunMap"), Bones = Shader.Id("_Bones"),
        Noise = Shader.Id("_Noise"), SkyMap = Shader.Id("_SkyMap"), HeightMap = Shader.Id("_HeightMap"), Control = Shader.Id("_Control"),
        Source = Shader.Id("_Source"), Second = Shader.Id("_Second"), Depth = Shader.Id("_Depth"), Bloom = Shader.Id("_Bloom"),
        Place = Shader.Id("_Place"), Near = Shader.Id("_Near");
}
