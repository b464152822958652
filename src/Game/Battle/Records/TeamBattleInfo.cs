namespace LastCamp.Game.Battle;

/// <summary>The players who came into the battle together, and what they reached.</summary>
[AutoRegistLua]
[KeptAs<RePlayTeamDataInfo>]
public sealed partial class TeamBattleInfo
{
    public int KillTimes;
    public int WinRoundTimes;
    public int RoyaleRank;
    public readonly OrderedDictionary<string, PlayerBattleInfo> players = [];
    public readonly List<string> playerScoreOrders = [];

    readonly PlayerUIDScoreComparer playerScoreComparer;

    public TeamBattleInfo() => playerScoreComparer = new PlayerUIDScoreComparer(players);

    public int TeamId { get; private set; }
    public int Camp { get; private set; }

    public void Init(int camp, int teamId)
    {
        TeamId = teamId;
        Camp = camp;
        Clear();
    }

    public void Clear()
    {
        KillTimes = 0;
        players.Clear();
        playerScoreOrders.Clear();
    }

    public void AddPlayer(PlayerBattleInfo player)
    {
        if (!players.TryAdd(player.UID, player))
        {
            DebugLog.LogError($"Already in the team {TeamId}:", player.UID, player.Nickname);
            return;
        }
        playerScoreOrders.Add(player.UID);
        SortPlayerScore();
    }

    public void SortPlayerScore() => playerScoreComparer.Rank(playerScoreOrders, static (player, place) => player.ScoreTeamOrder = place);

    public void SetCamp(int camp)
    {
        Camp = camp;
        foreach (PlayerBattleInfo player in players.Values)
            player.Camp = camp;
    }

    public void AddWinTimes(int times) => WinRoundTimes += times;

    public void SetRoyaleRank(int rank)
    {
        RoyaleRank = rank;
        foreach (PlayerBattleInfo player in players.Values)
            player.RoyaleRank = rank;
    }
}
