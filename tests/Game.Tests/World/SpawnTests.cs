namespace LastCamp.Game.Tests.World;

public class SpawnTests
{
    [Fact]
    public void Everybody_of_a_camp_gets_a_place_of_his_own_also_in_the_next_battle()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        GameSceneManager map = GameSceneManager.Instance!;
        foreach (int places in (ReadOnlySpan<int>)[6, 2])
        {
            map.ClearBornPoint();
            for (int i = 0; i < places; i++)
            {
                map.AddBornPoint(BornType.Blue, i, 0, 1, 0);
                map.AddBornPoint(BornType.Red, i, 0, 2, 0);
            }
            map.AddBornPoint(BornType.Free, 9, 0, 3, 0);
            List<float> round = Next(), again = Next();
            Assert.Equal(Enumerable.Range(0, places), round.Order().Select(x => (int)x));
            Assert.Equal(round, again);
            Assert.Equal((2, 3), (map.GetNextPos((int)BornType.Red).position.Z, map.GetNextPos(5).position.Z));

            List<float> Next() => [.. Enumerable.Range(0, places).Select(_ => map.GetNextPos((int)BornType.Blue).position.X)];
        }
    }

    [Fact]
    public void Nobody_appears_beside_a_living_rival_nor_where_a_mate_has_just_come()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        GameSceneManager map = GameSceneManager.Instance!;
        for (int i = 0; i < 8; i++)
            map.AddBornPoint(BornType.Blue, 100 + 3 * i, 0, 100, 0);
        arena.Join(new V3(100, 0, 101), camp: 2);
        arena.Join(new V3(121, 0, 101), camp: 1);
        float first = map.GetNextPos((int)BornType.Blue).position.X, second = map.GetNextPos((int)BornType.Blue).position.X;
        Assert.InRange(first, 109, 121);
        Assert.InRange(second, 106, 121);
        Assert.NotEqual(first, second);
    }

    [Fact]
    public void Whoever_comes_into_a_group_takes_a_place_that_is_left()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        GameSceneManager map = GameSceneManager.Instance!;
        for (int i = 0; i < 4; i++)
            map.AddRoyaleBornPoint(8, i, 0, 0, 0);
        List<int> taken = [];
        for (int i = 0; i < 4; i++)
            taken.Add(map.RandomRoyalePointIndex(8, taken));
        Assert.Equal([0, 1, 2, 3], taken.Order());
        Assert.Equal((-1, 8), (map.RandomRoyalePointIndex(8, taken), map.RandomRoyaleGroup()));
        Assert.Equal(default, map.GetRoyalePoint(8, -1).position);
    }
}
