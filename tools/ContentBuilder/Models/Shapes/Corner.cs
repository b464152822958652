namespace LastCamp.ContentBuilder;

/// <summary>One corner of one triangle of a sketch.</summary>
struct Corner
{
    internal V3 Place, Normal;
    internal Rgba Color;
    internal Finish Finish;
    internal BoneUse Bones;
    internal int Part;

    /// <summary>The normal was chosen, as for leaves, and smoothing leaves it alone.</summary>
    internal bool IsKept;
}
