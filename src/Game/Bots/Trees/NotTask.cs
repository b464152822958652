namespace LastCamp.Game.Bots;

/// <summary>Succeeds when its task fails, and the other way round.</summary>
public sealed class NotTask : Composite
{
    protected override TaskResult OnTaskUpdate() => Children[0].Tick() switch
    {
        TaskResult.Success => TaskResult.Failure,
        TaskResult.Failure => TaskResult.Success,
        var other => other,
    };
}
