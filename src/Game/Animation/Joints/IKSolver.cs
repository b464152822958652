namespace LastCamp.Game.Animation;

/// <summary>The limbs that a solver can be made for.</summary>
public enum IKGoal
{
    LeftFoot,
    RightFoot,
    LeftHand,
    RightHand,
}

/// <summary>Bends an arm or a leg after the animator has posed it, so that its end reaches a place.</summary>
public class IKSolver
{
    // A limb never becomes quite straight, nor folds up.
    const float Longest = 0.999f, Shortest = 1.001f;

    readonly Node? rootTransform;
    readonly string middleTag = "", endTag = "";
    Node? endBoneRef, middleBoneRef, endBoneOffset, middleBoneOffset;
    V3? hintPosition;

    public IKSolver(Node? root, Node? rootBone, Node? middleBone, Node? endBone) =>
        (rootTransform, this.rootBone, this.middleBone, this.endBone) = (root, rootBone, middleBone, endBone);

    public IKSolver(Animator? animator, IKGoal goal)
    {
        if (!animator)
            return;
        rootTransform = animator!.Node;
        string side = goal is IKGoal.LeftFoot or IKGoal.LeftHand ? "Left" : "Right";
        bool leg = goal is IKGoal.LeftFoot or IKGoal.RightFoot;
        Node? Bone(string part) => animator.Bone(Enum.Parse<HumanBone>(side + part));
        (rootBone, middleBone, endBone) = leg ? (Bone("UpperLeg"), Bone("LowerLeg"), Bone("Foot")) : (Bone("UpperArm"), Bone("LowerArm"), Bone("Hand"));
        (middleTag, endTag) = (side + "Hint", side + (leg ? "Foot" : "Hand"));
        CreateBones();
    }

    public Node? rootBone { get; }
    public Node? middleBone { get; }
    public Node? endBone { get; }

    public bool isValidBones => HasLimb && endBoneRef && middleBoneRef && endBoneOffset && middleBoneOffset;

    bool HasLimb => rootBone && middleBone && endBone;

    public virtual float ikWeight { get; private set; }
    public virtual void SetIKWeight(float weight) => ikWeight = weight;

    /// <summary>The limb bends towards this point the next time it is solved.</summary>
    public virtual void SetIKHintPosition(V3 hint) => hintPosition = hint;

    public virtual void SetIKPosition(V3 target)
    {
        if (ikWeight <= 0 || !HasLimb)
            return;
        V3 root = rootBone!.Position, middle = middleBone!.Position, end = endBone!.Position;
        V3 bend = hintPosition is { } hint ? hint - root : SimMath.Cross(end - root, SimMath.Cross(end - root, end - middle));
        hintPosition = null;
        V3 h = GetHintPosition(root, ref target, SimMath.Distance(root, middle), SimMath.Distance(middle, end), bend);
        Q upper = SimMath.FromTo(middle - root, h - root) * rootBone.Rotation;
        if (!IsSound(upper))
            return;
        rootBone.Rotation = SimMath.Slerp(rootBone.Rotation, upper, ikWeight);
        Q lower = SimMath.FromTo(endBone.Position - middleBone.Position, target - h) * middleBone.Rotation;
        if (IsSound(lower))
            middleBone.Rotation = SimMath.Slerp(middleBone.Rotation, lower, ikWeight);
    }

    public virtual void SetIKRotation(Q rotation)
    {
        if (HasLimb && ikWeight > 0)
            endBone!.Rotation = SimMath.Slerp(endBone.Rotation, rotation, ikWeight);
    }

    /// <summary>Where the joint in the middle goes. A target out of reach is drawn in.</summary>
    public virtual V3 GetHintPosition(V3 root, ref V3 end, float rootBoneLength, float middleBoneLength, V3 middleBoneDirection)
    {
        V3 way = end - root;
        float length = SimMath.Length(way), most = (rootBoneLength + middleBoneLength) * Longest, least = MathF.Abs(rootBoneLength - middleBoneLength) * Shortest;
        if (length > most || length < least)
        {
            length = length > most ? most : least;
            end = root + SimMath.Normalize(way) * length;
            way = end - root;
        }
        float x = length > 0 ? (rootBoneLength * rootBoneLength + length * length - middleBoneLength * middleBoneLength) * 0.5f / length : 0;
        float y = MathF.Sqrt(MathF.Max(0, rootBoneLength * rootBoneLength - x * x));
        return root + SimMath.Normalize(way) * x + SimMath.Normalize(SimMath.Cross(way, SimMath.Cross(middleBoneDirection, way))) * y;
    }

    /// <summary>Replays the animated pose with what the offset nodes change in it.</summary>
    public virtual void AnimationToIK()
    {
        if (!isValidBones)
        {
            CreateBones();
            return;
        }
        (endBoneRef!.Position, endBoneRef.Rotation) = (endBone!.Position, endBone.Rotation);
        (middleBoneRef!.Position, middleBoneRef.Rotation) = (middleBone!.Position, middleBone.Rotation);
        SetIKHintPosition(middleBoneOffset!.Position);
        SetIKPosition(endBoneOffset!.Position);
        SetIKRotation(endBoneOffset.Rotation);
    }

    void CreateBones()
    {
        if (!rootTransform || !HasLimb)
            return;
        endBoneRef = Made(endBoneRef, endTag + "Ref", rootTransform!);
        middleBoneRef = Made(middleBoneRef, middleTag + "Ref", rootTransform!);
        endBoneOffset = Made(endBoneOffset, endTag + "Offset", endBoneRef);
        middleBoneOffset = Made(middleBoneOffset, middleTag + "Offset", middleBoneRef);

        static Node Made(Node? known, string name, Node parent) => known ? known! : new Node(name, parent);
    }

    internal static bool IsSound(Q q) => !float.IsNaN(q.X) && !float.IsNaN(q.Y) && !float.IsNaN(q.Z);
}
