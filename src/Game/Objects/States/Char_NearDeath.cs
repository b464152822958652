namespace LastCamp.Game.Objects;

/// <summary>Knocked down: crawls and bleeds until somebody helps, or nobody is left to help.</summary>
public sealed class Char_NearDeath(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_NearDeath)
{
    const int DownedBuff = 108001009, DownedBuffProp = 37;
    const float DownedRadius = 0.8f, Shallow = 0.75f, WaterReach = 50;

    float currentTime;

    public override void Enter(object? param)
    {
        if (Drowns())
            return;
        currentTime = 0;
        Data.NearDeathCount++;
        Data.SetHp(Data.GetRescueItem()?.InitialHP ?? Data.HPCur);
        Data.IsCollapsing = true;
        ActAnyway(GameEnum.ActionLabel.UpIdle);
        ActAnyway(GameEnum.ActionLabel.AddIdle);
        // Last, as whoever breaks something off takes his gun again.
        Owner?.weaponSystem.UnEquipGrenade();
        Owner?.weaponSystem.UnEquipWeapon();
        Char.AniPlay(GameEnum.ActionLabel.OverIdle, 0, 1, 1, 0, GameEnum.ActionLayer.OverLayer);
        ActAnyway(GameEnum.ActionLabel.NearDeath);
        Char.GetBuffPart().addBuff(DownedBuff, Data.PvpId, 0);
        Char.GetMovePart().doNeeFall(true);
        if (Owner is not { } player)
            return;
        player.cameraCtrl.targetCamOffset = Data.nearDeathCamOffset;
        if (!player.isCamTarget())
            return;
        EventCenter.sendForLua(SystemEvent.ON_AIM_FORBID, false, true);
        if (!Data.canHelpMySelf)
            return;
        player.RescuePvpId = Data.PvpId;
        EventCenter.sendForLua(SystemEvent.ON_NEARDEATH_TEAMMATE_AROUND, true);
    }

    /// <summary>Who goes down in deep water dies there, at its surface. His own device may have him there too soon, so it waits for the battle's word.</summary>
    bool Drowns()
    {
        V3 at = Char.trans.Position;
        if ((GameSettings.isMultiplayer && Char.IsAhead) || !Physics.Ray(at, new V3(0, 1, 0), out Hit surface, WaterReach, LayerHelper.WaterLayerMask))
            return false;
        // No ground within reach means deep.
        if (Physics.Ray(surface.Point, new V3(0, -1, 0), out Hit ground, WaterReach, LayerHelper.GetGroundLayerMask())
            && ground.Distance < Data.BodyHeight * Shallow)
            return false;
        float top = surface.Collider.Node.Position.Y;
        Char.trans.Position = at with { Y = top };
        Char.NearDeadToDead(top);
        return true;
    }

    public override void Update()
    {
        if (Char.CC && Char.CC.Radius != DownedRadius && Char.IsGrounded(false))
            Char.CC.Radius = DownedRadius;
        if (GameSettings.Instance.modeType != GameEnum.BattleModeType.TrainingMode)
        {
            if (Data.serverDead == GameEnum.CharDeadState.Dead)
                return;
            if (!ObjManager.Instance.HasAliveTeammate(Data))
            {
                Char.NearDeadToDead();
                return;
            }
        }
        Bleed();
    }

    void Bleed()
    {
        if (Data.currentBaseAction is GameEnum.ActionLabel.BeRescued or GameEnum.ActionLabel.RescueSelf)
        {
            currentTime = 0;
            return;
        }
        currentTime += GameSettings.Instance.fixDeltaTime;
        if (currentTime <= 1)
            return;
        currentTime -= 1;
        Char.NearDeadSubHp();
    }

    public override void Leave()
    {
        if (Char.CC)
            Char.CC.Radius = Data.Radius;
        Char.GetBuffPart().ClearAllSamePropBuff(DownedBuffProp, null);
        if (Owner is not { } player)
            return;
        player.cameraCtrl.ResetTargetCamOffset();
        player.weaponSystem.EquipWeapon();
        if (player.isCamTarget() && Data.canHelpMySelf)
            EventCenter.sendForLua(SystemEvent.ON_NEARDEATH_TEAMMATE_AROUND, false);
    }

    public override void OnEvent(string nEventID, CmdEvtBase evtBase)
    {
        if (evtBase is not CmdEvt_KeyState key)
            return;
        if (key.keyType == GameEnum.KeyInput.CgWeapon)
            ChooseForLater(key.value1);
        if (key.keyType == GameEnum.KeyInput.OpenBag && Char.isCamTarget())
            EventCenter.sendForLua(SystemEvent.ON_OPEN_BAG);
        if (key.keyType != GameEnum.KeyInput.Rescue || key.value1 != Data.PvpId || !Data.canHelpMySelf)
            return;
        Data.LiftedPvpId = key.value1;
        Data.LiftSeconds = Data.RescueMySelfTime * Data.GetActionCostTimeRate((int)GameEnum.BaseActionId.Rescue);
        Act(GameEnum.ActionLabel.RescueSelf);
    }
}
