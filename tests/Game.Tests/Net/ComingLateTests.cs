using Google.Protobuf;
using LastCamp.Game.Tests.Battle;
using LastCamp.Game.Tests.Ui;
using ProtoNet;

namespace LastCamp.Game.Tests.Net;

/// <summary>People who come when a battle has begun, or who fall in it and want to see how.</summary>
public sealed class ComingLateTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_comes_late_has_the_battle_of_all_others(bool asWhole)
    {
        using var battle = new SharedBattle(bots: 9, asWhole);
        battle.Join("first");
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Battle);
        using (battle.Server.Peer.Enter())
            Assert.All(BattleData.Instance.camps.Values, static camp => Assert.Equal(5, camp.players.Count));
        battle.Run(20);
        (TestPeer program, PeerNotes late) = battle.Join("late");
        battle.Run(10);
        int seconds;
        using (battle.Server.Peer.Enter())
            seconds = BattleManager.Instance!.FightSeconds;
        using (program.Peer.Enter())
            Assert.InRange(BattleManager.Instance!.FightSeconds, seconds - 1, seconds);
        Assert.Empty(late.Differences);
        Assert.InRange(late.Rows, 1000, int.MaxValue);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_comes_after_the_teams_have_changed_sides_fights_for_his_own(bool asWhole)
    {
        using var battle = new SharedBattle(bots: 9, asWhole, mode: 10005);
        using (battle.Server.Peer.Enter())
            GameSettings.Instance.RoundSeconds = 3;
        battle.Join("first");
        battle.RunUntil(static () => Logic is { PlayedRounds: 1, CurrentRound.Status: RoundStatus.Started });
        Peer late = battle.Join("late").Program.Peer;
        battle.RunUntil(static () => Logic is { PlayedRounds: 2, CurrentRound.Status: RoundStatus.Started });
        battle.Run(1);
        Assert.Equal(Sides(battle.Server.Peer), Sides(late));
        // Two rounds of three seconds and the one that runs, without what lies between them.
        foreach (Peer program in (Peer[])[battle.Server.Peer, late])
        {
            using Peer.Scope _ = program.Enter();
            Assert.InRange(BattleManager.Instance!.FightSeconds, 6, 8);
        }
    }

    static BattleLogicBase? Logic => BattleManager.Instance?.BattleScene?.logic as BattleLogicBase;

    /// <summary>Who is on which side, by the records and on the field.</summary>
    static string[] Sides(Peer program)
    {
        using Peer.Scope _ = program.Enter();
        return [.. BattleData.Instance.players.Values.Select(static p => $"{p.UID} {p.Camp} {ObjManager.Instance.GetCharacterByPvpId(p.PvpId)?.charData.camp}").Order(StringComparer.Ordinal)];
    }

    [Fact]
    public void The_server_hears_that_somebody_has_loaded_who_said_so_before_he_was_let_in()
    {
        using var battle = new SharedBattle(bots: 1);
        using (battle.Join("Ada").Program.Peer.Enter())
            GameHelper.SendReady();
        battle.RunUntil(static () => BattleData.Instance.GetPlayer("Ada") is { Ready: true });
    }

    /// <summary>The second device runs the frames in which he has fired. It must not tell anew what the first has told then, nor where he stood.</summary>
    [Fact]
    public void Whoever_comes_back_repeats_nothing_that_he_has_done()
    {
        using var battle = new SharedBattle(bots: 1);
        Peer first = battle.Join("Ada").Program.Peer;
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Battle);
        battle.Run(5);
        int told = 0, back = int.MaxValue;
        using (battle.Server.Peer.Enter())
            Ada().GetEvent().addListener<CmdEvt_KeyState>(CharEvent.On_KeyState, e => told += e.keyType == GameEnum.KeyInput.SyncBullet && e.value2 < back ? 1 : 0);
        for (int pull = 0; pull < 6; pull++)
        {
            using (first.Enter())
                ObjManager.MyPlayer!.GetCmdPart().On_Attack(pull % 2 == 0 ? 1 : 0, 0);
            battle.Run(0.5);
        }
        battle.Run(2);
        int before = told;
        Assert.NotEqual(0, before);
        using (battle.Server.Peer.Enter())
            Ada().GetCmdPart().On_Put(Place() + new V3(4, 0, 0));
        battle.Run(1);
        V3 rest = Place();
        using (battle.Server.Peer.Enter())
            back = SyncServerGameFrame.Instance!.CurrentFrame;
        // He has pictures, and so moments to tell something, between the frames that he runs.
        using (battle.Join("Ada").Program.Peer.Enter())
            GameSettings.Instance.tryToExecMaxCount = 10;
        for (int i = 0; i < 50; i++)
        {
            battle.Run(0.1);
            Assert.Equal(rest, Place());
        }
        Assert.Equal(before, told);

        static Player Ada() => ObjManager.Instance.GetCharacterByPvpId(BattleData.Instance.GetPlayer("Ada")!.PvpId)!;

        V3 Place()
        {
            using Peer.Scope _ = battle.Server.Peer.Enter();
            return Ada().nodeTrans.Position;
        }
    }

    /// <summary>Each leads to another battle. For others set SEEDS.</summary>
    public static TheoryData<int> Seeds => [.. (Environment.GetEnvironmentVariable("SEEDS") ?? "1").Split(' ').Select(int.Parse)];

    /// <summary>People fly, fall, swim, search, fight, lie and are lifted: whatever they and their things do then must travel.</summary>
    [Theory]
    [MemberData(nameof(Seeds))]
    public void A_battle_royale_can_be_taken_over_at_any_moment(int seed)
    {
        const int Moments = 14;
        using var battle = new SharedBattle(bots: 39, mode: 10001, seed: seed);
        Peer late = battle.Join("late").Program.Peer;
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Battle);
        List<string> changed = [];
        for (int i = 0; i < Moments; i++)
        {
            battle.Run(7.1);
            SyncSnapshotInfo sent;
            string[] there, here;
            using (battle.Server.Peer.Enter())
                (sent, there) = (SyncSnapshot.Take(), SnapshotTests.Inner());
            using (late.Enter())
            {
                SyncSnapshot.ReceivedBigExitSnapshotInfo(SyncSnapshotInfo.Parser.ParseFrom(sent.ToByteArray()));
                here = SnapshotTests.Inner();
            }
            changed.AddRange(there.Except(here).Concat(here.Except(there)));
        }
        Assert.True(changed.Count == 0, string.Join('\n', changed));
    }

    /// <summary>What he heard for it would stay for ever, and speak up in his next battles.</summary>
    [Theory]
    [InlineData(10004)]
    [InlineData(10001)]
    public void Whoever_leaves_a_battle_is_through_with_it(int mode)
    {
        using var battle = new SharedBattle(bots: 1, mode: mode);
        Peer own = battle.Join("Ada").Program.Peer;
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase > BattlePhase.Waiting);
        SyncClientGameFrame frames;
        using (own.Enter())
        {
            frames = SyncClientGameFrame.Instance!;
            Assert.True(frames.isStart);
            BattleManager.Instance!.StopBattle();
        }
        battle.Run(0.5);
        Assert.False(frames.isStart);
    }

    /// <summary>A server may send anything.</summary>
    [Theory]
    [InlineData("is cut off")]
    [InlineData("has other bytes")]
    [InlineData("lacks its people")]
    public void A_damaged_battle_ends_with_one_word(string how)
    {
        using var battle = new SharedBattle(bots: 9);
        TestPeer program = battle.Join("late").Program;
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Battle);
        battle.Run(5);
        SyncSnapshotInfo sent;
        using (battle.Server.Peer.Enter())
            sent = SyncSnapshotInfo.Parser.ParseFrom(SyncSnapshot.Take().ToByteArray());
        byte[] inner = sent.Inner.ToByteArray();
        if (how == "lacks its people")
            sent.CharDataInfo = null;
        else if (how == "is cut off")
            sent.Inner = ByteString.CopyFrom(inner, 0, inner.Length / 2);
        else
            sent.Inner = ByteString.CopyFrom([.. inner.Select(static (one, i) => i > 1000 && i % 100 == 0 ? (byte)~one : one)]);
        int told = program.Problems.Count, why = 0;
        using (program.Peer.Enter())
        {
            EventCenter.eventDispatcher.addListener<int, int>(SystemEvent.BATTLE_ON_SERVER_DISCONNECT, (_, reason) => why = reason);
            SyncSnapshot.ReceivedBigExitSnapshotInfo(sent);
        }
        battle.Run(3);
        Assert.Equal((int)LinkEnd.Nonsense, why);
        // Whoever really comes late has no round yet.
        Assert.Contains("makes no sense", Assert.Single(program.Problems.Skip(told), static line => !line.Contains("OnRoundEnter")));
    }

    [Fact]
    public void Whom_two_have_shot_at_once_falls_to_the_ground_and_comes_back()
    {
        using var battle = new SharedBattle(bots: 3);
        battle.Join("Ada");
        battle.RunUntil(static () => Logic is { CurrentRound.Status: RoundStatus.Started });
        using (battle.Server.Peer.Enter())
        {
            Player rival = ObjManager.Instance.GetCharOnList().First(static p => p.charData.camp != Ada()!.charData.camp);
            Battles.TakeOut(Ada()!, by: rival);
            Battles.TakeOut(Ada()!, by: rival);
        }
        battle.Run(1);
        Assert.True(IsDead());
        battle.Run(8);
        Assert.False(IsDead());

        bool IsDead()
        {
            using Peer.Scope _ = battle.Server.Peer.Enter();
            return Ada()?.IsDeadState() != false;
        }

        static Player? Ada() => ObjManager.Instance.GetCharacterByPvpId(BattleData.Instance.GetPlayer("Ada")!.PvpId);
    }

    [Fact]
    public void Deaths_are_seen_again_to_their_last_frame_and_the_battle_goes_on_as_without()
    {
        Assert.Equal(Play(looks: false), Play(looks: true));

        static ulong Play(bool looks)
        {
            using var battle = new SharedBattle(bots: 9);
            Peer own = battle.Join("first", wantsReplays: true).Program.Peer;
            var hash = new BattleHash();
            using (battle.Server.Peer.Enter())
                hash.Start();
            int asked = 0, due = 0, seen = 0;
            // Whoever is back in the fight sees no more of it.
            bool isBack = false;
            using (own.Enter())
                EventCenter.eventDispatcher.addListener<bool>(SystemEvent.ON_DEAD_REPLAY_END, skipped => isBack = skipped);
            for (int i = 0; i < 30 * 90; i++)
            {
                battle.Run(1 / 30.0);
                using Peer.Scope _ = own.Enter();
                SyncDeadReplay replay = SyncDeadReplay.instance;
                if (SyncDeadReplay.isDeadRePlay)
                {
                    due = replay.MyDeadFrame;
                    continue;
                }
                if (due > 0 && !isBack)
                {
                    Assert.Equal(due, LaterWorld.Instance!.Frame);
                    seen++;
                }
                due = 0;
                if (looks && replay.LastDeadCurrentFrame != asked)
                {
                    asked = replay.LastDeadCurrentFrame;
                    replay.BeginToPlay(ReplayType.DeadReplay);
                }
            }
            Assert.True(!looks || seen > 2, $"{seen} replays");
            return hash.All[^1].Hash;
        }
    }

    [Fact]
    public void The_shot_that_decides_a_battle_is_shown_at_its_end()
    {
        using var battle = new SharedBattle(bots: 39);
        Peer own = battle.Join("first", wantsReplays: true).Program.Peer;
        int shown = 0, died = 0;
        var lasts = new Dictionary<int, int>();
        battle.RunUntil(() =>
        {
            using (own.Enter())
            {
                SyncDeadReplay replay = SyncDeadReplay.instance;
                if (SyncDeadReplay.isDeadRePlay && replay.replayType == ReplayType.LastKillReplay)
                {
                    (shown, died) = (LaterWorld.Instance!.Frame, replay.MyDeadFrame);
                    lasts[shown] = lasts.GetValueOrDefault(shown) + 1;
                }
            }
            return BattleManager.Instance!.BattlePhase == BattlePhase.Exited;
        });
        Assert.NotEqual(0, died);
        Assert.InRange(shown, died - 2, died);
        // His fall is seen at half speed.
        int usual = lasts.Values.Order().ElementAt(lasts.Count / 4);
        Assert.InRange(lasts.Values.Count(pictures => pictures > usual * 3 / 2), 10, 23);
    }
}
