/*
 * Raises buffAutoAim on execute, looks for a target at updates while a human player with a gun has
 * none, and on clearing lowers the flag and releases target and camera. Value1[0] is the focus
 * speed of the camera, Value1[1] goes into the search.
 */
namespace LastCamp.Game.Buffs;

/// <summary>Turns the camera of a human player to enemies near the middle of the screen.</summary>
sealed class BuffAutoAim : BuffBehaviour
{
    const float UsualFocusSpeed = 2.5f;

    public override void onExecute()
    {
        if (Player is not null)
            Data.buffAutoAim = true;
    }

    public override void onUpdate()
    {
        if (Player is not { } player || Data.Is_AI || player.FocusTarget is not null || player.weaponSystem.getActiveGun()?.gunD.Gundata is not { } gun)
            return;
        float reach = gun.AIWeaponScopeAimRange;
        // When the camera's last hitter passes the check, neither the search nor the camera change
        // below runs.
        if (player.isCamTarget() && CameraManager.Instance!.lastHitter is { } aimed && player.checkFocusTarget(aimed, reach))
            return;
        player.getCenterFocusTarget(reach, Value1[1], true);
        if (player.FocusTarget is not null)
            player.CameraFocusChangeType(Value1[0], GameEnum.CameraFocusType.PlayTargetUpChest, true);
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (Player is not { charData: { } data } player)
            return;
        data.buffAutoAim = false;
        // The updates pass over an AI, so there is no focus of this buff to undo.
        if (data.Is_AI)
            return;
        player.CameraFocusChangeType(UsualFocusSpeed, GameEnum.CameraFocusType.Null, false);
        player.FocusTarget = null;
    }
}
