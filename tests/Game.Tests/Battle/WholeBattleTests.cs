namespace LastCamp.Game.Tests.Battle;

public sealed class WholeBattleTests(MapPack map) : IClassFixture<MapPack>
{
    [Fact]
    public void A_battle_of_bots_goes_through_all_its_phases_and_leaves_by_itself()
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        var phases = new List<BattlePhase>();
        var battle = new BotBattle { Seed = 7 };
        battle.Start();
        program.RunUntil(() =>
        {
            BattlePhase now = BattleProgram.Manager.BattlePhase;
            if (phases.Count == 0 || phases[^1] != now)
                phases.Add(now);
            return battle.Over;
        });
        GameSettings settings = GameSettings.Instance;
        Assert.Equal((GameEnum.BattleModeType.TestMode, false, 1, 0), (settings.modeType, settings.noDamage, settings.MyCamp, BattleData.Instance.players.Count));
        Assert.Null(ObjManager.MyPlayer);
        Assert.Equal([BattlePhase.None, BattlePhase.Waiting, BattlePhase.Prepare, BattlePhase.Battle, BattlePhase.Finished, BattlePhase.None], phases);
        program.HadNoProblems();
    }

    /// <summary>Nothing may be left over, neither of an earlier battle nor of an earlier life: the new program uses nothing twice.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void However_a_battle_was_broken_off_the_next_one_is_as_in_a_new_program(int pictures)
    {
        List<(int, ulong)> expected;
        using (var fresh = new BattleProgram(map, pictures, makesAnew: true))
        {
            using Peer.Scope _ = fresh.Enter();
            expected = Play(fresh);
            Assert.True(expected.Count > 5);
        }

        using var program = new BattleProgram(map, pictures);
        using Peer.Scope __ = program.Enter();
        // While it loads, while people come in and get ready, and in the middle of the round; some are followed at once by the next.
        foreach (int frames in (ReadOnlySpan<int>)[1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 60, 300, 700])
        {
            var broken = new BotBattle { Seed = frames };
            broken.Start();
            program.Run(frames * (frames > 16 ? pictures : 1));
            broken.Stop();
            if (frames % 2 == 0)
                program.RunUntil(() => broken.Over);
        }
        Assert.Equal(expected, Play(program));
        program.HadNoProblems();
    }

    [Fact]
    public void A_running_battle_makes_no_garbage()
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        new BotBattle { Seed = 7 }.Start();
        program.RunUntil(() => BattleProgram.Manager.BattlePhase == BattlePhase.Battle);
        DebugLog.setLogSwitcher(false, true, true);
        // Until everybody has shot, died and come back, the pools still grow.
        program.Run(900);
        int quiet = 0;
        long bytes = 0;
        for (int i = 0; i < 900; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            program.Run();
            long made = GC.GetAllocatedBytesForCurrentThread() - before;
            quiet += made == 0 ? 1 : 0;
            // A pool that grows once more, in whatever frame, is no habit.
            bytes += Math.Min(made, 1000);
        }
        // Only deaths and new lives may cost a little.
        Assert.InRange(quiet, 800, 900);
        Assert.InRange(bytes, 0, 20_000);
    }

    static List<(int, ulong)> Play(BattleProgram program)
    {
        var hash = new BattleHash();
        var battle = new BotBattle { Seed = 7 };
        battle.Start();
        program.RunUntil(() => BattleProgram.Manager.LogicStarted);
        hash.Start();
        program.RunUntil(() => battle.Over, 100_000);
        hash.Stop();
        return hash.All;
    }
}
