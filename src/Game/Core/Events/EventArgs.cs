namespace LastCamp.Game.Core;

/// <summary>The arguments of one event, kept in their own types: nothing is boxed on the way to a listener or a script.</summary>
interface IEventArgs
{
    /// <summary>Calls the listener if it takes arguments of these types.</summary>
    void Deliver(Delegate listener);

    /// <summary>Calls a script function with the event's name and the arguments.</summary>
    void Deliver(LuaFunction function, string name);
}

readonly struct EventArgs : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback fits)
            fits();
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name);
}

readonly struct EventArgs<T1>(T1 a) : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback<T1> fits)
            fits(a);
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name, a);
}

readonly struct EventArgs<T1, T2>(T1 a, T2 b) : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback<T1, T2> fits)
            fits(a, b);
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name, a, b);
}

readonly struct EventArgs<T1, T2, T3>(T1 a, T2 b, T3 c) : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback<T1, T2, T3> fits)
            fits(a, b, c);
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name, a, b, c);
}

readonly struct EventArgs<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d) : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback<T1, T2, T3, T4> fits)
            fits(a, b, c, d);
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name, a, b, c, d);
}

readonly struct EventArgs<T1, T2, T3, T4, T5>(T1 a, T2 b, T3 c, T4 d, T5 e) : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback<T1, T2, T3, T4, T5> fits)
            fits(a, b, c, d, e);
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name, a, b, c, d, e);
}

readonly struct EventArgs<T1, T2, T3, T4, T5, T6>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f) : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6> fits)
            fits(a, b, c, d, e, f);
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name, a, b, c, d, e, f);
}

readonly struct EventArgs<T1, T2, T3, T4, T5, T6, T7>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g) : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7> fits)
            fits(a, b, c, d, e, f, g);
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name, a, b, c, d, e, f, g);
}

readonly struct EventArgs<T1, T2, T3, T4, T5, T6, T7, T8>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h) : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7, T8> fits)
            fits(a, b, c, d, e, f, g, h);
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name, a, b, c, d, e, f, g, h);
}

readonly struct EventArgs<T1, T2, T3, T4, T5, T6, T7, T8, T9>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h, T9 i) : IEventArgs
{
    public void Deliver(Delegate listener)
    {
        if (listener is DynamicDelegate.Callback<T1, T2, T3, T4, T5, T6, T7, T8, T9> fits)
            fits(a, b, c, d, e, f, g, h, i);
    }

    public void Deliver(LuaFunction function, string name) => function.Send(name, a, b, c, d, e, f, g, h, i);
}
