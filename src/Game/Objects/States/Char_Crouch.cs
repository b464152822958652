namespace LastCamp.Game.Objects;

/// <summary>Crouching: lower, slower, and back on its feet for most of what it is asked to do.</summary>
public sealed class Char_Crouch(StateMachine<Character> machine) : GroundState(machine, GameEnum.CharState.Char_Crouch)
{
    const float Lowered = 0.6f, LowerAfter = 0.2f;

    public override void Enter(object? param)
    {
        base.Enter(param);
        RestartCheck();
        ActAnyway(Data.currentBaseAction switch
        {
            GameEnum.ActionLabel.Walk => GameEnum.ActionLabel.CrouchWalk,
            GameEnum.ActionLabel.Run => GameEnum.ActionLabel.CrouchRun,
            _ => GameEnum.ActionLabel.Crouch,
        });
        if (Owner is { } player && player.isCamTarget())
            SoundManager.PlayBattleCommonSound(CommonSoundType.CommonSoundType_Crouch, player.GetAudioGameObj());
    }

    public override void Update()
    {
        CountCheck();
        if (SinceCheck > LowerAfter)
            Char.SetCharacterCtrlHeight(Data.BodyHeight - Lowered, false);
        CheckReload();
        TakeChosenWeapon();
        RaiseSight();
    }

    public override void Leave()
    {
        Char.SetCharacterCtrlHeight(Data.BodyHeight, false);
        base.Leave();
    }

    protected override void OnJump() => OnCrouch();

    /// <summary>Stands up, when there is room for the head.</summary>
    protected override void OnCrouch()
    {
        float head = (Owner?.cameraCtrl.targetFocusHeight ?? Data.BodyHeight - Lowered) - Data.charBodyH_Sub + Data.groundOffset;
        if (!Physics.Ray(Char.trans.Position + new V3(0, head, 0), new V3(0, 1, 0), out _, Lowered, LayerHelper.GetCameraGunLayerMask()))
            GoIdle(ownAction: false);
    }

    protected override void OnRoll()
    {
        if (Data.currentBaseAction == GameEnum.ActionLabel.Roll || !HasStamina(Data.StamCost_Roll))
            return;
        GoIdle(ownAction: true);
        StartRoll();
    }

    /// <summary>Skills may leave the legs alone, which must not go on crouching then.</summary>
    protected override void StandUp() => GoIdle(ownAction: false);

    protected override void OnDisplayHandler()
    {
        if (Data.currentBaseAction != GameEnum.ActionLabel.Crouch)
            return;
        GoIdle(ownAction: true);
        Act(GameEnum.ActionLabel.Display);
    }

    protected override void OnBeginFall()
    {
        if (Data.currentBaseAction == GameEnum.ActionLabel.Jump)
            return;
        GoIdle(ownAction: true);
        Act(GameEnum.ActionLabel.Jump);
    }
}
