namespace LastCamp.Game.Render;

/// <summary>Makes an object shine, also through what is before it.</summary>
public sealed class Highlight : ObjEffectBase
{
    [Flags]
    public enum HighlightMode : uint
    {
        Nothing = 1,
        AllRed = 1 << 16,
    }

    const uint AllMask = (uint)HighlightMode.AllRed;

    HighlightMode mode = HighlightMode.Nothing;

    /// <summary>The enabled ones; while there are none, no pass runs.</summary>
    public static IReadOnlyCollection<Highlight> highlights => Peer.Current.Get<HighlightList>().All;

    public HighlightMode Mode
    {
        get => mode;
        set
        {
            if (mode == value)
                return;
            HighlightMode before = mode;
            mode = value;
            if (Enabled)
                Mark();
            if (before == HighlightMode.AllRed || value == HighlightMode.AllRed)
                m_Manager?.UpdateOcclusionCulling();
        }
    }

    public override bool AllowOcclusionCullingWhenDynamic
    {
        get => mode != HighlightMode.AllRed;
        set { }
    }

    public static Highlight EnableHighlight(Node node)
    {
        Highlight highlight = node.Get<Highlight>() ?? node.Add<Highlight>();
        highlight.Enabled = true;
        return highlight;
    }

    public static void DisableHighlight(Node node)
    {
        if (node.Get<Highlight>() is { } highlight)
            highlight.Enabled = false;
    }

    protected override void OnActivate()
    {
        base.OnActivate();
        Peer.Current.Get<HighlightList>().All.Add(this);
        Mark();
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Peer.Current.Get<HighlightList>().All.Remove(this);
    }

    protected override void BeforeRenderersChange() => LayerMark.Set(m_Renderers, AllMask, 0);
    protected override void OnRenderersChanged() => Mark();

    void Mark() => LayerMark.Set(m_Renderers, AllMask, (uint)mode);
}

sealed class HighlightList
{
    internal HashSet<Highlight> All { get; } = [];
}
