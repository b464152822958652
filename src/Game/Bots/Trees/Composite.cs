/*
 * Hands copying, waking, resetting, describing and ending down to the children, while the subclass
 * decides in OnTaskUpdate which of them ticks.
 */
namespace LastCamp.Game.Bots;

/// <summary>A task that runs others.</summary>
public abstract class Composite : BotTask
{
    internal BotTask[] Children = [];

    internal override BotTask CopyFor(BotMind mind)
    {
        var copy = (Composite)base.CopyFor(mind);
        // The clone still points to the same array, so without new children several bots would
        // share their tasks' state.
        copy.Children = Array.ConvertAll(Children, child => child.CopyFor(mind));
        return copy;
    }

    internal override void Awake()
    {
        foreach (BotTask child in Children)
            child.Awake();
    }

    internal override void Reset()
    {
        foreach (BotTask child in Children)
            child.Reset();
    }

    internal override void Describe(List<string> names)
    {
        foreach (BotTask child in Children)
            child.Describe(names);
    }

    protected override void OnTaskEnd()
    {
        foreach (BotTask child in Children)
            child.End();
    }
}
