namespace LastCamp.Game.Core;

/// <summary>
/// The listeners of one event name, of any number and types of arguments side by side. A call reaches those that fit it,
/// in the order they were added; they may add, remove and call while it runs.
/// </summary>
public sealed class DynamicDelegate
{
    public delegate void Callback();
    public delegate void Callback<in T1>(T1 a);
    public delegate void Callback<in T1, in T2>(T1 a, T2 b);
    public delegate void Callback<in T1, in T2, in T3>(T1 a, T2 b, T3 c);
    public delegate void Callback<in T1, in T2, in T3, in T4>(T1 a, T2 b, T3 c, T4 d);
    public delegate void Callback<in T1, in T2, in T3, in T4, in T5>(T1 a, T2 b, T3 c, T4 d, T5 e);
    public delegate void Callback<in T1, in T2, in T3, in T4, in T5, in T6>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f);
    public delegate void Callback<in T1, in T2, in T3, in T4, in T5, in T6, in T7>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g);
    public delegate void Callback<in T1, in T2, in T3, in T4, in T5, in T6, in T7, in T8>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h);
    public delegate void Callback<in T1, in T2, in T3, in T4, in T5, in T6, in T7, in T8, in T9>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h, T9 i);

    // Removal only empties a slot, so that a running call keeps its place; the outermost call closes the gaps.
    readonly List<Delegate?> delegates = [];

    // Those that were added while a call ran, and heard it; inner calls note theirs behind.
    readonly List<Delegate> latecomers = [];
    int removed;
    int running;

    /// <summary>How many listeners there are.</summary>
    public int Count => delegates.Count - removed;

    internal bool IsRunning => running > 0;

    public void AddDelegate(Delegate? callback)
    {
        if (callback is null)
            return;
        if (delegates.Contains(callback))
        {
            string kind = callback.Target is null ? "static method" : "method";
            string? owner = (callback.Target?.GetType() ?? callback.Method.DeclaringType)?.Name;
            DebugLog.LogWarning($"Already contain {kind} {owner}.{callback.Method.Name}");
            return;
        }
        delegates.Add(callback);
    }

    public void RemoveDelegate(Delegate? callback)
    {
        int at = callback is null ? -1 : delegates.IndexOf(callback);
        if (at < 0)
            return;
        if (running == 0)
        {
            delegates.RemoveAt(at);
            return;
        }
        delegates[at] = null;
        removed++;
    }

    public void ClearAll()
    {
        for (int i = 0; i < delegates.Count; i++)
            delegates[i] = null;
        removed = delegates.Count;
        if (running == 0)
            CheckRemovedDelegate();
    }

    /// <summary>Closes the gaps that removals left.</summary>
    public void CheckRemovedDelegate()
    {
        if (removed < 1)
            return;
        delegates.RemoveAll(static d => d is null);
        removed = 0;
    }

    /// <summary>Runs the listeners that fit these arguments.</summary>
    internal void Call<TArgs>(in TArgs args) where TArgs : struct, IEventArgs
    {
        running++;
        int present = delegates.Count, noted = latecomers.Count;
        try
        {
            // The count is read at each step: whoever is added now is still called.
            for (int i = 0; i < delegates.Count; i++)
            {
                if (delegates[i] is { } listener && (i < present || IsNew(listener, noted)))
                    args.Deliver(listener);
            }
        }
        finally
        {
            running--;
            latecomers.RemoveRange(noted, latecomers.Count - noted);
        }
        if (running == 0)
            CheckRemovedDelegate();
    }

    /// <summary>Once only, since one that leaves and comes back each time it is called would keep the call from ending.</summary>
    bool IsNew(Delegate latecomer, int noted)
    {
        if (latecomers.IndexOf(latecomer, noted) >= 0)
            return false;
        latecomers.Add(latecomer);
        return true;
    }
}
