using LastCamp.Game.Core;
using LastCamp.Game.Objects;

namespace LastCamp.Client;

/// <summary>
/// Looks over a fighter's shoulder at the enemy, or else along the way. It is calmer than the fighter's own rig, which jumps into the sights
/// and turns as quickly as a bot likes.
/// </summary>
sealed class ChaseCamera
{
    const float Head = 1.7f, Behind = 2.9f, Radius = 0.25f, RestingPitch = 7, ShareOfPitch = 0.7f, Roomier = 0.3f;

    // Per second
    const float FightTurn = 6, WalkTurn = 2.2f, Climb = 8, Retreat = 3, Swap = 2.5f;

    /// <summary>A wall nearer than this is not worth looking at.</summary>
    const float OpenView = 9;

    static readonly V3 Shoulder = new(0.95f, 0.3f, 0);

    static ReadOnlySpan<float> Glances => [0, 25, -25, 50, -50, 80, -80];

    Player? followed;
    float yaw, pitch, height, reach;

    /// <summary>From 0, over the left shoulder, to 1.</summary>
    float side = 1;

    /// <summary>The enemy a fighter is after, unless something stands between them.</summary>
    public static Character? EnemyInSight(Player fighter)
    {
        if (fighter.charData.focusTarget is not { } enemy || enemy.IsDeadState())
            return null;
        V3 way = enemy.nodeTrans.Position - fighter.nodeTrans.Position;
        return Physics.Ray(HeadOf(fighter), way, out _, SimMath.Length(way), LayerHelper.GetGroundLayerMask()) ? null : enemy;
    }

    public void Place(Node eye, Player fighter)
    {
        bool cut = !ReferenceEquals(fighter, followed);
        followed = fighter;
        V3 head = HeadOf(fighter);
        height = SimMath.Lerp(height, head.Y, Share(Climb));
        if (!fighter.IsDeadState())
            Turn(head, fighter, cut);

        Q look = SimMath.Euler(pitch, yaw, 0);
        V3 beside = look * Shoulder + new V3(0, height - head.Y, 0), left = beside - look * new V3(2 * Shoulder.X, 0, 0), back = look * new V3(0, 0, -Behind);
        side = SimMath.Lerp(side, Room(head, left, back) > Room(head, beside, back) + Roomier ? 0 : 1, Share(Swap));
        // Aside first and back from there: a wall behind brings the camera beside the head, not into it.
        V3 aside = SimMath.Lerp(left, beside, side), corner = head + aside * Free(head, aside);
        float free = Free(corner, back);
        reach = MathF.Min(free, SimMath.Lerp(reach, free, Share(Retreat)));
        (eye.Position, eye.Rotation) = (corner + back * reach, look);

        float Share(float rate) => cut ? 1 : rate * Time.Delta;
    }

    void Turn(V3 head, Player fighter, bool cut)
    {
        V3? aim = EnemyInSight(fighter) is { } enemy ? SimMath.ReadEuler(SimMath.Look(HeadOf(enemy) - head)) : null;
        float share = cut ? 1 : (aim is null ? WalkTurn : FightTurn) * Time.Delta;
        yaw = SimMath.LerpAngle(yaw, aim?.Y ?? OpenSide(head, fighter.nodeTrans.Euler.Y), share);
        pitch = SimMath.Lerp(pitch, RestingPitch + SimMath.DeltaAngle(0, aim?.X ?? 0) * ShareOfPitch, share);
    }

    static V3 HeadOf(Character fighter) => fighter.nodeTrans.Position + new V3(0, Head, 0);

    static float Room(V3 head, V3 aside, V3 back)
    {
        float free = Free(head, aside);
        return free + Free(head + aside * free, back);
    }

    /// <summary>The share of a way that the camera can go.</summary>
    static float Free(V3 from, V3 way)
    {
        float length = SimMath.Length(way);
        return PhysicsHelper.SphereCast(new Ray(from, way), Radius, out Hit wall, length, LayerHelper.GetGroundLayerMask()) ? wall.Distance / length : 1;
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
