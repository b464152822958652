namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Aiming the hook while its button is held, shooting it on release, and drawing the rope until the pull is over.
/// </summary>
public sealed class UseGrapple : ThrowAction
{
    const float hookSpeed = 80;
    const float HangTime = 0.4f;
    const int Rope = 7;

    float currentTime;
    float renderTime;
    float pauseTime;
    bool complete;
    bool updateUI;
    bool keyUp;

    public UseGrapple() => actionType = GameEnum.ActionType.Skill;

    V3 Hand => player.RuleBone(HumanBone.LeftHand);

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        CheckState();
        Data.HookLetGo = false;
        complete = false;
        currentTime = renderTime = pauseTime = 0;
        FaceCamera();
        HoldReady(Rope);
        player.AniPlay("Grappling_Start", Step * frame, 0.3f, 1, 0.15f, ThrowLayer);
        updateUI = true;
        keyUp = false;
        if (Data.currentBaseAction is nameof(Jump) or nameof(DoubleJump))
        {
            pauseTime = HangTime;
            Mover.PauseMove();
        }
        SphereRaycastAll();
        UpdateHitpointEffect();
    }

    void FaceCamera()
    {
        player.nodeTrans.Rotation = SimMath.Euler(0, Data.cameraAngleH, 0);
        player.ChangeBodyRotateImm();
    }

    /// <summary>A person's hook holds where the server says once it flies. Until then only his own device has to know.</summary>
    public void SphereRaycastAll()
    {
        if (!GameSettings.isMultiplayer || Data.Is_AI || Data.isMyPlayer)
            player.GrapplingReceive(Rig.Node.Position, Rig.Node.Forward);
    }

    /// <summary>Shows the viewer where the hook would hold.</summary>
    public void UpdateHitpointEffect()
    {
        if (!player.isCamTarget())
            return;
        bool holds = player.FindHold(Rig.Node.Position, Rig.Node.Forward, out Hit hold);
        if (holds && hitEffect is not null)
            hitEffect.nodeTrans.Position = hold.Point;
        if (holds == updateUI)
            return;
        updateUI = holds;
        ForbidAim(!holds);
        if (hitEffect is not null)
            hitEffect.node.Active = holds;
    }

    static void ForbidAim(bool forbidden) => EventCenter.sendForLua(SystemEvent.ON_AIM_FORBID, forbidden, true);

    internal override int FramesLeft => Data.HookFlies && !complete ? Math.Max(1, (int)((SimMath.Distance(Data.HookPoint, Hand) / hookSpeed - currentTime) / Step) + 1) : 0;

    public override void Update()
    {
        base.Update();
        if (pauseTime > 0)
        {
            pauseTime -= Step;
            if (pauseTime <= 0)
                Mover.ResumeMove();
        }
        if (Data.HookFlies)
        {
            if (!keyUp)
                Shoot();
            CheckGrappling();
            return;
        }
        CheckState();
        if (Data.HookLetGo)
            return;
        SphereRaycastAll();
        UpdateHitpointEffect();
    }

    void Shoot()
    {
        keyUp = true;
        if (!player.isCamTarget())
            return;
        SoundManager.Play(118);
        ForbidAim(false);
        if (updateUI && hitEffect is not null)
            hitEffect.nodeTrans.Position = Data.HookPoint;
    }

    public void CheckGrappling()
    {
        if (complete)
            return;
        currentTime += Step;
        if (currentTime * hookSpeed <= SimMath.Distance(Data.HookPoint, Hand))
            return;

        complete = true;
        Player who = player;
        lineEffect?.SetPosition(1, Data.HookPoint);
        who.AniPlay("Empty", 0, 1, 1, 0.15f, ThrowLayer);
        Mover.ResumeMove();
        if (!Data.HookHolds)
        {
            who.GrapplingFailed();
            cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
            Start(nameof(UpIdle));
            who.checkContinueAimFireBtn();
            return;
        }
        if (who.isCamTarget())
            SoundManager.Play(119);
        Arms.Play("UpIdle", 0, 0.1f, 1, 0.25f, 0, false, false);
        ToIdleWithoutAction(who);
        // The hook ends a slide as a jump does. Anything else that it cannot end goes on without it.
        if (Data.currentBaseAction == nameof(Sliding) ? !who.ActAnyway(nameof(Grappling)) : !who.Act(nameof(Grappling)))
            who.LetGoOfHook();
    }

    public override void LateUpdate()
    {
        if (!Data.HookFlies)
            FaceCamera();
    }

    public override void Show(float seconds)
    {
        if (Data.HookFlies)
            UpdateLineRenderer(seconds);
    }

    public void UpdateLineRenderer(float seconds)
    {
        if (lineEffect is null)
            return;
        V3 hand = Hand;
        V3 way = Data.HookPoint - hand;
        if (!complete)
            renderTime += seconds;
        float flown = renderTime * hookSpeed;
        lineEffect.SetPosition(0, hand);
        lineEffect.SetPosition(1, complete || flown > SimMath.Length(way) ? Data.HookPoint : hand + SimMath.Normalize(way) * flown);
    }

    public override void executeSwichAction()
    {
        base.executeSwichAction();
        Mover.ResumeMove();
        // Something has cut off its flight, which may have been over on his own device, and the hook used up.
        if (Data.HookFlies && !complete)
            SyncServerGameFrame.Instance?.TellBag(Data.PvpId);
        Data.HookHolds = Data.HookFlies = Data.HookLetGo = false;
        if (player.isCamTarget())
            ForbidAim(false);
    }
}
