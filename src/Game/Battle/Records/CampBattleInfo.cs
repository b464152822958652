namespace LastCamp.Game.Battle;

/// <summary>One side of the battle.</summary>
[AutoRegistLua]
[KeptAs<RePlayCampDataInfo>]
public sealed partial class CampBattleInfo
{
    public int KillTimes;
    public int WinRoundTimes;
    public int RoyaleRank;
    public readonly OrderedDictionary<string, PlayerBattleInfo> players = [];
    public readonly OrderedDictionary<int, TeamBattleInfo> teams = [];
    public readonly List<string> playerScoreOrders = [];

    readonly PlayerUIDScoreComparer playerScoreComparer;

    public CampBattleInfo() => playerScoreComparer = new PlayerUIDScoreComparer(players);

    public int Camp { get; private set; }

    /// <summary>Somebody who is no bot belongs to it.</summary>
    public bool HasPeople
    {
        get
        {
            foreach (PlayerBattleInfo player in players.Values)
            {
                if (IsHere(player))
                    return true;
            }
            return false;
        }
    }

    /// <summary>Somebody who is no bot has looked round within the last half minute, or had when he fell.</summary>
    public bool IsPlayed
    {
        get
        {
            foreach (PlayerBattleInfo player in players.Values)
            {
                if (IsHere(player) && player.StillFrames < 30 * GameSettings.Instance.FixFrameRate)
                    return true;
            }
            return false;
        }
    }

    static bool IsHere(PlayerBattleInfo player) => !player.IsAI && player.Status != PlayerBattleStatus.Exited;

    public void Init(int camp)
    {
        Camp = camp;
        KillTimes = 0;
        teams.Clear();
        playerScoreOrders.Clear();
    }

    public void AddPlayer(PlayerBattleInfo player)
    {
        if (!players.TryAdd(player.UID, player))
        {
            DebugLog.LogError($"Already in the camp {Camp}:", player.UID, player.Nickname);
            return;
        }
        playerScoreOrders.Add(player.UID);
        SortPlayerScore();
    }

    public void SortPlayerScore() => playerScoreComparer.Rank(playerScoreOrders, static (player, place) => player.ScoreCampOrder = place);

    public void SetCamp(int camp)
    {
        Camp = camp;
        foreach (TeamBattleInfo team in teams.Values)
            team.SetCamp(camp);
    }

    public void AddWinTimes(int times) => WinRoundTimes += times;

    public void SetRoyaleRank(int rank)
    {
        DebugLog.Log($"Camp {Camp} takes place {rank}");
        RoyaleRank = rank;
        foreach (TeamBattleInfo team in teams.Values)
            team.SetRoyaleRank(rank);
    }
}
