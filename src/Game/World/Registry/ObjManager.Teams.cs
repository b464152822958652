namespace LastCamp.Game.World;

public sealed partial class ObjManager
{
    /// <summary>The battle ids of the player's camp that are on their feet, its own included.</summary>
    public List<int> GetAliveTeammate(int pvpId)
    {
        List<int> alive = [];
        if (CampOf(pvpId) is not { } camp)
            return alive;
        foreach (PlayerBattleInfo member in camp.players.Values)
        {
            if (!checkDeadByPvpId(member.PvpId))
                alive.Add(member.PvpId);
        }
        return alive;
    }

    public int GetAliveTeammateCount(int pvpId)
    {
        int alive = 0;
        if (CampOf(pvpId) is not { } camp)
            return 0;
        foreach (PlayerBattleInfo member in camp.players.Values)
        {
            if (!checkDeadByPvpId(member.PvpId))
                alive++;
        }
        return alive;
    }

    public List<Player> GetAliveTeammates(int pvpId)
    {
        List<Player> alive = [];
        if (CampOf(pvpId) is not { } camp)
            return alive;
        foreach (PlayerBattleInfo member in camp.players.Values)
        {
            if (GetCharacterByPvpId(member.PvpId) is { } player && !checkDead(player))
                alive.Add(player);
        }
        return alive;
    }

    /// <summary>The fallen of the player's camp who ask to be brought back.</summary>
    public List<int> GetCanHelpReiveTeammates(int pvpId)
    {
        List<int> waiting = [];
        if (CampOf(pvpId) is not { } camp)
            return waiting;
        foreach (PlayerBattleInfo member in camp.players.Values)
        {
            if (member.isNeedHelpRevive && checkDeadByPvpId(member.PvpId))
                waiting.Add(member.PvpId);
        }
        return waiting;
    }

    static CampBattleInfo? CampOf(int pvpId) =>
        BattleData.Instance.GetPlayerByPvpId(pvpId) is { } own ? BattleData.Instance.GetCamp(own.Camp) : null;
}
