namespace LastCamp.Game.Animation;

/// <summary>A joint of a swinging chain, or the point beyond its last bone, which has no bone.</summary>
sealed class SpringBoneParticle(SpringBoneParticle? parent, Node? bone, V3 arm)
{
    internal readonly SpringBoneParticle? Parent = parent;
    internal readonly Node? Bone = bone;

    /// <summary>From the parent to here, in the space of the parent's bone at rest.</summary>
    internal readonly V3 Arm = arm;

    internal readonly Q RestTurn = bone?.LocalRotation ?? Q.Identity;

    /// <summary>A bone that forks turns towards none of its children.</summary>
    internal readonly bool Forks = bone?.Children.Count > 1;

    internal float Damping, Elasticity, Stiffness, Friction, Radius, FromRoot;
    internal V3 At, Before;
    internal bool Touches;

    /// <summary>Where the animated body would hold the bone.</summary>
    internal V3 RestAt;
    internal Q Turn;
}
