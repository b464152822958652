namespace LastCamp.Engine;

/// <summary>The event of a button.</summary>
public sealed class UIEvent
{
    readonly List<Action> listeners = [];

    public void Add(Action listener) => listeners.Add(listener);
    public void Remove(Action listener) => listeners.Remove(listener);
    public void Clear() => listeners.Clear();

    public void Raise()
    {
        // A copy: listeners may remove themselves or close the whole screen.
        Action[] now = [.. listeners];
        foreach (Action l in now)
        {
            try
            {
                l();
            }
            catch (Exception e)
            {
                Log.Caught(e);
            }
        }
    }
}

/// <summary>The event of a widget that holds a value.</summary>
public sealed class UIEvent<T>
{
    readonly List<Action<T>> listeners = [];

    public void Add(Action<T> listener) => listeners.Add(listener);
    public void Remove(Action<T> listener) => listeners.Remove(listener);
    public void Clear() => listeners.Clear();

    public void Raise(T value)
    {
        Action<T>[] now = [.. listeners];
        foreach (Action<T> l in now)
        {
            try
            {
                l(value);
            }
            catch (Exception e)
            {
                Log.Caught(e);
            }
        }
    }
}
