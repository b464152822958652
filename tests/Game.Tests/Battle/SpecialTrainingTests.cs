/*
 * Plays battles in rounds, in which the camps change sides, and checks who wins in the end. The
 * tests wait for a round to start, decide it by calling Win or leave it drawn, and wait for the
 * next one. Winners are held as PlayerBattleInfo and not as camp numbers, because a player's camp
 * changes between rounds. The helpers below read the current battle anew at each use.
 */
namespace LastCamp.Game.Tests.Battle;

public sealed class SpecialTrainingTests(MapPack map) : IClassFixture<MapPack>
{
    const int Mode = 10005, Rounds = 7;

    [Fact]
    public void Most_rounds_win_although_the_camps_change_sides()
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        var sides = new List<int>();
        EventCenter.eventDispatcher.addListener<int, int>(SystemEvent.BATTLE_ROUND_END, (camp, _) => sides.Add(camp));
        var battle = new BotBattle { ModeId = Mode, SceneId = 7, Seed = 3 };
        battle.Start();
        program.RunUntil(() => BattleData.Instance.players.Count == 10);
        PlayerBattleInfo winner = BattleData.Instance.GetPlayerByPvpId(201)!;

        // With seven rounds, (7 + 1) / 2 = 4 wins decide the battle, so the loop plays four.
        for (int round = 1; round <= (Rounds + 1) / 2; round++)
        {
            // Waiting for round - 1 recorded ends as well keeps the loop from taking the round it
            // has just won for the next one.
            program.RunUntil(() => Current is { Status: RoundStatus.Started } && sides.Count == round - 1);
            Assert.Equal((round % 2 == 1 ? 1 : 2, 1), (winner.Camp, PoisonCircleManager.Instance!.circles.Count));
            Win(program, winner);
        }
        program.RunUntil(() => BattleProgram.Manager.BattlePhase == BattlePhase.Finished);
        Assert.Equal([1, 2, 1, 2], sides);
        // Twenty kills are four rounds with five rivals each.
        Assert.Equal((winner.Camp, 4, 20), (BattleData.Instance.VictoryCampId, BattleData.Instance.GetCamp(winner.Camp)!.WinRoundTimes, winner.KillTimes));
        program.RunUntil(() => battle.Over);
        program.HadNoProblems();
    }

    /// <summary>Each letter is a round: won by one of two players, or drawn.</summary>
    [Theory]
    [InlineData("-ABABAB", 'B')]
    [InlineData("BBABAA-A", 'A')]
    public void After_drawn_rounds_whoever_wins_the_last_one_wins(string rounds, char victor)
    {
        using var program = new BattleProgram(map);
        using Peer.Scope _ = program.Enter();
        GameSettings.Instance.RoundSeconds = 10;
        var battle = new BotBattle { ModeId = Mode, SceneId = 7, Seed = 3 };
        battle.Start();
        program.RunUntil(() => BattleData.Instance.players.Count == 10);
        // Letters are given by the camp at the start and then stay with the player, even when his
        // camp number changes.
        Dictionary<char, PlayerBattleInfo> players = BattleData.Instance.players.Values.DistinctBy(static player => player.Camp).ToDictionary(static player => player.Camp == 1 ? 'A' : 'B');

        for (int round = 0; round < rounds.Length; round++)
        {
            program.RunUntil(() => Current is { Status: RoundStatus.Started } && Logic!.PlayedRounds == round);
            // The dash is no key of the dictionary, so nobody is made to win that round.
            if (players.TryGetValue(rounds[round], out PlayerBattleInfo? best))
                Win(program, best);
            program.RunUntil(() =>
            {
                // The flag is set again at each check, so that the bots do not decide the round by
                // themselves while the test waits for its end.
                Fighters.ForEach(static fighter => fighter.charData.beGod = true);
                return Current is { Status: RoundStatus.Stopped };
            });
        }
        // The second condition ends the wait when a round too many has been played; the assertion
        // below then fails on the phase.
        program.RunUntil(() => BattleProgram.Manager.BattlePhase == BattlePhase.Finished || Logic!.PlayedRounds > rounds.Length);
        Assert.Equal((BattlePhase.Finished, players[victor].Camp), (BattleProgram.Manager.BattlePhase, BattleData.Instance.VictoryCampId));
    }

    static List<Player> Fighters => [.. ObjManager.Instance.GetCharOnList()];

    static BattleLogicBase? Logic => BattleProgram.Manager.BattleScene?.logic as BattleLogicBase;

    static BattleRound? Current => Logic?.CurrentRound;

    /// <summary>
    /// Strikes down everybody outside the winner's present camp. It first waits until no fighter
    /// has beGod set, since the drawn-round loop may have left it on. Fighters is a fresh list, so
    /// the loop does not walk the manager's own collection while fighters are hurt.
    /// </summary>
    static void Win(BattleProgram program, PlayerBattleInfo winner)
    {
        program.RunUntil(() => !Fighters.Exists(static fighter => fighter.charData.beGod));
        foreach (Player rival in Fighters.Where(fighter => fighter.charData.camp != winner.Camp))
            rival.DoHurt(new HurtInfo { atkerPvpId = winner.PvpId, type = GameEnum.DamageType.M4A4, damage = 5000 }, false, 0);
    }
}
