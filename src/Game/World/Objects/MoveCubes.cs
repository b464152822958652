namespace LastCamp.Game.World;

/// <summary>The moving platforms of the loaded maps, by their numbers.</summary>
sealed class MoveCubes
{
    public readonly Dictionary<int, MoveCube> BySyncId = [];
}
