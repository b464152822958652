/*
 * Plays bot battles on the packaged tables to check that two scenes work as playing grounds. Both
 * tests create a BattleProgram, enter its scope, start a BotBattle with a fixed seed, and step it
 * until a condition holds. The state is then read from the shared managers, so the scope is
 * entered before anything else is touched.
 */
using LastCamp.Game.Tests.GameData;

namespace LastCamp.Game.Tests.Battle;

public class ShippedMapTests
{
    [Fact]
    public void Both_camps_find_and_beat_each_other_in_the_quarry()
    {
        using var program = new BattleProgram(Tables.Packaged);
        using Peer.Scope _ = program.Enter();
        var battle = new BotBattle { ModeId = 10004, SceneId = 7, Seed = 3 };
        battle.Start();
        program.RunUntil(() => BattleProgram.Manager.BattlePhase == BattlePhase.Battle);

        HashSet<int> beaten = [];
        EventCenter.eventDispatcher.addListener<int, int>(SystemEvent.CHARACTER_ON_DEAD, (_, camp) => beaten.Add(camp));
        HashSet<string> lanes = [];
        // The condition doubles as a check: whenever it is evaluated, all players must be within
        // the height limits. It ends once two different camps have lost somebody and three lanes
        // were used, within 15 * 240 = 3600 frames.
        program.RunUntil(() =>
        {
            foreach (Player player in ObjManager.Instance.playerOnList)
            {
                V3 at = player.nodeTrans.Position;
                Assert.InRange(at.Y, -4.2f, 30);
                // Lanes count only between X 85 and 115. There a height of 5 is the gallery, -3.5
                // the tunnel, and exactly 4 still the pit.
                if (at.X is > 85 and < 115)
                    lanes.Add(at.Y > 4 ? "gallery" : at.Y < -3 ? "tunnel" : "pit");
            }
            return beaten.Count == 2 && lanes.Count == 3;
        }, frames: 15 * 240);
        program.HadNoProblems();
    }

    [Fact]
    public void The_training_ground_has_its_guns_and_targets_and_somebody_to_shoot_at()
    {
        using var program = new BattleProgram(Tables.Packaged);
        using Peer.Scope _ = program.Enter();
        var battle = new BotBattle { ModeId = 20001, SceneId = 9, Seed = 3 };
        battle.Start();
        program.RunUntil(() => BattleProgram.Manager.LogicStarted);
        program.Run(60);

        List<Target> targets = [];
        Component.All(targets);
        Assert.Equal(9, targets.Count);
        Assert.Equal(8, GameSceneManager.Instance!.weaponPoints.Select(w => w.ItemID).Distinct().Count());
        Assert.Equal(2, GameSceneManager.Instance.GetPortals().Count);

        // Where the tutorial puts its player, he stands on free ground.
        var place = new V3(0.25f, 0.6f, 3.97f);
        Assert.True(Physics.Ray(place, -V3.UnitY, out Hit ground, 1, LayerHelper.GetGroundLayerMask()));
        Assert.Equal(0, ground.Point.Y, 0.05f);
        // The terrain bit is taken out of the mask, so the ground underfoot does not count as an
        // obstacle.
        Assert.False(Physics.Capsule(place + new V3(0, 0.1f, 0), place + new V3(0, 1.2f, 0), 2, LayerHelper.GetGroundLayerMask() & ~(1 << (int)ELayer.Terrain)));
        program.HadNoProblems();
    }
}
