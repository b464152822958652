/*
 * Launches the player once more in mid-air and supplies the clips and camera for the rise, the
 * fall and the landing. GotoFrame pays the stamina and calls onBeginJump, which sets the air
 * speed, leaps and shows the rise. With an aim, the rise and the fall move the aim camera instead
 * of playing a body clip, and the switch-out puts the camera back.
 */
namespace LastCamp.Game.Actions.Library;

/// <summary>The second jump, taken in the air out of the first.</summary>
public sealed class DoubleJump : JumpAction
{
    /// <summary>
    /// The camera offset from before an aimed jump moved it; the default vector means that none is
    /// saved.
    /// </summary>
    V3 DefaultArmingOffset;

    public override void GotoFrame(int frame, ActionParams args)
    {
        currentFrame = frame;
        player.checkTargetCamOffset();
        Data.StaminaCur -= Data.StamCost_DoubleJump;
        Data.isFallAction = false;
        onBeginJump(frame);
        if (Data.StamCost_DoubleJump == 0)
            BlurView();
    }

    public void onBeginJump(int frame)
    {
        SetAirSpeed();
        Data.isMoving = player.NeedToMove;
        Leap(Data.doubleJumpPower, Data.GravityPower);
        onBeginJumpAni();
        SoundManager.PlayBattleCommonSound(CommonSoundType.CommonSoundType_DoubleJump, player.GetAudioGameObj());
    }

    public override void onBeginJumpAni()
    {
        lastAimState = Data.aimState;
        if (IsAiming)
        {
            // Has to come before PlaceAimCamera, or the moved offset would be saved as the one to
            // return to.
            KeepAimCamera();
            Rig.ResetLookAtPos();
            PlaceAimCamera(camArmingOffset);
            return;
        }
        Rig.targetPivotOffset = Data.beginJumpPivotOffset;
        Rig.smooth = 5;
        PlayOnce("DoubleJumpRise", 0.4f, speed * 1.1f, 0.15f);
    }

    public override void onJumpFall()
    {
        lastAimState = Data.aimState;
        if (IsAiming)
        {
            KeepAimCamera();
            PlaceAimCamera(camFallArmingOffset);
            return;
        }
        Rig.targetPivotOffset = Data.beginFallPivotOffset;
        PlayOnce("DoubleJumpFall", 0.133f, speed, 0.15f);
    }

    public override void onJumpToGround()
    {
        if (player.StopSyncRot)
            FaceMotion();
        Touch();
        GoOn("DoubleJumpGround", 0.1f, 0.9f, 0.2f, 0.8f, 0.8f);
    }

    /// <summary>Keeps pushing until gravity wins.</summary>
    protected override void HitCeiling() { }

    void KeepAimCamera()
    {
        // The first save wins. By the time of the fall the rise may have moved the camera already,
        // and saving again would lose the earlier offset.
        if (DefaultArmingOffset == default)
            DefaultArmingOffset = Rig.targetCamOffset;
    }

    public override void executeSwichAction()
    {
        Data.isMoving = false;
        if (!IsAiming)
        {
            Rig.ResetTargetOffsets();
            Rig.smooth = 10;
        }
        else if (DefaultArmingOffset != default)
        {
            Rig.targetCamOffset = DefaultArmingOffset;
        }
    }

    public override void onRecycle()
    {
        // A leftover offset would block the save of the next jump and be restored in its place.
        DefaultArmingOffset = default;
        base.onRecycle();
    }
}
