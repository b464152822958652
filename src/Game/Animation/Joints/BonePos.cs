namespace LastCamp.Game.Animation;

/// <summary>Stands on every skeleton and knows its bones and the places where weapons hang.</summary>
[AutoRegistLua]
public sealed class BonePos : Component
{
    /// <summary>How far a held gun reaches, as the skeletons are made.</summary>
    const float ReachOfArm = 1.1f;

    public Node? rootBone;
    public Node? hips, spine, upperChest, chest, head, leftHand, rightHand, rightUpperArm, leftUpperArm;

    public Node? W_Hand_R;
    public Node? W_Hand_L;
    public Node? W_Back_Melee_1;
    public Node? W_Back_Melee_2;
    public Node? W_Waist_Melee_1;
    public Node? W_Waist_Melee_2;
    public Node? W_Back_Gun_1;
    public Node? W_Back_Gun_2;

    // Where a held gun reaches from (right, up, ahead), and how far.
    public float distToHand = ReachOfArm;
    public V3 castRelativeOrigin_Stand = new(0.26f, 1.8f, 0);
    public V3 castRelativeOrigin_Crouch = new(0.26f, 1.08f, 0);

    /// <summary>On a body that stands in a test map: the character to make of it; 0 for the plain one.</summary>
    public int characterId = Character.Usual;

    public CharData? charData;

    public Node? GetBoneTransform(HumanBone bone) => bone switch
    {
        HumanBone.Hips => hips,
        HumanBone.Spine => spine,
        HumanBone.Chest => chest,
        HumanBone.UpperChest => upperChest,
        HumanBone.Head => head,
        HumanBone.LeftUpperArm => leftUpperArm,
        HumanBone.RightUpperArm => rightUpperArm,
        HumanBone.LeftHand => leftHand,
        HumanBone.RightHand => rightHand,
        _ => Node.Get<Animator>()?.Bone(bone),
    };

    /// <summary>The tool that shows designers where this body hits.</summary>
    public HitBoxSystem initHitBoxSys() => Tool<HitBoxSystem>();

    /// <summary>The tool that shows them where it can be hit.</summary>
    public BeatenBoxSystem initBeatenBoxSys() => Tool<BeatenBoxSystem>();

    T Tool<T>() where T : BoxHolder, new()
    {
        T tool = Node.Get<T>() ?? Node.Add<T>();
        tool.charData = charData ??= ObjManager.Instance.GetCharacterByBody(Node)?.charData;
        return tool;
    }

    /// <summary>Finds everything by name, for skeletons that came without.</summary>
    public void initAni()
    {
        Animator? rig = Node.Get<Animator>();
        rootBone = Node.Child("Bip001");
        (hips, spine, chest, upperChest, head) = (rig?.Bone(HumanBone.Hips), rig?.Bone(HumanBone.Spine), rig?.Bone(HumanBone.Chest), rig?.Bone(HumanBone.UpperChest), rig?.Bone(HumanBone.Head));
        (leftHand, rightHand, leftUpperArm, rightUpperArm) = (rig?.Bone(HumanBone.LeftHand), rig?.Bone(HumanBone.RightHand), rig?.Bone(HumanBone.LeftUpperArm), rig?.Bone(HumanBone.RightUpperArm));
        (W_Hand_R, W_Hand_L) = (Node.Descendant(nameof(W_Hand_R)), Node.Descendant(nameof(W_Hand_L)));
        (W_Back_Melee_1, W_Back_Melee_2) = (Node.Descendant(nameof(W_Back_Melee_1)), Node.Descendant(nameof(W_Back_Melee_2)));
        (W_Waist_Melee_1, W_Waist_Melee_2) = (Node.Descendant(nameof(W_Waist_Melee_1)), Node.Descendant(nameof(W_Waist_Melee_2)));
        (W_Back_Gun_1, W_Back_Gun_2) = (Node.Descendant(nameof(W_Back_Gun_1)), Node.Descendant(nameof(W_Back_Gun_2)));
        distToHand = ReachOfArm;
    }

    protected override void OnDispose()
    {
        charData = null;
        hips = spine = chest = upperChest = head = leftHand = rightHand = leftUpperArm = rightUpperArm = null;
    }
}
