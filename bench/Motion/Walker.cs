using LastCamp.Game.Objects;

namespace LastCamp.Bench;

/// <summary>Compares how somebody is shown with how the rules move them.</summary>
sealed class Walker(Player player)
{
    /// <summary>Only who has kept the same speed this long can be judged: a turn or a stop is no stutter.</summary>
    const float SteadyAfter = 0.2f, SameSpeed = 0.02f, Walking = 1.5f;

    /// <summary>A sole this near to the ground stands, if it hardly rises or sinks, in metres a second.</summary>
    const float Touch = 0.002f, Resting = 0.12f;

    readonly V3[] soles = new V3[4];
    V3 place, shown, speed;
    float steady;

    /// <summary>How far the shown speed was from the real one, as a share of it.</summary>
    internal List<float> Misses { get; } = [];

    internal List<(string Action, float Speed)> Slides { get; } = [];

    internal void Moved(float dt)
    {
        if (dt <= 0)
            return;
        V3 now = (player.nodeTrans.Position - place) / dt;
        steady = SimMath.Length(now) > Walking && SimMath.Distance(now, speed) < SameSpeed * SimMath.Length(now) ? steady + dt : 0;
        (place, speed) = (player.nodeTrans.Position, now);
    }

    internal void Shown()
    {
        if (player.GetAniBasePart().GetAnimator() is not { } animator)
            return;
        V3 at = animator.Node.Position;
        if (steady > SteadyAfter)
            Misses.Add(SimMath.Distance((at - shown) / Time.Delta, speed) / SimMath.Length(speed));
        shown = at;
        Step(animator, HumanBone.LeftFoot, soles.AsSpan(0, 2));
        Step(animator, HumanBone.RightFoot, soles.AsSpan(2, 2));
    }

    /// <summary>The foot turns about ball or heel, whichever is lower; the other may move.</summary>
    void Step(Animator animator, HumanBone bone, Span<V3> before)
    {
        Node foot = animator.Bone(bone)!;
        V3 ball = foot.ToWorld(new V3(Sole.Ball, 0, -Sole.Ankle)), heel = foot.ToWorld(new V3(-Sole.Heel, 0, -Sole.Ankle));
        V3 way = ball.Y <= heel.Y ? ball - before[0] : heel - before[1], lower = ball.Y <= heel.Y ? ball : heel;
        bool stands = animator.Ground != 0 && MathF.Abs(way.Y) < Resting * Time.Delta && Physics.Ray(lower + V3.UnitY / 10, -V3.UnitY, out _, 0.1f + 3 * Touch, animator.Ground);
        if (stands && animator.IsFresh && SimMath.Length(way) < 1)
            Slides.Add((player.charData.currentBaseAction, SimMath.Length(way) / Time.Delta));
        (before[0], before[1]) = animator.IsFresh ? (ball, heel) : default;
    }
}
