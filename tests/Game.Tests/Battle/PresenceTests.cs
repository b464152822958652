/*
 * Checks how a battle server deals with people who drop out, come late, log in or change sides.
 * Serve prepares the settings and starts a bare set of rules; OpenForGuests also opens the login,
 * for tests that send BattleLoginIn. Add enters players directly in BattleData. Time is set by
 * hand through ObjManager.CurrRenderFrameId, and the outcome is mostly read from the orders that
 * SyncServerGameFrame has gathered.
 */
using LastCamp.Game.Tests.Net;
using Md;
using ProtoNet;

namespace LastCamp.Game.Tests.Battle;

/// <summary>Who is in a battle, in what order and on which side; on a battle server.</summary>
public class PresenceTests
{
    [Fact]
    public void People_may_stay_away_for_a_time_and_a_battle_ends_without_them()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        // The rules must be running before the events below are sent, since they are what answers
        // them.
        Rules rules = Serve(arena);
        PlayerBattleInfo ann = Add(11, 1), ben = Add(12, 1), bot = Add(21, 2);
        // The bot never leaves in this test, yet the battle stops: bots do not keep it going.
        bot.IsAI = true;
        rules.Phase = BattlePhase.Battle;
        List<int> stops = [];
        EventCenter.eventDispatcher.addListener<int>(SystemEvent.BATTLELOGIC_ON_STOP, stops.Add);

        // Ben comes back in the last moment, Ann a moment too late.
        int limit = GameConfig.MaxReconnectedFrame;
        EventCenter.sendForNative(SystemEvent.PLAYER_DISCONNECTED, 11, 100);
        EventCenter.sendForNative(SystemEvent.PLAYER_DISCONNECTED, 12, 100);
        // Being away for exactly the limit is still allowed, so neither is put out in this frame,
        // and Ben is back before the next.
        Pass(100 + limit);
        EventCenter.sendForNative(SystemEvent.PLAYER_CONNECTED, 12, 100 + limit);
        Assert.Empty(Exits);
        Pass(101 + limit);
        // A second pass over the limit must not order Ann's exit again.
        Pass(102 + limit);
        Assert.Equal([11], Exits);
        // The order alone makes her Exiting; she has not left until PLAYER_EXIT is handled.
        Assert.Equal((PlayerBattleStatus.Exiting, PlayerBattleStatus.Entered), (ann.Status, ben.Status));

        int last = 1000 + limit, empty = GameConfig.EmptyBattleExitFrame;
        EventCenter.sendForNative(SystemEvent.PLAYER_EXIT, 11);
        EventCenter.sendForNative(SystemEvent.PLAYER_EXIT, 12);
        EventCenter.sendForNative(SystemEvent.PLAYER_DISCONNECTED, 12, last);
        Pass(last);
        // The same rule as for single players: exactly EmptyBattleExitFrame frames without people
        // are allowed, and the battle stops one frame later, with that frame's number.
        Pass(last + empty);
        Assert.Empty(stops);
        Pass(last + empty + 1);
        Assert.Equal([last + empty + 1], stops);

        // Runs the rules once at the given frame. The frames between are skipped, so only the
        // difference of the numbers counts.
        void Pass(int frame)
        {
            ObjManager.CurrRenderFrameId = frame;
            rules.Update(0);
        }
    }

    [Fact]
    public void A_battle_does_not_wait_for_ever_for_whoever_never_comes()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Rules rules = Serve(arena);
        rules.Phase = BattlePhase.Battle;
        foreach (int pvpId in (int[])[11, 12])
        {
            PlayerBattleInfo player = Add(pvpId, 1);
            player.Bring(new BattleUserInfo());
            // Add sets Entered, which has to be undone for people who are expected but have not
            // come yet.
            player.Status = PlayerBattleStatus.None;
        }
        SyncServerGameFrame door = SyncServerGameFrame.Instance!;
        new Node("Links").Add<ServerMgr>();
        arena.Settings.serverPort = 0;
        door.StartFrame();
        door.OnRecievedBattleLoginIn(new NetworkConnection(1), new BattleLoginIn { ConnectId = "p11" });
        // Logging in only gives an order; carrying out the closed frame is what lets 11 in.
        // Without this step he would be waiting just like 12.
        SyncCmd.ExecuteOneSynStateCmd(door.CloseFrame());
        // One frame past the limit for those who never came, which is another setting than the one
        // for lost connections.
        ObjManager.CurrRenderFrameId = GameConfig.MaxRoyaleReconnectedFrame + 1;
        rules.Update(0);
        Assert.Equal([12], Exits);
    }

    [Fact]
    public void Whoever_comes_back_too_late_is_not_let_in()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        SyncServerGameFrame door = OpenForGuests(arena);
        // 11 has left for good while 12 keeps the Entered that Add gave him, so the two logins
        // differ only in that.
        Add(11, 1).Status = PlayerBattleStatus.Exited;
        Add(12, 1);
        door.OnRecievedBattleLoginIn(new NetworkConnection(1), new BattleLoginIn { ConnectId = "p11" });
        door.OnRecievedBattleLoginIn(new NetworkConnection(2), new BattleLoginIn { ConnectId = "p12" });
        Assert.Equal(["p12"], door.Ordered.Where(static m => m.CmdType == SynCmdType.PlayerEnter).Select(static m => BattleData.Instance.GetPlayerByPvpId(m.Value1)!.UID));
    }

    [Fact]
    public void Nobody_takes_a_place_with_a_proof_that_he_has_caught()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        SyncServerGameFrame door = OpenForGuests(arena);
        Add(11, 1).Bring(new BattleUserInfo { BattleKey = "key" });
        using var pair = new Pair();
        Link honest = pair.Connect();
        // A second connection, over which the proof made for the first is tried.
        pair.Connect();
        string proof = BattlePass.Prove("key", honest);
        // Goes from the second link to the first. The check at the top of the next round sees that
        // the foreign link was refused, and the one after the loop that the honest link still gets
        // in with the same proof.
        for (int i = 1; i >= 0; i--)
        {
            Assert.DoesNotContain(door.Ordered, static m => m.CmdType == SynCmdType.PlayerEnter);
            door.OnRecievedBattleLoginIn(new NetworkConnection(i + 1) { Link = pair.Server.Links[i] }, new BattleLoginIn { ConnectId = "p11", BattleKey = proof });
        }
        Assert.Contains(door.Ordered, static m => m.CmdType == SynCmdType.PlayerEnter);
    }

    /// <summary>What bots do is believed, and whoever stood alone in a camp of his own would decide who wins.</summary>
    [Fact]
    public void Nobody_comes_as_a_bot_or_into_a_camp_that_is_not_there()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        SyncServerGameFrame door = OpenForGuests(arena);
        (arena.Settings.IsHostedServer, arena.Settings.IgnoreUIDWhiteListChecker) = (false, true);
        // Makes camp 1 the only one there is, which is where the stranger must end up in spite of
        // asking for 77.
        Add(11, 1);
        door.OnRecievedBattleLoginIn(new NetworkConnection(1), new BattleLoginIn { ConnectId = "stranger", IsAI = true, Camp = 77, TeamId = 78 });
        PlayerBattleInfo stranger = BattleData.Instance.GetPlayer("stranger")!;
        Assert.Equal((false, 1, 1), (stranger.IsAI, stranger.Camp, stranger.TeamId));
    }

    [Fact]
    public void Scores_order_the_players_and_those_who_left_come_last()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Serve(arena);
        PlayerBattleInfo[] all = [Add(11, 1), Add(12, 1), Add(21, 2), Add(22, 2)];
        BattleData data = BattleData.Instance;
        // With equal scores the order of joining counts.
        Assert.Equal([1, 2, 3, 4], all.Select(p => p.ScoreOrder));
        // 22 and 12 both reach 50, but 22 was there first and stays ahead; 21 leads with 90. In
        // the order of the array that is 4, 3, 1, 2.
        data.AddPlayerScore(22, 50);
        data.AddPlayerScore(12, 50);
        data.AddPlayerScore(21, 90);
        Assert.Equal([4, 3, 1, 2], all.Select(p => p.ScoreOrder));
        // His 90 points no longer help 21: he goes to the end, and the others move up by one.
        EventCenter.sendForNative(SystemEvent.PLAYER_EXIT, 21);
        Assert.Equal([3, 2, 4, 1], all.Select(p => p.ScoreOrder));
        // 12 reaches 51 and passes 22, who then draws level but stays behind, as the later one to
        // get there.
        data.AddPlayerScore(12, 1);
        data.AddPlayerScore(22, 1);
        Assert.Equal([3, 1, 4, 2], all.Select(p => p.ScoreOrder));
        // Counted within each camp: 12 stands before 11, and 22 before 21, who has left.
        Assert.Equal([2, 1, 2, 1], all.Select(p => p.ScoreCampOrder));

        // Nobody from the earlier battle may remain in the order.
        data.Init();
        Add(31, 1);
        Assert.Equal(["p31"], data.playerScoreOrders);
    }

    [Fact]
    public void Who_joins_after_a_change_of_sides_fights_beside_his_team()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Rules rules = Serve(arena);
        arena.Settings.IsHostedServer = true;
        PlayerBattleInfo first = Add(11, 1), second = Add(21, 2);
        BattleData data = BattleData.Instance;
        // Exchanges the two camps, so the players of camp 1 now fight in 2 and the other way
        // round.
        data.SwitchCamp(1, 2);
        Assert.Equal((2, 1), (first.Camp, second.Camp));

        // Bots named here are to leave. The unknown name is passed over, and 21 gets an order to
        // exit.
        var push = new MidwayJoinPush { AiList = { "nobody", "p21" } };
        // CampId is the side as it was before the change: 1 must lead to camp 2, where his team
        // now is.
        push.UserInfo["late"] = new BattleUserInfo { UID = "late", CampId = 1, CharacterId = 101010000 };
        rules.Join(push);
        PlayerBattleInfo late = data.GetPlayer("late")!;
        Assert.Equal((first.Camp, first.TeamId, PlayerBattleStatus.None), (late.Camp, late.TeamId, late.Status));
        Assert.Equal([21], Exits);

        // A second exchange brings everybody back, the late one included. A camp that took no
        // part, such as 5, stays itself.
        data.SwitchCamp(1, 2);
        Assert.Equal((1, 1, 1, 2), (first.Camp, late.Camp, data.GetCurrentCamp(1), data.GetCurrentCamp(2)));
        Assert.Equal(5, data.GetCurrentCamp(5));
    }

    /// <summary>
    /// The settings are made before Init, so the rules start as those of a multiplayer server.
    /// </summary>
    static Rules Serve(Arena arena)
    {
        arena.Settings.isServer = true;
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        var rules = new Rules();
        rules.Init();
        return rules;
    }

    /// <summary>A battle that a camp has found.</summary>
    static SyncServerGameFrame OpenForGuests(Arena arena)
    {
        Serve(arena);
        (arena.Settings.IsHostedServer, arena.Settings.serverPort) = (true, 0);
        new Node("Links").Add<ServerMgr>();
        SyncServerGameFrame door = SyncServerGameFrame.Instance!;
        // Orders that a login gives go into a frame, so one is begun before any guest knocks.
        door.StartFrame();
        return door;
    }

    /// <summary>
    /// Camp and team are the same number. The name "p11" is what logins give as ConnectId, and
    /// tests that need another status than Entered set it afterwards.
    /// </summary>
    static PlayerBattleInfo Add(int pvpId, int team)
    {
        PlayerBattleInfo player = BattleData.Instance.AddPlayer($"p{pvpId}", team, team, "", false, 101010000, 0, 0, 0, 0);
        player.PvpId = pvpId;
        player.Status = PlayerBattleStatus.Entered;
        return player;
    }

    /// <summary>
    /// Opens the protected handler to the test, so that a join can be pushed without a network.
    /// </summary>
    sealed class Rules : BattleLogicBase
    {
        public void Join(MidwayJoinPush push) => OnPlayerJoinPush(push);
    }

    /// <summary>
    /// Reads the orders anew at each use, so it shows the exits ordered up to that moment.
    /// </summary>
    static IEnumerable<int> Exits => SyncServerGameFrame.Instance!.Ordered.Where(m => m.CmdType == SynCmdType.PlayerExit).Select(m => m.Value1);
}
