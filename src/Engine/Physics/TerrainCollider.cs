namespace LastCamp.Engine;

/// <summary>The ground of a map. Its low-x, low-z corner lies on the node; rotation and scale don't count.</summary>
public sealed class TerrainCollider : Collider
{
    public Terrain? Terrain
    {
        get;
        set => Reshape(ref field, value);
    }

    private protected override void Fill(ref Solid s, V3 place, Q turn, V3 scale)
    {
        s.Kind = SolidKind.Surface;
        s.Surface = Terrain ? Terrain.Field : Peer.Current.Get<MeshSurfaces>().Get(null, V3.One);
        s.Turn(Q.Identity);
        s.Place = place;
        s.Half = default;
    }
}
