namespace LastCamp.Game.Core;

/// <summary>What <see cref="EventCenter"/> keeps for one running program.</summary>
sealed class EventBus
{
    public readonly EventDispatcher Dispatcher = new();
    public LuaTable? Scripts;
}
