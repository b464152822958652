namespace LastCamp.Engine;

/// <summary>All copies of one part of a mesh with one material: what can be drawn with a single order.</summary>
sealed class DrawKind(int id, Mesh mesh, int part, Material material, bool skinned, bool mixed = false)
{
    GpuProgram? program, shadowProgram;
    (int Material, (int, Variant) Looks) programsOf = (-1, default);

    internal int Id => id;
    internal Mesh Mesh => mesh;
    internal int Part => part;
    internal Material Material => material;
    internal Variant Variant => (skinned ? Variant.Skinned : Variant.None) | (mixed ? Variant.Mixed : Variant.None);
    internal int Triangles => mesh.Drawn is { } drawn ? drawn.Count(part) / 3 : 0;
    internal bool IsSolid => material.Queue <= Material.LastSolidQueue;
    internal bool ThrowsShadow => IsSolid && material.Pass("ShadowCaster");

    /// <summary>The kind that draws all parts of the mesh in this material, once somebody needed it.</summary>
    internal DrawKind[]? Whole { get; set; }

    /// <summary>The same while it comes or goes, once somebody needed it.</summary>
    internal DrawKind? Mixed { get; set; }

    /// <summary>The frame it was last drawn in; old ones make room.</summary>
    internal int LastUse { get; set; }

    /// <summary>The distance of its nearest copy in the list that is being sorted.</summary>
    internal float Nearest { get; set; }

    internal GpuProgram? Program(Painter painter, bool depthOnly)
    {
        if (programsOf != (material.Version, painter.Looks))
            (programsOf, program, shadowProgram) = ((material.Version, painter.Looks), null, null);
        return depthOnly ? shadowProgram ??= painter.Program(material, Variant | Variant.DepthOnly) : program ??= painter.Program(material, Variant);
    }
}
