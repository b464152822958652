namespace LastCamp.Game.Bots;

/// <summary>
/// An authored behaviour tree: what a bot checks and does, in which order. A task stands there by its name or as
/// {"Name": {its settings}}, several in a row as a list, branches to choose from as {"Selector": {"name": [tasks]}}, and "@name" stands
/// for one of the parts that trees share.
/// </summary>
public sealed class BotTree : Record
{
    /// <summary>What the tasks of one bot tell each other, with the values at the start.</summary>
    public Dictionary<string, float> variables = [];

    public SourceValue? parts;
    public SourceValue? root;

    BotTask? grown;
    float[] start = [];

    /// <summary>A copy of the tree for one bot, with its variables.</summary>
    internal (BotTask Root, float[] Variables)? Copy(BotMind mind) => grown is null ? null : (grown.CopyFor(mind), [.. start]);

    protected override void OnLoaded() => Grow();

    /// <summary>Understands what the author wrote.</summary>
    internal void Grow()
    {
        start = [.. variables.Values];
        if (root is null)
            Log.Write(Level.Error, $"a tree without a root: {Name}");
        else
            grown = new TreeReader([.. variables.Keys], parts).Read(root);
    }
}
