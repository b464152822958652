namespace LastCamp.Game.Objects;

public partial class Player
{
    const int HookItem = 300700001;
    const int NoHookTip = 2334, NoChargeTip = 2335;

    /// <summary>A downed teammate is near enough to be revived.</summary>
    public bool needRescueTeammate;

    /// <summary>What the scripts were told last.</summary>
    public bool lastNeedRescueTeammate;

    /// <summary>The teammate whom the rescue button would revive.</summary>
    public int RescuePvpId { get; set; }

    public bool NeedCheck() =>
        isCamTarget() && IsBattleRoyale && !charData.Is_AI
        && charData.currentBaseAction is not (GameEnum.ActionLabel.Rescue or GameEnum.ActionLabel.RescueSelf)
        && GetCurStateID() is GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch;

    /// <summary>Looks for the nearest downed teammate within reach.</summary>
    public void CheckTeamState()
    {
        RescuePvpId = 0;
        float nearest = float.MaxValue;
        foreach (Player mate in Registry.GetCharOnList())
        {
            CharData data = mate.charData;
            if (ReferenceEquals(mate, this) || data.camp != charData.camp || mate.GetCurStateID() != GameEnum.CharState.Char_NearDeath
                || data.currentBaseAction is GameEnum.ActionLabel.BeRescued or GameEnum.ActionLabel.RescueSelf)
                continue;
            float distance = SimMath.Distance(mate.trans.Position, trans.Position);
            if (distance >= nearest || distance > data.GetRescueItem()?.RescueDistance)
                continue;
            nearest = distance;
            RescuePvpId = data.PvpId;
        }
        needRescueTeammate = RescuePvpId != 0;
        if (needRescueTeammate != lastNeedRescueTeammate)
            TellRescue(needRescueTeammate);
    }

    void TellRescue(bool possible)
    {
        lastNeedRescueTeammate = possible;
        needRescueTeammate = possible;
        EventCenter.sendForLua(SystemEvent.ON_NEARDEATH_TEAMMATE_AROUND, possible);
    }

    public void StartRescue() => GetCmdPart().On_KeyState(GameEnum.KeyInput.Rescue, RescuePvpId, 0);

    /// <summary>The revive is done, of a teammate or of oneself.</summary>
    public void RescueComplete(int teamPvpId)
    {
        // Whoever died in this very frame stays dead.
        if (Registry.GetCharacterByPvpId(teamPvpId) is { } mate && mate.GetCurStateID() == GameEnum.CharState.Char_NearDeath)
        {
            mate.charData.HPCur = mate.charData.GetRescueItem()?.RescueHP ?? mate.charData.HPCur;
            BattleData.Instance.AddRescueCount(charData.PvpId);
            mate.charData.serverDead = GameEnum.CharDeadState.Live;
            mate.ChangeState(GameEnum.CharState.Char_Idle, null, true);
        }
        if (teamPvpId == charData.PvpId)
            GetEvent().send(SystemEvent.ON_RESCUE_SELF_COMPLETE);
        if (charData.camp == CameraManager.Instance!.targetCamp)
            EventCenter.sendForLua(SystemEvent.ON_RESCUE_COMPLETE, charData.PvpId, charData.camp);
        Act(Crouches ? GameEnum.ActionLabel.Crouch : GameEnum.ActionLabel.Stand);
    }

    /// <summary>Takes the grappling hook in hand, when a skill grants it or it can be paid for.</summary>
    public override void GrapplingUse(bool isSkill)
    {
        if (!isSkill && !CanPayHook())
        {
            if (isCamTarget())
                EventCenter.sendForLua(SystemEvent.ON_SHOW_TIPS, Localization.Instance.GetLocalizedText(IsBattleRoyale ? NoHookTip : NoChargeTip));
            return;
        }
        charData.isGrapplingSkill = isSkill;
        GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.Grappling, 0, 0);
    }

    bool CanPayHook() => GameSettings.Instance.modeType switch
    {
        GameEnum.BattleModeType.BattleRoyale => GetBagPart().GetItemCount(HookItem) >= 1,
        GameEnum.BattleModeType.TrainingMode => true,
        _ => charData.GrappleCount >= 1,
    };

    /// <summary>Fires the hook along the camera.</summary>
    public override void GrapplingBegin()
    {
        charData.UpActionInt2 = 1;
        if (GameSettings.isMultiplayer && !GameSettings.IsServerPort && charData.isMyPlayer)
            SyncClientGameFrame.Instance?.SendGrapplingMsg(charData.PvpId, cameraCtrl.Node.Position, cameraCtrl.Node.Forward);
        GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.Grappling, 1, 0);
    }

    /// <summary>Finds what the hook catches; on every peer alike.</summary>
    public void GrapplingReceive(V3 pos, V3 forward)
    {
        if (FindHold(pos, forward, out Hit hit))
        {
            charData.ActionVec1 = hit.Point;
            charData.ActionInt1 = 1;
            charData.ActionInt2 = hit.Collider.Node.Layer == (int)ELayer.Player ? 1 : 0;
        }
        else
        {
            charData.ActionVec1 = pos + SimMath.Normalize(forward) * GameHelper.m_GrappleDistance;
            charData.ActionInt1 = 0;
        }
    }

    /// <summary>What a hook that is thrown this way would catch.</summary>
    internal bool FindHold(V3 pos, V3 forward, out Hit hit) => DamageHelper.GetSpherePoint(pos, 0.15f, SimMath.Normalize(forward),
        GameHelper.m_GrappleDistance, this, charData.camp, LayerHelper.GetGrapplingLayerMask(weaponSystem.hasActiveMelee()), out hit);

    public void GrapplingFailed()
    {
        if (!charData.isGrapplingSkill)
            return;
        charData.isGrapplingSkill = false;
        GetSkillPart().ActiveSkill?.Type2CancelUseSkill();
    }

    public void GrapplingCost()
    {
        if (charData.isGrapplingSkill)
        {
            charData.isGrapplingSkill = false;
            GetSkillPart().ActiveSkill?.Type2UseSkillFInish();
        }
        else if (IsBattleRoyale)
        {
            GetBagPart().HandleUseItem(HookItem);
        }
        else if (GameSettings.Instance.modeType != GameEnum.BattleModeType.TrainingMode)
        {
            charData.GrappleCount--;
        }
    }

    /// <summary>Locks the controls before a battle or a round begins.</summary>
    public virtual void SetBeginNoBattleCtrl(bool noCtrl)
    {
        charData.isBeginNoCtrl = noCtrl;
        if (isCamTarget())
            EventCenter.sendForLua(SystemEvent.UI_BEGIN_NO_BATTLE_CTRL, noCtrl);
    }

    /// <summary>Whether jump boards and portals act on the player now.</summary>
    public bool CanTrigger() => GetCurStateID() switch
    {
        GameEnum.CharState.Char_Hurt => !charData.lowFLy && !charData.isLie,
        GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch => true,
        _ => false,
    };

    public bool CanUseSkill() => true;

    /// <summary>Scales look input by the player's sensitivity.</summary>
    public override float OnInputHandler(float x)
    {
        Gun? gun = weaponSystem.getActiveGun();
        if (gun is not null && charData.isScopeAiming)
            return x * gun.GetSensitity(gun.onFire);
        InputSetting settings = InputSetting.Instance;
        return x * (gun is { onFire: true } ? settings.fireSnsitivityTurn : settings.sensitivityTurn) / settings.defaultTurnSensity;
    }

    public override void OnInputMove(V2 delta)
    {
        if (weaponSystem.getActiveWeapon() is { isRecycleState: false } weapon)
            weapon.OnInputMove(delta.X, delta.Y);
    }
}
