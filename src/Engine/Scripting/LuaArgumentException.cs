namespace LastCamp.Engine;

/// <summary>A script called the game with values it does not take.</summary>
public sealed class LuaArgumentException(string message) : Exception(message);
