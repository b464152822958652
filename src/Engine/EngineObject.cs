using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace LastCamp.Engine;

/// <summary>
/// Base of nodes, components and loaded assets. Once ended, an object equals null, and so does every reference somebody still holds.
/// Its members then read default values, write nothing and warn once.
/// </summary>
public abstract class EngineObject
{
    bool ending;
    bool ended;
    bool warned;

    /// <summary>Sees ended objects where <c>==</c> can't: behind interfaces, in generic code and in tests.</summary>
    public static bool Gone([NotNullWhen(false)] object? o) => o is null || (o is EngineObject e && e.ended);

    public static bool operator ==(EngineObject? a, EngineObject? b) => ReferenceEquals(a, b) || (Gone(a) && Gone(b));
    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);
    public static implicit operator bool([NotNullWhen(true)] EngineObject? o) => !Gone(o);

    public override bool Equals(object? obj) => ReferenceEquals(this, obj);
    public override int GetHashCode() => RuntimeHelpers.GetHashCode(this);

    /// <summary>Ends the object late in this frame; until then it works as before.</summary>
    public void Destroy()
    {
        if (!ending)
            Peer.Current.Doomed.Add(this);
    }

    public void DestroyNow()
    {
        if (BeginEnd())
            OnEnd();
    }

    /// <summary>True the first time: an object that is just ending must not end again from its own callbacks.</summary>
    internal bool BeginEnd()
    {
        if (ending)
            return false;
        ending = true;
        return true;
    }

    /// <summary>Ends this object and what it owns; overrides call the base last.</summary>
    protected virtual void OnEnd() => ended = true;

    /// <summary>False for an ended object, with a warning the first time: the caller then does nothing.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    protected bool Alive()
    {
        if (!ended)
            return true;
        WarnOnce();
        return false;
    }

    void WarnOnce()
    {
        if (warned)
            return;
        warned = true;
        Log.Write(Level.Warning, $"Used after its end: {this}");
    }
}
