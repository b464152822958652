namespace LastCamp.Engine;

/// <summary>Draws a mesh that follows bones.</summary>
public sealed class SkinnedRenderer : Renderer
{
    // An outstretched arm leaves the box of the rest pose.
    const float Reach = 0.35f;

    public Mesh? Mesh;

    /// <summary>In the order of the mesh's bone names. Empty ones are looked up below <see cref="Root"/> by name when first drawn.</summary>
    public Node?[] Bones = [];

    public Node? Root;

    internal override Mesh? Shape => Mesh;

    /// <summary>The frame whose bones are known, and where they begin.</summary>
    internal int BonesOf { get; set; } = -1;
    internal int BoneStart { get; set; }

    /// <summary>Looks up bones by the mesh's names where nobody set them.</summary>
    internal void FindBones()
    {
        if (Mesh is { } mesh && Bones.Length < mesh.BoneNames.Length)
            Bones = Named(mesh.BoneNames, Root ? Root : Node);
    }

    static Node?[] Named(string[] names, Node from) => [.. names.Select(name => from.Name == name ? from : from.Descendant(name))];

    public override Box Bounds
    {
        get
        {
            if (Mesh is not { } m)
                return base.Bounds;
            // The hips carry the body: a rolling or lying one is far from where its node stands upright.
            Box rest = m.Bounds;
            V3 half = new V3(SimMath.Largest(rest.Half) + Reach);
            Node at = Root ? Root : Node;
            return new Box(at.ToWorld(at == Node ? rest.Center : default), half * SimMath.Largest(at.WorldScale));
        }
    }
}
