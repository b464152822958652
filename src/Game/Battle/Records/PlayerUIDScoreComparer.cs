namespace LastCamp.Game.Battle;

/// <summary>Orders players by score, highest first; those who left the battle come last.</summary>
public sealed class PlayerUIDScoreComparer(OrderedDictionary<string, PlayerBattleInfo> playerDict) : IComparer<string>
{
    public int Compare(string? x, string? y)
    {
        if (!playerDict.TryGetValue(y!, out PlayerBattleInfo? second) || second.Status == PlayerBattleStatus.Exited)
            return -1;
        if (!playerDict.TryGetValue(x!, out PlayerBattleInfo? first) || first.Status == PlayerBattleStatus.Exited)
            return 1;
        return -first.Score.CompareTo(second.Score);
    }

    /// <summary>Puts a board in order and tells each player his place, from 1.</summary>
    internal void Rank(List<string> uids, Action<PlayerBattleInfo, int> tell)
    {
        uids.InsertionSort(this);
        for (int i = 0; i < uids.Count; i++)
            tell(playerDict[uids[i]], i + 1);
    }
}
