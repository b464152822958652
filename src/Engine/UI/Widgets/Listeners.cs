namespace LastCamp.Engine;

/// <summary>Those who hear an event of a widget. They may come, go and close the whole screen while it is raised.</summary>
public abstract class Listeners<TListener> where TListener : Delegate
{
    TListener[] all = [];

    public bool Any => all.Length > 0;

    public void Add(TListener listener) => all = [.. all, listener];
    public void Clear() => all = [];

    public void Remove(TListener listener)
    {
        int at = Array.IndexOf(all, listener);
        if (at >= 0)
            all = [.. all[..at], .. all[(at + 1)..]];
    }

    private protected void Tell<T>(T value, Action<TListener, T> call)
    {
        foreach (TListener listener in all)
        {
            try
            {
                call(listener, value);
            }
            catch (Exception e)
            {
                Log.Caught(e);
            }
        }
    }
}
