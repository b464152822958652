namespace LastCamp.Game.Bots;

/// <summary>All at once; it ends with the first that ends.</summary>
public sealed class RaceTask : Composite
{
    /// <summary>Its tasks only watch.</summary>
    internal override void Describe(List<string> names) { }

    protected override TaskResult OnTaskUpdate()
    {
        foreach (BotTask child in Children)
        {
            TaskResult result = child.Tick();
            if (result != TaskResult.Running)
                return result;
        }
        return TaskResult.Running;
    }
}
