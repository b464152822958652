namespace LastCamp.Game.Objects;

public partial class Player
{
    const int HookItem = 300700001;
    const int NoHookTip = 2334, NoChargeTip = 2335;

    /// <summary>Takes the grappling hook in hand, when a skill grants it or it can be paid for.</summary>
    public override void GrapplingUse(bool isSkill)
    {
        // The skill waits for the end of its own hook.
        if (!isSkill && charData.isGrapplingSkill)
            return;
        if (!isSkill && !CanPayHook())
        {
            if (isCamTarget())
                EventCenter.sendForLua(SystemEvent.ON_SHOW_TIPS, Localization.Instance.GetLocalizedText(IsBattleRoyale ? NoHookTip : NoChargeTip));
            return;
        }
        charData.isGrapplingSkill = isSkill;
        GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.Grappling, 0, 0);
    }

    /// <summary>Whether a skill grants the hook, perhaps only later in this frame, or it can be paid for.</summary>
    internal bool HasHook => charData.isGrapplingSkill || (GetSkillPart().ActiveSkill is { isActiving: true } skill && skill.isCanCancelSkill()) || CanPayHook();

    internal bool CanPayHook() => GameSettings.Instance.modeType switch
    {
        GameEnum.BattleModeType.BattleRoyale => GetBagPart().GetItemCount(HookItem) >= 1,
        GameEnum.BattleModeType.TrainingMode => true,
        _ => charData.GrappleCount >= 1,
    };

    /// <summary>Fires the hook along the camera.</summary>
    public override void GrapplingBegin()
    {
        charData.HookLetGo = true;
        if (GameSettings.isMultiplayer && !GameSettings.IsServerPort && charData.isMyPlayer)
        {
            // He has walked and turned since the last frame looked for a hold. The server looks from here, so this device does, too.
            (V3 eye, V3 ahead) = (cameraCtrl.Node.Position, cameraCtrl.Node.Forward);
            GrapplingReceive(eye, ahead);
            SyncClientGameFrame.Instance?.SendGrapplingMsg(charData.PvpId, eye, ahead);
        }
        GetCmdPart().On_KeyStateClientFirst(GameEnum.KeyInput.Grappling, 1, 0);
    }

    /// <summary>Finds what the hook catches; on every peer alike.</summary>
    public void GrapplingReceive(V3 pos, V3 forward)
    {
        if (FindHold(pos, forward, out Hit hit))
        {
            charData.HookPoint = hit.Point;
            charData.HookHolds = true;
            charData.HookHoldsFighter = hit.Collider.Node.Layer == (int)ELayer.Player;
        }
        else
        {
            charData.HookPoint = pos + SimMath.Normalize(forward) * GameHelper.m_GrappleDistance;
            charData.HookHolds = false;
        }
    }

    /// <summary>What a hook that is thrown this way would catch.</summary>
    internal bool FindHold(V3 pos, V3 forward, out Hit hit) => DamageHelper.GetSpherePoint(pos, 0.15f, SimMath.Normalize(forward),
        GameHelper.m_GrappleDistance, this, charData.camp, LayerHelper.GetGrapplingLayerMask(weaponSystem.hasActiveMelee()), out hit);

    /// <summary>The server knows of no hook, so its pull ends, too. Where the character is without it, and what is in his bag, is the server's to say.</summary>
    internal void LoseHook()
    {
        if (!charData.Is_AI && SyncServerGameFrame.Instance is not null)
        {
            SyncCmd.SendBack(this);
            GetBagPart().SendSyncBagItems();
        }
        GrapplingFailed();
        if (charData.currentBaseAction == GameEnum.ActionLabel.Grappling)
            ActAnyway(GameEnum.ActionLabel.Stand);
        if (charData.currentUpLayerAction == GameEnum.ActionLabel.UseGrapple)
            ActAnyway(GameEnum.ActionLabel.UpIdle);
    }

    /// <summary>Whoever lets go of it while he reels or is frozen has not thrown it, and has his hands free again.</summary>
    internal void DropUnthrownHook()
    {
        if (charData is { currentUpLayerAction: GameEnum.ActionLabel.UseGrapple, HookFlies: false })
            LetGoOfHook();
    }

    internal void LetGoOfHook()
    {
        GrapplingFailed();
        ActAnyway(GameEnum.ActionLabel.UpIdle);
    }

    public void GrapplingFailed()
    {
        if (!charData.isGrapplingSkill)
        {
            // On his own device it may have held, and be used up.
            SyncServerGameFrame.Instance?.TellBag(charData.PvpId);
            return;
        }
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
}
