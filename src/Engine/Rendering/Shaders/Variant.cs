namespace LastCamp.Engine;

/// <summary>Ways in which one shader is compiled.</summary>
[Flags]
enum Variant
{
    None = 0,
    Skinned = 1,
    DepthOnly = 2,
}
