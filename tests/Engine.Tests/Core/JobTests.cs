/*
 * Checks that parallel jobs run each index once, wait for the job they depend on, and turn
 * exceptions into logged problems instead of throwing them from Wait.
 */
namespace LastCamp.Engine.Tests;

public class JobTests
{
    [Fact]
    public void Jobs_cover_everything_once_after_what_they_wait_for_and_log_their_faults()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            int[] first = new int[1000], second = new int[1000];
            JobHandle a = Jobs.For(1000, 64, i => first[i] = i + 1);
            // Gives second[i] = 1000 - i. Starting before a is done would read zeros, and += would
            // show an index that ran twice.
            JobHandle b = Jobs.For(1000, 1, i => second[i] += first[999 - i], a);
            b.Wait();
            Assert.True(a.Done && b.Done);
            Assert.Equal(Enumerable.Range(1, 1000).Reverse(), second);

            Jobs.For(2, 1, i => throw new InvalidOperationException($"test {i}")).Wait();
            Assert.Equal(2, test.Problems.Count);
        }
    }
}
