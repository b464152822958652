namespace LastCamp.Game.Battle;

/// <summary>Who plays a round, and the kills of players, teams and camps in it.</summary>
[AutoRegistLua]
public sealed class BattleRoundData
{
    public OrderedDictionary<int, PlayerRoundInfo> Players { get; } = [];
    public OrderedDictionary<int, TeamRoundInfo> Teams { get; } = [];
    public OrderedDictionary<int, CampRoundInfo> Camps { get; } = [];

    public void Clear()
    {
        Players.Clear();
        Teams.Clear();
        Camps.Clear();
    }

    public void AddPlayer(string uid, int pvpId, int teamId, int campId)
    {
        if (!Players.TryAdd(pvpId, new PlayerRoundInfo { UID = uid, PvpId = pvpId, TeamID = teamId, Camp = campId }))
        {
            DebugLog.LogError("Already in the battle:", uid, pvpId);
            return;
        }
        Teams.TryAdd(teamId, new TeamRoundInfo { TeamID = teamId, Camp = campId });
        Camps.TryAdd(campId, new CampRoundInfo { Camp = campId });
    }

    public void RemovePlayer(int pvpId) => Players.Remove(pvpId);

    public PlayerRoundInfo? GetPlayer(int pvpId) => Players.GetValueOrDefault(pvpId);

    public void AddKillTimes(int pvpId)
    {
        if (GetPlayer(pvpId) is not { } player)
            return;
        player.KillTimes++;
        if (Teams.TryGetValue(player.TeamID, out TeamRoundInfo? team))
            team.KillTimes++;
        if (Camps.TryGetValue(player.Camp, out CampRoundInfo? camp))
            camp.KillTimes++;
    }
}
