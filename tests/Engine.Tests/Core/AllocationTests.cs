/*
 * Runs a busy scene for a thousand frames and checks that they allocate nothing. A hundred walkers
 * move, search their own small tree and keep an endless routine going, while an Update hook
 * refills one shared list of tagged nodes. Fifty unmeasured frames come first, so that lists have
 * grown and first-time work is done before Garbage.Of starts to count.
 */
using System.Collections;

namespace LastCamp.Engine.Tests;

public class AllocationTests
{
    interface IPart;

    sealed class Walker : Component, IPart
    {
        /// <summary>
        /// Shared, so that the endless loop makes no new wait each time round.
        /// </summary>
        static readonly Wait Pause = new(0.3f);
        readonly List<IPart> near = [];
        V3 seen;

        protected internal override void OnStart() => StartRoutine(Forever());

        protected internal override void Tick()
        {
            Node.Position += Node.Forward * Time.Delta;
            Node.Euler = new V3(0, Node.Euler.Y + 1, 0);
            seen = Node.Children[0].Position + Node.Children[0].ToLocal(V3.One);
        }

        protected internal override void LateTick()
        {
            near.Clear();
            Node.AllBelow(near, inactive: true);
            // A failed lookup renames the node, and the name check at the end of the test catches
            // it. The text is built on failure only, which keeps the good path free of garbage.
            // near must hold 1, the walker itself.
            if (Node.Get<Walker>() is null || Node.Child("arm/hand") is null || Node.GetInParents<IPart>() is null || near.Count != 1)
                Node.Name = $"wrong {seen}";
            foreach (Node child in Node.Children)
                child.LocalRotation = SimMath.Turn(V3.UnitX, Time.FrameCount);
        }

        static IEnumerator Forever()
        {
            while (true)
            {
                yield return null;
                yield return Pause;
                yield return Wait.FrameEnd;
            }
        }
    }

    [Fact]
    public void A_thousand_frames_with_a_hundred_walkers_allocate_nothing()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            for (int i = 0; i < 100; i++)
            {
                var node = new Node("walker") { Tag = "Player" };
                new Node("hand", new Node("arm", node));
                node.Add<Walker>();
            }
            var tagged = new List<Node>(100);
            Frame.Append(Phase.Update, () =>
            {
                tagged.Clear();
                Node.WithTag("Player", tagged);
            });
            test.Run(50);

            Assert.Equal(0, Garbage.Of(() => test.Run(1000)));
            Assert.Equal(100, tagged.Count);
            Assert.DoesNotContain(tagged, n => n.Name != "walker");
        }
    }
}
