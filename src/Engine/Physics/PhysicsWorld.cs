namespace LastCamp.Engine;

/// <summary>All colliders of a peer, sorted into sets that queries ask one after the other.</summary>
sealed partial class PhysicsWorld
{
    /// <summary>What never moves, of all layers; the sets before it hold what moves, one for each layer.</summary>
    const int Still = 32;

    /// <summary>Terrains: asked first, since the ground ends most paths.</summary>
    const int Ground = 33;

    const ulong OfAllLayers = 1UL << Still | 1UL << Ground;

    readonly ColliderSet?[] sets = new ColliderSet?[Ground + 1];

    /// <summary>One bit for each set that exists.</summary>
    ulong existing;

    /// <summary>One bit for each set with moves that no query has asked for yet.</summary>
    ulong outdated;

    int notifierLayers;

    public PhysicsWorld() => Peer.Current.Frame.AppendEngine(Phase.FixedUpdate, () =>
    {
        if (AnnouncesItself)
            Peer.Current.Get<TriggerWatch>().Announce();
    });

    /// <summary>Until a game calls <see cref="Physics.Announce"/>, each frame does it.</summary>
    public bool AnnouncesItself { get; set; } = true;

    public void Add(Collider c)
    {
        SetFor(c).Add(c);
        NoteNotifier(c);
    }

    /// <summary>Triggers look only on layers where somebody wants to be announced.</summary>
    public void NoteNotifier(Collider c)
    {
        if (c.Notifies)
            notifierLayers |= 1 << c.Node.Layer;
    }

    public ColliderSet SetFor(Collider c)
    {
        int i = c is TerrainCollider ? Ground : c.Node.Static ? Still : c.Node.Layer;
        existing |= 1UL << i;
        return sets[i] ??= new ColliderSet(this, i);
    }

    public void Wake(int set) => outdated |= 1UL << set;

    /// <summary>The sets that may hold something on these layers, brought up to date.</summary>
    ulong Ask(int mask)
    {
        ulong asked = ((uint)mask | OfAllLayers) & existing;
        if ((asked & outdated) != 0)
            Update(asked & outdated);
        return asked;
    }

    void Update(ulong which)
    {
        outdated &= ~which;
        for (; which != 0; which &= which - 1)
            sets[System.Numerics.BitOperations.TrailingZeroCount(which)]!.Update();
    }

    /// <summary>Takes the set to ask next out of the rest: the ground, then what stands still, then the layers.</summary>
    static int Next(ref ulong rest)
    {
        int i = (rest & OfAllLayers) != 0 ? 63 - System.Numerics.BitOperations.LeadingZeroCount(rest) : System.Numerics.BitOperations.TrailingZeroCount(rest);
        rest &= ~(1UL << i);
        return i;
    }
}
