namespace LastCamp.Engine;

/// <summary>
/// Keeps a table or function of the scripts alive. The same one gives the same handle; it is released when everybody who got it
/// has disposed it, or when nobody knows it any more.
/// </summary>
public abstract class LuaHandle : IDisposable
{
    int users = 1;

    internal LuaHandle(LuaState state, int reference)
    {
        State = state;
        Reference = reference;
    }

    ~LuaHandle() => State.ReleaseLater(Reference);

    internal LuaState State { get; }

    /// <summary>Its number in the machine's registry, 0 once released.</summary>
    internal int Reference { get; private set; }

    /// <summary>Given back to the scripts: it reads as empty, and calls do nothing.</summary>
    public bool Released => Reference == 0 || State.Closed;

    // Stays at the most there can be: a function that is asked for in every frame gets there.
    internal void AddUser() => users = Math.Max(users, users + 1);

    public void Dispose()
    {
        if (Reference == 0 || --users > 0)
            return;
        int reference = Reference;
        Reference = 0;
        State.Release(reference);
        GC.SuppressFinalize(this);
    }
}
