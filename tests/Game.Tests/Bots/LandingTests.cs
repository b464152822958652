using LastCamp.Game.Bots;
using LastCamp.Game.Tests.Items;

namespace LastCamp.Game.Tests.Bots;

/// <summary>Where the squads of bots jump off.</summary>
public sealed class LandingTests
{
    /// <summary>Somebody leaps where the leader wants to, before he is there.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Leaders_fly_on_when_people_have_landed_where_they_wanted_to(bool isPerson)
    {
        const int Flights = 20, InTheWay = 100;
        using var stage = new BotStage("""{"root":{"Wait":{"seconds":99}}}""", arena: Finds.Island());
        using Peer.Scope _ = stage.Enter();
        BattleData.Instance.SceneID = 1;
        stage.Arena.Registry.Node.Add<ParachutingManager>();
        Lead(stage.Bot);
        Player other = stage.Enemy(0, 0);
        Lead(other);
        other.charData.Is_AI = !isPerson;
        int together = 0;
        for (int i = 0; i < Flights; i++)
        {
            ParachutingManager.Instance!.CreateAirShip(new V3(0, 250, 450), new V3(1024, 250, 450), 40);
            stage.Bot.ChangeState(GameEnum.CharState.Char_AirShip, null, false);
            other.trans.Position = new V3(0, 0, 2000);
            BotTask lands = stage.Make("\"ChooseLanding\"");
            Assert.Equal(TaskResult.Running, lands.Tick());
            other.trans.Position = stage.Bot.charData.AFC_Pos;
            for (float second = 0; lands.Tick() == TaskResult.Running; second += 0.5f)
            {
                Assert.InRange(second, 0, 30);
                ParachutingManager.Instance.Ship!.FlyOn(second);
            }
            together += MathHelper.HorizontalDistance(stage.Bot.charData.AFC_Pos, other.trans.Position) < InTheWay ? 1 : 0;
            ParachutingManager.Instance.DestroyAirShip();
        }
        Assert.InRange(together, isPerson ? 0 : Flights, isPerson ? Flights / 4 : Flights);
    }

    static void Lead(Player player)
    {
        int id = player.charData.PvpId;
        player.Info = BattleData.Instance.AddPlayer($"p{id}", player.charData.camp, player.charData.camp, "", false, 101010000, 0, 0, 0, 0);
        (player.Info.PvpId, player.Info.IsLeader) = (id, true);
    }
}
