namespace LastCamp.Game.Bots;

/// <summary>
/// The first branch that works. The first task of a branch marked "!" is tried again at each thought; when it succeeds, it breaks off
/// whatever later branch is running.
/// </summary>
public sealed class SelectorTask : Composite
{
    readonly List<(string Name, bool Urgent)> branches = [];
    int at;

    internal void Add(string name, BotTask? branch)
    {
        if (branch is null)
            return;
        bool urgent = name.EndsWith('!');
        branches.Add((name.TrimEnd('!'), urgent));
        Children = [.. Children, branch as SequenceTask ?? new SequenceTask { Children = [branch] }];
    }

    internal override void Describe(List<string> names)
    {
        if (!Active || at >= Children.Length)
            return;
        names.Add(branches[at].Name);
        Children[at].Describe(names);
    }

    protected override void OnTaskStart() => at = 0;

    protected override TaskResult OnTaskUpdate()
    {
        for (int i = 0; i < at; i++)
        {
            if (!branches[i].Urgent || !Calls((SequenceTask)Children[i]))
                continue;
            Children[at].End();
            at = i;
        }
        for (; at < Children.Length; at++)
        {
            TaskResult result = Children[at].Tick();
            if (result != TaskResult.Failure)
                return result;
        }
        return TaskResult.Failure;
    }

    static bool Calls(SequenceTask branch)
    {
        TaskResult result = branch.Children[0].Tick();
        branch.Children[0].End();
        return branch.FirstIsDone = result == TaskResult.Success;
    }
}
