using LastCamp.Game.Core;
using LastCamp.Game.Objects;

namespace LastCamp.Client;

/// <summary>
/// Looks over a fighter's shoulder at the enemy, or else along the way. It is calmer than the fighter's own rig, which jumps into the sights
/// and turns as quickly as a bot likes.
/// </summary>
sealed class ChaseCamera
{
    const float Head = 1.7f, Belt = 0.9f, Behind = 2.9f, Shoulder = 0.95f, AboveHead = 0.3f, GrassTop = 1.1f, Radius = 0.25f;
    const float RestingPitch = 7, ShareOfPitch = 0.7f, Roomier = 0.2f;

    /// <summary>Rock is drawn well outside what one bumps into.</summary>
    const float OffWall = 0.9f;

    /// <summary>Degrees from the middle of the picture within which the fighter stays.</summary>
    const float FrameDown = 19, FrameAside = 24;

    // Shares of the way back
    const float Cramped = 0.6f, Roomy = 0.8f;

    // Per second
    const float FightTurn = 6, WalkTurn = 2.2f, Climb = 8, Retreat = 3, Swap = 4;

    /// <summary>A wall nearer than this is not worth looking at.</summary>
    const float OpenView = 9;

    static ReadOnlySpan<float> Rises => [0, 0.8f, 1.6f];
    static ReadOnlySpan<float> Swings => [0, 30, -30, 60, -60, 90, -90, 135, -135];
    static ReadOnlySpan<float> Glances => [0, 25, -25, 50, -50, 80, -80];

    Player? followed;
    float yaw, pitch, height, swing, lift, aside, reach;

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

        // With a wall at the fighter's back, a cut is better than a flight through his head.
        cut |= Free(head, Back(swing, lift)) < Cramped;
        (float wantedSwing, float wantedLift) = Roomiest(head);
        (swing, lift) = (SimMath.Lerp(swing, wantedSwing, Share(Swap)), SimMath.Lerp(lift, wantedLift, Share(Swap)));
        V3 right = SimMath.Euler(0, yaw + swing, 0) * V3.UnitX, back = Back(swing, lift + height - head.Y);
        aside = SimMath.Lerp(aside, Aside(head, back, right), Share(Swap));
        if (Free(head, back + right * aside) < Cramped)
            aside = 0;
        V3 way = back + right * aside;
        float free = Free(head, way);
        reach = MathF.Min(free, MathF.Max(Cramped, SimMath.Lerp(reach, free, Share(Retreat))));
        eye.Position = OverGrass(head + way * reach);
        eye.Rotation = Holding(fighter.nodeTrans.Position + new V3(0, fighter.IsDeadState() ? 0 : Belt, 0) - eye.Position);

        float Share(float rate) => cut ? 1 : rate * Time.Delta;
    }

    /// <summary>The look, turned just so far that what lies this way stays well inside the picture.</summary>
    Q Holding(V3 way)
    {
        V3 to = SimMath.ReadEuler(SimMath.Look(way));
        return SimMath.Euler(Towards(pitch, to.X, FrameDown), Towards(yaw + swing, to.Y, FrameAside), 0);

        static float Towards(float from, float to, float slack) => to - Math.Clamp(SimMath.DeltaAngle(from, to), -slack, slack);
    }

    static V3 OverGrass(V3 at)
    {
        var grass = new V3(0, GrassTop, 0);
        return at + grass * MathF.Min(1 - Free(at, -grass), Free(at, grass));
    }

    V3 Back(float turned, float raised) => SimMath.Euler(pitch, yaw + turned, 0) * new V3(0, AboveHead, -Behind) + new V3(0, raised, 0);

    /// <summary>The least way round the fighter, and up over steps or a low wall, that leaves room behind the camera.</summary>
    (float Swing, float Lift) Roomiest(V3 head)
    {
        (float, float) best = default;
        float most = 0;
        foreach (float turned in Swings)
        {
            foreach (float rise in Rises)
            {
                float free = Free(head, Back(turned, rise));
                if (free > Roomy)
                    return (turned, rise);
                if (free > most)
                    (best, most) = ((turned, rise), free);
            }
        }
        return best;
    }

    /// <summary>Metres to the right: over a shoulder that has room, and down the middle of a lane.</summary>
    float Aside(V3 head, V3 back, V3 right)
    {
        V3 behind = head + back * Free(head, back);
        float toRight = MathF.Min(Room(head, right), Room(behind, right)), toLeft = MathF.Min(Room(head, -right), Room(behind, -right));
        if (toRight + toLeft < 0)
            return (toRight - toLeft) / 2;
        return Math.Clamp(toLeft > toRight + (aside < 0 ? -Roomier : Roomier) ? -Shoulder : Shoulder, -toLeft, toRight);
    }

    void Turn(V3 head, Player fighter, bool cut)
    {
        V3? aim = EnemyInSight(fighter) is { } enemy ? SimMath.ReadEuler(SimMath.Look(HeadOf(enemy) - head)) : null;
        float share = cut ? 1 : (aim is null ? WalkTurn : FightTurn) * Time.Delta;
        yaw = SimMath.LerpAngle(yaw, aim?.Y ?? OpenSide(head, fighter.nodeTrans.Euler.Y), share);
        pitch = SimMath.Lerp(pitch, RestingPitch + SimMath.DeltaAngle(0, aim?.X ?? 0) * ShareOfPitch, share);
    }

    static V3 HeadOf(Character fighter) => fighter.nodeTrans.Position + new V3(0, Head, 0);

    /// <summary>How far the camera may go to a side; below 0 where it is too near a wall already.</summary>
    static float Room(V3 from, V3 side) =>
        Physics.Ray(from, side, out Hit wall, Shoulder + OffWall, LayerHelper.GetGroundLayerMask()) ? wall.Distance - OffWall : Shoulder;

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
