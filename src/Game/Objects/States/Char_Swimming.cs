namespace LastCamp.Game.Objects;

/// <summary>
/// In water: swimming, or wading where it is shallow. The side that controls the character decides when one becomes the other and tells
/// everybody by key commands.
/// </summary>
public sealed class Char_Swimming : CommandState
{
    const int WadingBuff = 108001000;
    const float Shallow = 0.75f, GraceSeconds = 0.2f, FeelAhead = 2;

    /// <summary>Every so many logic frames a person says again that he swims: whoever missed it, as he still reeled or hung on a wall there, would let him walk on the bed.</summary>
    const int Again = 8;

    const float UsualStep = 0.45f, UsualSlope = 58;

    readonly DynamicDelegate.Callback<MoveFlags> collided;
    PoolRef<Buff>? deBuff;

    /// <summary>Seconds left in which an obstacle under water counts as ground.</summary>
    float depthOnGrondFrame;

    public Char_Swimming(StateMachine<Character> machine) : base(machine, GameEnum.CharState.Char_Swimming) => collided = onJumpCollided;

    AssistComponet Probe => Owner!.AssistComponet;

    /// <summary>Only the water itself brings a character here, unchecked.</summary>
    public override bool EnterStateChk(int nStateID) => false;

    public override void Enter(object? param)
    {
        if (Char.StopSyncRot)
        {
            Char.GetMovePart().faceToRotation = true;
            Char.ChangeBodyRotateImm();
            Char.StopSyncRot = false;
        }
        depthOnGrondFrame = 0;
        SoundManager.PlayAt(Char, GameSoundId.Splash);
        if (IsShoalWater(Char.GetCmdPart().CmdEvtSwimming.waterDepth))
            AddDeBuff();
        else
            Act(SwimmingLabel);
        if (Char.CC)
        {
            Char.CC.StepOffset = Char.CC.Height - 0.2f;
            Char.CC.SlopeLimit = 90;
        }
        Char.GetEvent().addListener(CharEvent.Move_Collide, collided);
    }

    public override void Leave()
    {
        if (Char.CC)
        {
            Char.CC.StepOffset = UsualStep;
            Char.CC.SlopeLimit = UsualSlope;
        }
        Char.GetEvent().removeListener(CharEvent.Move_Collide, collided);
        ClearDeBuff();
        Probe.ExitSwimmingState();
    }

    public override void Release() => ClearDeBuff();

    string SwimmingLabel =>
        Data.currentUpLayerAction != GameEnum.ActionLabel.UpIdle ? GameEnum.ActionLabel.SwimmingSlowMove
        : Char.NeedToMove ? GameEnum.ActionLabel.SwimmingMove
        : GameEnum.ActionLabel.Swimming;

    bool IsShoalWater(float depth) => depth < Data.BodyHeight * Shallow;

    void AddDeBuff()
    {
        ClearDeBuff();
        deBuff = Char.GetBuffPart().addBuff(WadingBuff, 0, 0)?.Ref;
    }

    void ClearDeBuff()
    {
        deBuff?.Item?.Finish();
        deBuff = null;
    }

    void TellAction(int baseActionId) => Char.GetCmdPart().On_KeyState(GameEnum.KeyInput.SyncAction, baseActionId, 0);

    void SwitchShoalWaterAction()
    {
        if (deBuff is not null || !Data.Swims)
            return;
        TellAction(Data.currentBaseAction switch
        {
            GameEnum.ActionLabel.Swimming => (int)GameEnum.BaseActionId.Stand,
            GameEnum.ActionLabel.SwimmingSlowMove => (int)GameEnum.BaseActionId.Walk,
            _ => Data.isDashing ? (int)GameEnum.BaseActionId.Dash : (int)GameEnum.BaseActionId.Run,
        });
        // Whoever plays here doesn't wait for the answer.
        if (Data.IsPlayedHere && deBuff is null)
            AddDeBuff();
    }

    /// <summary>The swimmer has touched the ground, or something that it can climb.</summary>
    void onJumpCollided(MoveFlags flags)
    {
        if (!Char.IsSteeredHere || Data.currentBaseAction is not (GameEnum.ActionLabel.SwimmingMove or GameEnum.ActionLabel.SwimmingSlowMove))
            return;
        if ((flags & MoveFlags.Below) != 0)
        {
            SwitchShoalWaterAction();
            return;
        }
        if ((flags & MoveFlags.Sides) == 0 || depthOnGrondFrame > 0)
            return;
        V3 feet = Char.trans.Position, ahead = Char.trans.Forward;
        int mask = LayerHelper.GetGrapplingColliderLayerMask();
        if (!Physics.Ray(feet, ahead, out _, FeelAhead, mask) || Physics.Ray(feet + new V3(0, Data.BodyHeight, 0), ahead, out _, FeelAhead, mask))
            return;
        depthOnGrondFrame = GraceSeconds;
        SwitchShoalWaterAction();
    }

    public override void Update()
    {
        if (!Char.IsSteeredHere)
            return;
        if (GameSettings.isMultiplayer && !Data.Is_AI && ObjManager.CurrRenderFrameId % Again == 0)
            Probe.TellSwimming();
        if (depthOnGrondFrame > 0)
        {
            depthOnGrondFrame -= GameSettings.Instance.fixDeltaTime;
            bool pushes = (Char.moveflags & MoveFlags.Sides) != 0 && Char.trans.Position.Y >= Probe.GetWaterPositionY(false);
            if (depthOnGrondFrame <= 0 || !pushes)
                depthOnGrondFrame = 0;
        }
        else if (!Probe.TryEnterSwimming())
        {
            if (Data.currentBaseAction is not (GameEnum.ActionLabel.Jump or GameEnum.ActionLabel.DoubleJump))
                Char.GetCmdPart().On_KeyState(GameEnum.KeyInput.SyncState, GameEnum.CharState.Char_Idle, 0);
        }
        else if (IsShoalWater(Probe.GetWaterDepth()))
        {
            SwitchShoalWaterAction();
        }
        else if (!Data.Swims)
        {
            TellAction(ActionManager.instance.getActionID(SwimmingLabel));
            if (Data.IsPlayedHere)
                ClearDeBuff();
        }
    }

    protected override void OnKey(Player player, CmdEvt_KeyState key)
    {
        switch (key.keyType)
        {
            // A client names state and action; only what the water itself asks for is followed.
            case GameEnum.KeyInput.SyncState:
                if (key.value1 == GameEnum.CharState.Char_Idle)
                    Char.ChangeState(GameEnum.CharState.Char_Idle, null, false);
                break;
            case GameEnum.KeyInput.SyncAction:
                SwitchTo(key.value1);
                break;
            default:
                base.OnKey(player, key);
                break;
        }
    }

    void SwitchTo(int baseActionId)
    {
        switch (baseActionId)
        {
            case (int)GameEnum.BaseActionId.Stand or (int)GameEnum.BaseActionId.Walk or (int)GameEnum.BaseActionId.Run or (int)GameEnum.BaseActionId.Dash:
                if (deBuff is null)
                    AddDeBuff();
                break;
            case (int)GameEnum.BaseActionId.Swimming or (int)GameEnum.BaseActionId.SwimmingMove or (int)GameEnum.BaseActionId.SwimmingSlowMove:
                ClearDeBuff();
                break;
            default:
                return;
        }
        // Whoever has begun to aim since this was sent would aim with the gun on his back.
        if (baseActionId == (int)GameEnum.BaseActionId.SwimmingMove && Data.currentUpLayerAction != GameEnum.ActionLabel.UpIdle)
            baseActionId = (int)GameEnum.BaseActionId.SwimmingSlowMove;
        Act(ActionManager.instance.getActionLabelById(baseActionId));
    }

    protected override void OnJump()
    {
        string running = Data.currentBaseAction;
        if (Data.Swims || running is GameEnum.ActionLabel.DoubleJump or GameEnum.ActionLabel.Grappling)
            return;
        bool again = running == GameEnum.ActionLabel.Jump;
        if (!HasStamina(again ? Data.StamCost_DoubleJump : Data.StamCost_Jump))
            return;
        Owner?.DropItemUse();
        Act(again ? GameEnum.ActionLabel.DoubleJump : GameEnum.ActionLabel.Jump);
    }

    protected override bool MayAim => true;

    internal override bool Stands => !Data.Swims;

    /// <summary>The hands are needed: no more fast strokes.</summary>
    protected override void FreeHands()
    {
        if (Data.currentBaseAction == GameEnum.ActionLabel.SwimmingMove)
            Act(GameEnum.ActionLabel.SwimmingSlowMove);
    }

    protected override bool CanTake(Grenade grenade) => true;

    protected override void TakeGrenade(WeaponSystem weapons, Grenade grenade)
    {
        FreeHands();
        weapons.EquipGrenade(grenade);
    }
}
