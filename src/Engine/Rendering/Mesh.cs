namespace LastCamp.Engine;

/// <summary>
/// Triangles with their corners, for drawing and for colliders. Corners carry colour and finish themselves, so most models need no picture.
/// Lists other than <see cref="Vertices"/> are as long as it or empty.
/// </summary>
public sealed partial class Mesh : Asset
{
    readonly List<int[]> parts = [];
    readonly V2[][] uv = new V2[4][];

    public Mesh()
    {
    }

    internal Mesh(PackedMesh packed, Box bounds)
    {
        (Readable, Packed) = (false, packed);
        for (int part = 0; part < packed.Parts; part++)
            parts.Add([]);
        (Bounds, measured) = (bounds, true);
    }

    /// <summary>Set it again, or call <see cref="Touch"/>, after changing values in place.</summary>
    public V3[] Vertices
    {
        get;
        set
        {
            field = value;
            Touch();
        }
    } = [];

    public V3[] Normals { get; set; } = [];
    public Rgba[] Colors { get; set; } = [];
    public Finish[] Finishes { get; set; } = [];

    /// <summary>Which bones move each corner; numbers count in <see cref="BoneNames"/>.</summary>
    public BoneUse[] Weights { get; set; } = [];

    public string[] BoneNames { get; set; } = [];

    /// <summary>For each bone, the matrix that leads from the mesh into the bone's space at rest.</summary>
    public M4[] Binds { get; set; } = [];

    /// <summary>The data stays in memory after it went to the graphics card. Without it only the mesh's size and counts stay.</summary>
    public bool Readable { get; set; } = true;

    /// <summary>How many parts there are, each with a material of its own.</summary>
    public int Parts => parts.Count;

    /// <summary>All triangles of all parts.</summary>
    public int TriangleCount
    {
        get
        {
            int sum = 0;
            foreach (int[] p in parts)
                sum += p.Length / 3;
            return sum;
        }
    }

    /// <summary>Round all corners, in the mesh's own space; for moving bones, round the rest pose.</summary>
    public Box Bounds
    {
        get
        {
            if (!measured)
                Measure();
            return field;
        }
        private set;
    }

    /// <summary>Counts changes, so that the graphics card's copy can follow.</summary>
    internal int Version { get; private set; }

    /// <summary>The graphics card's copy.</summary>
    internal DrawnMesh? Drawn { get; set; }

    /// <summary>All that is to be drawn, until the graphics card has it.</summary>
    internal PackedMesh? Packed { get; private set; }

    bool measured;

    /// <summary>The corners of one part, three a triangle; seen from outside they run clockwise.</summary>
    public int[] Triangles(int sub) => parts[sub];

    public void SetTriangles(int sub, int[] corners)
    {
        while (parts.Count <= sub)
            parts.Add([]);
        parts[sub] = corners;
        Touch();
    }

    public V2[] UV(int channel) => uv[channel] ?? [];

    public void SetUV(int channel, V2[] values)
    {
        uv[channel] = values;
        Touch();
    }

    /// <summary>Tells that values were changed in place.</summary>
    public void Touch()
    {
        Version++;
        measured = false;
    }

    /// <summary>Joins meshes, each at its place, into one with a part for every part of theirs, or with one part for all.</summary>
    public static Mesh Combine(ReadOnlySpan<(Mesh Mesh, M4 At)> pieces, bool onePart = true) => MeshCombine.Join(pieces, onePart);

    /// <summary>Lets go of what the graphics card has a copy of.</summary>
    internal void Forget()
    {
        Packed = null;
        (Box bounds, int version) = (Bounds, Version);
        (Vertices, Normals, Colors, Finishes, Weights) = ([], [], [], [], []);
        Array.Clear(uv);
        for (int part = 0; part < parts.Count; part++)
            parts[part] = [];
        (Bounds, measured, Version) = (bounds, true, version);
    }

    protected override void OnEnd()
    {
        if (Drawn is not null)
            Peer.Current.Get<Drawing>().Free(Drawn);
        Drawn = null;
        base.OnEnd();
    }

    void Measure()
    {
        measured = true;
        if (Vertices.Length == 0)
        {
            Bounds = default;
            return;
        }
        V3 min = Vertices[0], max = min;
        foreach (V3 v in Vertices)
        {
            min = new V3(MathF.Min(min.X, v.X), MathF.Min(min.Y, v.Y), MathF.Min(min.Z, v.Z));
            max = new V3(MathF.Max(max.X, v.X), MathF.Max(max.Y, v.Y), MathF.Max(max.Z, v.Z));
        }
        Bounds = Box.Between(min, max);
    }
}
