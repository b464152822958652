namespace LastCamp.Engine;

/// <summary>Draws a mesh that follows bones.</summary>
public sealed class SkinnedRenderer : Renderer
{
    public Mesh? Mesh;
    public Node?[] Bones = [];
    public Node? Root;
}
