using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace LastCamp.Service;

/// <summary>A thread that does one thing after another, and each when it is due. What only it touches needs no lock.</summary>
sealed class Worker : IDisposable
{
    /// <summary>Few enough to last some milliseconds.</summary>
    const int MostTogether = 100;

    /// <summary>Milliseconds.</summary>
    const int LongestPause = 1000;

    readonly BlockingCollection<Action> waiting = [];
    readonly PriorityQueue<Action, long> later = new();
    readonly Journal journal;
    readonly Action settle;
    readonly Thread thread;

    volatile Task settled = Task.CompletedTask;

    /// <summary>"around" gets the work of a lifetime, and may prepare its thread before. "settle" follows all that could be done together.</summary>
    public Worker(string name, Journal journal, Action settle, Action<Action> around)
    {
        (this.journal, this.settle) = (journal, settle);
        thread = new Thread(() => around(Run)) { Name = name, IsBackground = true };
        thread.Start();
    }

    /// <summary>May be called on any thread; after the end nothing is done any more.</summary>
    public void Do(Action what)
    {
        try
        {
            waiting.Add(what);
        }
        catch (InvalidOperationException)
        {
            // A link that ends after the camp has closed.
        }
    }

    /// <summary>Completed when all that was done until now is settled. May be asked on any thread.</summary>
    public Task Settled => settled;

    /// <summary>Only for the worker's own thread.</summary>
    public void After(TimeSpan pause, Action what) => later.Enqueue(what, Environment.TickCount64 + (long)pause.TotalMilliseconds);

    public void Every(TimeSpan pause, Action what) => After(pause, () =>
    {
        Every(pause, what);
        what();
    });

    public void Dispose()
    {
        waiting.CompleteAdding();
        thread.Join();
        waiting.Dispose();
    }

    void Run()
    {
        while (!waiting.IsCompleted)
        {
            if (!Next(LongestPause, out Action? what))
                continue;
            var together = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
            settled = together.Task;
            int count = 0;
            do
                Try(what);
            while (++count < MostTogether && Next(0, out what));
            Try(settle);
            together.SetResult();
        }
    }

    /// <summary>What is due goes before what waits.</summary>
    bool Next(int longest, [NotNullWhen(true)] out Action? what)
    {
        long pause = later.TryPeek(out _, out long when) ? when - Environment.TickCount64 : longest;
        if (pause <= 0 && later.Count > 0)
        {
            what = later.Dequeue();
            return true;
        }
        return waiting.TryTake(out what, (int)Math.Min(pause, longest));
    }

    // Whatever one player's wish breaks must not end the camp of all others.
    void Try(Action what)
    {
        try
        {
            what();
        }
        catch (Exception e)
        {
            journal.Write($"Something failed: {e}");
        }
    }
}
