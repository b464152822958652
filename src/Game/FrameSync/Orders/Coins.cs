namespace LastCamp.Game.FrameSync;

public partial class SyncServerGameFrame
{
    /// <summary>Opens the shops.</summary>
    public void addSyncSteryShop() => Give(SynCmdType.SteryShopCreat, RandomSeed.inst.GetSeedIndex(GameEnum.RandomType.Shop));

    /// <summary>Gives a player coins. They count at once, so that two finds of one frame add up.</summary>
    /// <param name="type">What they are for: 0 found, 1 a kill, 2 revenge, 3 help with a kill.</param>
    public void addSyncBattleCoin(int pvpId, int totalCount, int type)
    {
        if (BattleData.Instance.GetPlayerByPvpId(pvpId) is not { } player)
            return;
        int gained = totalCount - player.battleCoinCount;
        player.battleCoinCount = totalCount;
        Give(SynCmdType.SyncBattleCoin, pvpId, totalCount, type, gained);
    }

    /// <param name="IsSucceed">0 when bought, 1 when refused.</param>
    public void SpendSyncBattleCoin(int itemId, int Pvpid, int totalCount, int IsSucceed) =>
        Give(SynCmdType.SyncSpendBattleCoin, itemId, Pvpid, totalCount, IsSucceed, RandomSeed.inst.GetSeedIndex(GameEnum.RandomType.Shop));

    /// <param name="status">0 too late, 1 somebody else was faster, 2 revenge.</param>
    public void addSyncRevengel(int pvpId, int status) => Give(SynCmdType.SyncRevenge, pvpId, status);

    /// <summary>A fallen player asks his team to pay for his return.</summary>
    public void addSyncHelpReive(int pvpId) => Give(SynCmdType.SyncHelpReive, pvpId);

    /// <summary>A return is paid; the player chooses where he lands.</summary>
    public void addSyncOpenMiniMap(int ReivePvpId, int SpendCoinsPvpid, int SpendCoins, int ReiveCoins) =>
        Give(SynCmdType.SyncOpenMiniMap, ReivePvpId, SpendCoinsPvpid, SpendCoins, ReiveCoins);

    /// <summary>Whoever has the most kills. He counts at once, so that nobody with as many takes his title in the same frame.</summary>
    public void addSyncKillKingCmd(int Pvpid, int KillTimes)
    {
        (BattleData.Instance.KillKingPvpId, BattleData.Instance.KingKillsNum) = (Pvpid, KillTimes);
        Give(SynCmdType.SyncKillKing, Pvpid, KillTimes);
    }
}

static partial class SyncCmd
{
    /// <summary>Battle coins and what they buy: things, revenge, a return.</summary>
    static bool Coins(BattleCmdMsg m)
    {
        switch (m.CmdType)
        {
            case SynCmdType.SteryShopCreat:
                DrawFrom(m.Value1);
                SteryShopManager.Instance.BeginShop();
                return true;
            case SynCmdType.SyncBattleCoin:
                if (Follows)
                    Info(m.Value1)?.battleCoinCount = m.Value2;
                if (IsWatched(m.Value1))
                    EventCenter.sendForLua(SystemEvent.ON_GAIN_BATTLE_COIN, m.Value2, m.Value4, m.Value3);
                return true;
            case SynCmdType.SyncSpendBattleCoin:
                if (Follows)
                    Info(m.Value2)?.battleCoinCount = m.Value3;
                DrawFrom(m.Value5);
                Find(m.Value2)?.GetSteryShopPart().BuyInfoCallBack(m.Value1, m.Value2, m.Value4);
                if (IsWatched(m.Value2))
                    EventCenter.sendForLua(SystemEvent.ON_SPEND_BATTLE_COIN);
                return true;
            case SynCmdType.SyncRevenge:
                if (IsWatched(m.Value1))
                    TellRevenge(m.Value2);
                return true;
            case SynCmdType.SyncHelpReive:
                Info(m.Value1)?.isNeedHelpRevive = true;
                EventCenter.sendForLua(SystemEvent.ON_TEAMMATE_HELP_REVIVE, m.Value1);
                return true;
            case SynCmdType.SyncOpenMiniMap:
                if (Follows)
                    AwaitReturn(m);
                EventCenter.sendForLua(SystemEvent.ON_SHOW_MINIMAP_CHOOSE_POINT, m.Value1, m.Value2);
                EventCenter.sendForLua(SystemEvent.ON_SPEND_BATTLE_COIN);
                return true;
            case SynCmdType.SyncKillKing:
                if (Follows)
                    (BattleData.Instance.KillKingPvpId, BattleData.Instance.KingKillsNum) = (m.Value1, m.Value2);
                EventCenter.sendForLua(SystemEvent.ON_KILL_KING_CHANGE);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Only who decides draws where purchases fall, so the next offer has to begin at the same place for all.</summary>
    static void DrawFrom(int cursor) => RandomSeed.inst.SetSeedIndex(GameEnum.RandomType.Shop, cursor);

    static void TellRevenge(int status)
    {
        if (status == 2)
            EventCenter.sendForLua(SystemEvent.ON_REVENGE_SUCCESS);
        else if (status == 1)
            EventCenter.sendForLua(SystemEvent.ON_REVENGE_FAIL, true);
        else if (status == 0)
            EventCenter.sendForLua(SystemEvent.ON_REVENGE_FAIL);
    }

    static void AwaitReturn(BattleCmdMsg m)
    {
        if (Info(m.Value1) is { } back)
        {
            if (BattleRoyaleBattlingState.Price(back) is { } price)
                back.ReviveTime = (1 - back.ReviveTimeBuff) * price.Resurrection;
            back.RevivePosition = default;
            back.isNeedHelpRevive = false;
            back.battleCoinCount = m.Value4;
        }
        Info(m.Value2)?.battleCoinCount = m.Value3;
    }

    static bool IsWatched(int pvpId) => CameraManager.Instance is { } view && view.targetPvpId == pvpId;
}
