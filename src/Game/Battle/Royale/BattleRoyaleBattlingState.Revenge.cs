namespace LastCamp.Game.Battle;

public sealed partial class BattleRoyaleBattlingState
{
    const int WindowRow = 27, CoinsRow = 36, KingRow = 67;
    const int MostAvengers = 5;

    /// <summary>How a revenge ended, as it travels.</summary>
    const int FellAgain = 0, TakenByAnother = 1, Taken = 2;

    /// <summary>Why somebody got coins, as it travels.</summary>
    const int ForKill = 1, ForRevenge = 2, ForAssist = 3;

    static bool IsOpen(PlayerBattleInfo avenger) => Objects.GetTimeDiff(avenger.RevengeStartFrameId) <= Config(WindowRow);

    /// <summary>Seconds that a player still has to take revenge on his killer.</summary>
    internal static float RevengeSeconds(PlayerBattleInfo player) =>
        player.RevengeTargetPvpId > 0 ? MathF.Max(Config(WindowRow) - Objects.GetTimeDiff(player.RevengeStartFrameId), 0) : 0;

    static void OnCharactCreate(int pvpId)
    {
        if (Data.GetPlayerByPvpId(pvpId) is { RevengeTargetPvpId: > 0 } player)
            player.RevengeStartFrameId = ObjManager.CurrRenderFrameId;
        Orders?.addSyncSteryShop();
    }

    /// <summary>Settles old scores, opens new ones, and pays for the kill.</summary>
    static void AffterPlayerKilled(KillInfo kill)
    {
        bool byZone = kill.damageType == GameEnum.DamageType.PoisonCircle;
        PlayerBattleInfo? victim = Data.GetPlayerByPvpId(kill.victimPvpId), killer = Data.GetPlayerByPvpId(kill.killerPvpId);
        if (!byZone && victim is not null && killer is not null)
            OpenRevenge(victim, killer);
        bool avenged = CloseRevenges(kill.victimPvpId, killer);
        if (!byZone)
            Pay(kill, killer, victim, avenged);
        if (victim is not null && Objects.GetAliveTeammates(victim.PvpId).Count == 0 && Data.GetCamp(victim.Camp) is { } camp)
        {
            foreach (PlayerBattleInfo mate in camp.players.Values)
                mate.RevengeTargetPvpId = mate.RevengeStartFrameId = 0;
        }
        if (!byZone && killer is not null)
            SetKillKing(killer);
    }

    static void OpenRevenge(PlayerBattleInfo victim, PlayerBattleInfo killer)
    {
        if (victim.RevengeTargetPvpId > 0 && IsOpen(victim))
            Orders?.addSyncRevengel(victim.PvpId, FellAgain);
        if (victim.Camp == killer.Camp)
            return;
        victim.RevengeTargetPvpId = killer.PvpId;
        victim.RevengeStartFrameId = ObjManager.CurrRenderFrameId;
    }

    /// <summary>Whoever was after the victim is no more; true when the killer was, and in time.</summary>
    static bool CloseRevenges(int victimPvpId, PlayerBattleInfo? killer)
    {
        bool avenged = false;
        foreach (PlayerBattleInfo avenger in Data.players.Values)
        {
            if (avenger.RevengeTargetPvpId != victimPvpId)
                continue;
            avenger.RevengeTargetPvpId = 0;
            if (!IsOpen(avenger))
                continue;
            avenged |= avenger == killer;
            Orders?.addSyncRevengel(avenger.PvpId, avenger == killer ? Taken : TakenByAnother);
        }
        return avenged;
    }

    static void Pay(in KillInfo kill, PlayerBattleInfo? killer, PlayerBattleInfo? victim, bool avenged)
    {
        if (Orders is null)
            return;
        if (killer is { PvpId: > 0 } && killer != victim)
        {
            int more = avenged ? Math.Min(Hunters(killer), MostAvengers) : 0;
            Give(killer, (int)Config(CoinsRow) + more * (int)Config(CoinsRow, 2), avenged ? ForRevenge : ForKill);
        }
        if (kill.killHelperPvpId > 0 && Data.GetPlayerByPvpId(kill.killHelperPvpId) is { } helper)
            Give(helper, (int)Config(CoinsRow, 1), ForAssist);
    }

    static void Give(PlayerBattleInfo player, int coins, int reason) => Orders?.addSyncBattleCoin(player.PvpId, player.battleCoinCount + coins, reason);

    /// <summary>How many living enemies are after a player, and still in time.</summary>
    static int Hunters(PlayerBattleInfo player)
    {
        int count = 0;
        foreach (PlayerBattleInfo hunter in Data.players.Values)
        {
            if (hunter.Camp != player.Camp && hunter.RevengeTargetPvpId == player.PvpId && IsOpen(hunter) && !Objects.checkDeadByPvpId(hunter.PvpId))
                count++;
        }
        return count;
    }

    static void SetKillKing(PlayerBattleInfo player)
    {
        if (player.KillTimes < Config(KingRow) || (Data.GetPlayerByPvpId(Data.KillKingPvpId) is { } king && king.KillTimes >= player.KillTimes))
            return;
        Orders?.addSyncKillKingCmd(player.PvpId, player.KillTimes);
    }
}
