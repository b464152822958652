namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    /// <summary>The battle ids of the player's camp that are on their feet, its own included.</summary>
    public List<int> GetAliveTeammate(int pvpId) => [.. CampOf(pvpId).Where(m => !checkDeadByPvpId(m.PvpId)).Select(static m => m.PvpId)];

    public int GetAliveTeammateCount(int pvpId) => CampOf(pvpId).Count(m => !checkDeadByPvpId(m.PvpId));

    public List<Player> GetAliveTeammates(int pvpId) => [.. CampOf(pvpId).Select(m => GetCharacterByPvpId(m.PvpId)).OfType<Player>().Where(p => !checkDead(p))];

    /// <summary>The fallen of the player's camp who ask to be brought back.</summary>
    public List<int> GetCanHelpReiveTeammates(int pvpId) =>
        [.. CampOf(pvpId).Where(m => m.isNeedHelpRevive && checkDeadByPvpId(m.PvpId)).Select(static m => m.PvpId)];

    static IEnumerable<PlayerBattleInfo> CampOf(int pvpId) =>
        BattleData.Instance.GetPlayerByPvpId(pvpId) is { } own && BattleData.Instance.GetCamp(own.Camp) is { } camp ? camp.players.Values : [];
}
