namespace LastCamp.Game.Render;

/// <summary>Makes an object shine through what is before it.</summary>
public sealed class Highlight : Component
{
    public enum HighlightMode
    {
        Nothing = 1, AllRed = 65536,
    }

    public HighlightMode Mode { get; set; } = HighlightMode.Nothing;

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
}
