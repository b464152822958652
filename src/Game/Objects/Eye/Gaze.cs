namespace LastCamp.Game.Objects;

/// <summary>
/// What an eye's place follows from: its turn (yaw to the right, pitch up) and the free look on top of it, the angles to a point that is aimed
/// at, the offsets from the body, and the roll.
/// </summary>
readonly record struct Gaze(V2 Turn, V2 Free, V3 LookAt, V3 Pivot, V3 Offset, V3 Sway, float Roll)
{
    internal Gaze Towards(in Gaze to, float share) => new(
        Angles(Turn, to.Turn, share), Angles(Free, to.Free, share), Angles(LookAt, to.LookAt, share),
        SimMath.Lerp(Pivot, to.Pivot, share), SimMath.Lerp(Offset, to.Offset, share), SimMath.Lerp(Sway, to.Sway, share), SimMath.Lerp(Roll, to.Roll, share));

    internal Gaze TurnedBy(V2 turn, V2 free) => this with { Turn = Turn + turn, Free = Free + free };

    static V2 Angles(V2 from, V2 to, float share) => new(SimMath.LerpAngle(from.X, to.X, share), SimMath.LerpAngle(from.Y, to.Y, share));

    static V3 Angles(V3 from, V3 to, float share) =>
        new(SimMath.LerpAngle(from.X, to.X, share), SimMath.LerpAngle(from.Y, to.Y, share), SimMath.LerpAngle(from.Z, to.Z, share));
}
