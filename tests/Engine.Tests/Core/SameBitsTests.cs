/*
 * Guards the maths and the node transforms against results that differ between processors, even in
 * the last bit. Each test computes thousands of floats in a fixed order and compares one hash of
 * them with a recorded number. Any change to the inputs, their order or the random seed changes
 * the hash as well.
 */
namespace LastCamp.Engine.Tests;

/// <summary>Runs a second time as if on a processor without vector instructions; the numbers were recorded once.</summary>
[Trait("Category", "SameBits")]
public class SameBitsTests
{
    static uint Hash(IEnumerable<float> values)
    {
        uint hash = 2166136261;
        // Works on raw bits, so even 0 and -0 count as different; the product wraps around in 32
        // bits.
        foreach (float v in values)
            hash = (hash ^ BitConverter.SingleToUInt32Bits(v)) * 16777619;
        return hash;
    }

    static IEnumerable<float> Parts(V3 v) => [v.X, v.Y, v.Z];

    [Fact]
    public void Functions_give_the_same_bits_everywhere()
    {
        // x runs from -34.6 to about 34.6. Divided by 40 it stays within the -1 to 1 that Asin and
        // Acos accept, and Pow gets no negative base.
        IEnumerable<float> results = Enumerable.Range(-2000, 4000).Select(i => i * 0.0173f).SelectMany(x => (float[])
            [SimMath.Sin(x), SimMath.Cos(x), SimMath.Tan(x), SimMath.Asin(x / 40), SimMath.Acos(x / 40), SimMath.Atan2(x, 3), SimMath.Pow(MathF.Abs(x), 1.7f)]);
        Assert.Equal(3323349230, Hash(results));
    }

    [Fact]
    public void Nodes_stand_on_the_same_bits_everywhere()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(11);
            Node? node = null;
            var results = new List<float>();
            for (int i = 0; i < 1000; i++)
            {
                // Every seventh node is a new root, so chains grow to seven nodes and rounding
                // adds up along them.
                node = new Node("n", i % 7 == 0 ? null : node) { LocalPosition = new V3(Chance.Unit(), Chance.Unit(), 3), LocalEuler = new V3(Chance.Unit() * 360, i, 7) };
                node.Forward = node.ToWorld(new V3(1, 2, 3));
                results.AddRange(Parts(node.Position).Concat(Parts(node.Euler)).Concat(Parts(node.ToLocal(V3.One))));
            }
            Assert.Equal(1041935560u, Hash(results));
        }
    }
}
