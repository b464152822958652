namespace LastCamp.Engine;

/// <summary>A round area of the map outside of which it is dangerous, whatever the height.</summary>
public readonly record struct Haven(V3 Center, float Radius)
{
    public bool Holds(V3 p) => Beyond(p) == 0;

    /// <summary>How far outside a place is; 0 within.</summary>
    public float Beyond(V3 p)
    {
        float x = p.X - Center.X, z = p.Z - Center.Z;
        return MathF.Max(0, MathF.Sqrt(x * x + z * z) - Radius);
    }
}
