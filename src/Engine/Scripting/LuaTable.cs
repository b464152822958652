namespace LastCamp.Engine;

/// <summary>A table of the scripts.</summary>
public sealed class LuaTable
{
    /// <summary>Given back to the scripts; it then reads as empty.</summary>
    public bool Released { get; private set; }

    /// <summary>The table at a dotted path.</summary>
    public LuaTable? GetTable(string path) => null;

    public LuaFunction? GetFunction(string path) => null;
}
