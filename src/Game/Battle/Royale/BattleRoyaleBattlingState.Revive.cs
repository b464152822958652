namespace LastCamp.Game.Battle;

public sealed partial class BattleRoyaleBattlingState
{
    const int HeightRow = 26, BotChanceRow = 47;
    const int LastStage = 3, Border = 50;

    /// <summary>Who comes back when his time is over.</summary>
    readonly List<PlayerBattleInfo> m_ReviveDataList = [];

    /// <summary>What a return costs in coins and seconds. Deaths beyond the table cost what its rows cost again, from the first.</summary>
    internal static ExcelData.ResurrectionTimeItem? Price(PlayerBattleInfo player)
    {
        int rows = ExcelData.ResurrectionTime.Values.Count();
        return rows == 0 ? null : ExcelData.ResurrectionTime.Find((Math.Max(1, player.DiedTimes) - 1) % rows + 1);
    }

    /// <summary>Nobody comes back once the third circle closes.</summary>
    public static bool CanReviveOnPoisonCircle() => PoisonCircleManager.Instance?.FirstCircle is { } zone
        && (zone.CurrentIndex < LastStage || (zone.CurrentIndex == LastStage && zone.Status == PoisonCircleStatus.Stay));

    /// <summary>Seconds for which the fallen can still come back.</summary>
    internal static float ReviveSeconds => CanReviveOnPoisonCircle() ? PoisonCircleManager.Instance!.FirstCircle!.SecondsToShrink(LastStage) : 0;

    internal static int PriceOf(PlayerBattleInfo player) => Price(player)?.Revivegold ?? 0;

    /// <summary>Whoever is only knocked down has not fallen yet.</summary>
    static bool HasFallen(int pvpId) => Objects.GetCharacterByPvpId(pvpId)?.IsDeadState() != false;

    public bool ReviveListContains(int pvpId) => m_ReviveDataList.Exists(p => p.PvpId == pvpId);

    /// <summary>The fallen can return while somebody of his camp stands, at least one other camp does, and the zone is wide.</summary>
    static bool MayReturn(PlayerBattleInfo fallen) =>
        fallen.Status != PlayerBattleStatus.Exited && CanReviveOnPoisonCircle() && Objects.GetAliveTeammates(fallen.PvpId).Count > 0;

    void OnPlayerDead(Player deadPlayer)
    {
        int pvpId = deadPlayer.charData.PvpId;
        if (Data.GetPlayerByPvpId(pvpId) is not { } player)
        {
            DebugLog.Log("No such player:", pvpId);
            return;
        }
        if (Objects.GetAliveCampCount() <= 1 || !MayReturn(player))
            return;
        if (player.IsAI)
        {
            if (Decides && (player.DiedTimes > 1 || RandomSeed.inst.GetRandomInt(GameEnum.RandomType.ServerBattleScenes) <= Config(BotChanceRow)))
                AddPlayerInRevive(player);
            return;
        }
        if (GameSettings.IsServerPort || pvpId != Map.MypvpId)
            return;
        bool poor = player.battleCoinCount < PriceOf(player);
        if (Objects.GetBuildingByPvpId(deadPlayer.charData.deadBoxPvpId) is ChestBox box)
            EventCenter.sendForLua(SystemEvent.ON_SHOW_SELECT_REVENGE, poor, box.boxItemList, box.KillPvpid);
        else
            EventCenter.sendForLua(SystemEvent.ON_SHOW_SELECT_REVENGE, poor);
    }

    void AddPlayerInRevive(PlayerBattleInfo player)
    {
        player.ReviveTime = (1 - player.ReviveTimeBuff) * (Price(player)?.Resurrection ?? 0);
        player.RevivePosition = default;
        player.isNeedHelpRevive = false;
        player.IsRevenge = true;
        if (!ReviveListContains(player.PvpId))
            m_ReviveDataList.Add(player);
    }

    /// <summary>Pays for a return: the fallen first, a living mate the rest. False when it can't be, and then it costs nothing.</summary>
    /// <param name="HelperPvpId">The mate; 0 when the fallen pays all.</param>
    public bool SelectRevengeAndAddRevive(int pvpId, int HelperPvpId)
    {
        if (!Decides || Data.GetPlayerByPvpId(pvpId) is not { } fallen || !HasFallen(pvpId) || ReviveListContains(pvpId) || !MayReturn(fallen))
            return false;
        int cost = PriceOf(fallen), own = Math.Min(cost, fallen.battleCoinCount), rest = cost - own;
        PlayerBattleInfo payer = fallen;
        if (rest > 0)
        {
            if (Data.GetPlayerByPvpId(HelperPvpId) is not { } helper || helper.Camp != fallen.Camp || helper.Status == PlayerBattleStatus.Exited
                || Objects.checkDeadByPvpId(HelperPvpId) || helper.battleCoinCount < rest)
                return false;
            payer = helper;
            payer.battleCoinCount -= rest;
        }
        fallen.battleCoinCount -= own;
        AddPlayerInRevive(fallen);
        Orders?.addSyncOpenMiniMap(pvpId, payer.PvpId, payer.battleCoinCount, fallen.battleCoinCount);
        DebugLog.Log("Waits to return:", pvpId);
        return true;
    }

    /// <summary>The fallen asks his camp to pay for him.</summary>
    public void TeammateHelpRevive(int pvpId, int camp)
    {
        if (CanReviveOnPoisonCircle() && !ReviveListContains(pvpId) && HasFallen(pvpId))
            Orders?.addSyncHelpReive(pvpId);
    }

    /// <summary>Whoever waits for his return chooses where he lands.</summary>
    public void SetReviveData(int pvpId, V3 pos)
    {
        if (m_ReviveDataList.Find(p => p.PvpId == pvpId) is not { } player || !float.IsFinite(pos.X + pos.Z))
            return;
        DebugLog.Log("Chose where to return:", pos);
        player.RevivePosition = Inside(pos);
    }

    V3 Inside(V3 at) => Rules.mapConfig?.Center is [float x, float z, ..]
        ? new V3(Math.Clamp(at.X, Border, 2 * x - Border), at.Y, Math.Clamp(at.Z, Border, 2 * z - Border))
        : at;

    void BringBack()
    {
        for (int i = 0; i < m_ReviveDataList.Count;)
        {
            PlayerBattleInfo player = m_ReviveDataList[i];
            player.ReviveTime -= Settings.fixDeltaTime;
            if (player.ReviveTime >= 0)
            {
                i++;
                continue;
            }
            m_ReviveDataList.RemoveAt(i);
            RevivePlayer(player);
        }
    }

    void RevivePlayer(PlayerBattleInfo player)
    {
        DebugLog.Log("Returns now:", player.PvpId);
        // Much may have happened while he waited.
        if (!MayReturn(player) || !HasFallen(player.PvpId) || PoisonCircleManager.Instance is not { FirstCircle: { } zone } zones)
            return;
        V3 mate = Objects.GetAliveTeammates(player.PvpId)[0].trans.Position, at = player.RevivePosition;
        if (at == default)
            at = Beside(mate, zones, zone);
        at.Y = (Rules.mapConfig?.CourseHeight ?? 0) * Config(HeightRow);
        // Whoever doesn't steer lands some 70 m ahead: at his mate's, unless the ring calls both.
        V3 goal = zone.Status == PoisonCircleStatus.None || zones.InNextCircle(mate) ? mate : zone.InnerCenter;
        V3 ahead = SimMath.Normalize((goal - at) with { Y = 0 });
        Orders?.addCreatCharCmd(player.PvpId, player.Camp, player.IsAI, at, SimMath.ReadEuler(SimMath.Look(ahead)).Y, true, true, player.deadGunItemId);
    }

    V3 Beside(V3 mate, PoisonCircleManager zones, PoisonCircle zone)
    {
        const float Spread = 80, Nearest = 0.3f, Margin = 6, Depth = 20;
        // Only whoever decides draws here, so the draw comes from his own stream.
        V2 aside = RandomSeed.inst.RandomCircleRange(GameEnum.RandomType.ServerBattleScenes, Nearest) * Spread;
        V3 at = Inside(mate + new V3(aside.X, 0, aside.Y));
        // Moved only when it lies outside: the mates may be far from the zone's rim.
        if (zone.Status == PoisonCircleStatus.None || zones.InNextCircle(at))
            return at;
        V3 safe = zone.getSecurityZonesPoint(at, Margin, Depth);
        return safe == default ? at : safe;
    }
}
