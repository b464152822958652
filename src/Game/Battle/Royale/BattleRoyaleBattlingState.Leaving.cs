namespace LastCamp.Game.Battle;

public sealed partial class BattleRoyaleBattlingState
{
    /// <summary>
    /// Whoever leaves takes his body along, but neither what he has found nor the reward of who was about to beat him. His squad goes on
    /// without him, also in the air.
    /// </summary>
    public override void OnPlayerExit(int pvpId)
    {
        if (Data.GetPlayerByPvpId(pvpId) is not { } gone)
            return;
        // Nobody can pay for his return any more.
        gone.isNeedHelpRevive = false;
        // Who has fallen dissolves by himself, and his camp has its place already.
        if (Data.GetCamp(gone.Camp) is not { } camp || Objects.GetCharacterByPvpId(pvpId) is not { } body || Objects.checkDead(body))
            return;
        body.FallByLeaving();
        if (gone.IsLeader)
            HandOverLead(gone, camp);
        if (ParachutingManager.Instance is { Ship: { } ship } sky && ship.playerSeats.ContainsKey(pvpId))
            sky.PlayerRemoveFromShip(pvpId);
        else if (!ParachutingManager.Dives(body))
            body.LeaveBelongings();
        bool isWatched = body.isCamTarget();
        body.recycleSelfImm();
        RankWhenOut(camp);
        if (isWatched)
            WatchOnEnter(Map.MypvpId);
    }

    static void HandOverLead(PlayerBattleInfo leader, CampBattleInfo camp)
    {
        PlayerBattleInfo? next = null;
        foreach (PlayerBattleInfo mate in camp.players.Values)
        {
            if (mate == leader || Objects.GetCharacterByPvpId(mate.PvpId) is not { } body || Objects.checkDead(body))
                continue;
            if (body.charData.currentBaseAction == GameEnum.ActionLabel.ParachutingFollow)
                body.ActAnyway(GameEnum.ActionLabel.Parachuting);
            // By places and battle ids, since the order of the members differs between the programs of a battle.
            if (next is null || (mate.OrderInTeam, mate.PvpId).CompareTo((next.OrderInTeam, next.PvpId)) < 0)
                next = mate;
        }
        if (next is null)
            return;
        leader.TakeLead(false);
        next.TakeLead(true);
    }
}
