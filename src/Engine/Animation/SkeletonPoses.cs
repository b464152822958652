namespace LastCamp.Engine;

/// <summary>Where a bone stands, relative to the character's own node.</summary>
public struct BonePose
{
    public HumanBone Bone;
    public V3 Place;

    /// <summary>The x axis points along the bone.</summary>
    public Q Turn;
}

/// <summary>The authored poses of the human body for the rules, one for each stance.</summary>
public sealed class SkeletonPoses : Record
{
    public BonePose[] Stand = [], Crouch = [], Lie = [];

    internal BonePose[] Of(Stance stance) => stance switch
    {
        Stance.Crouch => Crouch,
        Stance.Lie => Lie,
        _ => Stand,
    };
}
