namespace LastCamp.Engine;

/// <summary>The triangles of a mesh. Rays meet them from outside only, unless they are two-sided, as water is.</summary>
public sealed class MeshCollider : Collider
{
    public Mesh? Mesh { get; set; }
    public bool TwoSided { get; set; }
}
