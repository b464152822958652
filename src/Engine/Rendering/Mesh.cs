namespace LastCamp.Engine;

/// <summary>Triangles with their corners, for drawing and for colliders.</summary>
public sealed class Mesh : Asset
{
    readonly List<int[]> parts = [];
    readonly V2[][] uv = new V2[4][];

    public V3[] Vertices { get; set; } = [];
    public V3[] Normals { get; set; } = [];

    /// <summary>The data stays in memory after it went to the graphics card.</summary>
    public bool Readable { get; set; } = true;

    /// <summary>How many parts there are, each with a material of its own.</summary>
    public int Parts => parts.Count;

    /// <summary>The corners of one part, three a triangle; seen from outside they run clockwise.</summary>
    public int[] Triangles(int sub) => parts[sub];

    public void SetTriangles(int sub, int[] corners)
    {
        while (parts.Count <= sub)
            parts.Add([]);
        parts[sub] = corners;
    }

    public V2[] UV(int channel) => uv[channel] ?? [];

    public void SetUV(int channel, V2[] values) => uv[channel] = values;
}
