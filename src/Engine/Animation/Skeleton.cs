namespace LastCamp.Engine;

/// <summary>How a person's body stands for the rules.</summary>
public enum Stance
{
    Stand,
    Crouch,

    /// <summary>Lying, skimming the ground, downed or dead.</summary>
    Lie,
}

/// <summary>
/// The bones that rules use: one authored pose for each stance, alike on every peer, with or without a view.
/// Sits on the character's own node; hit shapes hang on its bones.
/// </summary>
public sealed class Skeleton : Component
{
    const string Usual = "Skeleton/Human";

    readonly Node?[] bones = new Node?[(int)HumanBone.RightToes + 1];
    Stance stance;

    /// <summary>Without any, those of the human body.</summary>
    public SkeletonPoses? Poses;

    public Stance Stance
    {
        get => stance;
        set
        {
            if (stance == value || !Alive())
                return;
            stance = value;
            Pose();
        }
    }

    protected override void OnCreate()
    {
        if (!Poses)
            Poses = Resources.Load<SkeletonPoses>(Usual);
        if (!Poses)
            Log.Write(Level.Error, $"The poses '{Usual}' are missing", this);
        var holder = new Node("Stance", Node);
        for (HumanBone b = 0; (int)b < bones.Length; b++)
            bones[(int)b] = new Node(b.ToString(), holder);
        Pose();
    }

    /// <summary>The bone in its stance pose.</summary>
    public Node Logic(HumanBone bone) => bones[(int)bone] is { } node ? node : Node;

    void Pose()
    {
        if (!Poses)
            return;
        foreach (BonePose p in Poses.Of(stance))
            bones[(int)p.Bone]?.SetLocal(p.Place, p.Turn);
    }
}
