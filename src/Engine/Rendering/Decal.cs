namespace LastCamp.Engine;

/// <summary>A mark on a surface: a bullet hole, soot, a splash. It lies across the node's forward axis.</summary>
public sealed class Decal : Renderer
{
    public float Size = 0.06f;
    public Color Color = new(0.05f, 0.045f, 0.04f, 0.85f);

    public override Box Bounds => new(Node.Position, new V3(Size));

    internal void Show(SpriteList into) =>
        into.Add(Node.Position, Size * SimMath.Largest(Node.WorldScale), Node.Forward, Color, SpriteList.Mark, Node.Id % 628 * 0.01f, 0, 0);
}
