namespace LastCamp.Game.World;

/// <summary>
/// What a battle knows of its scene and its people beyond the objects themselves: where players appear, the next battle ids, who plays
/// on this device, and what lies where.
/// </summary>
[AutoRegistLua]
public sealed partial class GameSceneManager : ComponentSingleton<GameSceneManager>
{
    int BuildPvpIdIdx = 10000;
    int ItemPvpIdIdx = 1000;
    int CharPvpIdIdx = 100;

    public int MypvpId; // battle id of this device's player
    public int MyCamp;
    public int PvpCount;

    /// <summary>Milliseconds to the battle server and back; 0 for whoever plays alone.</summary>
    public int AvgDelay => SyncGameFrame.Instance?.AvgDelay ?? 0;

    /// <summary>Characters that the battle server has ordered so far.</summary>
    public readonly Dictionary<int, bool> ServerCharIsLife = [];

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

    /// <summary>Forgets the map at the end of a battle.</summary>
    public void Clear()
    {
        itemRDatas.Clear();
        ClearSceneWeaponInfo();
        ClearPreviewPoints();
        ClearPreviewCameraAnimator();
        ResetPvpIdIndex();
        ClearBornPoint();
        ClearPathFinder();
        ClearQuadTree();
    }
}
