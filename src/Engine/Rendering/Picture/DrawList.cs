namespace LastCamp.Engine;

/// <summary>
/// What one camera or shadow map draws in a frame. Equal things end up beside each other and are drawn with one order;
/// solid ones come from the nearest to the farthest, transparent ones the other way. Reused, it allocates nothing.
/// </summary>
sealed class DrawList
{
    const int Room = 4096;

    readonly record struct Entry(DrawKind Kind, ModelInstance Copy, float Distance, Overrides? Own);

    Entry[] entries = new Entry[Room];
    long[] keys = new long[Room];
    int[] order = new int[Room];
    ModelInstance[] copies = new ModelInstance[Room];
    int solids;
    bool sorted;

    internal int Count { get; private set; }

    internal void Clear()
    {
        // Old entries must not hold on to what has ended.
        Array.Clear(entries, 0, Count);
        Count = solids = 0;
    }

    internal void Add(DrawKind kind, in ModelInstance copy, float distance, Overrides? own = null)
    {
        if (Count == entries.Length)
        {
            Array.Resize(ref entries, Count * 2);
            Array.Resize(ref keys, Count * 2);
            Array.Resize(ref order, Count * 2);
            Array.Resize(ref copies, Count * 2);
        }
        entries[Count++] = new Entry(kind, copy, distance, own is { IsEmpty: false } ? own : null);
        solids += kind.IsSolid ? 1 : 0;
        sorted = false;
    }

    internal void DrawSolid(Painter painter) => Draw(painter, 0, solids, null, 0);

    internal void DrawTransparent(Painter painter) => Draw(painter, solids, Count, null, 0);

    /// <summary>Draws all; with a material, that one in place of everybody's own.</summary>
    internal void DrawAll(Painter painter, Material? instead, int pass) => Draw(painter, 0, Count, instead, pass);

    /// <summary>Draws depth only, from a place on, with no more than so many orders and triangles, unless a single thing has more. Gives where it stopped.</summary>
    internal int DrawShadows(Painter painter, int from = 0, int orders = int.MaxValue, int triangles = int.MaxValue)
    {
        Send(painter, from, solids);
        int first = from;
        for (; first < solids && orders > 0; orders--)
        {
            ref Entry e = ref entries[order[first]];
            int each = Math.Max(1, e.Kind.Triangles), count = Math.Min(RunAt(first, solids), triangles / each);
            if (count == 0 && first > from)
                break;
            count = Math.Max(count, 1);
            DrawState state = e.Kind.Material.State with { Push = true, WriteColor = false };
            Order(painter, e, e.Kind.Program(painter, depthOnly: true), e.Kind.Material, state, first - from, count);
            triangles = Math.Max(0, triangles - each * count);
            first += count;
        }
        return first < solids ? first : Count;
    }

    void Draw(Painter painter, int from, int to, Material? instead, int pass)
    {
        Send(painter, from, to);
        for (int first = from, count; first < to; first += count)
        {
            count = RunAt(first, to);
            ref Entry e = ref entries[order[first]];
            Material material = instead ?? e.Kind.Material;
            GpuProgram? program = instead is null ? e.Kind.Program(painter, depthOnly: false) : painter.Program(instead, e.Kind.Variant, pass);
            Order(painter, instead is null ? e : e with { Own = null }, program, material, material.State, first - from, count);
        }
    }

    static void Order(Painter painter, in Entry e, GpuProgram? program, Material material, DrawState state, int firstCopy, int count)
    {
        // Far shadows take several frames, during which a mesh may end.
        if (program is null || EngineObject.Gone(e.Kind.Mesh))
            return;
        painter.Apply(program, material, e.Own);
        DrawnMesh mesh = painter.Mesh(e.Kind.Mesh);
        painter.Draw(new DrawCall
        {
            Program = program,
            Shape = mesh.Shape,
            State = state,
            First = mesh.First(e.Kind.Part),
            Count = mesh.Count(e.Kind.Part),
            FirstInstance = firstCopy,
            Instances = count,
        });
    }

    /// <summary>How many entries from this place on fit into one order.</summary>
    int RunAt(int first, int end)
    {
        ref Entry e = ref entries[order[first]];
        int next = first + 1;
        while (next < end && entries[order[next]].Kind == e.Kind && entries[order[next]].Own == e.Own)
            next++;
        return next - first;
    }

    void Send(Painter painter, int from, int to)
    {
        if (from >= to)
            return;
        if (!sorted)
            Sort();
        painter.Copies(copies.AsSpan(from..to));
        painter.Bones.Send(painter);
    }

    void Sort()
    {
        sorted = true;
        ReadOnlySpan<Entry> all = entries.AsSpan(0, Count);
        foreach (ref readonly Entry e in all)
            e.Kind.Nearest = float.MaxValue;
        foreach (ref readonly Entry e in all)
            e.Kind.Nearest = MathF.Min(e.Kind.Nearest, e.Distance);
        for (int i = 0; i < Count; i++)
            (keys[i], order[i]) = (Key(all[i]), i);
        Array.Sort(keys, order, 0, Count);
        for (int i = 0; i < Count; i++)
            copies[i] = all[order[i]].Copy;
    }

    // Sixteen bits for the queue. Then the solid: where the nearest of its kind stands, the kind, its own distance.
    static long Key(in Entry e)
    {
        long within = e.Kind.IsSolid
            ? Quarters(e.Kind.Nearest) << 34 | (e.Kind.Id & 0xFFFFFL) << 14 | Quarters(e.Distance)
            : uint.MaxValue - (uint)(e.Distance * 1000);
        return (long)e.Kind.Material.Queue << 48 | within;

        static long Quarters(float metres) => Math.Min((long)(metres * 4), 0x3FFF);
    }
}
