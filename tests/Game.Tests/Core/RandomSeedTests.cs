namespace LastCamp.Game.Tests.Core;

/// <summary>Every peer of a battle must draw exactly these values.</summary>
public class RandomSeedTests
{
    const int Stream = GameEnum.RandomType.AI;

    [Fact]
    public void The_table_and_all_draws_are_fixed_by_the_seed()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        RandomSeed random = RandomSeed.inst;
        random.Init(1, 10000);
        int[] table = Enumerable.Range(0, 10000).Select(random.GetRandomIntByIndex).ToArray();
        Assert.Equal([7590, 1575, 4084], table[..3]);
        Assert.Equal(1713, table[^1]);
        Assert.Equal(49615352, table.Sum());
        Assert.Equal(0.759f, random.GetRandom(Stream));

        Assert.Equal([7, 1, 4, 2, 6, 0, 9, 5, 8, 3], FromStart(() => random.GetRandomList(10, Stream)));
        Assert.Equal([5, 1, 3, 2, 4, 1, 6, 4, 5, 3], FromStart(() => Ten(() => random.RandomIntMax(Stream, 1, 6))));
        Assert.Equal([2, 1, 2, 1, 2, 0, 0, 2, 2, 2], FromStart(() => Ten(() => random.getRulesWeightIdx([10, 20, 70], Stream))));
        V2 point = FromStart(() => random.RandomCircle(Stream));
        Assert.Equal(0x3ED55ACA, BitConverter.SingleToInt32Bits(point.X));
        Assert.Equal(0x3F226695, BitConverter.SingleToInt32Bits(point.Y));

        T FromStart<T>(Func<T> draw)
        {
            random.SetSeedIndex(Stream, 0);
            return draw();
        }
        static List<int> Ten(Func<int> draw) => Enumerable.Range(0, 10).Select(_ => draw()).ToList();
    }

    [Fact]
    public void Cursors_wrap_are_shared_and_can_be_forgotten()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        RandomSeed random = RandomSeed.inst;
        Assert.Equal(0, random.GetRandom(Stream));
        Assert.Contains("before Init", test.Problems[^1]);

        random.Init(1, 100);
        Assert.Equal(-1, random.GetSeedIndex(7));
        Assert.Equal(7590, random.GetRandomInt(7));
        Assert.Equal(0.1575f, random.GetRandom(7));
        random.SetSeedIndex(7, 20000);
        Assert.Equal(100, random.GetSeedIndex(7));
        Assert.Equal(7590, random.GetRandomInt(7));
        Assert.Equal(1, random.GetSeedIndex(7));

        // An unused stream travels as -1.
        random.SetSeedIndex(7, -1);
        Assert.Equal(-1, random.GetSeedIndex(7));
        Assert.Equal(7590, random.GetRandomInt(7));

        Assert.Equal(1, random.getRulesWeightIdx([300, 10000, 10000], 7));
        Assert.Equal(-1, random.getRulesWeightIdx([], 7));
        Assert.Equal(1, random.GetSeedIndex(7));
    }
}
