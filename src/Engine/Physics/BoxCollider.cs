namespace LastCamp.Engine;

/// <summary>A box, turned and scaled with its node.</summary>
public sealed class BoxCollider : Collider
{
    public V3 Center { get; set; }
    public V3 Size { get; set; } = V3.One;
}
