namespace LastCamp.Game.Render;

/// <summary>A still thing that is culled as a whole, with what its renderers were like before.</summary>
public sealed class CullingRenderGroup
{
    readonly (Renderer Renderer, Shadows Shadows)[] renderers;

    public CullingRenderGroup(Node target)
    {
        this.target = target;
        List<Renderer> found = ListPool<Renderer>.Get();
        target.AllBelow(found, inactive: false);
        renderers = [.. found.Select(static r => (r, r.Shadows))];
        bounds = CullingUtility.CalculateBounds(found);
        ListPool<Renderer>.Release(found);
    }

    public Node target { get; }
    public Box bounds { get; }

    /// <summary>What was applied last.</summary>
    public RenderMode mode { get; private set; } = RenderMode.Normal;

    /// <summary>Nobody culls it any more; an answer may still be on its way.</summary>
    public bool IsRemoved { get; private set; }

    public void Apply(RenderMode now)
    {
        if (now == mode || IsRemoved)
            return;
        mode = now;
        foreach ((Renderer r, Shadows own) in renderers)
        {
            if (r == null)
                continue;
            r.ForcedOff = now == RenderMode.None;
            r.Shadows = now switch
            {
                RenderMode.RenderOnly => Shadows.Off,
                RenderMode.ShadowOnly => own == Shadows.Off ? own : Shadows.Only,
                RenderMode.Normal => own,
                _ => r.Shadows,
            };
        }
    }

    /// <summary>Shows it as it was.</summary>
    public void Remove()
    {
        Apply(RenderMode.Normal);
        IsRemoved = true;
    }
}
