using System.Collections.Concurrent;

namespace LastCamp.Engine;

/// <summary>Something that takes several frames, such as loading. Its event is raised in early update.</summary>
public class AsyncOp
{
    readonly FinishQueue queue = Peer.Current.Get<FinishQueue>();

    public bool Done { get; private set; }
    public float Progress { get; protected set; }

    public event Action? Ended;

    /// <summary>Ends the operation in the next early update; may be called on any thread.</summary>
    protected internal void FinishSoon() => queue.Add(this);

    internal void Finish()
    {
        if (Done)
            return;
        try
        {
            BeforeEnd();
        }
        catch (Exception e)
        {
            Log.Caught(e);
        }
        Done = true;
        Progress = 1;
        try
        {
            Ended?.Invoke();
        }
        catch (Exception e)
        {
            Log.Caught(e);
        }
    }

    /// <summary>What must happen on the main thread before others see the operation as done.</summary>
    protected virtual void BeforeEnd() { }
}

/// <summary>Operations whose work is over and which end in the next early update, in the order they came in.</summary>
sealed class FinishQueue
{
    readonly ConcurrentQueue<AsyncOp> ready = new();

    internal void Add(AsyncOp op) => ready.Enqueue(op);

    internal void Run()
    {
        // What an ended operation starts ends in a later frame.
        for (int left = ready.Count; left > 0 && ready.TryDequeue(out AsyncOp? op); left--)
            op.Finish();
    }
}
