namespace LastCamp.Game.Core;

/// <summary>What somebody hears on the common bus for a while. All of it ends with one call, so nothing has to be named twice.</summary>
public sealed class Subscriptions
{
    readonly List<(string Event, Delegate Listener)> heard = [];

    public void Add(string name, DynamicDelegate.Callback listener) => Hear(name, listener);
    public void Add<T1>(string name, DynamicDelegate.Callback<T1> listener) => Hear(name, listener);
    public void Add<T1, T2>(string name, DynamicDelegate.Callback<T1, T2> listener) => Hear(name, listener);
    public void Add<T1, T2, T3>(string name, DynamicDelegate.Callback<T1, T2, T3> listener) => Hear(name, listener);
    public void Add<T1, T2, T3, T4, T5, T6, T7>(string name, DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7> listener) => Hear(name, listener);

    public void End()
    {
        foreach ((string name, Delegate listener) in heard)
            EventCenter.eventDispatcher.Remove(name, listener);
        heard.Clear();
    }

    void Hear(string name, Delegate listener)
    {
        EventCenter.eventDispatcher.Add(name, listener);
        heard.Add((name, listener));
    }
}
