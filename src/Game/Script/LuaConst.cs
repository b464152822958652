namespace LastCamp.Game.Script;

/// <summary>Where scripts lie as loose files, for those who work on them.</summary>
public static class LuaConst
{
    /// <summary>The game's own.</summary>
    public static string luaDir => Path.Combine(Paths.AppData, "ScriptsLua");

    /// <summary>What any game could use.</summary>
    public static string bindingLuaDir => Path.Combine(Paths.AppData, "ScriptsLib");

    /// <summary>The scripts come out of the content's archives and not from these folders.</summary>
    public static bool AreScriptsPacked => GameSettings.Instance is { useAssetBundle: true, localLua: false };
}
