namespace LastCamp.Game.Controls;

public sealed partial class CameraManager
{
    /// <summary>Metres from the lower to the upper edge of the picture, at the killer's distance.</summary>
    const float KillerFrame = 12;

    const float NarrowestKillerFov = 30, KillerTurnRate = 5;

    /// <summary>How far right of the middle the killer stands, clear of what is written about him: a share of the field of view.</summary>
    const float KillerAside = 0.3f;

    /// <summary>Turns the view of the fallen a frame's way towards a fighter. A living player's rig is his aim, and is left alone.</summary>
    public void TurnToKiller(int pvpId)
    {
        if (cam == null || target?.IsDeadState() == false || ObjManager.Instance.GetCharacterByPvpId(pvpId) is not { } killer)
            return;
        Node eye = cam.Node;
        V3 way = killer.nodeTrans.Position + new V3(0, killer.charData.BodyHeight, 0) - eye.Position;
        V3 from = SimMath.ReadEuler(eye.Rotation), to = SimMath.ReadEuler(SimMath.Look(way));
        float share = KillerTurnRate * Time.Delta;
        float yaw = SimMath.LerpAngle(from.Y, to.Y - KillerAside * cam.Fov, share), pitch = SimMath.DeltaAngle(0, SimMath.LerpAngle(from.X, to.X, share));
        // Once the body is gone, the camera stays where it was.
        if (target?.cameraCtrl is not { } rig)
        {
            eye.Rotation = SimMath.Euler(pitch, yaw, 0);
            return;
        }
        rig.SetHV(yaw, -pitch);
        rig.SetFOV(Math.Clamp(KillerFrame / SimMath.Length(way) / SimMath.Radians, NarrowestKillerFov, rig.defaultFOV));
    }
}
