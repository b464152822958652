namespace LastCamp.Game.FrameSync;

readonly record struct SteryShopCreat(int Cursor);
readonly record struct SyncBattleCoin(int Player, int Total, int Reason, int Gained);
readonly record struct SyncSpendBattleCoin(int Item, int Player, int Total, int IsRefused, int Cursor);
readonly record struct SyncRevenge(int Player, int Status);
readonly record struct SyncHelpReive(int Player);
readonly record struct SyncOpenMiniMap(int Player, int Payer, int PayersCoins, int Coins);
readonly record struct SyncKillKing(int Player, int Kills);

public partial class SyncServerGameFrame
{
    /// <summary>Opens the shops.</summary>
    public void addSyncSteryShop() => Give(new SteryShopCreat(RandomSeed.inst.GetSeedIndex(GameEnum.RandomType.Shop)));

    /// <summary>Gives a player coins. They count at once, so that two finds of one frame add up.</summary>
    /// <param name="type">What they are for: 0 found, 1 a kill, 2 revenge, 3 help with a kill.</param>
    public void addSyncBattleCoin(int pvpId, int totalCount, int type)
    {
        if (BattleData.Instance.GetPlayerByPvpId(pvpId) is not { } player)
            return;
        int gained = totalCount - player.battleCoinCount;
        player.battleCoinCount = totalCount;
        Give(new SyncBattleCoin(pvpId, totalCount, type, gained));
    }

    /// <param name="IsSucceed">0 when bought, 1 when refused.</param>
    public void SpendSyncBattleCoin(int itemId, int Pvpid, int totalCount, int IsSucceed) =>
        Give(new SyncSpendBattleCoin(itemId, Pvpid, totalCount, IsSucceed, RandomSeed.inst.GetSeedIndex(GameEnum.RandomType.Shop)));

    /// <param name="status">0 too late, 1 somebody else was faster, 2 revenge.</param>
    public void addSyncRevengel(int pvpId, int status) => Give(new SyncRevenge(pvpId, status));

    /// <summary>A fallen player asks his team to pay for his return.</summary>
    public void addSyncHelpReive(int pvpId) => Give(new SyncHelpReive(pvpId));

    /// <summary>A return is paid; the player chooses where he lands.</summary>
    public void addSyncOpenMiniMap(int ReivePvpId, int SpendCoinsPvpid, int SpendCoins, int ReiveCoins) =>
        Give(new SyncOpenMiniMap(ReivePvpId, SpendCoinsPvpid, SpendCoins, ReiveCoins));

    /// <summary>Whoever has the most kills. He counts at once, so that nobody with as many takes his title in the same frame.</summary>
    public void addSyncKillKingCmd(int Pvpid, int KillTimes)
    {
        (BattleData.Instance.KillKingPvpId, BattleData.Instance.KingKillsNum) = (Pvpid, KillTimes);
        Give(new SyncKillKing(Pvpid, KillTimes));
    }
}

static partial class SyncCmd
{
    /// <summary>Battle coins and what they buy: things, revenge, a return.</summary>
    static Deed[] Coins() =>
    [
        On((SteryShopCreat o) =>
        {
            DrawFrom(o.Cursor);
            SteryShopManager.Instance.BeginShop();
        }),
        On((SyncBattleCoin o) =>
        {
            if (Follows)
                Info(o.Player)?.battleCoinCount = o.Total;
            if (IsWatched(o.Player))
                EventCenter.sendForLua(SystemEvent.ON_GAIN_BATTLE_COIN, o.Total, o.Gained, o.Reason);
        }),
        On((SyncSpendBattleCoin o) =>
        {
            if (Follows)
                Info(o.Player)?.battleCoinCount = o.Total;
            DrawFrom(o.Cursor);
            Find(o.Player)?.GetSteryShopPart().BuyInfoCallBack(o.Item, o.Player, o.IsRefused);
            if (IsWatched(o.Player))
                EventCenter.sendForLua(SystemEvent.ON_SPEND_BATTLE_COIN);
        }),
        On((SyncRevenge o) =>
        {
            if (IsWatched(o.Player))
                TellRevenge(o.Status);
        }),
        On((SyncHelpReive o) =>
        {
            Info(o.Player)?.isNeedHelpRevive = true;
            EventCenter.sendForLua(SystemEvent.ON_TEAMMATE_HELP_REVIVE, o.Player);
        }),
        On((SyncOpenMiniMap o) =>
        {
            if (Follows)
                AwaitReturn(o);
            EventCenter.sendForLua(SystemEvent.ON_SHOW_MINIMAP_CHOOSE_POINT, o.Player, o.Payer);
            EventCenter.sendForLua(SystemEvent.ON_SPEND_BATTLE_COIN);
        }),
        On((SyncKillKing o) =>
        {
            if (Follows)
                (BattleData.Instance.KillKingPvpId, BattleData.Instance.KingKillsNum) = (o.Player, o.Kills);
            EventCenter.sendForLua(SystemEvent.ON_KILL_KING_CHANGE);
        }),
    ];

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

    static void AwaitReturn(SyncOpenMiniMap o)
    {
        if (Info(o.Player) is { } back)
        {
            if (BattleRoyaleBattlingState.Price(back) is { } price)
                back.ReviveTime = (1 - back.ReviveTimeBuff) * price.Resurrection;
            back.RevivePosition = default;
            back.isNeedHelpRevive = false;
            back.battleCoinCount = o.Coins;
        }
        Info(o.Payer)?.battleCoinCount = o.PayersCoins;
    }

    static bool IsWatched(int pvpId) => CameraManager.Instance is { } view && view.targetPvpId == pvpId;
}
