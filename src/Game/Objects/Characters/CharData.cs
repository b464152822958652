namespace LastCamp.Game.Objects;

/// <summary>
/// Everything that changes about a character during a battle. Nearly every part of the game reads and writes it directly, except life and armour.
/// It belongs to a battle id rather than to a character: whoever comes back under the id finds it again.
/// </summary>
[AutoRegistLua]
[KeptAs<RePlayCharDataInfo>(ByHand = "Char_Pos rotateY curState seed cameraCtrl_Pos cameraCtrl_LocalRotate targetLookAt "
    + "overrideActionDicKey overrideActionDicValue markPlayersDicKey markPlayersDicValue "
    + "mainWeapon_1_PvpId mainWeapon_1Id mainWeapon_2_PvpId mainWeapon_2Id mainWeapon_3_PvpId mainWeapon_3Id UseActivePos ActiveGrenade_PvpId SkillWeaponPvpId "
    + "currentBaseActionSKillId BaseActCancelPriorityLimit UpActCancelPriorityLimit AddActCancelPriorityLimit "
    + "skillPartData buffdataList movePartData linkJudgePartData baseAniPartData upAniPartData addAniPartData BagPartData Turn ActionFrames RavlenBuffs")]
public sealed partial class CharData : ObjData
{
    const int RiotShield = 102990001;

    Character? character;

    /// <summary>A model shown in the menus, not a fighter.</summary>
    public bool isUIchar
    {
        get => m_IsUIchar;
        set
        {
            if (m_IsUIchar == value)
                return;
            m_IsUIchar = value;
            character?.viewNode?.StandInMenu(value);
        }
    }

    public bool m_IsUIchar { get; private set; }

    public int AngerCur
    {
        get => angerCur;
        set
        {
            if (value == AngerMax && value != angerCur && character is not null && CameraManager.Instance?.target == character)
                SoundManager.PlayUltimateSkillAvaliable(charId);
            angerCur = value;
        }
    }

    public int SpecialWeaponId
    {
        get => !m_IsUIchar && ExcelData.Match.Find(GameSettings.Instance.MatchModeId) is { IsUseRiot: true } ? RiotShield : specialWeaponId;
        set => specialWeaponId = value;
    }

    public Character? getChar() => character;

    /// <summary>A person plays the character at this device.</summary>
    public bool IsPlayedHere => isMyPlayer && !Is_AI;

    public override void init(ObjBase obj)
    {
        character = obj as Character;
        charGameObj = obj.nodeTrans;
        this.obj = obj;
        reSet();
    }

    /// <summary>Fills in what the character's table row says.</summary>
    public void doExcelDataCover(int charId)
    {
        bool royale = GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale;
        AITreeName = royale ? "Character/AIState_BatRoyale_Easy" : "Character/AIState_Team_Easy";
        if (ExcelData.Character.Find(charId) is not { } row)
            return;
        this.charId = row.CharId;
        Name = row.CharName;
        initAction = row.InitAction;
        jobType = (GameEnum.JobType)row.JobType;
        BodyHeight = curBodyHeight = row.BodyHeight;
        Radius = row.BodyRadius;
        SetHp(row.HP, row.HP);
        ArmorType = row.ArmorType;
        StaminaMax = StaminaCur = row.Stamina;
        StaminaRecover = row.StaminaRecover;
        noBattleTime = row.NoBattleTime;
        BreathingRecover = row.BreathingRecover;
        // Short rounds charge the ultimate skill twice as fast.
        AngerRecover = royale ? row.AngerRecover : row.AngerRecover * 2;
        DamageAngerRecover = royale ? row.DamageAngerRecover : row.DamageAngerRecover * 2;
        bornSuperArmLevel = row.BornSuperArmLevel;
        if (AngerCur < row.AngerInit)
            AngerCur = row.AngerInit;
        WalkSpeed = row.WalkSpeed;
        RunSpeed = row.RunSpeed;
        DashSpeed = row.DashSpeed;
        jumpPower = row.JumpPower;
        doubleJumpPower = row.DoubleJumpPower;
        GravityPower = row.GravityPower;
        StamCost_Jump = row.StamCostJump;
        StamCost_DoubleJump = row.StamCostDoubleJump;
        StamCost_WallRun = row.StamCostWallRun;
        StamCost_Dash = row.StamCostDash;
        StamCost_Roll = row.StamCostRoll;
        ActiveSkillId = row.ActiveSkillId;
        PassiveSkillId = row.PassiveSkillId;
        UltimateSkillId = row.UltimateSkillId;
        specialWeaponId = row.SpecialWeaponId;
        gunScale = row.GunScale;
        CoverCamera(row);
    }

    /// <summary>Follows the control settings in the player's record; who has none uses those of this device.</summary>
    public void initInputSetting()
    {
        if (BattleData.Instance.GetPlayerByPvpId(PvpId) is { } info)
            settings = info;
        else
            InputSetting.Instance.initPlayerBattleInfo(settings = new ControlSettings());
    }

    public GameEnum.FireMode GetFireMode(GameEnum.Weapon_GunType gunType) => gunType switch
    {
        GameEnum.Weapon_GunType.AR => AR_FireMode,
        GameEnum.Weapon_GunType.DMR => DMR_FireMode,
        GameEnum.Weapon_GunType.SR => SR_FireMode,
        GameEnum.Weapon_GunType.LMG => LMG_FireMode,
        GameEnum.Weapon_GunType.SMG => SMG_FireMode,
        GameEnum.Weapon_GunType.ShotGun => ShotGun_FireMode,
        GameEnum.Weapon_GunType.Special => Special_FireMode,
        GameEnum.Weapon_GunType.Launchers => Launchers_FireMode,
        GameEnum.Weapon_GunType.Pistol => Pistol_FireMode,
        _ => GameEnum.FireMode.DirectFire,
    };

    /// <summary>The rules for being down this often in one life.</summary>
    public ExcelData.Fall_RescueItem? GetRescueItem()
    {
        int rows = ExcelData.Fall_Rescue.Count;
        return ExcelData.Fall_Rescue.Find(NearDeathCount > rows ? rows : NearDeathCount) ?? ExcelData.Fall_Rescue.Find(1);
    }

    /// <summary>His hits finish off whoever would keep so little life.</summary>
    internal bool Finishes(CharData victim, int life)
    {
        const float Little = 0.3f;
        return isLowBloodChopping && life / (float)victim.HpMax <= Little;
    }

    /// <summary>Has died before in this battle.</summary>
    public bool IsRevive() => BattleData.Instance.GetPlayerByPvpId(PvpId) is { DiedTimes: > 0 };

    public void doTweenJoyAngle(float seconds) => tweenJoyAngle = SimMath.LerpAngle(tweenJoyAngle, JoyAngle, tweenJoyAngleSpeed * seconds);

    /// <summary>The stick as the legs show it, sideways and forward.</summary>
    public float GetInputX() => SimMath.Sin(tweenJoyAngle * SimMath.Radians);

    public float GetInputY() => SimMath.Cos(tweenJoyAngle * SimMath.Radians);
    public float GetRealInputX() => SimMath.Sin(JoyAngle * SimMath.Radians);
    public float GetRealInputY() => SimMath.Cos(JoyAngle * SimMath.Radians);

    public V3 getCharPos() => charGameObj is { } node ? node.Position : default;
    public V3 getCharBodyPos(float offset) => getCharPos() + new V3(0, curBodyHeight * 0.5f + offset, 0);
    public V3 getCharHeadPos(float offset) => charGameObj == null ? default : getCharPos() + new V3(0, curBodyHeight + offset, 0);

    /// <summary>Where the head is on the screen, or a place far off it when the character is behind the camera.</summary>
    public V3 getUICharHeadPos(float offset)
    {
        if (CameraManager.Instance is not { } cameras || cameras.mainCameraTrans is not { } eye)
            return new V3(10000, 0, 0);
        V3 toCamera = eye.Position - getCharPos(), ahead = eye.Forward;
        return toCamera.X * ahead.X + toCamera.Z * ahead.Z < 0 ? cameras.GetUIpos(getCharHeadPos(offset)) : new V3(10000, 0, 0);
    }

    /// <summary>Notes who has done this character the most harm.</summary>
    public void mostHurtCalulate()
    {
        int most = 0;
        mostHurtMePvpId = -1;
        foreach ((int attacker, int damage) in HurtDic)
        {
            if (damage <= most)
                continue;
            most = damage;
            mostHurtMePvpId = attacker;
        }
    }

    protected override void OnDispose()
    {
        character = null;
        charGameObj = null;
        focusTarget = null;
        base.OnDispose();
    }

    void CoverCamera(ExcelData.CharacterItem row)
    {
        Cover(ref standPivotOffset, row.StandPivotOffset);
        Cover(ref beginJumpPivotOffset, row.BeginJumpPivotOffset);
        Cover(ref beginFallPivotOffset, row.BeginFallPivotOffset);
        Cover(ref aimPivotOffset, row.AimPivotOffset);
        Cover(ref crouchAimPivotOffset, row.CrouchAimPivotOffset);
        Cover(ref aimCamOffset, row.AimCamOffset);
        Cover(ref scopeAimPivotOffset, row.ScopeAimPivotOffset);
        Cover(ref crouchScopeAimPivotOffset, row.CrouchScopeAimPivotOffset);
        Cover(ref crouchPivotOffset, row.CrouchPivotOffset);
        Cover(ref crouchRunCamOffset, row.CrouchRunCamOffset);
        Cover(ref standCamOffset, row.StandCamOffset);
        Cover(ref pickUpCamOffset, row.PickUpCamOffset);
        Cover(ref runCamOffset, row.RunCamOffset);
        Cover(ref dashCamOffset, row.DashCamOffset);
        Cover(ref rollCamOffset, row.RollCamOffset);
        Cover(ref scopeAimCamOffset, row.ScopeAimCamOffset);
    }

    static void Cover(ref V3 offset, float[] row)
    {
        if (row is { Length: >= 3 })
            offset = new V3(row[0], row[1], row[2]);
    }
}
