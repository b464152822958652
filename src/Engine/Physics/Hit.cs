namespace LastCamp.Engine;

/// <summary>Where a ray or a moving ball met a collider.</summary>
public struct Hit
{
    /// <summary>On the collider.</summary>
    public V3 Point;

    /// <summary>Out of the collider's surface.</summary>
    public V3 Normal;

    /// <summary>How far the ray or the ball's centre travelled.</summary>
    public float Distance;

    public Collider Collider;

    /// <summary>The picture coordinate, for rays on meshes.</summary>
    public V2 UV;

    /// <summary>Which triangle of the mesh, for rays on meshes; else -1.</summary>
    public int Triangle;
}
