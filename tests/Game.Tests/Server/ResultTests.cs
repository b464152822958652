using Google.Protobuf;
using LastCamp.Game.Tests.GameData;
using Md;

namespace LastCamp.Game.Tests.Server;

/// <summary>What a battle server reports when a battle has ended.</summary>
public sealed class ResultTests : IDisposable
{
    readonly TestPeer test = Tables.From(Tables.Shipped);

    public void Dispose() => test.Dispose();

    static IEnumerable<IMessage> Reports => ServerMsgHandler.Instance.Unconfirmed;

    PlayerBattleInfo Add(string uid, int camp, bool isBot = false, PlayerBattleStatus status = PlayerBattleStatus.Entered)
    {
        PlayerBattleInfo player = BattleData.Instance.AddPlayer(uid, camp, camp, uid, isBot, 101010000, 0, 0, 0, 0);
        player.Status = status;
        return player;
    }

    ServerMain Begin(int mode, GameEnum.BattleModeType type)
    {
        GameSettings settings = GameSettings.Instance;
        (settings.IsHostedServer, settings.MatchModeId, settings.modeType) = (true, mode, type);
        BattleData.Instance.ModeID = mode;
        new Node("Objects").Add<ObjManager>();
        return new ServerMain();
    }

    [Fact]
    public void Whoever_stayed_is_settled_and_the_log_comes_last()
    {
        using Peer.Scope _ = test.Peer.Enter();
        ServerMain server = Begin(10004, GameEnum.BattleModeType.TeamMode);
        Add("stays", 1).KillTimes = 3;
        Add("left", 1, status: PlayerBattleStatus.Exited);
        Add("ignored", 2).ignoreSendSettlement = true;
        Add("bot", 2, isBot: true);
        BattleData.Instance.GetCamp(1)!.KillTimes = BattleData.Instance.GetCamp(2)!.KillTimes = 5;
        BattleData.Instance.VictoryCampId = 1;

        server.SendBattleClose(isFinish: true);

        Assert.Equal(["TaskSettlement", "BattleClose", "GameLog"], Reports.Select(static m => m.Descriptor.Name));
        BattleClose close = Reports.OfType<BattleClose>().Single();
        Assert.Equal([("stays", BATTLE_RESULT.Win), ("bot", BATTLE_RESULT.Lose)], close.SettlementMap.Select(static s => (s.Key, s.Value.Result)));
        Assert.Equal([(1, 5), (2, 5)], close.ResultList.Select(static c => (c.CampId, c.CampScore)));
        GameLog log = Reports.OfType<GameLog>().Single();
        // A draw in kills goes to the other camp, as whoever reads these logs expects.
        Assert.Equal(("5+5", 2, 3, 1), (log.GameScore, log.WinCampId, log.RealUserCount, log.QuitGameCount));
    }

    [Fact]
    public void In_battle_royale_each_person_is_settled_with_his_whole_squad_and_only_the_last_ends_it()
    {
        using Peer.Scope _ = test.Peer.Enter();
        ServerMain server = Begin(10001, GameEnum.BattleModeType.BattleRoyale);
        Add("a", 1);
        Add("b", 1);
        Add("mate", 1, isBot: true);
        Add("early", 2).isSendSettlement = true;
        Add("c", 3);
        foreach (CampBattleInfo camp in BattleData.Instance.camps.Values)
            camp.SetRoyaleRank(camp.Camp);

        server.SendBattleRoyaleResult();

        Assert.Equal([("a", 3, false), ("b", 3, false), ("c", 1, true)],
            Reports.OfType<SurvivalSettlement>().Select(static s => (s.Uid, s.SettlementMap.Count, s.IsOver)));
        Assert.IsType<GameLog>(Reports.Last());
        Assert.Empty(Reports.OfType<BattleClose>());
    }

    [Theory]
    [InlineData(101, 103, 5, 40)]
    [InlineData(101, 103, 10, 80)]
    [InlineData(101, 103, 500, 100)]
    [InlineData(103, 101, 5, 0)]
    [InlineData(1, 9, 5, 0)]
    public void A_career_score_lies_on_a_bent_line(int from, int to, float value, float score)
    {
        using Peer.Scope _ = test.Peer.Enter();
        Assert.Equal(score, ServerMain.GetScoreByCfg(from, to, value));
    }
}
