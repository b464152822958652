namespace LastCamp.Game.DevTools;

/// <summary>Runs a script text that a tester has written beside a button.</summary>
public sealed class LuaDoString : Component
{
    internal const string Chunk = "LuaState";

    public string codeString = "";

    public void Execute() => LuaManager.Instance?.lua?.Run(codeString, Chunk);
}
