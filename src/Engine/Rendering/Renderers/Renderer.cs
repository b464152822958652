namespace LastCamp.Engine;

/// <summary>Which shadows a renderer throws.</summary>
public enum Shadows
{
    Off,
    On,
    TwoSided,
    Only,
}

/// <summary>In which of the baked light pictures a renderer's light lies, and where; -1 is none. It is kept for maps that bring some: nothing is lit by it yet.</summary>
public struct Lightmap()
{
    public int Index = -1, LiveIndex = -1;

    /// <summary>Scale and offset within the picture.</summary>
    public V4 Place = new(1, 1, 0, 0), LivePlace = new(1, 1, 0, 0);

    /// <summary>Light that was measured at single places of the map counts, too.</summary>
    public bool UsesProbes = true;
}

/// <summary>Something that is drawn. On a headless program it is plain data.</summary>
public abstract class Renderer : Component
{
    /// <summary>Hidden by the game, whatever <see cref="Component.Enabled"/> says.</summary>
    public bool ForcedOff;

    public bool OccludeWhileMoving = true;
    public Shadows Shadows = Shadows.On;

    /// <summary>Bit 0 default, 1 to 9 outlines, 16 highlight.</summary>
    public uint RenderLayers = 1;

    /// <summary>A material for each part of the mesh; the last one also holds for further parts.</summary>
    public Material?[] Shared = [];

    /// <summary>The list of materials once it is this renderer's alone; at first others may have the same.</summary>
    Material?[]? ownList;

    public Overrides? Overrides;
    public Lightmap Lightmap = new();

    internal LodGroup? Lod { get; set; }

    /// <summary>A bit for each detail level that shows it.</summary>
    internal uint LodLevels { get; set; }

    /// <summary>Its place in the list of all that is drawn, or -1.</summary>
    internal int Place { get; set; } = -1;

    /// <summary>It may have another place or size than when it was last drawn.</summary>
    internal bool Moved { get; set; } = true;

    /// <summary>What its parts were last drawn as.</summary>
    internal DrawKind[] Kinds { get; set; } = [];

    /// <summary>The mesh that is drawn, if it is one.</summary>
    internal virtual Mesh? Shape => null;

    /// <summary>Changes the material of one part, for this renderer alone.</summary>
    public void Wear(int part, Material material)
    {
        if (Shared != ownList)
            Shared = ownList = [.. Shared];
        Shared[part] = material;
    }

    protected internal override bool FollowsNode => !Peer.Current.Headless;

    protected override void OnCreate()
    {
        if (Shape is { } mesh && !Peer.Current.Headless)
            Peer.Current.Get<Drawing>().Send(mesh);
    }

    protected override void OnActivate()
    {
        if (!Peer.Current.Headless)
            Peer.Current.Get<DrawnScene>().Add(this);
    }

    protected override void OnDeactivate()
    {
        if (Place >= 0)
            Peer.Current.Get<DrawnScene>().Remove(this);
    }

    protected internal override void OnMoved() => Moved = true;

    /// <summary>In the world.</summary>
    public virtual Box Bounds => new(Node.Position, default);

    internal bool ServesLevel(int level) => (LodLevels >> level & 1) != 0;

    private protected Box Placed(Box own)
    {
        M4 m = Node.World;
        V3 h = own.Half;
        return new Box(m.Point(own.Center), new V3(
            MathF.Abs(m.M11) * h.X + MathF.Abs(m.M21) * h.Y + MathF.Abs(m.M31) * h.Z,
            MathF.Abs(m.M12) * h.X + MathF.Abs(m.M22) * h.Y + MathF.Abs(m.M32) * h.Z,
            MathF.Abs(m.M13) * h.X + MathF.Abs(m.M23) * h.Y + MathF.Abs(m.M33) * h.Z));
    }
}
