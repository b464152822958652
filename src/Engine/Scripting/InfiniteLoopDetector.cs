using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

/// <summary>
/// Ends script calls that would never return. A hook that looks on all the time would make scripts half as fast, so this one is set
/// from outside, when a call has already taken too long; the prelude then raises the error.
/// </summary>
sealed unsafe class InfiniteLoopDetector : IDisposable
{
    const int LookMs = 100, LooksUntilSuspicion = 10;

    /// <summary>What a suspicious call may still do: more than it takes to fill the whole stack, however busy the machine is.</summary>
    const int LastInstructions = 2_000_000;

    readonly nint lua, hook;
    readonly Timer timer;
    readonly Lock ending = new();
    bool ended;

    volatile int call, suspicious;
    volatile bool isCalling;
    int seen, looks;

    /// <summary>Takes over the hook that the prelude has set in the script machine.</summary>
    internal InfiniteLoopDetector(nint lua)
    {
        this.lua = lua;
        hook = lua_gethook(lua);
        lua_sethook(lua, 0, 0, 0);
        timer = new Timer(static detector => ((InfiniteLoopDetector)detector!).Look(), this, LookMs, LookMs);
    }

    /// <summary>The number of the call under way when it has taken too long, else 0.</summary>
    internal int Endless => suspicious == call ? call : 0;

    public void Dispose()
    {
        lock (ending)
            ended = true;
        timer.Dispose();
    }

    internal void Begin()
    {
        call++;
        isCalling = true;
    }

    internal void End() => isCalling = false;

    void Look()
    {
        lock (ending)
        {
            int now = call;
            looks = isCalling && now == seen ? looks + 1 : 0;
            seen = now;
            if (ended || looks != LooksUntilSuspicion)
                return;
            suspicious = now;
            lua_sethook(lua, hook, CountHook, LastInstructions);
        }
    }
}
