/*
 * Base for moves that commit the player to one direction. Go pays and starts the move, Duck halves
 * the collision height and sets the camera for it, and onRollEnd hands over to shooting, moving or
 * standing. The camera is put back at the switch-out, the height at the end of the roll and again
 * at the recycle.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>Rolling and sliding: a fast move in one direction that the stick cannot steer, made small.</summary>
public abstract class DodgeAction : PlayerAction
{
    protected DodgeAction()
    {
        actionType = GameEnum.ActionType.Skill;
        isCostStaminaAction = true;
    }

    /// <summary>Pays, and starts the move along the given direction, or straight ahead; gives the blend time of the clip.</summary>
    protected float Go(ActionParams args, int stamina)
    {
        Data.StaminaCur -= stamina;
        SetSpeed(Data.RollSpeed);
        Mover.StartMove(args.Count > 0 ? args[0].Vector : player.nodeTrans.Forward, false);
        return args.Count > 1 ? args[1].Float : 0.15f;
    }

    protected void Duck(float fieldOfView)
    {
        Rig.targetFOV = fieldOfView;
        if (!IsAiming)
            Rig.SetTargetOffsets(Data.standPivotOffset, Data.rollCamOffset);
        BlurView();
        player.SetCharacterCtrlHeight(Data.BodyHeight * 0.5f, false);
        SoundManager.PlayBattleCommonSound(CommonSoundType.CommonSoundType_Roll, player.GetAudioGameObj());
    }

    public void onRollEnd()
    {
        // Kept in locals because Start may give this action back, while the fire button is still
        // handled after it.
        Player who = player;
        CharData data = Data;
        bool gunInSight = Weapons.hasActiveGun() && !who.isHideActiveWeapon();
        if (gunInSight)
            who.checkAimFireBtn();

        who.SetCharacterCtrlHeight(data.BodyHeight, false);
        cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
        // A held fire button without a gun in sight is passed on only after Stand has begun, so
        // that the attack starts from there and not from the roll.
        if (!gunInSight && (data.Btn_Fire || data.Btn_LeftFire))
        {
            Start(nameof(Stand));
            who.onFireBtn(true, data.Btn_LeftFire, false);
            return;
        }
        Start(who.NeedToMove ? Gait : nameof(Stand));
    }

    public override void executeSwichAction()
    {
        Rig.ResetFOV();
        Rig.ResetTargetOffsets();
    }

    public override void onRecycle()
    {
        // Covers exits that bypass onRollEnd, which would otherwise leave the body at half its
        // height.
        player?.SetCharacterCtrlHeight(Data.BodyHeight, false);
        base.onRecycle();
    }
}
