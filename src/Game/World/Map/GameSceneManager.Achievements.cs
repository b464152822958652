namespace LastCamp.Game.World;

public sealed partial class GameSceneManager
{
    public KillAchievementManager? killAchievementManager { get; private set; }

    /// <summary>On the battle server: how often each player earned each distinction.</summary>
    public Dictionary<int, Dictionary<int, int>>? killAchievementData { get; private set; }

    public void CreateAchievementManager()
    {
        killAchievementManager?.Clear();
        killAchievementManager = new KillAchievementManager();
    }

    public void RemoveAchievementManager()
    {
        killAchievementManager?.Clear();
        killAchievementManager = null;
        killAchievementData = null;
    }

    /// <summary>A client reports what a kill earned its player; unknown distinctions don't count.</summary>
    public void AddKillChievementInfo(KillAchievementInfo info)
    {
        if (!GameSettings.IsServerPort)
            return;
        killAchievementData ??= [];
        if (!killAchievementData.TryGetValue(info.PvpId, out Dictionary<int, int>? counts))
            killAchievementData[info.PvpId] = counts = [];
        foreach (int id in info.Achievements)
        {
            if (id is >= 1 and <= (int)Feat.Unstoppable)
                counts[id] = counts.GetValueOrDefault(id) + 1;
        }
    }
}
