namespace LastCamp.Game.Render;

/// <summary>Words that switch looks of a material on.</summary>
public static class ShaderKeywords
{
    public const string RIM_ON = "_RIM_ON", DISSOLVE_ON = "_DISSOLVE_ON";
}
