namespace LastCamp.Game.Objects;

/// <summary>On foot: standing, running, jumping, fighting. Most commands of a player end here.</summary>
public sealed class Char_Idle(StateMachine<Character> machine) : GroundState(machine, GameEnum.CharState.Char_Idle)
{
    const int LaunchEffect = 9018, PortalEffect = 9019;

    public override void Enter(object? param)
    {
        base.Enter(param);
        if (param is not null)
            return;
        Act(Data.currentBaseAction switch
        {
            GameEnum.ActionLabel.CrouchWalk => GameEnum.ActionLabel.Walk,
            GameEnum.ActionLabel.CrouchRun => GameEnum.ActionLabel.Run,
            _ => GameEnum.ActionLabel.Stand,
        });
        if (m_Statemachine!.BeforeStateId != GameEnum.CharState.Char_Crouch)
            Owner?.checkAimFireBtn();
    }

    public override void Update()
    {
        CountCheck();
        CheckReload();
        TakeChosenWeapon();
        RaiseSight();
    }

    public override void OnEvent(string nEventID, CmdEvtBase evtBase)
    {
        if (Data.currentBaseAction is GameEnum.ActionLabel.Parachuting or GameEnum.ActionLabel.ParachutingFollow && evtBase is not CmdEvt_Sign)
            return;
        switch (evtBase)
        {
            case CmdEvt_Char_WallRun when !TooFar:
                Char.ChangeState(GameEnum.CharState.Char_WallRun, null, true);
                break;
            case CmdEvt_Char_Ladder when !TooFar:
                Char.ChangeState(GameEnum.CharState.Char_Ladder, null, true);
                break;
            case CmdEvt_Char_Board board when !TooFar:
                OnBoardHandler(board);
                break;
            default:
                base.OnEvent(nEventID, evtBase);
                break;
        }
    }

    protected override void OnKey(Player player, CmdEvt_KeyState key)
    {
        if (key.keyType != GameEnum.KeyInput.Parachuting)
        {
            base.OnKey(player, key);
        }
        else if (!TooFar)
        {
            Data.JumpedByKey = true;
            Act(GameEnum.ActionLabel.Parachuting);
        }
    }

    protected override void OnJump()
    {
        string running = Data.currentBaseAction;
        if (running is GameEnum.ActionLabel.DoubleJump or GameEnum.ActionLabel.Grappling)
            return;
        bool again = running == GameEnum.ActionLabel.Jump;
        if (!HasStamina(again ? Data.StamCost_DoubleJump : Data.StamCost_Jump))
            return;
        Owner?.DropItemUse();
        if (again)
            Act(GameEnum.ActionLabel.DoubleJump);
        else if (running == GameEnum.ActionLabel.Sliding)
            ActAnyway(GameEnum.ActionLabel.Jump);
        else
            Act(GameEnum.ActionLabel.Jump);
    }

    protected override void OnRoll()
    {
        if (MayAim && HasStamina(Data.StamCost_Roll))
            StartRoll();
    }

    internal override bool MayCrouch => MayKneel && Data.currentBaseActionType != GameEnum.ActionType.Skill;

    protected override void OnCrouch()
    {
        if (!(IsLate ? MayKneel : MayCrouch))
            return;
        if (Data.isDashing)
            OnSliding();
        else
            Char.ChangeState(GameEnum.CharState.Char_Crouch, null, true);
    }

    void OnSliding()
    {
        if (Data.currentBaseAction != GameEnum.ActionLabel.Sliding && MayAim && HasStamina(Data.StamCost_Sliding))
            Act(GameEnum.ActionLabel.Sliding);
    }

    protected override void OnDisplayHandler()
    {
        if (Data.currentBaseAction is GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Display)
            Act(GameEnum.ActionLabel.Display);
    }

    /// <summary>The jump takes the fall over.</summary>
    protected override void OnBeginFall()
    {
        if (Data.currentBaseAction is not (GameEnum.ActionLabel.Jump or GameEnum.ActionLabel.DoubleJump))
            Act(GameEnum.ActionLabel.Jump);
    }

    void OnBoardHandler(CmdEvt_Char_Board board)
    {
        switch (board.boardType)
        {
            case GameEnum.BoardType.Spring:
                BodyEffects.Leave(Char, LaunchEffect);
                Data.LeapPower = board.UpPower;
                Char.doActionSkillByLabel(GameEnum.ActionLabel.Jump, 1, false, default, 0);
                SoundManager.PlayAt(Char, GameSoundId.Springboard);
                break;
            case GameEnum.BoardType.Side:
                BodyEffects.Leave(Char, LaunchEffect);
                Data.LeapPower = board.UpPower;
                Data.IsThrown = true;
                Char.doActionSkillByLabel(GameEnum.ActionLabel.Jump, 1, false, [board.direction * board.SidePower], 0);
                SoundManager.PlayAt(Char, GameSoundId.Springboard);
                break;
            case GameEnum.BoardType.Buff:
                Char.GetBuffPart().addBuff(board.BuffId, 0, 0);
                SoundManager.PlayAt(Char, GameSoundId.Buffboard);
                break;
            case GameEnum.BoardType.Portal:
                GoThrough(board.BuffId, board.InstanceId);
                break;
        }
    }

    void GoThrough(int id, int instanceId)
    {
        if (GameSceneManager.Instance is not { } map || map.GetOriginPortal(id, instanceId) is null || map.GetTargetPortal(id, instanceId) is not { } exit)
            return;
        if (Data.aimState != GameEnum.AimState.Null)
        {
            ActAnyway(GameEnum.ActionLabel.UpIdle);
            Char.GetMovePart().faceToRotation = true;
        }
        ActAnyway(GameEnum.ActionLabel.Stand);
        if (Owner is { } player)
            player.TriggerRenderFrameId = ObjManager.CurrRenderFrameId;
        BodyEffects.Leave(Char, PortalEffect);
        Char.trans.Position = exit.Node.ToWorld(exit.m_Offset);
        BodyEffects.Leave(Char, PortalEffect);
        SoundManager.PlayAt(Char, GameSoundId.Portal);
    }
}
