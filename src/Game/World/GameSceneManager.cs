namespace LastCamp.Game.World;

/// <summary>What a battle knows of its scene and its people beyond the objects themselves.</summary>
public sealed partial class GameSceneManager : ComponentSingleton<GameSceneManager>
{
    int BuildPvpIdIdx = 10000;
    int ItemPvpIdIdx = 1000;
    int CharPvpIdIdx = 100;

    public int MypvpId; // battle id of this device's player
    public int MyCamp;
    public int PvpCount;

    /// <summary>Battle ids: characters from 101, items and weapons from 1001, buildings from 20001.</summary>
    public int getCharPvpId() => ++CharPvpIdIdx;

    public int getItemPvpId() => ++ItemPvpIdIdx;
    public int getBuildPvpId() => ++BuildPvpIdIdx;

    public void ResetPvpIdIndex()
    {
        CharPvpIdIdx = 100;
        ItemPvpIdIdx = 1000;
        BuildPvpIdIdx = 20000;
    }
}
