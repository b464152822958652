using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

/// <summary>
/// Ends script calls that would never return. A hook that looks on all the time would make scripts half as fast, so this one is set
/// from outside, when a call has already taken too long; the prelude then raises the error.
/// </summary>
sealed unsafe class InfiniteLoopDetector : IDisposable
{
    const int LookMs = 100, LooksUntilSuspicion = 5, LooksUntilSure = 15;

    /// <summary>After so many instructions the hook asks again.</summary>
    const int Step = 20_000;

    /// <summary>
    /// What a suspicious call may still do: on a busy machine a good one takes long, too. It gets less when it has taken even longer, or a
    /// loop that calls the game at every turn would go on for many seconds.
    /// </summary>
    const int MostSteps = 500, MostStepsWhenSure = 25;

    readonly nint lua, hook;
    readonly Timer timer;
    readonly Lock ending = new();
    bool ended;

    volatile int call, suspicious;
    volatile bool isCalling;
    int seen, steps;
    volatile int looks;

    /// <summary>Takes over the hook that the prelude has set in the script machine.</summary>
    internal InfiniteLoopDetector(nint lua)
    {
        this.lua = lua;
        hook = lua_gethook(lua);
        lua_sethook(lua, 0, 0, 0);
        timer = new Timer(static detector => ((InfiniteLoopDetector)detector!).Look(), this, LookMs, LookMs);
    }

    /// <summary>Asked by the hook: the number of the call under way when it must end, -1 while that is not sure, and 0 when nothing is wrong.</summary>
    internal int Endless
    {
        get
        {
            if (suspicious != call)
                return 0;
            return ++steps > (looks < LooksUntilSure ? MostSteps : MostStepsWhenSure) ? call : -1;
        }
    }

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
            (steps, suspicious) = (0, now);
            lua_sethook(lua, hook, CountHook, Step);
        }
    }
}
