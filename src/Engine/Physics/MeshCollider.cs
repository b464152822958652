namespace LastCamp.Engine;

/// <summary>The triangles of a mesh. Rays meet them from outside only, unless they are two-sided, as water is.</summary>
public sealed class MeshCollider : Collider
{
    public Mesh? Mesh
    {
        get;
        set => Reshape(ref field, value);
    }

    public bool TwoSided
    {
        get;
        set => Reshape(ref field, value);
    }

    private protected override void Fill(ref Solid s, V3 place, Q turn, V3 scale)
    {
        s.Kind = SolidKind.Surface;
        s.TwoSided = TwoSided;
        s.Surface = Peer.Current.Get<MeshSurfaces>().Get(Mesh, scale);
        s.Turn(turn);
        s.Place = place;
        s.Half = default;
    }
}
