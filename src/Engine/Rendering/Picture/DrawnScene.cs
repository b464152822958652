namespace LastCamp.Engine;

/// <summary>All renderers that are on, with what cameras must know about each in one row of memory.</summary>
sealed class DrawnScene
{
    /// <summary>Every so many frames, kinds leave the lists whose mesh or material has ended or was not drawn for minutes.</summary>
    const int Tidying = 500, Forgotten = 20_000;

    const int Room = 4096;

    internal struct Item
    {
        internal Box Bounds;
        internal ModelInstance Copy;
        internal Renderer Owner;
        internal Mesh? Mesh;
    }

    readonly record struct KindKey(Mesh Mesh, int Part, Material Material, bool Skinned);

    readonly Dictionary<KindKey, DrawKind> kinds = new(Room);
    Item[] items = new Item[Room];
    int count, lastKind, frame;

    internal ReadOnlySpan<Item> Items => items.AsSpan(0, count);

    /// <summary>The newest ground that is shown.</summary>
    internal TerrainRenderer? Terrain { get; private set; }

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

    /// <summary>Takes over what has moved or changed its look. New meshes travel now, not in the frame in which somebody turns towards them.</summary>
    internal void Update(Painter painter)
    {
        (frame, Terrain) = (Time.FrameCount, null);
        float seconds = Time.Delta;
        for (int i = 0; i < count; i++)
        {
            ref Item item = ref items[i];
            Renderer r = item.Owner;
            if (r is Particles particles)
                particles.Advance(seconds);
            else if (r is TerrainRenderer { Terrain: not null, ForcedOff: false } terrain)
                Terrain = terrain;
            if (!ReferenceEquals(item.Mesh, r.Shape))
                Dress(ref item, painter);
            if (!r.Moved && r is not (SkinnedRenderer or LineRenderer))
                continue;
            r.Moved = false;
            item.Bounds = r.Bounds;
            item.Copy = new ModelInstance(r.Node.World);
        }
        if (frame % Tidying == 0)
            Tidy();
    }

    /// <summary>The kinds of a renderer's parts; looked up again only after a change.</summary>
    internal ReadOnlySpan<DrawKind> KindsOf(Renderer r)
    {
        if (r.Shape is not { } mesh || r.Shared.Length == 0 || EngineObject.Gone(mesh))
            return [];
        if (r.Kinds.Length != mesh.Parts)
            r.Kinds = new DrawKind[mesh.Parts];
        int found = 0;
        for (int part = 0; part < mesh.Parts; part++)
        {
            if (r.Shared[Math.Min(part, r.Shared.Length - 1)] is not { } material || EngineObject.Gone(material))
                continue;
            ref DrawKind kind = ref r.Kinds[found++];
            if (kind is null || kind.Part != part || !ReferenceEquals(kind.Mesh, mesh) || !ReferenceEquals(kind.Material, material))
                kind = Kind(new KindKey(mesh, part, material, r is SkinnedRenderer));
            kind.LastUse = frame;
        }
        return r.Kinds.AsSpan(0, found);
    }

    /// <summary>The same, but a tree of solid wood and single leaves throws its shadow with one order, all of it seen from both sides.</summary>
    internal ReadOnlySpan<DrawKind> ShadowKindsOf(Renderer r)
    {
        ReadOnlySpan<DrawKind> parts = KindsOf(r);
        if (parts is not [{ ThrowsShadow: true } solid, { ThrowsShadow: true, Material.State.Cull: Cull.Off } sheets]
            || solid.Mesh.Parts != 2 || !ReferenceEquals(solid.Material.Shader, sheets.Material.Shader))
            return parts;
        return sheets.Whole ??= [new DrawKind(++lastKind, sheets.Mesh, DrawnMesh.AllParts, sheets.Material, r is SkinnedRenderer)];
    }

    /// <summary>The kind of a part that is between two levels of detail.</summary>
    internal DrawKind Mixed(DrawKind kind) =>
        kind.Mixed ??= new DrawKind(++lastKind, kind.Mesh, kind.Part, kind.Material, (kind.Variant & Variant.Skinned) != 0, mixed: true);

    /// <summary>Adds a mesh that has no renderer.</summary>
    internal void AddLoose(DrawList into, Mesh mesh, in M4 at, Material material, float distance)
    {
        for (int part = 0; part < mesh.Parts; part++)
            into.Add(Kind(new KindKey(mesh, part, material, Skinned: false)), new ModelInstance(at), distance);
    }

    void Dress(ref Item item, Painter painter)
    {
        item.Owner.Moved = true;
        item.Mesh = item.Owner.Shape;
        if (!KindsOf(item.Owner).IsEmpty)
            painter.Mesh(item.Mesh!);
    }

    DrawKind Kind(KindKey key)
    {
        if (!kinds.TryGetValue(key, out DrawKind? kind))
            kinds[key] = kind = new DrawKind(++lastKind, key.Mesh, key.Part, key.Material, key.Skinned);
        kind.LastUse = frame;
        return kind;
    }

    void Tidy()
    {
        foreach ((KindKey key, DrawKind kind) in kinds)
        {
            if (frame - kind.LastUse > Forgotten || EngineObject.Gone(kind.Mesh) || EngineObject.Gone(kind.Material))
                kinds.Remove(key);
        }
    }
}
