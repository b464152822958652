namespace LastCamp.Engine;

/// <summary>A function of the scripts. An error in it is logged with its stack, and the caller goes on.</summary>
public sealed class LuaFunction : LuaHandle
{
    Dictionary<Type, Delegate>? delegates;

    internal LuaFunction(LuaState state, int reference) : base(state, reference) { }

    /// <summary>Calls the function and gives its results; none after an error.</summary>
    public LuaValue[] Call(params ReadOnlySpan<LuaValue> arguments) => Begin().WithAll(arguments).Results();

    /// <summary>Calls the function for an answer; after an error or another kind of answer it is the default of the type.</summary>
    public T? Ask<T>(params ReadOnlySpan<LuaValue> arguments) => Begin().WithAll(arguments).Answer<T>();

    /// <summary>The same delegate each time, so that a listener can be removed with the function that was added.</summary>
    public T As<T>(Func<LuaFunction, T> make) where T : Delegate
    {
        delegates ??= [];
        if (!delegates.TryGetValue(typeof(T), out Delegate? known))
            delegates[typeof(T)] = known = make(this);
        return (T)known;
    }

    /// <summary>Calls the function without results; its arguments make no objects on the way.</summary>
    public void Send() => Begin().Send();

    public void Send<T1>(T1 a) => Begin().With(a).Send();
    public void Send<T1, T2>(T1 a, T2 b) => Begin().With(a).With(b).Send();
    public void Send<T1, T2, T3>(T1 a, T2 b, T3 c) => Begin().With(a).With(b).With(c).Send();
    public void Send<T1, T2, T3, T4>(T1 a, T2 b, T3 c, T4 d) => Begin().With(a).With(b).With(c).With(d).Send();

    public void Send<T1, T2, T3, T4, T5>(T1 a, T2 b, T3 c, T4 d, T5 e) =>
        Begin().With(a).With(b).With(c).With(d).With(e).Send();

    public void Send<T1, T2, T3, T4, T5, T6>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f) =>
        Begin().With(a).With(b).With(c).With(d).With(e).With(f).Send();

    public void Send<T1, T2, T3, T4, T5, T6, T7>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g) =>
        Begin().With(a).With(b).With(c).With(d).With(e).With(f).With(g).Send();

    public void Send<T1, T2, T3, T4, T5, T6, T7, T8>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h) =>
        Begin().With(a).With(b).With(c).With(d).With(e).With(f).With(g).With(h).Send();

    public void Send<T1, T2, T3, T4, T5, T6, T7, T8, T9>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h, T9 i) =>
        Begin().With(a).With(b).With(c).With(d).With(e).With(f).With(g).With(h).With(i).Send();

    public void Send<T1, T2, T3, T4, T5, T6, T7, T8, T9, T10>(T1 a, T2 b, T3 c, T4 d, T5 e, T6 f, T7 g, T8 h, T9 i, T10 j) =>
        Begin().With(a).With(b).With(c).With(d).With(e).With(f).With(g).With(h).With(i).With(j).Send();

    Invocation Begin() => State.Begin(this);
}
