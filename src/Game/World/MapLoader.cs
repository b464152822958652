namespace LastCamp.Game.World;

/// <summary>Finds and loads the scenes of a battle's map.</summary>
public static partial class MapLoader
{
    const string BattleFolder = "Scene/Battle/", ServerFolder = "Scene/Server/";

    /// <summary>Where a map's scene lies for this role: the battle server has copies of its own.</summary>
    public static string GetRealScenePath(string path, bool isServer)
    {
        if (!isServer)
            return path;
        return ServerFolder + (path.StartsWith(BattleFolder, StringComparison.Ordinal) ? path[BattleFolder.Length..] : path);
    }
}
