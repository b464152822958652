namespace LastCamp.Engine;

/// <summary>A running script machine.</summary>
public sealed class LuaState
{
    public LuaTable? GetTable(string path) => null;
}
