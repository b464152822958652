namespace LastCamp.Engine;

/// <summary>A rod with round ends, along one axis of its node.</summary>
public sealed class CapsuleCollider : Collider
{
    public V3 Center { get; set; }
    public float Radius { get; set; } = 0.5f;

    /// <summary>From tip to tip.</summary>
    public float Height { get; set; } = 2;

    /// <summary>0 lies along x, 1 stands along y, 2 lies along z.</summary>
    public int Axis { get; set; } = 1;
}
