using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

public sealed unsafe partial class LuaState
{
    const int AllResults = -1;

    /// <summary>Places on the stack for the arguments of a call, and for what it takes to hand them over.</summary>
    const int RoomForCall = 24;

    readonly ScriptErrors errors = new();

    /// <summary>The function that adds the stack to an error.</summary>
    int errorHandler;

    /// <summary>How many calls into the scripts are under way.</summary>
    int calls;

    string? fault;
    Exception? cause;

    /// <summary>A place of the scripts has failed for the first time; the text is the error's first line.</summary>
    public event Action<string>? Failed;

    /// <summary>Pushes a function and its error handler.</summary>
    internal Invocation Begin(LuaFunction function)
    {
        if (Closed)
            return default;
        if (function.Released)
        {
            Log.Write(Level.Warning, "A released script function was called");
            return default;
        }
        if (lua_checkstack(current, RoomForCall) == 0)
        {
            Report("The script stack is full");
            return default;
        }
        int top = BeginProtected();
        lua_rawgeti(current, Registry, function.Reference);
        return new Invocation(this, top);
    }

    /// <summary>Calls what was pushed, and leaves the stack as it was; false after an error.</summary>
    internal bool Finish(int top, int arguments)
    {
        bool ok = Run(top, arguments, results: 0);
        lua_settop(current, top);
        return ok;
    }

    internal LuaValue[] FinishWithResults(int top, int arguments)
    {
        bool ok = Run(top, arguments, AllResults) && lua_checkstack(current, RoomForCall) != 0;
        LuaValue[] results = ok ? new LuaValue[lua_gettop(current) - top - 1] : [];
        for (int i = 0; i < results.Length; i++)
            results[i] = ReadValue(current, top + 2 + i);
        lua_settop(current, top);
        return results;
    }

    internal T? FinishWithAnswer<T>(int top, int arguments)
    {
        T? answer = Run(top, arguments, results: 1) && Is<T>(current, -1, loose: true) ? Read<T>(current, -1) : default;
        lua_settop(current, top);
        return answer;
    }

    /// <summary>Keeps an exception of the game until the script's own error is raised with its text.</summary>
    internal void SetFault(Exception e)
    {
        fault = e is LuaArgumentException ? e.Message : $"{e.GetType().Name}: {e.Message}";
        cause = e is LuaArgumentException ? null : e;
    }

    /// <summary>Calls what was pushed; its results stay on the stack. After an error, nothing does.</summary>
    bool Run(int top, int arguments, int results)
    {
        if (calls++ == 0)
            loops.Begin();
        bool ok = lua_pcallk(current, arguments, results, top + 1, 0, 0) == 0;
        if (--calls == 0)
            loops.End();
        return ok || Fail(top);
    }

    bool Fail(int top)
    {
        string? error = TextAt(current, -1);
        lua_settop(current, top);
        Report(error);
        return false;
    }

    int BeginProtected()
    {
        int top = lua_gettop(current);
        lua_rawgeti(current, Registry, errorHandler);
        return top;
    }

    bool Load(byte[] text, string chunk)
    {
        fixed (byte* t = text.Length == 0 ? new byte[1] : text)
        fixed (byte* n = Encoding.UTF8.GetBytes($"@{chunk}\0"))
        fixed (byte* mode = "t\0"u8)
            return luaL_loadbufferx(current, t, (nuint)text.Length, n, mode) == 0;
    }

    void Report(string? error)
    {
        error ??= "an error without a text";
        // Where the game itself failed inside the script's call, its own stack tells more.
        Exception? related = cause is not null && error.Contains(cause.Message, StringComparison.Ordinal) ? cause : null;
        cause = null;
        if (errors.Add(error, related))
            Failed?.Invoke(Recurring.Headline(error));
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int TakeFault(nint l) => LuaCall.Run(l, static c => c.Return(c.State.fault));

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int FindEndless(nint l) => LuaCall.Run(l, static c => c.Return(c.State.loops.Endless));

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int ReportCaught(nint l) => LuaCall.Run(l, static c =>
    {
        c.State.Report(c.Get<string>(1));
        return 0;
    });
}
