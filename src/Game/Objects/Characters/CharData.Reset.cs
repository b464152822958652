namespace LastCamp.Game.Objects;

public sealed partial class CharData
{
    protected override void OnCreate() => reSet();

    /// <summary>
    /// The start of a life. What comes from the table, the player's plan and settings, the anger and the avatar stay as they are.
    /// </summary>
    public override void reSet()
    {
        ResetLinks();
        ResetBody();
        ResetState();
        ResetActions();
        ResetInput();
        ResetBuffs();
        base.reSet();
    }

    void ResetLinks()
    {
        lastSynPosFrameId = 0;
        isToFarNoSync = culled = isMyPlayer = Is_AI = false;
        aIState = GameEnum.AIState.None;
        AI_Level = 1;
        cannotFindItemTime = AIfindItemID = DecomposeCount = currentItemPointID = 0;
        DeadBoxHeight = 0;
        AI_SearchedPointInsIdDic.Clear();
        currentPatrolPos = null;
        PatrolDirBycamp = 1;
        focusTarget = null;
        isfindingPath = false;
        lastPos_Server = default;
        corrections = 0;
        SyncObjID = 0;
        isUIchar = false;
        HurtDic.Clear();
        mostHurtMePvpId = -1;
    }

    void ResetBody()
    {
        SetHp(100, 100);
        isLowBloodChopping = false;
        IgnoreArmorPer = 0;
        int armour = FakeArmor == GameEnum.ItemQuality.Null ? 0 : ShieldMax;
        SetShield(armour, armour);
        ShieldStore = 0;
        StaminaMax = StaminaCur = 1000;
        serverDead = GameEnum.CharDeadState.Live;
        Combo = LastComboFrame = 0;
        needCostDash = false;
        skillSpeed = 1;
        ActiveSkillCloseFrame = UltimateSkillCloseFrame = 0;
        ImmuneCtrlPer = BombRadiusPer = MeleeCritPer = 0;
    }

    void ResetState()
    {
        hideWeapon1 = hideWeapon2 = hideWeapon3 = changWeaponNoAni = unEquipWeapon = false;
        ctrlType = GameEnum.CtrlType.Null;
        aimState = GameEnum.AimState.Null;
        isCanWallRun = isInBattle = isCanShotting = beGod = isMultiScope = isParachuteMode = isBeginNoCtrl = false;
        isDashing = isMoving = isScopeAiming = CanPenetrate = buffAutoAim = false;
        hurtActionLabel = "";
        hurtAtkPvpId = hurtAddToStopFrame = 0;
        hurtDir = 0;
        isLie = isStandUp = lowFLy = isNumb = isFly = isSwoon = isLink = isEnsnared = isPolymorph = isHideBody = false;
        AuditoryUpLevel = AuditoryRange = 0;
        inHurtStateFrame = inBattleStateFrame = inBreathingFrame = inStaminaFrame = inAngerFrame = outWallFixFrame = inVisibleFrame = 0;
        isGrapplingSkill = isBreathingRecover = openUIHandIK = false;
        onMoveCubeFrame = onPortalFrame = heardAt = 0;
    }

    void ResetActions()
    {
        overrideActionDic.Clear();
        currentBaseActionType = currentUpLayerActionType = currentAddLayerActionType = GameEnum.ActionType.Normal;
        currentBaseAction = "Stand";
        currentBaseActionFrame = -1;
        isCostStaminaAction = false;
        currentUpLayerAction = currentAddLayerAction = "Null";
        ActionInt1 = ActionInt2 = UpActionInt1 = UpActionInt2 = 0;
        ActionFloat1 = ActionFloat2 = 0;
        ActionVec1 = ActionVec2 = default;
        isFallAction = isFreelook = false;
        AimCount = NearDeathCount = 0;
        GrappleCount = 5;
        GrenadeLowMode = false;
    }

    void ResetInput()
    {
        Btn_Aim = Btn_Fire = Btn_LeftFire = Btn_CGwp = PullsTrigger = false;
        selectWp = 0;
        autoPickupNearItem = autoPickupBox = true;
        btnCFireDownFrame = btnCFireUpFrame = btnCFireKeepFrame = 0;
        JoyAngle = tweenJoyAngle = cameraAngleH = cameraAngleV = 0;
        hideAimBtn = hideCgWeaponBtn = hideReloadBtn = hideWeaponBtn = false;
    }

    void ResetBuffs()
    {
        MarkPlayers.Clear();
        foreach (Dictionary<GameEnum.Weapon_GunType, int> prop in gunProps)
            prop.Clear();
        itemExtraCapacityBuff.Clear();
        actionCostTimeBuff.Clear();
        gunSilencerBuff.Clear();
        Array.Clear(damageSums);
        HealAffectRateBuff = Add_Rate_Gun = Add_Rate_FullMagzine = RavlenStoneAdd = BleedChangedValue = 0;
        MeleeDamageRateBuff = BeatBackDamageRateBuff = HangShootTimeBuff = PowerRecoverRateBuff = 0;
        MarkDamageRateBuff = MarkArmorDamageRateBuff = RevengeDamageBuff = RavlenStoneAtkBuff = ArmorDamageReduceBuff = 0;
        MoreIconBuff = CoinToATKBuff = 0;
        UnLockRavlenSkill = false;
        CanUseHealItemBuff = true;
    }
}
