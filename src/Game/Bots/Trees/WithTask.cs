namespace LastCamp.Game.Bots;

/// <summary>Does the first task, and meanwhile the others again and again beside it.</summary>
public sealed class WithTask : Composite
{
    protected override TaskResult OnTaskUpdate()
    {
        TaskResult result = Children[0].Tick();
        for (int i = 1; i < Children.Length && result == TaskResult.Running; i++)
            Children[i].Tick();
        return result;
    }
}
