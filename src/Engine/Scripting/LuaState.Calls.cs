using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;
using static LastCamp.Engine.LuaNative;

namespace LastCamp.Engine;

public sealed unsafe partial class LuaState
{
    const int AllResults = -1;
    const double QuietSeconds = 10;

    int errorHandler;
    string? fault;
    Exception? cause;
    string? lastError;
    double quietUntil;

    /// <summary>Pushes a function and its error handler; false when it can't be called any more.</summary>
    internal bool Begin(LuaFunction function, out nint l, out int top)
    {
        l = current;
        top = 0;
        if (function.Released)
        {
            Log.Write(Level.Warning, "A released script function was called");
            return false;
        }
        if (lua_checkstack(l, 24) == 0)
        {
            Log.Write(Level.Error, "The script stack is full");
            return false;
        }
        top = BeginProtected();
        lua_rawgeti(l, Registry, function.Reference);
        return true;
    }

    /// <summary>Calls what was pushed after <see cref="Begin"/>; false after an error. Results stay on the stack.</summary>
    internal bool Run(int top, int arguments, int results)
    {
        nint l = current;
        if (lua_pcallk(l, arguments, results, top + 1, 0, 0) == 0)
            return true;
        current = l;
        Report(TextAt(l, -1) ?? "an error without a text");
        lua_settop(l, top);
        return false;
    }

    /// <summary>The same, and the stack is then as it was.</summary>
    internal bool Finish(int top, int arguments, int results)
    {
        bool ok = Run(top, arguments, results);
        lua_settop(current, top);
        return ok;
    }

    internal LuaValue[] FinishWithResults(int top, int arguments)
    {
        nint l = current;
        if (!Run(top, arguments, AllResults))
            return [];
        var results = new LuaValue[lua_gettop(l) - top - 1];
        for (int i = 0; i < results.Length; i++)
            results[i] = ReadValue(l, top + 2 + i);
        lua_settop(l, top);
        return results;
    }

    internal T? FinishWithAnswer<T>(int top, int arguments)
    {
        nint l = current;
        if (!Run(top, arguments, results: 1))
            return default;
        T? answer = Is<T>(l, -1, loose: true) ? Read<T>(l, -1) : default;
        lua_settop(l, top);
        return answer;
    }

    /// <summary>Keeps an exception of the game until the script's own error is raised with its text.</summary>
    internal void SetFault(Exception e)
    {
        fault = e is LuaArgumentException ? e.Message : $"{e.GetType().Name}: {e.Message}";
        cause = e is LuaArgumentException ? null : e;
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

    bool FailedToLoad(int top)
    {
        Report(TextAt(current, -1) ?? "The text can't be read");
        lua_settop(current, top);
        return false;
    }

    void Report(string error)
    {
        // A script that fails in every frame must not bury the rest of the log.
        if (error == lastError && Time.RealSeconds < quietUntil)
            return;
        (lastError, quietUntil) = (error, Time.RealSeconds + QuietSeconds);

        // Where the game itself failed inside the script's call, its own stack tells more.
        Exception? inner = cause;
        cause = null;
        bool related = inner is not null && error.Contains(inner.Message, StringComparison.Ordinal);
        Log.Write(Level.Error, related ? $"{error}\n{inner}" : error);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int AddTrace(nint l)
    {
        // An error value may be anything; only a text can be shown.
        nuint length = 0;
        byte* message = lua_type(l, 1) == LuaNative.String ? lua_tolstring(l, 1, out length) : null;
        // A module that failed while it was required has told its own stack already.
        if (new ReadOnlySpan<byte>(message, (int)length).IndexOf("\nstack traceback:"u8) < 0)
            luaL_traceback(l, l, message, 1);
        return 1;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int TakeFault(nint l)
    {
        LuaState state = Of(l);
        PushText(l, state.fault ?? "unknown error");
        state.fault = null;
        return 1;
    }
}
