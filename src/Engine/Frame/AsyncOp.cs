namespace LastCamp.Engine;

/// <summary>Something that takes several frames, such as loading. Its event is raised in early update.</summary>
public class AsyncOp
{
    public bool Done { get; protected set; }
    public float Progress { get; protected set; }

    public event Action<AsyncOp>? Ended;

    /// <summary>Marks the work as done and tells who waits; called on the main thread.</summary>
    protected internal void Finish()
    {
        if (Done)
            return;
        Done = true;
        Progress = 1;
        Ended?.Invoke(this);
    }
}
