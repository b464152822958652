namespace LastCamp.Engine;

/// <summary>A box within something that is drawn and that nobody can look through.</summary>
public struct Occluder()
{
    public V3 Center, Half;
    public Q Turn = Q.Identity;
}

/// <summary>The big solid things of a map, as boxes: what stands wholly behind them need not be drawn. They never move.</summary>
public sealed class Occluders : Component
{
    public Occluder[] Boxes
    {
        get;
        set
        {
            field = value;
            if (Running)
                Place();
        }
    } = [];

    /// <summary>Each as the matrix that makes it from the cube between -1 and 1, and the upright box round it.</summary>
    internal (M4 At, Box Around)[] Placed { get; private set; } = [];

    protected override void OnActivate()
    {
        if (Peer.Current.Headless)
            return;
        Place();
        Peer.Current.Get<OccluderList>().Running.Add(this);
    }

    protected override void OnDeactivate() => Peer.Current.Find<OccluderList>()?.Running.Remove(this);

    void Place()
    {
        M4 own = Node.World;
        Placed = Array.ConvertAll(Boxes, box =>
        {
            M4 at = M4.Place(box.Center, box.Turn, box.Half) * own;
            return (at, new Box(at.Translation, V3.Abs(at.Direction(V3.UnitX)) + V3.Abs(at.Direction(V3.UnitY)) + V3.Abs(at.Direction(V3.UnitZ))));
        });
    }
}

/// <summary>All that can hide something now.</summary>
sealed class OccluderList
{
    internal List<Occluders> Running { get; } = [];
}
