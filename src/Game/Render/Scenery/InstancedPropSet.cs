using System.Runtime.InteropServices;

namespace LastCamp.Game.Render;

/// <summary>
/// Draws the very many small things of a map that nobody runs into, without a node for each: those in cells near the camera, and as many of them as
/// the quality tier allows.
/// </summary>
public sealed class InstancedPropSet : Component
{
    /// <summary>All of every ten things.</summary>
    const int Full = 10;

    /// <summary>The share of the way up to which things have detail.</summary>
    const float NearShare = 0.4f;

    /// <summary>Which level of a template is drawn: the finest would be wasted on so many.</summary>
    const int NearLevel = 1;

    public PropEntry[] protypes = [];

    readonly List<M4> near = [], far = [];
    int density = Full;
    float distance = 60;
    (int X, int Z)? center;

    /// <summary>How many of every ten things are drawn.</summary>
    public int DensityLevel
    {
        get => density;
        set
        {
            if (density == value)
                return;
            density = value;
            center = null;
        }
    }

    /// <summary>How far away they are drawn, in metres.</summary>
    public float MaxDistance
    {
        get => distance;
        set
        {
            if (distance == value)
                return;
            distance = value;
            center = null;
        }
    }

    protected override void OnStart()
    {
        if (Peer.Current.Headless)
            return;
        foreach (PropEntry entry in protypes)
        {
            entry.RebuildCells();
            if (entry.template?.Copy() is not { } pattern)
                continue;
            if (pattern.Get<LodGroup>() is { Levels: { Length: > 0 } levels })
                (entry.Near, entry.Far) = (Drawer(levels[Math.Min(NearLevel, levels.Length - 1)], Shadows.On), Drawer(levels[^1], Shadows.Off));
            pattern.DestroyNow();
        }
    }

    protected override void OnActivate()
    {
        Peer.Current.Get<PropSets>().Running.Add(this);
        GameQualitySettings.ApplyGrassInstancing();
    }

    protected override void OnDeactivate() => Peer.Current.Get<PropSets>().Running.Remove(this);

    protected override void LateTick()
    {
        if (Camera.Main is not { } camera || PropEntry.CellOf(camera.Node.Position) is var cell && cell == center)
            return;
        center = cell;
        ApplyToInstanceManager();
    }

    /// <summary>Chooses anew what is drawn.</summary>
    public void ApplyToInstanceManager()
    {
        foreach (PropEntry entry in protypes)
        {
            near.Clear();
            far.Clear();
            if (density > 0)
                UpdateVisibleCells(entry);
            entry.Near?.Move(CollectionsMarshal.AsSpan(near));
            entry.Far?.Move(CollectionsMarshal.AsSpan(far));
        }
    }

    void UpdateVisibleCells(PropEntry entry)
    {
        int reach = (int)MathF.Ceiling(distance / PropEntry.CellSize);
        (int X, int Z) middle = center ?? default;
        for (int x = -reach; x <= reach; x++)
        {
            for (int z = -reach; z <= reach; z++)
            {
                if (x * x + z * z <= reach * reach && entry.Cells.TryGetValue((middle.X + x, middle.Z + z), out M4[]? all))
                    ApplyDensityScale(all, MathF.Sqrt(x * x + z * z) <= reach * NearShare ? near : far);
            }
        }
    }

    void ApplyDensityScale(M4[] all, List<M4> into)
    {
        for (int i = 0; i < all.Length; i++)
        {
            if (i % Full >= Full - density)
                into.Add(all[i]);
        }
    }

    Instances? Drawer(LodLevel level, Shadows shadows)
    {
        if (level.Renderers is not [MeshRenderer { Mesh: { } mesh } pattern, ..])
            return null;
        Instances drawer = new Node(mesh.Name, Node).Add<Instances>();
        drawer.Set(mesh, pattern.Shared, []);
        drawer.Shadows = shadows;
        return drawer;
    }

    /// <summary>Those of the maps that are loaded.</summary>
    internal sealed class PropSets
    {
        internal List<InstancedPropSet> Running { get; } = [];
    }
}
