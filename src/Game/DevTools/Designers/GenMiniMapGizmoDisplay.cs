namespace LastCamp.Game.DevTools;

/// <summary>Marks the part of a map that its small picture shows.</summary>
public sealed class GenMiniMapGizmoDisplay : Component
{
    const float WidthByDepth = 1.17f;

    Node? mark;

    public Node? trans1, trans2;
    public Color color = new(1, 0, 0, 0.5f);

    /// <summary>Moves the second corner, so that the picture has its usual shape.</summary>
    public void SetAnchorPosition()
    {
        if (!trans1 || !trans2)
            return;
        V3 corner = trans1.Position;
        float depth = trans2.Position.Z - corner.Z;
        trans2.Position = corner + new V3(WidthByDepth * depth, 0, depth);
        OnSettingsChanged();
    }

    public override void OnSettingsChanged()
    {
        mark?.Destroy();
        mark = null;
        if (!trans1 || !trans2)
            return;
        V3 size = trans2.Position - trans1.Position;
        mark = Marks.Box(Node, Node.ToLocal(trans1.Position + size / 2), Q.Identity, size with { Y = 1 }, color, width: 0.5f);
    }

    protected override void OnActivate() => OnSettingsChanged();
}
