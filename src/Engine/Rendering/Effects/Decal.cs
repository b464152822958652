namespace LastCamp.Engine;

/// <summary>
/// Leaves a mark on the surface behind its node each time it is switched on: a bullet hole, soot. The mark outlasts the node and moves with
/// what it is on.
/// </summary>
public sealed class Decal : Component
{
    /// <summary>The search begins this far before the node, which may lie right on the surface.</summary>
    const float Before = 0.1f;

    /// <summary>Half its width.</summary>
    public float Size = 0.06f;

    public Color Color = new(0.05f, 0.045f, 0.04f, 0.85f);
    public float Seconds = 20;

    /// <summary>How far behind the node the surface may be, and on which layers.</summary>
    public float Reach = 0.1f;

    public int Layers = Physics.Any;

    bool due;

    protected override void OnActivate() => due = !Peer.Current.Headless;

    protected internal override void LateTick()
    {
        if (!due)
            return;
        due = false;
        if (Physics.Ray(Node.Position + Node.Forward * Before, -Node.Forward, out Hit hit, Before + Reach, Layers))
            Peer.Current.Get<Marks>().Add(this, hit);
    }
}
