/*
 * Turns the clips' calls into footsteps, stroke sounds and splashes. The footstep methods differ
 * only in the motion name they hand to Step, which passes it on to the player's FootstepComponent
 * unless this is a server port.
 */
namespace LastCamp.Game.Animation;

// Called by name from the clips, with the side of the foot: 0 left, 1 right.
public partial class AnimatorIK
{
    /// <summary>The splash of a swimmer's stroke.</summary>
    const int Splash = 58;

    public void ExecuteFootstepGround(int side) => Step(side, "JumpLand");
    public void ExecuteFootstepWalk(int side) => Step(side, "Walk");
    public void ExecuteFootstepCrouchWalk(int side) => Step(side, "Walk_Crouch");
    public void ExecuteFootstepRun(int side) => Step(side, "Run");
    public void ExecuteFootstepCrouchRun(int side) => Step(side, "Run_Crouch");
    public void ExecuteFootstepDash(int side) => Step(side, "Dash");

    /// <summary>
    /// Side 0 alone sounds, and before the server check; the splash follows either hand, but only
    /// for the player the camera watches.
    /// </summary>
    public void ExecuteSwimmingVFX(int side)
    {
        if (player is not null && side == 0)
            SoundManager.PlayAt(player, GameSoundId.Stroke);
        if (GameSettings.IsServerPort || player is null || !player.isCamTarget())
            return;
        if (ObjManager.Instance.CreatEffectById(Splash, null, GameEnum.EffectType.Effect, true) is { } splash
            && animator?.Bone(side == 0 ? HumanBone.LeftHand : HumanBone.RightHand) is { } hand)
            splash.nodeTrans.Position = hand.Position;
    }

    /// <summary>
    /// The side is cast straight to FootSide, so the clips' numbers must match that enum.
    /// </summary>
    void Step(int side, string motion)
    {
        if (!GameSettings.IsServerPort)
            player?.FootstepComponent?.ExecuteFootstep((FootstepComponent.FootSide)side, motion);
    }
}
