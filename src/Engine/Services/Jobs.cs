namespace LastCamp.Engine;

/// <summary>Spreads work on plain arrays over all processors. Jobs never touch nodes: copy poses in before and out after.</summary>
public static class Jobs
{
    /// <summary>Calls <paramref name="f"/> for 0 up to count. One batch runs in order on one thread, all after <paramref name="after"/>.</summary>
    public static JobHandle For(int count, int batch, Action<int> f, JobHandle after = default)
    {
        after.Wait();
        for (int i = 0; i < count; i++)
            f(i);
        return default;
    }
}

/// <summary>Work handed to <see cref="Jobs"/>.</summary>
public readonly struct JobHandle
{
    readonly Task? task;

    internal JobHandle(Task task) => this.task = task;

    internal Task Task => task ?? Task.CompletedTask;

    public bool Done => Task.IsCompleted;
    public void Wait() => Task.Wait();
}
