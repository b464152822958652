namespace LastCamp.Game.Tests.Platform;

public class EarshotTests
{
    [Fact]
    public void Rivals_within_thirty_metres_hear_a_player_and_no_bot_takes_their_place()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player speaker = Stand("speaker", camp: 1, away: 0);
        Stand("mate", camp: 1, away: 5);
        for (int i = 0; i < 12; i++)
            Stand($"a bot {i}", camp: 2, away: 5, isBot: true);
        Stand("near", camp: 2, away: 29);
        Stand("far", camp: 2, away: 31);
        Stand("another", camp: 3, away: -29);

        List<string> heard = [];
        Earshot.FindRivals(speaker, Earshot.SquaredRange, heard);
        Assert.Equal(["another", "near"], heard);

        Player Stand(string uid, int camp, float away, bool isBot = false)
        {
            Player player = arena.Join(new V3(500 + away, 0, 500), camp);
            player.Info = BattleData.Instance.AddPlayer(uid, camp, camp, uid, isBot, 101010000, 0, 0, 0, 0);
            return player;
        }
    }
}
