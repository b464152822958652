namespace LastCamp.Engine;

/// <summary>
/// What one camera or shadow map draws in a frame. Equal things end up beside each other and are drawn with one order;
/// what is transparent comes from the farthest to the nearest. Reused, it allocates nothing.
/// </summary>
sealed class DrawList
{
    struct Entry
    {
        internal DrawKind Kind;
        internal Renderer Owner;
        internal ModelInstance Copy;
        internal float Distance;
    }

    Entry[] entries = new Entry[1024];
    long[] keys = new long[1024];
    int[] order = new int[1024];
    ModelInstance[] copies = new ModelInstance[1024];
    int count;

    internal int Count => count;

    internal void Clear()
    {
        // Old entries must not hold on to what has ended.
        Array.Clear(entries, 0, count);
        count = 0;
    }

    internal void Add(DrawKind kind, Renderer owner, in ModelInstance copy, float distance)
    {
        if (count == entries.Length)
        {
            Array.Resize(ref entries, count * 2);
            Array.Resize(ref keys, count * 2);
            Array.Resize(ref order, count * 2);
            Array.Resize(ref copies, count * 2);
        }
        entries[count++] = new Entry { Kind = kind, Owner = owner, Copy = copy, Distance = distance };
    }

    /// <summary>Sorts, and sends all copies to the graphics card. Must come right before drawing.</summary>
    internal void Prepare(Painter painter)
    {
        for (int i = 0; i < count; i++)
        {
            ref Entry e = ref entries[i];
            order[i] = i;
            int queue = e.Kind.Material.Queue;
            // Solid: equal ones together. Transparent: the farthest first.
            long within = queue <= 2500
                ? (long)(e.Kind.Material.GetHashCode() & 0xFFFF) << 24 | (uint)e.Kind.Id & 0xFFFFFF
                : int.MaxValue - (long)(e.Distance * 1000);
            keys[i] = (long)queue << 48 | within & 0xFFFF_FFFF_FFFF;
        }
        Array.Sort(keys, order, 0, count);
        for (int i = 0; i < count; i++)
            copies[i] = entries[order[i]].Copy;
        painter.Copies(copies.AsSpan(0, count));
    }

    /// <summary>Draws all with one material in place of their own, if there is one.</summary>
    internal void Draw(Painter painter, int minQueue, int maxQueue, Material? instead, int pass)
    {
        if (instead is null)
        {
            Draw(painter, minQueue, maxQueue);
            return;
        }
        for (int i = 0; i < count;)
        {
            DrawKind kind = entries[order[i]].Kind;
            int first = i++;
            while (i < count && ReferenceEquals(entries[order[i]].Kind, kind))
                i++;
            if (painter.Program(instead, kind.Skinned ? Variant.Skinned : 0, pass) is not { } program)
                continue;
            painter.Apply(program, instead);
            DrawnMesh mesh = painter.Mesh(kind.Mesh);
            painter.Draw(new DrawCall
            {
                Program = program,
                Shape = mesh.Shape,
                State = instead.State,
                First = mesh.First(kind.Part),
                Count = mesh.Count(kind.Part),
                FirstInstance = first,
                Instances = i - first,
            });
        }
    }

    /// <summary>
    /// Draws what is inside these queues, from a place on until so many triangles are done, and gives where it stopped.
    /// </summary>
    internal int Draw(Painter painter, int minQueue, int maxQueue, bool depthOnly = false, int from = 0, int triangles = int.MaxValue)
    {
        int i = from;
        while (i < count && triangles > 0)
        {
            ref Entry e = ref entries[order[i]];
            int first = i++;
            Overrides? own = e.Owner.Overrides is { IsEmpty: false } o ? o : null;
            if (own is null)
            {
                while (i < count && ReferenceEquals(entries[order[i]].Kind, e.Kind) && entries[order[i]].Owner.Overrides is null or { IsEmpty: true })
                    i++;
            }
            DrawKind kind = e.Kind;
            int queue = kind.Material.Queue;
            if (queue < minQueue || queue > maxQueue || kind.Program(painter, depthOnly) is not { } program)
                continue;
            painter.Apply(program, kind.Material, own);
            DrawnMesh mesh = painter.Mesh(kind.Mesh);
            int corners = mesh.Count(kind.Part);
            painter.Draw(new DrawCall
            {
                Program = program,
                Shape = mesh.Shape,
                State = depthOnly ? kind.Material.State with { Push = true, WriteColor = false } : kind.Material.State,
                First = mesh.First(kind.Part),
                Count = corners,
                FirstInstance = first,
                Instances = i - first,
            });
            triangles -= corners / 3 * (i - first);
        }
        return i;
    }
}
