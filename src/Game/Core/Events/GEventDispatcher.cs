namespace LastCamp.Game.Core;

/// <summary>An event bus that scripts make for themselves. Whoever is removed while an event runs stays in the list until it has run.</summary>
[AutoRegistLua]
public sealed class GEventDispatcher : IDisposable
{
    Dictionary<string, List<Action<object?[]?>>>? dict = [];
    readonly List<Action<object?[]?>> removedMeanwhile = [];
    string dispatching = "";

    public void addEventListener(string name, Action<object?[]?> listener)
    {
        if (dict is null)
            return;
        if (!dict.TryGetValue(name, out List<Action<object?[]?>>? listeners))
            dict[name] = listeners = [];
        if (name == dispatching && removedMeanwhile.Remove(listener))
            return;
        if (listeners.Contains(listener))
            DebugLog.Log("The same listener was added twice");
        else
            listeners.Add(listener);
    }

    public void removeEventListener(string name, Action<object?[]?> listener)
    {
        if (dict is null || !dict.TryGetValue(name, out List<Action<object?[]?>>? listeners))
            return;
        if (name == dispatching)
            removedMeanwhile.Add(listener);
        else
            listeners.Remove(listener);
    }

    public void removeEventListenerByType(string name) => dict?.Remove(name);

    public bool hasEventListener(string name) => dict?.ContainsKey(name) == true;

    public void send(string name, object? value) => dispatchEvent(name, value is null ? null : [value]);

    public void dispatchEvent(string name, object?[]? data)
    {
        if (dict is null || !dict.TryGetValue(name, out List<Action<object?[]?>>? listeners))
            return;
        dispatching = name;
        for (int i = 0; i < listeners.Count; i++)
        {
            if (!removedMeanwhile.Contains(listeners[i]))
                listeners[i](data);
        }
        // Those whom this list does not hold wait for the one that does.
        removedMeanwhile.RemoveAll(listeners.Remove);
        dispatching = "";
    }

    public void ClearAllEvent()
    {
        dict?.Clear();
        removedMeanwhile.Clear();
        dispatching = "";
    }

    /// <summary>Ends the bus: nothing has any effect afterwards.</summary>
    public void Dispose()
    {
        ClearAllEvent();
        dict = null;
    }
}
