namespace LastCamp.Game.Bots;

/// <summary>One task after the other, until one fails.</summary>
public sealed class SequenceTask : Composite
{
    int at;

    /// <summary>Goes on behind the first task, which somebody else has just seen succeed.</summary>
    internal bool FirstIsDone { get; set; }

    protected override void OnTaskStart()
    {
        at = FirstIsDone ? 1 : 0;
        FirstIsDone = false;
    }

    protected override TaskResult OnTaskUpdate()
    {
        for (; at < Children.Length; at++)
        {
            TaskResult result = Children[at].Tick();
            if (result != TaskResult.Success)
                return result;
        }
        return TaskResult.Success;
    }
}
