using LastCamp.Game.Core;
using LastCamp.Game.Objects;

namespace LastCamp.Client;

/// <summary>
/// Looks over a fighter's shoulder at the enemy, or else along the way. It is calmer than the fighter's own rig, which jumps into the sights
/// and turns as quickly as a bot likes.
/// </summary>
sealed class ChaseCamera
{
    const float Head = 1.7f, Radius = 0.25f, RestingPitch = 7, ShareOfPitch = 0.7f;

    // Per second
    const float FightTurn = 6, WalkTurn = 2.2f, Climb = 8, Retreat = 3;

    /// <summary>A wall nearer than this is not worth looking at.</summary>
    const float OpenView = 9;

    static readonly V3 Shoulder = new(0.95f, 0.25f, -2.9f);

    static ReadOnlySpan<float> Glances => [0, 25, -25, 50, -50];

    Player? followed;
    float yaw, pitch, height, reach;

    public void Place(Node eye, Player fighter)
    {
        bool cut = !ReferenceEquals(fighter, followed);
        followed = fighter;
        V3 head = fighter.nodeTrans.Position + new V3(0, Head, 0);
        height = SimMath.Lerp(height, head.Y, Share(Climb));
        Turn(head, fighter, cut);

        Q look = SimMath.Euler(pitch, yaw, 0);
        V3 way = look * Shoulder + new V3(0, height - head.Y, 0);
        float length = SimMath.Length(way);
        float free = PhysicsHelper.SphereCast(new Ray(head, way), Radius, out Hit wall, length, LayerHelper.GetGroundLayerMask()) ? wall.Distance / length : 1;
        reach = MathF.Min(free, SimMath.Lerp(reach, free, Share(Retreat)));
        (eye.Position, eye.Rotation) = (head + way * reach, look);

        float Share(float rate) => cut ? 1 : rate * Time.Delta;
    }

    void Turn(V3 head, Player fighter, bool cut)
    {
        if (fighter.IsDeadState())
            return;
        bool fights = fighter.charData.aimState != Game.GameEnum.AimState.Null;
        float share = cut ? 1 : (fights ? FightTurn : WalkTurn) * Time.Delta;
        yaw = SimMath.LerpAngle(yaw, fights ? fighter.cameraCtrl.angleH : OpenSide(head, fighter.nodeTrans.Euler.Y), share);
        pitch = SimMath.Lerp(pitch, RestingPitch - (fights ? fighter.cameraCtrl.angleV * ShareOfPitch : 0), share);
    }

    /// <summary>The direction next to a heading in which one sees farthest.</summary>
    static float OpenSide(V3 head, float heading)
    {
        float best = heading, farthest = 0;
        foreach (float glance in Glances)
        {
            V3 way = SimMath.Euler(0, heading + glance, 0) * V3.UnitZ;
            if (!Physics.Ray(head, way, out Hit wall, OpenView, LayerHelper.GetGroundLayerMask()))
                return heading + glance;
            if (wall.Distance > farthest)
                (best, farthest) = (heading + glance, wall.Distance);
        }
        return best;
    }
}
