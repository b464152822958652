namespace LastCamp.Engine;

/// <summary>How a person's body stands for the rules.</summary>
public enum Stance
{
    Stand,
    Crouch,
    Lie,
}

/// <summary>
/// The bones that rules use: one authored pose a stance, alike on every peer, with or without a view.
/// Sits on the character's own node.
/// </summary>
public sealed class Skeleton : Component
{
    public Stance Stance { get; set; }

    public Node Logic(HumanBone bone) => Node;
}
