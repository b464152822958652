namespace LastCamp.Engine;

/// <summary>
/// Colliders that queries look at together: all that never move, or the moving ones of one layer.
/// Moves are only noted; the next query that asks for the set brings it up to date.
/// </summary>
sealed class ColliderSet
{
    readonly PhysicsWorld world;
    readonly int index;
    readonly List<Collider> waiting = [];
    readonly Stack<int> free = new();
    Extent[] boxes = new Extent[16];
    int[] chosen = [];
    int used;
    int count;
    float spreadWhenBuilt;

    public ColliderSet(PhysicsWorld world, int index)
    {
        this.world = world;
        this.index = index;
    }

    public BoxTree Tree { get; } = new();

    /// <summary>Valid when the set is up to date; slots of gone colliders are never met.</summary>
    public Solid[] Solids { get; private set; } = new Solid[16];

    public void Add(Collider c)
    {
        c.Set = this;
        c.Slot = -1;
        Note(c);
    }

    /// <summary>The collider's place or size changed.</summary>
    public void Note(Collider c)
    {
        if (c.NotedAt >= 0)
            return;
        c.NotedAt = waiting.Count;
        waiting.Add(c);
        world.Wake(index);
    }

    public void Remove(Collider c)
    {
        if (c.NotedAt >= 0)
        {
            Collider last = waiting[^1];
            waiting[c.NotedAt] = last;
            last.NotedAt = c.NotedAt;
            waiting.RemoveAt(waiting.Count - 1);
            c.NotedAt = -1;
        }
        c.Set = null;
        if (c.Slot < 0)
            return;
        Tree.Remove(c.Slot);
        Solids[c.Slot] = default;
        free.Push(c.Slot);
        c.Slot = -1;
        count--;
    }

    public void Update()
    {
        int added = 0, moved = 0;
        foreach (Collider c in waiting)
        {
            c.NotedAt = -1;
            if (c.Slot < 0)
                added++;
            else
                moved++;
        }
        // A new tree costs about as much as inserting a third of it.
        bool rebuild = added > 16 + count / 3;
        bool together = moved > 8 + count / 8;
        foreach (Collider c in waiting)
        {
            bool isNew = c.Slot < 0;
            if (isNew)
            {
                c.Slot = TakeSlot();
                count++;
            }
            ref Solid s = ref Solids[c.Slot];
            c.Fill(ref s);
            Extent box = s.Extent;
            // Otherwise it would spoil the boxes of its neighbours.
            if (!box.IsSomewhere)
                box = Extent.None;
            boxes[c.Slot] = box;
            if (rebuild)
                continue;
            if (isNew)
                Tree.Insert(c.Slot, box);
            else if (together)
                Tree.SetItem(c.Slot, box);
            else
                Tree.Refit(c.Slot, box);
            rebuild |= Tree.IsWorn;
        }
        waiting.Clear();

        if (!rebuild && together)
        {
            Tree.RefitAll();
            rebuild = Tree.Spread > spreadWhenBuilt * 2;
        }
        if (rebuild)
            Build();
    }

    int TakeSlot()
    {
        if (free.TryPop(out int slot))
            return slot;
        if (used == boxes.Length)
        {
            Array.Resize(ref boxes, used * 2);
            Solid[] larger = new Solid[used * 2];
            Solids.CopyTo(larger, 0);
            Solids = larger;
        }
        return used++;
    }

    void Build()
    {
        if (chosen.Length < count)
            chosen = new int[boxes.Length];
        int n = 0;
        for (int i = 0; i < used; i++)
        {
            if (Solids[i].Owner is not null)
                chosen[n++] = i;
        }
        Tree.Build(boxes, chosen.AsSpan(0, n), moves: true);
        spreadWhenBuilt = Tree.Spread;
    }
}
