namespace LastCamp.Game.Script;

/// <summary>Runs the scripts of menus and HUD. The battle server has none.</summary>
public sealed class LuaManager : ComponentSingleton<LuaManager>
{
    public LuaState? lua { get; internal set; }
}
