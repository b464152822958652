namespace LastCamp.Game.Tests.Battle;

/// <summary>Rounds of two against two, 10 seconds long with overtimes of 5, in single play.</summary>
public class RoundTests
{
    const int Blue = 1, Red = 2;

    /// <summary>Kills as killer and victim at a second of the round; then when it ends, who wins, and how many overtimes there were.</summary>
    public static TheoryData<string, VictoryType, int, int, (int At, int Killer, int Victim)[], (int Second, int Camp, int Extra)> Ends => new()
    {
        { "nobody ahead, no overtime left", VictoryType.KillNumber, 3, 0, [], (10, 0, 0) },
        { "nobody ahead: all overtimes, then a draw", VictoryType.KillNumber, 3, 2, [], (20, 0, 2) },
        { "a tie that a kill in overtime breaks", VictoryType.KillNumber, 3, 2, [(1, 11, 21), (2, 21, 11), (12, 12, 22)], (20, Blue, 2) },
        { "one camp ahead below the target", VictoryType.KillNumber, 3, 2, [(1, 21, 11)], (10, Red, 0) },
        { "the target reached", VictoryType.KillNumber, 2, 2, [(1, 21, 11), (4, 22, 12)], (4, Red, 0) },
        { "the target reached in overtime", VictoryType.KillNumber, 2, 1, [(1, 21, 11), (2, 11, 21), (13, 22, 12)], (13, Red, 1) },
        { "kills of teammates count for nobody", VictoryType.KillNumber, 1, 0, [(1, 11, 12)], (10, 0, 0) },
        { "the last camp on its feet", VictoryType.EliminateAll, 0, 2, [(3, 11, 21), (5, 12, 22)], (5, Blue, 0) },
        { "a teammate's bullet can decide, too", VictoryType.EliminateAll, 0, 2, [(3, 11, 21), (5, 21, 22)], (5, Blue, 0) },
        { "both camps stand when time is up", VictoryType.EliminateAll, 0, 1, [(3, 11, 21)], (15, 0, 1) },
    };

    [Theory]
    [MemberData(nameof(Ends))]
    public void A_round_ends_by_its_rules(string _, VictoryType type, int target, int extras, (int At, int Killer, int Victim)[] kills, (int Second, int Camp, int Extra) expected)
    {
        using var arena = new Arena();
        using Peer.Scope scope = arena.Enter();
        BattleRound round = Begin(new RoundOptions { VictoryType = type, VictoryParams = target, MaxExtraCount = extras });
        (int Second, int Camp, int Extra)? end = null;
        EventCenter.eventDispatcher.addListener<int, int>(SystemEvent.BATTLE_ROUND_END, (camp, _) => end ??= (Seconds(round.PassedTime), camp, round.AddedExtraCount));

        for (int second = 0; second <= 30 && end is null; second++)
        {
            foreach ((int at, int killer, int victim) in kills)
            {
                if (at == second)
                    Kill(killer, victim);
            }
            for (int frame = 0; frame < 15 && end is null; frame++)
                round.Update(arena.Settings.fixDeltaTime);
        }
        Assert.Equal(expected, end);
        Assert.Equal((expected.Camp, expected.Camp, true), (round.VictoryCampId, BattleData.Instance.VictoryCampId, arena.Settings.noDamage));
    }

    [Fact]
    public void Two_winning_kills_in_one_frame_win_once()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        BattleRound round = Begin(new RoundOptions { VictoryType = VictoryType.KillNumber, VictoryParams = 1 });
        Kill(11, 21);
        Kill(22, 12);
        Assert.Equal((Blue, 1, 0), (round.VictoryCampId, BattleData.Instance.GetCamp(Blue)!.WinRoundTimes, BattleData.Instance.GetCamp(Red)!.WinRoundTimes));
    }

    [Fact]
    public void Nobody_fires_on_after_the_end()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Begin(new RoundOptions { VictoryType = VictoryType.KillNumber, VictoryParams = 1 });
        CharData mate = ObjManager.Instance.GetCharacterByPvpId(12)!.charData;
        ObjManager.Instance.GetCharacterByPvpId(12)!.GetCmdPart().On_Attack(1, 0);
        Assert.True(mate.HoldsTrigger);
        Kill(11, 21);
        Assert.False(mate.HoldsTrigger);
    }

    [Fact]
    public void The_battle_server_orders_the_end_once_and_waits_for_its_own_order()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        BattleRound round = Begin(new RoundOptions { VictoryType = VictoryType.KillNumber, VictoryParams = 1 });
        arena.Settings.isServer = true;
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        Kill(11, 21);
        Kill(22, 12);
        Assert.Equal(["RoundEnd 1 5000"], Ordered());
        Assert.Equal(RoundStatus.Started, round.Status);

        SyncServerGameFrame.Instance!.CloseFrame();
        for (int frame = 0; frame < 80; frame++)
            round.Update(arena.Settings.fixDeltaTime);
        Assert.Equal(["RoundExit 0 0"], Ordered());
        Assert.Equal((RoundStatus.Stopped, Blue, 1), (round.Status, round.VictoryCampId, BattleData.Instance.GetCamp(Blue)!.WinRoundTimes));
    }

    [Theory]
    [InlineData(5, 76)] // 75 steps of 0.06666 s are not quite 5 s
    [InlineData(0, -1)]
    public void The_dead_come_back_after_their_time_or_not_at_all(float seconds, int frames)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        BattleRound round = Begin(new RoundOptions { VictoryType = VictoryType.KillNumber, VictoryParams = 9, RoundTime = 100, ResurrectionTime = seconds });
        Kill(11, 21);
        arena.Registry.GetCharacterByPvpId(21)!.recycleSelfImm();
        EventCenter.sendForNative(SystemEvent.CHARACTER_ON_DEAD, 21, Red);
        int back = -1;
        for (int frame = 1; frame <= 200 && back < 0; frame++)
        {
            round.Update(arena.Settings.fixDeltaTime);
            if (arena.Registry.GetCharacterByPvpId(21) is not null)
                back = frame;
        }
        Assert.Equal(frames, back);
        Assert.Equal(frames > 0 ? PlayerRoundStatus.Normal : PlayerRoundStatus.Died, round.Data.GetPlayer(21)!.Status);
    }

    [Fact]
    public void Who_leaves_does_not_keep_his_camp_in_the_round()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        BattleRound round = Begin(new RoundOptions { VictoryType = VictoryType.EliminateAll });
        round.OnPlayerExit(22);
        Assert.Equal(RoundStatus.Started, round.Status);
        Kill(11, 21);
        Assert.Equal((RoundStatus.Stopped, Blue), (round.Status, round.VictoryCampId));
        round.OnRemoveListener();

        foreach (int pvpId in (ReadOnlySpan<int>)[21, 22])
            BattleData.Instance.GetPlayerByPvpId(pvpId)!.Status = PlayerBattleStatus.Exited;
        var next = new BattleRound();
        next.Init(round.Options);
        next.Start();
        next.Update(0);
        Assert.Equal((RoundStatus.Stopped, Blue), (next.Status, next.VictoryCampId));
    }

    static BattleRound Begin(RoundOptions options)
    {
        foreach (int pvpId in (ReadOnlySpan<int>)[11, 12, 21, 22])
        {
            PlayerBattleInfo player = BattleData.Instance.AddPlayer($"p{pvpId}", pvpId / 10, pvpId / 10, "", false, 101010000, 0, 0, 0, 0);
            player.PvpId = pvpId;
            player.Status = PlayerBattleStatus.Entered;
        }
        if (options.RoundTime == 0)
            options.RoundTime = 10;
        options.ExtraTime = options.ExitTime = 5;
        var round = new BattleRound();
        round.Init(options);
        round.Start();
        round.Update(0);
        Assert.Equal(RoundStatus.Started, round.Status);
        return round;
    }

    static void Kill(int killer, int victim) => EventCenter.sendForNative(SystemEvent.CHARACTER_ON_KILLED,
        new KillInfo { killerPvpId = killer, victimPvpId = victim, damageType = GameEnum.DamageType.M4A4 });

    static int Seconds(float time) => (int)MathF.Round(time);

    static IEnumerable<string> Ordered() => SyncServerGameFrame.Instance!.Ordered.Select(m => $"{m.CmdType} {m.Value1} {m.Value2}");
}
