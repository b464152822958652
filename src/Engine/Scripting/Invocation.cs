namespace LastCamp.Engine;

/// <summary>A call of a script function while its arguments are put together. One that could not begin takes them and does nothing.</summary>
ref struct Invocation(LuaState? state, int top)
{
    int count;

    internal Invocation With<T>(T argument)
    {
        state?.Push(state.Current, argument);
        count++;
        return this;
    }

    internal Invocation WithAll(scoped ReadOnlySpan<LuaValue> arguments)
    {
        foreach (LuaValue argument in arguments)
            With(argument);
        return this;
    }

    internal readonly bool Send() => state?.Finish(top, count) ?? false;
    internal readonly LuaValue[] Results() => state?.FinishWithResults(top, count) ?? [];
    internal readonly T? Answer<T>() => state is null ? default : state.FinishWithAnswer<T>(top, count);
}
