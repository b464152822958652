namespace LastCamp.Game.Render;

/// <summary>Pictures of the ground, and the two shaders of guns.</summary>
public static class ShaderConst
{
    public const string WeaponNoLOD_ShaderPath = "Project/NoLOD/Lit", WeaponLOD_ShaderPath = "Project/Lit";

    public static readonly int Splatmap_0 = Shader.Id("_Control");
    public static readonly int Splatmap_0_Layer0 = Shader.Id("_Splat0");
    public static readonly int Splatmap_0_Layer1 = Shader.Id("_Splat1");
    public static readonly int Splatmap_0_Layer2 = Shader.Id("_Splat2");
    public static readonly int Splatmap_0_Layer3 = Shader.Id("_Splat3");
}
