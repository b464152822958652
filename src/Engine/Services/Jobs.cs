namespace LastCamp.Engine;

/// <summary>Spreads work on plain arrays over all processors. Jobs never touch nodes: copy poses in before and out after.</summary>
public static class Jobs
{
    /// <summary>Calls <paramref name="f"/> for 0 up to count. One batch runs in order on one thread, all after <paramref name="after"/>.</summary>
    public static JobHandle For(int count, int batch, Action<int> f, JobHandle after = default)
    {
        batch = Math.Max(1, batch);
        if (count <= 0)
            return after;
        Peer peer = Peer.Current;
        var parts = new Task[(count + batch - 1) / batch];
        for (int p = 0; p < parts.Length; p++)
        {
            int from = p * batch, to = Math.Min(from + batch, count);
            parts[p] = after.Task.ContinueWith(_ => Run(peer, from, to, f), CancellationToken.None, TaskContinuationOptions.None, TaskScheduler.Default);
        }
        return new JobHandle(Task.WhenAll(parts));
    }

    static void Run(Peer peer, int from, int to, Action<int> f)
    {
        using (peer.Enter())
        {
            try
            {
                for (int i = from; i < to; i++)
                    f(i);
            }
            catch (Exception e)
            {
                Log.Caught(e);
            }
        }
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
