namespace LastCamp.Game.Render;

/// <summary>What is still seen of a pooled effect or body after its end: its trail, or a last animation.</summary>
static class Afterglow
{
    static readonly int Off = Animator.Id("Off"), On = Animator.Id("On");

    internal static bool IsTrail(string name) => name.Contains("Trail", StringComparison.Ordinal);

    /// <summary>Shows or hides all but the trails.</summary>
    internal static void ShowBody(Node node, bool shown)
    {
        foreach (Node child in node.Children)
        {
            if (!IsTrail(child.Name))
                child.Active = shown;
        }
    }

    /// <summary>Starts the last animation, or takes it back for a new life.</summary>
    internal static void PlayEnd(Node node, bool ended)
    {
        int state = ended ? On : Off;
        if (node.Active && node.Get<Animator>() is { Layers: > 0 } animator && animator.Has(0, state))
            animator.Fade(0, state, 0, 0);
    }
}
