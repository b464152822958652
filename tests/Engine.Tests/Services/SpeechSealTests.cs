/*
 * Checks that a sealed datagram opens once, unaltered, with the same secret and at the opposite
 * end. Player and camp share one secret and differ in their role; Close seals a single byte, and
 * Open returns the content or an empty array on refusal. Both ends remember what has passed, so
 * the order of calls within a test matters.
 */
namespace LastCamp.Engine.Tests.Services;

public class SpeechSealTests
{
    static readonly byte[] Secret = [.. Enumerable.Range(0, SpeechSeal.SecretSize).Select(static i => (byte)i)];

    readonly SpeechSeal player = new(Secret, isCamp: false), camp = new(Secret, isCamp: true);

    [Fact]
    public void Each_datagram_counts_once_in_whatever_order_it_comes()
    {
        byte[][] sent = [.. Enumerable.Range(0, 2000).Select(i => Close(player, (byte)i))];
        // The order leaps ahead and falls back: 6 comes 62 behind 68, and 1500 comes 499 behind
        // 1999, and both still count. Number 100 is 1899 behind and is refused below.
        foreach (int i in (int[])[0, 2, 1, 5, 68, 6, 1999, 1500])
        {
            Assert.Equal([(byte)i], Open(camp, sent[i]));
            Assert.Empty(Open(camp, sent[i]));
        }
        // Far too late: nobody remembers any more whether it has come.
        Assert.Empty(Open(camp, sent[100]));
    }

    [Fact]
    public void Nothing_counts_that_the_other_end_has_not_said()
    {
        byte[] sent = Close(player, 7);
        for (int i = 0; i < sent.Length; i++)
        {
            byte[] changed = [.. sent];
            // One flipped bit at any position, in the content or in what the seal adds, must spoil
            // the whole datagram.
            changed[i] ^= 1;
            Assert.Empty(Open(camp, changed));
        }
        Assert.Empty(Open(camp, sent[..^1]));
        Assert.Empty(Open(player, sent));
        Assert.Empty(Open(new SpeechSeal([.. Secret[..^1], 0], isCamp: true), sent));
        // The true datagram still opens after all the refusals, so a forged copy must not mark its
        // number as used.
        Assert.Equal([(byte)7], Open(camp, sent));
    }

    static byte[] Close(SpeechSeal seal, byte word)
    {
        var closed = new byte[1 + SpeechSeal.Added];
        Assert.Equal(closed.Length, seal.Close([word], closed));
        return closed;
    }

    static byte[] Open(SpeechSeal seal, byte[] came)
    {
        var packet = new byte[SpeechPacket.Most];
        return packet[..seal.Open(came, packet)];
    }
}
