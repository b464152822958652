using System.Diagnostics;

namespace LastCamp.Game.Script;

/// <summary>Lets scripts measure themselves and see where they are.</summary>
[AutoRegistLua]
public static class LuaDebug
{
    /// <summary>Microseconds since the first call.</summary>
    public static double GetMicroSecond()
    {
        Stopwatch watch = Peer.Current.Get<Stopwatch>();
        watch.Start();
        return watch.Elapsed.TotalMicroseconds;
    }

    public static string GetLuaStack() => LuaManager.Instance?.lua?.Stack ?? "?:?";
}
