namespace LastCamp.Engine;

/// <summary>A rod with round ends, along one axis of its node.</summary>
public sealed class CapsuleCollider : Collider
{
    public V3 Center
    {
        get;
        set => Reshape(ref field, value);
    }

    public float Radius
    {
        get;
        set => Reshape(ref field, value);
    } = 0.5f;

    /// <summary>From tip to tip.</summary>
    public float Height
    {
        get;
        set => Reshape(ref field, value);
    } = 2;

    /// <summary>0 lies along x, 1 stands along y, 2 lies along z.</summary>
    public int Axis
    {
        get;
        set => Reshape(ref field, value);
    } = 1;

    private protected override void Fill(ref Solid s, V3 place, Q turn, V3 scale)
    {
        s.Kind = SolidKind.Rod;
        s.Turn(turn);
        // Turns the space of the rod, whose own line is always y.
        if (Axis == 0)
            (s.FromX, s.FromY, s.FromZ) = (LieAlongX(s.FromX), LieAlongX(s.FromY), LieAlongX(s.FromZ));
        else if (Axis == 2)
            (s.FromX, s.FromY, s.FromZ) = (LieAlongZ(s.FromX), LieAlongZ(s.FromY), LieAlongZ(s.FromZ));
        s.Place = place + turn * (Center * scale);
        float radius = MathF.Abs(Radius) * SimMath.Largest(scale);
        float height = MathF.Abs(Height * (Axis == 0 ? scale.X : Axis == 2 ? scale.Z : scale.Y));
        s.Half = new V3(radius, MathF.Max(0, height / 2 - radius), 0);
    }

    static V3 LieAlongX(V3 v) => new(-v.Y, v.X, v.Z);
    static V3 LieAlongZ(V3 v) => new(v.X, v.Z, -v.Y);
}
