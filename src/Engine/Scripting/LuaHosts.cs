namespace LastCamp.Engine;

/// <summary>The hosts that scripts may connect to; none until the program names some.</summary>
public sealed class LuaHosts
{
    public HashSet<string> Allowed { get; } = [];
}
