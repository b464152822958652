using System.Diagnostics;

namespace LastCamp.Game.Script;

/// <summary>Lets scripts measure themselves and see where they are.</summary>
[AutoRegistLua]
public static class LuaDebug
{
    /// <summary>Microseconds of the program's own clock.</summary>
    public static double GetMicroSecond() => Stopwatch.GetTimestamp() * 1_000_000.0 / Stopwatch.Frequency;

    public static string GetLuaStack() =>
        LuaManager.Instance?.lua?.GetFunction("debug.traceback")?.Call("") is [{ Text: { } stack }, ..] ? stack : "?:?";
}
