namespace LastCamp.Game.Platform;

/// <summary>The steps of a character: sounds from the toes, by ground and gait. Far characters are silent.</summary>
public sealed class FootstepComponent : Component
{
    public enum FootSide
    {
        left,
        right,
    }

    const string Landing = "JumpLand", UsualBody = "C1";
    const float CheckInterval = 1, WatchedInterval = 0.4f, BindDelay = 0.1f, Hearing = 40;

    /// <summary>The ground is looked for from so far above the feet to so far below: on slopes and stairs they hover.</summary>
    const float Reach = 0.4f;

    Player? owner;
    Node? leftToes, rightToes;
    float currentInterval, initInterval;
    bool inited, waded;

    /// <summary>What was last found under the feet.</summary>
    public string SurfaceType { get; private set; } = "";

    /// <summary>Too far from the camera to be heard.</summary>
    public bool NoSoundDic { get; private set; }

    bool Wades => owner!.GetCurStateID() == GameEnum.CharState.Char_Swimming;

    public void Init(Player player)
    {
        owner = player;
        (initInterval, currentInterval, inited, NoSoundDic, SurfaceType) = (BindDelay, 0, false, false, "");
        SoundManager.LoadBank(SoundConst.Bank_FootStep, BankType.Battle);
    }

    public void InitFeet()
    {
        BonePos? bones = Node.GetBelow<BonePos>() ?? Node.GetInParents<BonePos>();
        leftToes = InitFoot(bones?.GetBoneTransform(HumanBone.LeftToes));
        rightToes = InitFoot(bones?.GetBoneTransform(HumanBone.RightToes));
        inited = true;
    }

    /// <summary>The toe of a side, once the feet are known; it carries the character's sounds.</summary>
    public Node? GetFootObj(FootSide side) => !inited ? null : side == FootSide.left ? leftToes : rightToes;

    public void enabledFootSound(bool enabled)
    {
        foreach (Node? toe in (ReadOnlySpan<Node?>)[leftToes, rightToes])
        {
            if (toe && toe.Get<Emitter>() is { } emitter)
                emitter.Enabled = enabled;
        }
    }

    public void SetSurfaceType(string? surface)
    {
        string word = SurfaceHelper.GetSurfaceType(surface);
        // Nobody has made steps for these.
        word = word switch
        {
            HitMatType.Glass => HitMatType.Wood,
            HitMatType.Shield or HitMatType.Meat => HitMatType.Prototype,
            _ => word,
        };
        if (!inited || word == SurfaceType || SoundManager.Silent)
            return;
        SurfaceType = word;
        string body = ExcelData.Character.Find(owner!.charData.charId)?.SwitchType ?? UsualBody;
        foreach (Node toe in (ReadOnlySpan<Node>)[leftToes!, rightToes!])
        {
            Audio.Switch(SoundConst.Switch_SurfaceType, word, toe);
            Audio.Switch(SoundConst.Switch_CharacterType, body, toe);
        }
    }

    public void SetSurfaceType(int hitMatTypeId) => SetSurfaceType(SurfaceHelper.getHitMatTypeById(hitMatTypeId));

    /// <summary>A foot touches the ground in this gait: "Walk", "Run", "Dash", "Walk_Crouch", "Run_Crouch" or "JumpLand".</summary>
    public void ExecuteFootstep(FootSide side, string motion)
    {
        if (GetFootObj(side) is not { } toe || owner is not { isRecycleState: false })
            return;
        // These steps can't wait for the next regular look.
        if (SurfaceType == "" || motion == Landing || waded != Wades)
            Look();
        if (SurfaceType == "" || NoSoundDic)
            return;
        // The end of a round empties the banks while characters go on walking.
        SoundManager.LoadBank(SoundConst.Bank_FootStep, BankType.Battle);
        Audio.Switch(SoundConst.Switch_MotionType, motion, toe);
        SoundManager.PostEvent(owner.isCamTarget() ? SoundConst.Event_PlayFootStep : SoundConst.Event_PlayFootStep + SoundManager.OthersSuffix, toe);
        if (ExcelData.CharacterVoice.Find(owner.charData.charId) is { RoleClothEventName: { Length: > 0 } cloth } row)
            SoundManager.Play(row.Sfx_BankName ?? "", cloth, toe);
    }

    protected override void Tick()
    {
        if (owner is null || owner.isRecycleState || SoundManager.Silent)
            return;
        if (!inited)
        {
            initInterval -= Time.Delta;
            if (initInterval < 0)
                InitFeet();
            return;
        }
        if (owner.charData.isMoving)
            currentInterval += Time.Delta;
        if (currentInterval <= CheckInterval)
            return;
        currentInterval -= owner.isCamTarget() ? WatchedInterval : CheckInterval;
        Look();
    }

    Node InitFoot(Node? bone)
    {
        Node foot = bone ? bone : Node;
        foot.AddMissingComponent<Emitter>().Enabled = true;
        return foot;
    }

    // With a ray of its own: the character's ground record belongs to the rules, which nothing that is heard may change.
    void Look()
    {
        V3 feet = owner!.nodeTrans.Position;
        NoSoundDic = V3.Distance(SoundManager.defaultGameObj.Position, feet) > Hearing;
        enabledFootSound(!NoSoundDic);
        if (NoSoundDic || owner.GetCurStateID() == GameEnum.CharState.Char_WallRun)
            return;
        waded = Wades;
        if (waded)
            SetSurfaceType(HitMatType.Water);
        else if (Physics.Ray(feet + V3.UnitY * Reach, -V3.UnitY, out Hit ground, 2 * Reach, LayerHelper.GetGroundLayerMask()))
            SetSurfaceType(SurfaceHelper.SurfaceOf(ground));
    }
}
