/*
 * Pulls the player straight to Data.HookPoint and decides how the pull ends. Update watches
 * distance and time, and the Move_Collide event reports obstacles; both can end in
 * JudgeDestination, which leaps, or stands if the hook holds a fighter. A wall ahead makes
 * onJumpCollided leap with a bounce instead. The hook data must be set before GotoFrame, since the
 * switch-out clears it along with the changes to mover and camera.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Being pulled to the point the hook holds. It ends in a leap that grows with the way pulled, in a bounce off what is
/// in the way, or in standing before the character that was caught.
/// </summary>
public sealed class Grappling : PlayerAction
{
    const float moveSpeed = 20;
    const float LeapPower = 1.4f;
    const float BouncePower = 0.5f;

    /// <summary>Seconds that a pull may take beyond twice its way. Whoever isn't pulled on his own device never gets there for others.</summary>
    const float Patience = 0.5f;

    /// <summary>
    /// Kept in a field so that onRecycle removes the very delegate that InitAction added.
    /// </summary>
    readonly DynamicDelegate.Callback<MoveFlags> collides;
    float jumpPower;
    float bouncePower;
    float timeLeft;
    V3 originPosition;

    public Grappling()
    {
        actionType = GameEnum.ActionType.Skill;
        isCostStaminaAction = true;
        collides = onJumpCollided;
    }

    public override void InitAction(ObjBase owner)
    {
        base.InitAction(owner);
        owner.GetEvent().addListener(CharEvent.Move_Collide, collides);
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        Data.targetPos = default;
        Data.targetPosList.Clear();
        StopMove(jumpToo: true);
        // Vertical speed without gravity keeps the path to the hook straight, also when it lies
        // above or below.
        Mover.useYspeed = true;
        Mover.useGravityPower = false;
        Mover.faceToRotation = false;
        Mover.speed = moveSpeed;
        Mover.StartMoveTo(Data.HookPoint, true, false);
        Body.Play("Grappling_Keep", Step * frame, 0.1f, 1, 0, 1, true, false);
        Rig.targetFOV = Data.DashFOV;
        Rig.targetCamOffset = Data.grapplingCamOffset;
        Rig.smooth = 3;
        originPosition = player.nodeTrans.Position;
        // Ten units at a speed of 20 take 0.5 seconds, so the pull may last 2 * 0.5 + 0.5 = 1.5
        // seconds.
        timeLeft = 2 * SimMath.Distance(originPosition, Data.HookPoint) / moveSpeed + Patience;
        // Both are set anew for each pull because onJumpCollided adds to them.
        jumpPower = LeapPower;
        bouncePower = BouncePower;
        SoundManager.PlaySound(120, player.GetAudioGameObj(), player.isCamTarget());
        player.GrapplingCost();
    }

    public override void Update()
    {
        base.Update();
        timeLeft -= Step;
        // A mover that has stopped, or a pull out of time, ends the action whatever distance is
        // left.
        JudgeDestination(Mover.isMoving && timeLeft > 0);
    }

    public void JudgeDestination(bool checkDis)
    {
        // Arrival means being within the body's radius plus 0.1 of the hook, as the centre of the
        // body need not reach the point itself.
        if (checkDis && SimMath.Distance(player.nodeTrans.Position, Data.HookPoint) > Data.Radius + 0.1f)
            return;
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        if (!Data.HookHoldsFighter)
        {
            Leap(GetCollidePower(), default);
            return;
        }
        // Held in a local because Start may give this action back before the buttons are checked.
        Player who = player;
        Start(nameof(Stand));
        who.checkContinueAimFireBtn();
    }

    void Leap(float share, ActionParams thrown)
    {
        Player who = player;
        // A pull over half the range, with jumpPower at 1.4, leaps with 0.7 of the player's normal
        // jump power.
        Data.LeapPower = Data.jumpPower * jumpPower * share;
        who.doActionSkillByLabel(nameof(Jump), 1, true, thrown, 0);
        who.checkContinueAimFireBtn();
    }

    /// <summary>The way pulled, as a share of the hook's range.</summary>
    public float GetCollidePower() => SimMath.Distance(originPosition, player.nodeTrans.Position) / GameHelper.m_GrappleDistance;

    public void onJumpCollided(MoveFlags flags)
    {
        V3 head = player.nodeTrans.Position + new V3(0, Data.BodyHeight, 0);
        // The ray runs 2 units forward from head height. If it meets nothing, the collision is
        // treated as an arrival, without a bounce.
        if (!PhysicsHelper.Raycast(head, player.nodeTrans.Forward, out Hit wall, 2, LayerHelper.GetGrapplingColliderLayerMask()))
        {
            JudgeDestination(false);
            return;
        }

        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        V3 away = SimMath.Reflect(Mover.getTargetDir(), wall.Normal);
        float share = GetCollidePower();
        if (SimMath.Angle(wall.Normal, away) < 45)
        {
            // Head on, the wall throws upwards, and only the part along it goes on.
            float headOn = SimMath.Dot(wall.Normal, away);
            // With unit vectors headOn is the cosine of the angle. At 1 jumpPower rises from 1.4
            // to 1.7, bouncePower stays 0.5 and no sideways throw remains; at 0.8 they become 1.64
            // and 0.52.
            jumpPower += headOn * 0.3f;
            bouncePower += (1 - headOn) * 0.1f;
            away -= wall.Normal * headOn;
        }
        Leap(share, [away * bouncePower * share]);
    }

    public override void executeSwichAction()
    {
        Mover.useYspeed = false;
        Mover.useGravityPower = true;
        Mover.faceToRotation = true;
        Data.HookPoint = default;
        Data.HookHoldsFighter = false;
        // The rope action in the upper layer is opened to cancelling first, so that UpIdle can
        // take its place.
        if (player.GetSkillPart().currentUpAction is UseGrapple rope)
        {
            rope.cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
            Start(nameof(UpIdle));
        }
        Rig.ResetFOV();
        Rig.ResetTargetCamOffset();
        Rig.smooth = 10;
        StopMove(jumpToo: true);
    }

    public override void onRecycle()
    {
        // Pairs with InitAction: a listener left on the owner would go on calling an action that
        // has been given back.
        obj?.GetEvent().removeListener(CharEvent.Move_Collide, collides);
        base.onRecycle();
    }
}
