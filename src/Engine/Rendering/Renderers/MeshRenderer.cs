namespace LastCamp.Engine;

/// <summary>Draws a mesh at its node.</summary>
public sealed class MeshRenderer : Renderer
{
    public Mesh? Mesh;

    internal override Mesh? Shape => Mesh;

    public override Box Bounds => Mesh is { } m ? Placed(m.Bounds) : base.Bounds;
}
