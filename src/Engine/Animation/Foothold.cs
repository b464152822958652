namespace LastCamp.Engine;

/// <summary>
/// Keeps a foot where it was set down, whatever the body above it does: starting, stopping, turning on the spot. When the leg would be
/// twisted too far, or the body has come to rest, the foot takes a step of its own to where the clips want it.
/// </summary>
sealed class Foothold
{
    /// <summary>A sole that the clips hold lower than this stands.</summary>
    const float Touch = 0.012f;

    const float StepSeconds = 0.18f, StepLift = 0.06f;

    /// <summary>How far a foot may be left behind, in metres and degrees: while going, and at rest.</summary>
    const float Farthest = 0.3f, MostTurned = 50, FarthestAtRest = 0.07f, MostTurnedAtRest = 28;

    /// <summary>The share of its way back that a lifted foot makes in a second.</summary>
    const float Return = 16;

    V3 planted, away;
    float plantedYaw, turned, stepLeft;
    bool stands;

    internal bool Steps => stepLeft > 0;

    /// <summary>Forgets where the foot stood: the body was put somewhere else.</summary>
    internal void Clear() => (stands, away, turned, stepLeft) = (false, default, 0, 0);

    /// <param name="body">Where the body is seen, turned about the vertical alone.</param>
    /// <param name="grips">False while the body glides or flies.</param>
    /// <param name="mayRest">Nothing speaks against a step for comfort.</param>
    internal void Keep(ref Sole sole, in Spot body, bool grips, bool mayRest, float dt)
    {
        float yaw = SimMath.ReadEuler(body.Turn).Y + sole.Yaw, lift = 0;
        V3 wanted = body.Point(sole.Place);
        bool touches = grips && sole.Hold > 0.9f && sole.Place.Y < Touch;
        if (stands && touches)
        {
            (away, turned) = ((planted - wanted) with { Y = 0 }, SimMath.DeltaAngle(yaw, plantedYaw));
            if (SimMath.Length(away) > (mayRest ? FarthestAtRest : Farthest) || MathF.Abs(turned) > (mayRest ? MostTurnedAtRest : MostTurned))
                stepLeft = StepSeconds;
        }
        float kept = stands && touches ? 1 : MathF.Max(0, 1 - Return * dt);
        if (Steps)
        {
            float left = MathF.Max(0, stepLeft - dt);
            (kept, stepLeft) = (left / stepLeft, left);
            lift = StepLift * SimMath.Sin(MathF.PI * left / StepSeconds);
        }
        away *= kept * Farthest / MathF.Max(Farthest, SimMath.Length(away));
        turned = kept * Math.Clamp(turned, -MostTurned, MostTurned);
        (planted, plantedYaw, stands) = (wanted + away, yaw + turned, touches && !Steps);
        sole.Place = body.Local(planted) with { Y = MathF.Max(sole.Place.Y, lift) };
        sole.Yaw += turned;
    }
}
