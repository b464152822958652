namespace LastCamp.Game.Script;

/// <summary>Lets an authored view carry a path for its scripts.</summary>
public sealed class LuaView : Component
{
    public string subPath = "";
}
