namespace LastCamp.Game.Render;

/// <summary>Makes an object shine, also through what is before it.</summary>
public sealed class Highlight() : LayerEffect(AllMask, AllMask)
{
    [Flags]
    public enum HighlightMode : uint
    {
        Nothing = 1,
        AllRed = 1 << 16,
    }

    const uint AllMask = (uint)HighlightMode.AllRed;

    /// <summary>The enabled ones; while there are none, no pass runs.</summary>
    public static IReadOnlyCollection<Highlight> highlights => Peer.Current.Get<HighlightList>().All;

    public HighlightMode Mode { get => (HighlightMode)Mark; set => Mark = (uint)value; }

    public static Highlight EnableHighlight(Node node)
    {
        Highlight highlight = node.AddMissingComponent<Highlight>();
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
    }

    protected override void OnDeactivate()
    {
        base.OnDeactivate();
        Peer.Current.Get<HighlightList>().All.Remove(this);
    }
}

sealed class HighlightList
{
    internal HashSet<Highlight> All { get; } = [];
}
