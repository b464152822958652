namespace LastCamp.Game.Ui;

/// <summary>A flat ring around a point, made of straight pieces.</summary>
[AutoRegistLua]
public record struct RingValue
{
    public V2 center;
    public float innerRadius;

    /// <summary>Outwards from the inner radius.</summary>
    public float thinckness;

    public int segment;
}
