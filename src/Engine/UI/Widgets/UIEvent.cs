namespace LastCamp.Engine;

/// <summary>The event of a button.</summary>
public sealed class UIEvent : Listeners<Action>
{
    public void Raise() => Tell(0, static (listener, _) => listener());
}

/// <summary>The event of a widget that holds a value.</summary>
public sealed class UIEvent<T> : Listeners<Action<T>>
{
    public void Raise(T value) => Tell(value, static (listener, v) => listener(v));
}
