using LastCamp.Game.Battle;
using LastCamp.Game.Core;
using LastCamp.Game.DevTools;
using LastCamp.Game.Objects;
using LastCamp.Game.World;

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

        for (int round = 1; round <= (Rounds + 1) / 2; round++)
        {
            program.RunUntil(() => Current is { Status: RoundStatus.Started } && sides.Count == round - 1);
            Assert.Equal((round % 2 == 1 ? 1 : 2, 1), (winner.Camp, PoisonCircleManager.Instance!.circles.Count));
            program.RunUntil(() => !ObjManager.Instance.GetCharOnList().Exists(p => p.charData.beGod));
            foreach (Player player in ObjManager.Instance.GetCharOnList().ToArray())
            {
                if (player.charData.camp != winner.Camp)
                    player.DoHurt(new HurtInfo { atkerPvpId = winner.PvpId, type = GameEnum.DamageType.M4A4, damage = 5000 }, false, 0);
            }
        }
        program.RunUntil(() => BattleProgram.Manager.BattlePhase == BattlePhase.Finished);
        Assert.Equal([1, 2, 1, 2], sides);
        Assert.Equal((winner.Camp, 4, 20), (BattleData.Instance.VictoryCampId, BattleData.Instance.GetCamp(winner.Camp)!.WinRoundTimes, winner.KillTimes));
        program.RunUntil(() => battle.Over);
        program.HadNoProblems();
    }

    static BattleRound? Current => (BattleProgram.Manager.BattleScene?.logic as BattleLogicBase)?.CurrentRound;
}
