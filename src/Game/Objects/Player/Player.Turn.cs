/*
 * Turns the drawn body apart from the character's node, and shifts the capsule during a dash.
 * ViewObjFaceToObj eases bodyForwardAngle towards the yaw that BodyYaw picks from movement, aim
 * and stick. Menus and a set Pose bypass this and align the body with its node; freelook follows
 * its own direction.
 */
namespace LastCamp.Game.Objects;

public partial class Player
{
    /// <summary>Turns the visible body towards camera or stick; the character's own node keeps its rotation.</summary>
    public override void ViewObjFaceToObj(float seconds)
    {
        if (isUI_Show || ShownAt.Pose is not null || GetCurStateID() == GameEnum.CharState.Char_UIShow)
        {
            if (ViewGameObj is { } shown && shown.LocalRotation != Q.Identity)
                shown.LocalRotation = Q.Identity;
            return;
        }
        if (StopSyncRot)
            return;

        float rate = charData.BodyRotateSpeed * seconds;
        if (charData.isFreelook)
        {
            if (ViewGameObj is { } body && charData.FreelookForward != default)
                body.Rotation = SimMath.Slerp(body.Rotation, SimMath.Look(charData.FreelookForward), rate);
        }
        else
        {
            // Arguments are evaluated from left to right, so BodyYaw changes rate before it is
            // read as the last one. With speed 10 and 0.02 seconds it is 0.2, doubled to 0.4 under
            // LockedForwardMove, or 1 while aiming, which turns the body at once.
            bodyForwardAngle = SimMath.LerpAngle(bodyForwardAngle, BodyYaw(ref rate), rate);
            if (ViewGameObj is { } body)
                body.Rotation = SimMath.Euler(0, bodyForwardAngle, 0);
        }
    }

    float BodyYaw(ref float rate)
    {
        if (charData.LockedForwardMove)
        {
            // Only a dash with the stick within 75 degrees of ahead falls through to the node's
            // own yaw.
            if (!charData.isDashing || !StickIsAhead(75))
            {
                rate *= 2;
                return cameraCtrl.GetH();
            }
        }
        else if (GameSettings.IsServerPort || isCamTarget())
        {
            if (charData.isMoving && StickIsAhead(10))
                return cameraCtrl.GetH();
            if (charData.aimState is GameEnum.AimState.Aiming or GameEnum.AimState.AimingFinish)
            {
                rate = 1;
                return cameraCtrl.GetH();
            }
        }
        else if (charData.aimState == GameEnum.AimState.Null
            && charData.currentBaseAction is GameEnum.ActionLabel.Stand or GameEnum.ActionLabel.Crouch)
        {
            return charData.cameraAngleH;
        }
        return trans.Euler.Y;
    }

    /// <summary>360 and 0 both mean straight ahead.</summary>
    bool StickIsAhead(float within) => charData.JoyAngle == 360 || (charData.JoyAngle >= -within && charData.JoyAngle <= within);

    /// <summary>In a dash the body leans forward, and its capsule with it.</summary>
    void LeanController()
    {
        if (!CC || isUI_Show || StopSyncRot)
            return;
        V3 center = CC.Center;
        bool leans = charData.isDashing && !GetMovePart().jumping;
        // A centre off zero in Z is the mark of leaning, so the capsule is written only when the
        // state changes.
        if (leans == (center.Z != 0))
            return;
        CC.Center = new V3(0, center.Y, leans ? 0.3f : 0);
    }

    public void changeFaceToCamera() { }
}
