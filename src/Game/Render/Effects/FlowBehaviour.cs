namespace LastCamp.Game.Render;

/// <summary>Keeps the mesh along which something flows.</summary>
public sealed class FlowBehaviour : Component
{
    public Mesh? procedural;
}
