namespace LastCamp.Game.Objects;

/// <summary>Rides the air ship at the start of a battle royale: unseen, unarmed, waiting for the jump.</summary>
public sealed class Char_AirShip(StateMachine<Character> machine) : CharacterState(machine, GameEnum.CharState.Char_AirShip)
{
    const float DetailInFlight = 0.5f;
    const int FlightSound = 70;

    /// <summary>The scripts know that jumping is open.</summary>
    bool sendBtnState;

    public override bool CanDoAction(string ActionLabel) =>
        ActionLabel is GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.AddIdle;

    public override void Enter(object? param)
    {
        ActAnyway(GameEnum.ActionLabel.Stand);
        ActAnyway(GameEnum.ActionLabel.UpIdle);
        ActAnyway(GameEnum.ActionLabel.AddIdle);
        MovePart move = Char.GetMovePart();
        move.useGravityPower = false;
        move.StopMove(false, true, true);
        if (Owner is { } player)
        {
            player.weaponSystem.UnEquipWeapon();
            LookDown(player.cameraCtrl);
            // Whoever jumps without having looked around flies the way he sees.
            Data.cameraAngleH = player.cameraCtrl.GetH();
        }
        Char.SetVisible(false);
        Char.GetSkillPart().ActiveSkill?.Reset();
        Data.isDashing = false;
        Data.JoyAngle = 0;
        Data.dirPos = default;
        if (Owner is { } watched && watched.isCamTarget())
            BeginFlight(watched);
        sendBtnState = false;
    }

    void LookDown(CameraCtrl rig)
    {
        rig.ResetFOV();
        rig.targetMinVerticalAngle = -89;
        rig.targetMaxVerticalAngle = 89;
        rig.angleV = -70;
        rig.angleH = Char.trans.Euler.Y;
        rig.targetCamOffset = new V3(0, 15, -60);
    }

    static void BeginFlight(Player player)
    {
        EventCenter.sendForLua(SystemEvent.KEY_INPUT_ONSPRINT_STATE, false);
        EventCenter.sendForNative(SystemEvent.UI_HUD_ON_JOYSTICK_UP, false);
        SoundManager.Play(FlightSound);
        EventCenter.sendForLua(SystemEvent.ON_BREAKFOLLOW_ENABLE, ParachutingManager.Instance?.IsPlayerBreakFollow(player) == true);
        EventCenter.sendForNativeLua(SystemEvent.ON_AIR_STATE, true);
        // The dive to the ground brings the haze back.
        Look.Fog = false;
        GameQualitySettings.Flying = true;
        GameQualitySettings.SetLodBiasFactor(DetailInFlight);
    }

    public override void Update()
    {
        if (sendBtnState)
            return;
        if (Char.trans.LocalPosition != default)
            Char.trans.LocalPosition = default;
        if (Owner is not { } player || !player.isCamTarget() || ParachutingManager.Instance is not { Parachutable: true } ship)
            return;
        bool own = Data.PvpId == GameSceneManager.Instance?.MypvpId;
        EventCenter.sendForLua(SystemEvent.ON_PARACHUTING_ENABLE, own && ship.IsPlayerParachutable(player));
        sendBtnState = true;
    }

    public override void Leave()
    {
        Char.SetVisible(true);
        Char.GetMovePart().useGravityPower = true;
        if (Owner is not { } player)
            return;
        player.cameraCtrl.ResetTargetCamOffset();
        player.cameraCtrl.ResetClipPlane();
        player.cameraCtrl.ResetVerticalAngle();
        player.weaponSystem.EquipWeapon();
        if (!player.isCamTarget())
            return;
        EventCenter.sendForLua(SystemEvent.ON_PARACHUTING_ENABLE, false);
        SoundManager.Stop(FlightSound);
        GameQualitySettings.SetLodBiasFactor(1);
    }

    public override void OnEvent(string nEventID, CmdEvtBase evtBase)
    {
        if (evtBase is CmdEvt_KeyState { keyType: GameEnum.KeyInput.Parachuting })
            OnParachutingHandler();
        else if (evtBase is CmdEvt_Sign sign)
            ShowSign(sign);
    }

    /// <summary>A leader takes the followers along; followers wait for their leader.</summary>
    void OnParachutingHandler()
    {
        if (Owner?.Info is not { } info || BattleData.Instance.GetCamp(info.Camp) is not { } camp)
            return;
        if (camp.players.Count > 1 && info.FollowParachut && !info.IsLeader)
            return;
        Data.JumpedByKey = true;
        ParachutingManager ship = ParachutingManager.Instance!;
        ship.PlayerRemoveFromShip(Data.PvpId);
        if (!info.IsLeader)
            return;
        foreach (PlayerBattleInfo mate in camp.players.Values)
        {
            // Who has passed on the lead in the air follows, too, but is out already.
            if (mate != info && mate.FollowParachut && ship.Ship?.playerSeats.ContainsKey(mate.PvpId) == true)
                ship.PlayerRemoveFromShip(mate.PvpId);
        }
    }
}
