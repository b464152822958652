namespace LastCamp.Engine;

/// <summary>All renderers that are on, with what cameras must know about each in one row of memory.</summary>
sealed class DrawnScene
{
    /// <summary>A mesh that nobody drew for so many frames leaves the lists.</summary>
    const int Forgotten = 2000;

    internal struct Item
    {
        internal Box Bounds;
        internal ModelInstance Copy;
        internal Renderer Owner;
    }

    readonly record struct KindKey(Mesh Mesh, int Part, Material Material, bool Skinned);

    readonly Dictionary<KindKey, DrawKind> kinds = [];
    readonly List<KindKey> old = [];
    Item[] items = new Item[1024];
    int count, lastKind;

    internal ReadOnlySpan<Item> Items => items.AsSpan(0, count);

    /// <summary>Counts changes of things that never move, so that far shadows are drawn anew.</summary>
    internal int StillVersion { get; private set; }

    internal void Add(Renderer renderer)
    {
        if (count == items.Length)
            Array.Resize(ref items, count * 2);
        renderer.Place = count;
        renderer.Moved = true;
        items[count++].Owner = renderer;
        if (renderer.Node.Static)
            StillVersion++;
    }

    internal void Remove(Renderer renderer)
    {
        int place = renderer.Place;
        items[place] = items[--count];
        items[place].Owner.Place = place;
        items[count] = default;
        renderer.Place = -1;
        if (renderer.Node.Static)
            StillVersion++;
    }

    /// <summary>Takes over what has moved or changed its look.</summary>
    internal void Update(int frame, float seconds)
    {
        for (int i = 0; i < count; i++)
        {
            ref Item item = ref items[i];
            Renderer r = item.Owner;
            if (r is Particles particles)
                particles.Advance(seconds);
            if (!r.Moved && r is not (SkinnedRenderer or LineRenderer))
                continue;
            r.Moved = false;
            item.Bounds = r.Bounds;
            item.Copy = new ModelInstance(r.Node.World);
        }
        if (frame % 500 == 0)
            Forget(frame);
    }

    /// <summary>The kinds of a renderer's parts; looked up again only after a change.</summary>
    internal DrawKind[] KindsOf(Renderer r, int frame)
    {
        if (r.Shape is not { } mesh || r.Shared.Length == 0)
            return [];
        DrawKind[] known = r.Kinds;
        bool fits = ReferenceEquals(r.KindsMesh, mesh) && ReferenceEquals(r.KindsMaterials, r.Shared);
        for (int i = 0; fits && i < known.Length; i++)
        {
            fits = ReferenceEquals(known[i].Material, r.Shared[Math.Min(known[i].Part, r.Shared.Length - 1)]);
            known[i].LastUse = frame;
        }
        if (fits)
            return known;
        (r.KindsMesh, r.KindsMaterials) = (mesh, r.Shared);
        return r.Kinds = Look(r, mesh, frame);
    }

    DrawKind[] Look(Renderer r, Mesh mesh, int frame)
    {
        var found = new List<DrawKind>(mesh.Parts);
        for (int p = 0; p < mesh.Parts; p++)
        {
            if (r.Shared[Math.Min(p, r.Shared.Length - 1)] is not { } material || Gone(mesh) || Gone(material))
                continue;
            var key = new KindKey(mesh, p, material, r is SkinnedRenderer);
            if (!kinds.TryGetValue(key, out DrawKind? kind))
                kinds[key] = kind = new DrawKind(++lastKind, mesh, p, material, key.Skinned);
            kind.LastUse = frame;
            found.Add(kind);
        }
        return [.. found];
    }

    void Forget(int frame)
    {
        foreach ((KindKey key, DrawKind kind) in kinds)
        {
            if (frame - kind.LastUse > Forgotten || Gone(kind.Mesh) || Gone(kind.Material))
                old.Add(key);
        }
        foreach (KindKey key in old)
            kinds.Remove(key);
        old.Clear();
    }

    static bool Gone(Asset a) => EngineObject.Gone(a);
}
