namespace LastCamp.Engine;

/// <summary>Fits the soles that the clips give to the world: to how fast the body really goes, to where they stand already, and to the ground.</summary>
sealed class Footwork
{
    /// <summary>How fast the measured speed follows the real one, and the most that steps become longer, shorter or turned for it.</summary>
    const float SpeedRate = 14, LongestStride = 1.6f, ShortestStride = 0.35f, MostTurned = 35;

    /// <summary>Metres a second. Faster than a leap nobody goes: the body was put somewhere else.</summary>
    const float Leap = 25, Still = 0.2f, Glides = 1.5f;

    /// <summary>How far a foot looks for the ground, up and down, and how fast it and the hips follow what it finds.</summary>
    const float Reach = 0.4f, GroundRate = 22, HipRate = 12;

    /// <summary>Of a surface's normal, the upward part below which no foot stands on it.</summary>
    const float Steepest = 0.6f;

    readonly Foothold[] holds = [new(), new()];
    readonly float[] heights = new float[2];
    readonly V3[] slopes = [V3.UnitY, V3.UnitY];
    V3 lastPlace, velocity;

    /// <summary>How far the hips come down, so that the lower foot reaches the ground.</summary>
    internal float Sink { get; private set; }

    /// <summary>Lays a flat foot along the ground below it.</summary>
    internal Q Tilt(int side) => SimMath.FromTo(V3.UnitY, slopes[side]);

    internal void Fit(Span<Sole> soles, Animator animator, V3 pace, float dt)
    {
        var body = new Spot(animator.Node.Position, animator.Node.Rotation);
        float speed = Measure(body.At, dt), meant = SimMath.Length(pace);
        if (meant > Still)
            Stride(soles, body.Turn.Inverse * velocity, pace);
        bool grips = animator.Ground != 0 && (meant > 0 || speed < Glides), rests = meant < Still && speed < Still;
        for (int s = 0; s < soles.Length; s++)
        {
            holds[s].Keep(ref soles[s], body, grips, rests && !holds[1 - s].Steps, dt);
            (float height, V3 slope) = GroundBelow(body.Point(soles[s].Place with { Y = 0 }), animator.Ground);
            heights[s] = SimMath.Lerp(heights[s], height * soles[s].Hold, GroundRate * dt);
            slopes[s] = SimMath.Lerp(slopes[s], body.Turn.Inverse * slope, GroundRate * dt);
            soles[s].Place.Y += heights[s];
        }
        Sink = SimMath.Lerp(Sink, MathF.Max(0, -MathF.Min(heights[0], heights[1])), HipRate * dt);
    }

    /// <summary>Gives the speed along the ground in this very frame.</summary>
    float Measure(V3 at, float dt)
    {
        V3 now = dt > 0 ? (at - lastPlace) with { Y = 0 } / dt : velocity;
        lastPlace = at;
        if (SimMath.Length(now) > Leap)
        {
            now = velocity = default;
            holds[0].Clear();
            holds[1].Clear();
        }
        velocity = SimMath.Lerp(velocity, now, SpeedRate * dt);
        return SimMath.Length(now);
    }

    /// <summary>Makes steps as long as the body really goes, and turns them where it goes.</summary>
    static void Stride(Span<Sole> soles, V3 real, V3 pace)
    {
        float fast = SimMath.Length(real), scale = Math.Clamp(fast / SimMath.Length(pace), ShortestStride, LongestStride);
        float turn = fast > Still ? Math.Clamp(SimMath.DeltaAngle(Heading(pace), Heading(real)), -MostTurned, MostTurned) : 0;
        // Only along the way: the track keeps its width.
        V3 way = SimMath.Normalize(pace), realWay = SimMath.Euler(0, turn, 0) * way;
        foreach (ref Sole sole in soles)
            sole.Place += (realWay * scale - way) * SimMath.Dot(sole.Place, way);

        static float Heading(V3 v) => SimMath.Atan2(v.X, v.Z) * SimMath.Degrees;
    }

    static (float Height, V3 Slope) GroundBelow(V3 foot, int layers) =>
        layers != 0 && Physics.Ray(foot + new V3(0, Reach, 0), -V3.UnitY, out Hit hit, 2 * Reach, layers) && hit.Normal.Y > Steepest
            ? (hit.Point.Y - foot.Y, hit.Normal)
            : (0, V3.UnitY);
}
