namespace LastCamp.Game.Animation;

/// <summary>One level of detail of a part: its materials, and the bones in the order of the mesh.</summary>
public sealed class SkinnedMeshRendererInfo
{
    public string[] materials = [];
    public string[] bones = [];
    public string? rootBone;
}
