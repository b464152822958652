namespace LastCamp.Engine;

/// <summary>A ball; its radius takes the largest scale of its node.</summary>
public sealed class SphereCollider : Collider
{
    public V3 Center { get; set; }
    public float Radius { get; set; } = 0.5f;
}
