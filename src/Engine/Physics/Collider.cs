namespace LastCamp.Engine;

/// <summary>A shape that queries can meet. It follows its node; on inactive nodes it does not exist.</summary>
public abstract class Collider : Component
{
    /// <summary>Passes characters through and tells its node's components who comes and goes. Queries meet it like a solid.</summary>
    public bool IsTrigger;

    /// <summary>Name of the physics material, such as "Wood"; decides hit effects and steps.</summary>
    public string Surface = "";

    /// <summary>Triggers announce this collider when it enters or leaves them.</summary>
    public bool Notifies
    {
        get;
        set
        {
            field = value;
            if (Set is not null)
                Peer.Current.Get<PhysicsWorld>().NoteNotifier(this);
        }
    }

    long order;
    bool knowsOrder;

    /// <summary>The upright box round the shape, in the world.</summary>
    public Box Bounds
    {
        get
        {
            if (!Alive())
                return default;
            Extent e = Now.Extent;
            return new Box(e.Center, e.Half);
        }
    }

    /// <summary>The number of its node.</summary>
    public int Id => Node.Id;

    /// <summary>Sorts equal results of queries; after it count <see cref="Id"/> and the place among the node's components.</summary>
    public long Order
    {
        get
        {
            if (!knowsOrder)
            {
                order = Node.Order;
                knowsOrder = true;
            }
            return order;
        }
    }

    /// <summary>Where the collider is kept while it exists for queries.</summary>
    internal ColliderSet? Set { get; set; }
    internal int Slot { get; set; } = -1;

    /// <summary>The place among its set's colliders that wait for an update, or -1.</summary>
    internal int NotedAt { get; set; } = -1;

    /// <summary>Counts activations, so that a pooled collider is not taken for the one it was before.</summary>
    internal int Life { get; private set; }

    protected internal override bool FollowsNode => true;

    /// <summary>The point of the shape that is nearest to <paramref name="p"/>; that point itself when it lies inside.</summary>
    public V3 Closest(V3 p) => Alive() ? Now.Closest(p) : p;

    /// <summary>Sorts colliders alike on every peer.</summary>
    internal static int Compare(Collider a, Collider b)
    {
        int by = a.Order.CompareTo(b.Order);
        if (by == 0)
            by = a.Id.CompareTo(b.Id);
        return by != 0 ? by : a.Node.Components.IndexOf(a).CompareTo(b.Node.Components.IndexOf(b));
    }

    /// <summary>Shape and place as they are now. Mostly its set knows them: a mesh may have to be read anew otherwise.</summary>
    Solid Now
    {
        get
        {
            if (Set is { } set && Slot >= 0 && NotedAt < 0)
                return set.Solids[Slot];
            Solid s = default;
            Fill(ref s);
            return s;
        }
    }

    /// <summary>Writes down shape and place as they are now.</summary>
    internal void Fill(ref Solid s)
    {
        Node.ReadPlace(out V3 place, out Q turn, out V3 scale);
        s.Owner = this;
        s.Layer = 1 << Node.Layer;
        s.TwoSided = false;
        s.Surface = null;
        Fill(ref s, place, turn, scale);
    }

    private protected abstract void Fill(ref Solid s, V3 place, Q turn, V3 scale);

    /// <summary>A size or anything else but the place changed.</summary>
    private protected void Changed() => Set?.Note(this);

    /// <summary>Sets a value that the shape depends on.</summary>
    private protected void Reshape<T>(ref T field, T value)
    {
        field = value;
        Changed();
    }

    public override void OnSettingsChanged() => Changed();

    protected override void OnActivate()
    {
        Life++;
        knowsOrder = false;
        Peer.Current.Get<PhysicsWorld>().Add(this);
    }

    protected override void OnDeactivate() => Set?.Remove(this);

    protected internal override void OnMoved() => Set?.Note(this);

    protected internal override void OnNodeChanged()
    {
        knowsOrder = false;
        if (Set is null)
            return;
        PhysicsWorld world = Peer.Current.Get<PhysicsWorld>();
        if (world.SetFor(this) == Set)
        {
            Changed();
            world.NoteNotifier(this);
            return;
        }
        Set.Remove(this);
        world.Add(this);
    }
}
