namespace LastCamp.Engine;

/// <summary>All copies of one part of a mesh with one material: what can be drawn with a single order.</summary>
sealed class DrawKind(int id, Mesh mesh, int part, Material material, bool skinned)
{
    readonly GpuProgram?[] programs = new GpuProgram?[4];
    int programsOf = -1;

    /// <summary>Its place in the lists of drawing.</summary>
    internal int Id => id;

    internal Mesh Mesh => mesh;
    internal int Part => part;
    internal Material Material => material;
    internal bool Skinned => skinned;

    /// <summary>The frame it was last drawn in; old ones make room.</summary>
    internal int LastUse { get; set; }

    internal GpuProgram? Program(Painter painter, bool depthOnly)
    {
        int state = HashCode.Combine(material.Version, painter.ProgramsVersion);
        if (programsOf != state)
        {
            Array.Clear(programs);
            programsOf = state;
        }
        return programs[depthOnly ? 1 : 0] ??= painter.Program(material, (skinned ? Variant.Skinned : 0) | (depthOnly ? Variant.DepthOnly : 0));
    }
}

/// <summary>Ways in which one shader is compiled.</summary>
[Flags]
enum Variant
{
    None = 0,
    Skinned = 1,
    DepthOnly = 2,
}
