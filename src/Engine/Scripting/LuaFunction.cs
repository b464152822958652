namespace LastCamp.Engine;

/// <summary>A function of the scripts. An error in it is logged with its stack, and the caller goes on.</summary>
public sealed class LuaFunction : LuaHandle
{
    Dictionary<Type, Delegate>? delegates;

    internal LuaFunction(LuaState state, int reference) : base(state, reference) { }

    /// <summary>Calls the function and gives its results; none after an error.</summary>
    public LuaValue[] Call(params ReadOnlySpan<LuaValue> arguments)
    {
        if (!State.Begin(this, out nint l, out int top))
            return [];
        foreach (LuaValue argument in arguments)
            State.Push(l, argument);
        return State.FinishWithResults(top, arguments.Length);
    }

    /// <summary>Calls the function for an answer; after an error or another kind of answer it is the default of the type.</summary>
    public T? Ask<T>(params ReadOnlySpan<LuaValue> arguments)
    {
        if (!State.Begin(this, out nint l, out int top))
            return default;
        foreach (LuaValue argument in arguments)
            State.Push(l, argument);
        return State.FinishWithAnswer<T>(top, arguments.Length);
    }

    /// <summary>The same delegate each time, so that a listener can be removed with the function that was added.</summary>
    public T As<T>(Func<LuaFunction, T> make) where T : Delegate
    {
        delegates ??= [];
        if (!delegates.TryGetValue(typeof(T), out Delegate? known))
            delegates[typeof(T)] = known = make(this);
        return (T)known;
    }

    /// <summary>Calls the function without results; its arguments make no objects on the way.</summary>
    public void Send()
    {
        if (!State.Begin(this, out _, out int top))
            return;
        State.Finish(top, 0, 0);
    }

    public void Send<T1>(T1 a)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Finish(top, 1, 0);
    }

    public void Send<T1, T2>(T1 a, T2 b)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Push(l, b);
        State.Finish(top, 2, 0);
    }

    public void Send<T1, T2, T3>(T1 a, T2 b, T3 c)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Push(l, b);
        State.Push(l, c);
        State.Finish(top, 3, 0);
    }

    public void Send<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Push(l, b);
        State.Push(l, c);
        State.Push(l, d);
        State.Finish(top, 4, 0);
    }

    public void Send<T1, T2, T3, T4, T5>(T1 a, T2 b, T3 c, T4 d, T5 e)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Push(l, b);
        State.Push(l, c);
        State.Push(l, d);
        State.Push(l, e);
        State.Finish(top, 5, 0);
    }

    public void Send<T1, T2, T3, T4, T5, T6>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Push(l, b);
        State.Push(l, c);
        State.Push(l, d);
        State.Push(l, e);
        State.Push(l, f);
        State.Finish(top, 6, 0);
    }

    public void Send<T1, T2, T3, T4, T5, T6, T7>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Push(l, b);
        State.Push(l, c);
        State.Push(l, d);
        State.Push(l, e);
        State.Push(l, f);
        State.Push(l, g);
        State.Finish(top, 7, 0);
    }

    public void Send<T1, T2, T3, T4, T5, T6, T7, T8>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Push(l, b);
        State.Push(l, c);
        State.Push(l, d);
        State.Push(l, e);
        State.Push(l, f);
        State.Push(l, g);
        State.Push(l, h);
        State.Finish(top, 8, 0);
    }

    public void Send<T1, T2, T3, T4, T5, T6, T7, T8, T9>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h, T9 i)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Push(l, b);
        State.Push(l, c);
        State.Push(l, d);
        State.Push(l, e);
        State.Push(l, f);
        State.Push(l, g);
        State.Push(l, h);
        State.Push(l, i);
        State.Finish(top, 9, 0);
    }

    public void Send<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h, T9 i, T10 j)
    {
        if (!State.Begin(this, out nint l, out int top))
            return;
        State.Push(l, a);
        State.Push(l, b);
        State.Push(l, c);
        State.Push(l, d);
        State.Push(l, e);
        State.Push(l, f);
        State.Push(l, g);
        State.Push(l, h);
        State.Push(l, i);
        State.Push(l, j);
        State.Finish(top, 10, 0);
    }
}
