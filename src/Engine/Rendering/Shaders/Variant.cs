namespace LastCamp.Engine;

/// <summary>Ways in which one shader is compiled.</summary>
[Flags]
enum Variant
{
    None = 0,
    Skinned = 1,
    DepthOnly = 2,

    /// <summary>Leaves out some points, for what is between two levels of detail. All else is drawn faster without that.</summary>
    Mixed = 4,

    /// <summary>The map has a wind of its own, and perhaps shows it in colours.</summary>
    Breeze = 8,
    WindView = 16,
}
