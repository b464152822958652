/*
 * Raises the gun, turns the aiming arm and sets the supporting hand on the gun. RaiseGun runs at
 * each late update that has an animator and character data; Aim and Rest call the others. For a
 * gun, Aim first sets AimPosition and CurrentActiveWeapon, then calls RotateArmAndHand and after
 * it UpdateArmsIK, while Rest calls UpdateArmsIK alone. Align does the turning both for a gun and
 * for the grapple, and the turns it keeps in fields carry over to the next picture.
 */
namespace LastCamp.Game.Animation;

public partial class AnimatorIK
{
    /// <summary>The animator's layer that raises the gun to the shoulder, whatever the legs do.</summary>
    const int AimLayer = 5;

    static readonly int Lowered = Animator.Id("Empty"), Raised = Animator.Id("Aiming"), RaisedLow = Animator.Id("CrouchAiming");

    /// <summary>Who fires single shots does not lower the gun between them.</summary>
    const float StaysRaised = 0.6f;

    /// <summary>Shares of a state's length.</summary>
    const float RaiseFade = 0.05f, LowerFade = 0.22f;

    /// <summary>
    /// Seconds the gun still stays up after aiming; at zero or below it is lowered.
    /// </summary>
    float raisedFor;

    void RaiseGun()
    {
        bool lives = Data.serverDead == GameEnum.CharDeadState.Live;
        bool aims = lives && IsAiming && Data.currentUpLayerAction is GameEnum.ActionLabel.Aiming or GameEnum.ActionLabel.ScopeAiming;
        bool calm = lives && IKUpAction() && !Data.unEquipWeapon && Data.currentBaseAction
            is GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Crouch or GameEnum.ActionLabel.Walk or GameEnum.ActionLabel.CrouchWalk or GameEnum.ActionLabel.Run;
        // Aiming refills the time, a calm stance lets it run out, anything else ends it at once.
        // Reloading is not calm, as IKUpAction refuses it, so the gun then drops with a fade of 0.
        raisedFor = aims ? StaysRaised : calm ? raisedFor - Time.Delta : 0;
        int wanted = raisedFor <= 0 ? Lowered : player!.GetCurStateID() == GameEnum.CharState.Char_Crouch ? RaisedLow : Raised;
        if (!animator!.IsIn(AimLayer, wanted))
            animator.Fade(AimLayer, wanted, aims ? RaiseFade : calm ? LowerFade : 0, 0);
    }

    /// <summary>Turns arm and hand so that the gun points at the aim.</summary>
    void RotateArmAndHand(Weapon_GunData gun)
    {
        armAlignmentWeight = IsAiming && CanRotateAimArm() ? 1 : 0;
        if (armAlignmentWeight <= 0.01f || !gun.alignRightUpperArmToAim)
        {
            // Clearing the kept turns makes the next aim start from the animated pose and not from
            // an old correction.
            upperArmRotation = handRotation = Q.Identity;
            return;
        }
        if (gun.AimReference is { } barrel && barrel)
            Align(gun.isLeftWeapon, barrel.Forward, AimPosition - barrel.Position);
    }

    /// <summary>
    /// With no barrel to go by, the body's forward stands for where the left arm points.
    /// </summary>
    void RotateArmAndHandWithoutWeapon(Node rig)
    {
        armAlignmentWeight = CanRotateAimArm() ? 1 : 0;
        if (armAlignmentWeight <= 0.01f)
            upperArmRotation = handRotation = Q.Identity;
        else
            Align(left: true, player!.nodeTrans.Forward, AimPosition - rig.Position);
    }

    void Align(bool left, V3 points, V3 wanted)
    {
        if ((left ? bonePos?.leftUpperArm : bonePos?.rightUpperArm) is not { } arm || (left ? bonePos?.leftHand : bonePos?.rightHand) is not { } hand || bonePos?.head is not { } head)
            return;
        Take(ref upperArmRotationAlignment, SimMath.FromTo(arm.DirToLocal(points), arm.DirToLocal(wanted)));
        // The head's own axis runs upwards along the bone, its third one ahead.
        float share = SimMath.Angle(AimPosition - head.Position, head.Forward) < maxAimAngle ? MathF.Min(1, smoothArmIKRotation * Time.Delta) : 0;
        // Read before the arm turns: the direction is given in the world and goes stale once the
        // arm carries the gun along, but in the hand's space it stays the same. Of a settled turn
        // of 10 degrees the arm takes 2 and the hand about 8.
        V3 inHand = hand.DirToLocal(points);
        // At 60 pictures a second the share is 30 / 60, half the way each time. Past maxAimAngle
        // it is 0 and the last turn stays.
        upperArmRotation = SimMath.Slerp(upperArmRotation, upperArmRotationAlignment, share);
        if (IKSolver.IsSound(upperArmRotation))
            arm.LocalRotation *= SimMath.Euler(Wrapped(upperArmRotation) * ArmShare);
        // The hand turns by what the arm has left, or the two together would point past the aim.
        Take(ref handRotationAlignment, SimMath.FromTo(inHand, hand.DirToLocal(wanted)));
        handRotation = SimMath.Slerp(handRotation, handRotationAlignment, share);
        if (IKSolver.IsSound(handRotation))
            hand.LocalRotation *= SimMath.Euler(Wrapped(handRotation));
    }

    /// <summary>
    /// A camera looking straight up or down has no heading and is refused. Headings of 355 and 5
    /// differ by 350, which wraps to -10 and so counts as within 15.
    /// </summary>
    bool CanRotateAimArm()
    {
        if (Rig is not { } rig || SimMath.Normalize(rig.Forward with { Y = 0 }) is var ahead && ahead == default)
            return false;
        return MathF.Abs(HeadTrack.NormalizeAngle(SimMath.ReadEuler(SimMath.Look(ahead)).Y - Node.Euler.Y)) < ArmTurnsWithin;
    }

    /// <summary>Keeps the supporting hand on the gun.</summary>
    public virtual void UpdateArmsIK()
    {
        if (CurrentActiveWeapon is not { } weapon || weapon.gunD is not { } gun || weapon.getGunType() is var kind && kind == GameEnum.Weapon_GunType.HMG
            || (kind == GameEnum.Weapon_GunType.SMG && !IsAiming) || (player!.isCamTarget() && Data.isScopeAiming)
            || (CameraManager.Instance?.mainCameraTrans is { } eye && player.getBodyDic(eye.Position, 0, false) > HandsSeenWithin))
            return;
        // Solvers are made at first use and again whenever isValidBones is false.
        if (LeftIK is not { isValidBones: true })
            LeftIK = new IKSolver(animator, IKGoal.LeftHand);
        if (RightIK is not { isValidBones: true })
            RightIK = new IKSolver(animator, IKGoal.RightHand);

        bool may = player.GetCurStateID() is GameEnum.CharState.Char_Idle or GameEnum.CharState.Char_Crouch or GameEnum.CharState.Char_Swimming
            && Data.currentUpLayerAction != GameEnum.ActionLabel.Reloading && (!IsShown || Data.openUIHandIK) && !(weapon.onFire && gun.disableIkOnShot);
        if (!may)
        {
            // The solvers are set to 0 once, at the change; after that the zero weight ends the
            // method here.
            if (supportIKWeight <= 0)
                return;
            supportIKWeight = 0;
            LeftIK.SetIKWeight(0);
            RightIK.SetIKWeight(0);
            return;
        }
        // Dashing is asked first, so a dash goes by useIkOnDash even while isMoving is set.
        bool holds = Data.isDashing ? gun.useIkOnDash : !Data.isMoving || gun.useIkOnRun;
        if (holds && gun.HandIKTarget)
        {
            supportIKWeight = 1;
        }
        else
        {
            // At 60 pictures a second about 0.42 of the weight goes each time: 1 falls to 0.58,
            // then to 0.34.
            supportIKWeight = SimMath.Lerp(supportIKWeight, 0, HandsLetGo * Time.Delta);
            if (supportIKWeight <= 0)
                return;
        }
        IKSolver hand = gun.isLeftWeapon ? RightIK : LeftIK;
        hand.SetIKWeight(supportIKWeight);
        if (gun.HandIKTarget is not { } target || !target)
            return;
        hand.SetIKPosition(target.Position);
        hand.SetIKRotation(target.Rotation);
    }

    /// <summary>
    /// A turn that IsSound refuses is dropped and the last accepted one kept.
    /// </summary>
    static void Take(ref Q kept, Q made)
    {
        if (IKSolver.IsSound(made))
            kept = made;
    }

    /// <summary>
    /// Needed before a turn is scaled: a fifth of 350 degrees would be 70, but wrapped to -10 it
    /// gives -2.
    /// </summary>
    static V3 Wrapped(Q q)
    {
        V3 angles = SimMath.ReadEuler(q);
        return new V3(HeadTrack.NormalizeAngle(angles.X), HeadTrack.NormalizeAngle(angles.Y), HeadTrack.NormalizeAngle(angles.Z));
    }
}
