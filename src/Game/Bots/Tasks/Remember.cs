namespace LastCamp.Game.Bots;

/// <summary>Leaves a value in a variable of the tree, for other branches.</summary>
public sealed class Remember : BotTask
{
    public Shared variable;
    public float value = 1;

    protected override TaskResult OnTaskUpdate()
    {
        Set(ref variable, value);
        return TaskResult.Success;
    }
}
