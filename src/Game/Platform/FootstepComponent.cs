/*
 * Plays the sounds of a character's steps and keeps the sound switches on its toes in line with
 * the ground. Init must come first; Tick then lets BindDelay pass, binds the toes, and from there
 * on checks hearing distance and ground at intervals. FindGround casts a ray and passes a changed
 * surface to SetSurfaceType, which sets the switches on both toes. ExecuteFootstep relies on them
 * and plays nothing until the toes are bound and a surface is known.
 */
namespace LastCamp.Game.Platform;

/// <summary>The steps of a character: sounds from the toes, by ground and gait. Far characters are silent.</summary>
public sealed class FootstepComponent : Component
{
    public enum FootSide
    {
        Left,
        Right,
    }

    const float CheckInterval = 1, WatchedStep = 0.4f, BindDelay = 0.1f, Hearing = 40, RayUp = 0.4f, RayDown = 0.42f;

    Player? owner;
    Node? leftToes, rightToes;
    Node? lastGround;
    Material? lastMaterial;
    string lastSurface = "";
    float sinceCheck, untilBound;
    bool bound;

    /// <summary>What was last found under the feet.</summary>
    public string SurfaceType { get; private set; } = "";

    /// <summary>Too far from the camera to be heard.</summary>
    public bool NoSoundDic { get; private set; }

    public void Init(Player player)
    {
        owner = player;
        (untilBound, sinceCheck, bound, NoSoundDic) = (BindDelay, 0, false, false);
        SoundManager.LoadBank(SoundConst.Bank_FootStep, BankType.Battle);
    }

    /// <summary>The toe of a side, once the feet are known; it carries the character's sounds.</summary>
    public Node? GetFootObj(FootSide side) => !bound ? null : side == FootSide.Left ? leftToes : rightToes;

    public void SetSurfaceType(string? surface)
    {
        if (!bound || leftToes is null || rightToes is null)
            return;
        string word = SurfaceHelper.GetSurfaceType(surface);
        SurfaceType = lastSurface = word == HitMatType.Glass ? HitMatType.Wood : word;
        // Without an owner the id 0 is looked up; a missing row or a null SwitchType gives "C1".
        string body = ExcelData.Character.Find(owner?.charData.charId ?? 0)?.SwitchType ?? "C1";
        foreach (Node toe in (ReadOnlySpan<Node>)[leftToes, rightToes])
        {
            Audio.Switch(SoundConst.Switch_SurfaceType, SurfaceType, toe);
            Audio.Switch(SoundConst.Switch_CharacterType, body, toe);
        }
    }

    public void SetSurfaceType(int hitMatTypeId) => SetSurfaceType(SurfaceHelper.getHitMatTypeById(hitMatTypeId));

    /// <summary>A foot touches the ground in this gait: "Walk", "Run", "Dash", "Walk_Crouch", "Run_Crouch" or "JumpLand".</summary>
    public void ExecuteFootstep(FootSide side, string motion)
    {
        if (GetFootObj(side) is not { } toe || SurfaceType == "" || NoSoundDic || owner is null)
            return;
        // The end of a round empties the banks while characters go on walking.
        SoundManager.LoadBank(SoundConst.Bank_FootStep, BankType.Battle);
        // Set on the same toe before the event is posted, so that the event already finds the gait
        // of this step.
        Audio.Switch(SoundConst.Switch_MotionType, motion, toe);
        SoundManager.PostEvent(owner.isCamTarget() ? SoundConst.Event_PlayFootStep : SoundConst.Event_PlayFootStep + "_3P", toe);
        if (ExcelData.CharacterVoice.Find(owner.charData.charId) is { RoleClothEventName: { Length: > 0 } cloth } row)
            SoundManager.Play(row.Sfx_BankName ?? "", cloth, toe);
    }

    protected override void Tick()
    {
        if (owner is null || owner.isRecycleState)
            return;
        if (untilBound > 0)
        {
            untilBound -= Time.Delta;
            if (untilBound <= 0)
                BindFeet();
            // The frame that ends the wait only binds the feet; the first check comes in a later
            // one.
            return;
        }
        if (owner.charData.isMoving)
            sinceCheck += Time.Delta;
        // Time counts only while the character moves, so one that stands still is not checked
        // again once its surface is known. Until then a check runs in every frame.
        if (sinceCheck <= CheckInterval && lastSurface != "")
            return;
        // The remainder sets the next check: at 1.01 a watched character keeps 0.61 and is due
        // after about 0.4 s of moving, others keep 0.01 and wait about 1 s. Max holds it at zero
        // when a check came early for want of a surface.
        sinceCheck = MathF.Max(0, sinceCheck - (owner.isCamTarget() ? WatchedStep : CheckInterval));
        NoSoundDic = SoundManager.defaultGameObj is { } ears && SimMath.Distance(ears.Position, owner.nodeTrans.Position) > Hearing;
        if (!NoSoundDic)
            FindGround(owner);
    }

    void BindFeet()
    {
        // Looks below this node first, then among its parents. Where no bone is found, the node
        // itself serves as the toe, so neither side stays null.
        BonePos? bones = Node.GetBelow<BonePos>() ?? Node.GetInParents<BonePos>();
        leftToes = bones?.GetBoneTransform(HumanBone.LeftToes) ?? Node;
        rightToes = bones?.GetBoneTransform(HumanBone.RightToes) ?? Node;
        bound = true;
    }

    void FindGround(Player player)
    {
        V3 above = player.nodeTrans.Position + new V3(0, RayUp, 0);
        // The ray starts 0.4 above the character's position and is 0.82 long, so it ends 0.42
        // below it. During a wall run, or with no ground hit, the last surface stays in force.
        if (player.GetCurStateID() == GameEnum.CharState.Char_WallRun
            || !Physics.Ray(above, new V3(0, -1, 0), out Hit ground, RayUp + RayDown, LayerHelper.GetGroundLayerMask()))
            return;
        Node under = ground.Collider.Node;
        bool terrain = under.Tag == TagHelper.Terrain;
        if (under != lastGround)
        {
            lastGround = under;
            if (terrain)
                lastMaterial = under.GetBelow<Renderer>()?.Shared is [var first, ..] ? first : null;
        }
        // One terrain can give different surfaces at different points, so it is asked again even
        // when the node is the same. Without a material the collider's own surface decides.
        string word = terrain && lastMaterial ? SurfaceHelper.GetTerrainMeshType(ground.UV, lastMaterial) : SurfaceHelper.GetSurfaceType(ground.Collider.Surface);
        if (word != lastSurface)
            SetSurfaceType(word);
    }
}
