namespace LastCamp.Game.Core;

/// <summary>
/// An event bus: listeners are kept by event name, and a send runs at once all those whose argument types fit.
/// The game has one for everybody, and every world object one of its own.
/// </summary>
public sealed class EventDispatcher
{
    readonly Dictionary<string, DynamicDelegate> eventDict = [];

    public void addListener(string name, DynamicDelegate.Callback? listener) => Add(name, listener);
    public void addListener<T1>(string name, DynamicDelegate.Callback<T1>? listener) => Add(name, listener);
    public void addListener<T1, T2>(string name, DynamicDelegate.Callback<T1, T2>? listener) => Add(name, listener);
    public void addListener<T1, T2, T3>(string name, DynamicDelegate.Callback<T1, T2, T3>? listener) => Add(name, listener);
    public void addListener<T1, T2, T3, T4>(string name, DynamicDelegate.Callback<T1, T2, T3, T4>? listener) => Add(name, listener);
    public void addListener<T1, T2, T3, T4, T5>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5>? listener) => Add(name, listener);
    public void addListener<T1, T2, T3, T4, T5, T6>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6>? listener) => Add(name, listener);
    public void addListener<T1, T2, T3, T4, T5, T6, T7>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7>? listener) => Add(name, listener);
    public void addListener<T1, T2, T3, T4, T5, T6, T7, T8>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7, T8>? listener) => Add(name, listener);
    public void addListener<T1, T2, T3, T4, T5, T6, T7, T8, T9>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7, T8, T9>? listener) => Add(name, listener);

    public void removeListener(string name, DynamicDelegate.Callback? listener) => Remove(name, listener);
    public void removeListener<T1>(string name, DynamicDelegate.Callback<T1>? listener) => Remove(name, listener);
    public void removeListener<T1, T2>(string name, DynamicDelegate.Callback<T1, T2>? listener) => Remove(name, listener);
    public void removeListener<T1, T2, T3>(string name, DynamicDelegate.Callback<T1, T2, T3>? listener) => Remove(name, listener);
    public void removeListener<T1, T2, T3, T4>(string name, DynamicDelegate.Callback<T1, T2, T3, T4>? listener) => Remove(name, listener);
    public void removeListener<T1, T2, T3, T4, T5>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5>? listener) => Remove(name, listener);
    public void removeListener<T1, T2, T3, T4, T5, T6>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6>? listener) => Remove(name, listener);
    public void removeListener<T1, T2, T3, T4, T5, T6, T7>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7>? listener) => Remove(name, listener);
    public void removeListener<T1, T2, T3, T4, T5, T6, T7, T8>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7, T8>? listener) => Remove(name, listener);
    public void removeListener<T1, T2, T3, T4, T5, T6, T7, T8, T9>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7, T8, T9>? listener) => Remove(name, listener);

    public void send(string name) => Raise(name, new EventArgs());
    public void send<T1>(string name, T1 a) => Raise(name, new EventArgs<T1>(a));
    public void send<T1, T2>(string name, T1 a, T2 b) => Raise(name, new EventArgs<T1, T2>(a, b));
    public void send<T1, T2, T3>(string name, T1 a, T2 b, T3 c) => Raise(name, new EventArgs<T1, T2, T3>(a, b, c));
    public void send<T1, T2, T3, T4>(string name, T1 a, T2 b, T3 c, T4 d) => Raise(name, new EventArgs<T1, T2, T3, T4>(a, b, c, d));
    public void send<T1, T2, T3, T4, T5>(string name, T1 a, T2 b, T3 c, T4 d, T5 e) => Raise(name, new EventArgs<T1, T2, T3, T4, T5>(a, b, c, d, e));
    public void send<T1, T2, T3, T4, T5, T6>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f) => Raise(name, new EventArgs<T1, T2, T3, T4, T5, T6>(a, b, c, d, e, f));
    public void send<T1, T2, T3, T4, T5, T6, T7>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g) => Raise(name, new EventArgs<T1, T2, T3, T4, T5, T6, T7>(a, b, c, d, e, f, g));
    public void send<T1, T2, T3, T4, T5, T6, T7, T8>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h) => Raise(name, new EventArgs<T1, T2, T3, T4, T5, T6, T7, T8>(a, b, c, d, e, f, g, h));
    public void send<T1, T2, T3, T4, T5, T6, T7, T8, T9>(string name, T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h, T9 i) => Raise(name, new EventArgs<T1, T2, T3, T4, T5, T6, T7, T8, T9>(a, b, c, d, e, f, g, h, i));

    /// <summary>The listeners of a name; without any, null, or a new list when asked to create it.</summary>
    public DynamicDelegate? GetDynamicDelegate(string name, bool create)
    {
        if (!eventDict.TryGetValue(name, out DynamicDelegate? found) && create)
            eventDict[name] = found = new DynamicDelegate();
        return create || found is { Count: > 0 } ? found : null;
    }

    public void ClearEvent(string name)
    {
        if (eventDict.Remove(name, out DynamicDelegate? listeners))
            listeners.ClearAll();
    }

    public void ClearAllEvent()
    {
        bool running = false;
        foreach (DynamicDelegate listeners in eventDict.Values)
        {
            listeners.ClearAll();
            running |= listeners.IsRunning;
        }

        // Pooled owners listen to the same names again. But a call that still runs must not reach who comes now.
        if (running)
            eventDict.Clear();
    }

    internal void Raise<TArgs>(string name, in TArgs args) where TArgs : struct, IEventArgs
    {
        if (eventDict.TryGetValue(name, out DynamicDelegate? listeners))
            listeners.Call(args);
    }

    internal void Add(string name, Delegate? listener) => GetDynamicDelegate(name, create: true)!.AddDelegate(listener);

    internal void Remove(string name, Delegate? listener)
    {
        if (!eventDict.TryGetValue(name, out DynamicDelegate? listeners))
            return;
        // An emptied list stays: whoever subscribes during a call that still runs over it must hear that call too.
        listeners.RemoveDelegate(listener);
    }
}
