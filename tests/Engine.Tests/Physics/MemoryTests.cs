/*
 * Runs a crowd of walkers through moves, casts, overlap queries and path searches and demands that
 * the repeated frames allocate nothing. The scene is built and baked first, then Frame runs
 * unmeasured to let buffers grow, and only later frames are counted. Whatever Frame uses must
 * therefore be made before it and used again.
 */
namespace LastCamp.Engine.Tests;

public class MemoryTests
{
    [Fact]
    public void Running_battles_allocate_nothing_in_physics_and_navigation()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(1);
            Put.Ground(64, (x, z) => SimMath.Sin(x * 0.2f) + SimMath.Cos(z * 0.3f));
            for (int i = 0; i < 40; i++)
                Put.Box(new V3(Chance.Range(0, 60), 0, Chance.Range(0, 60)), new V3(2, 3, 1), still: i % 2 == 0);
            // The gate covers x from 15 to 45 and the walkers start from 10 to 48, so some begin
            // outside it and some inside.
            Collider gate = Put.Box(new V3(30, 0, 30), new V3(30, 9, 30), layer: 8);
            gate.IsTrigger = true;
            gate.Node.Add<Listener>();
            NavMesh.Add(NavBaker.Bake(), default, Q.Identity);

            List<CharacterController> walkers = [];
            for (int i = 0; i < 20; i++)
            {
                CharacterController c = new Node("Walker") { Layer = 11, Position = new V3(10 + i * 2, 4, 30) }.Add<CharacterController>();
                Put.Rod(default, 0.1f, 0.5f, layer: 16, still: false).Node.SetParent(c.Node, keepWorld: false);
                walkers.Add(c);
            }
            // Shared by all walkers and overwritten by each query, as only the allocations matter
            // here and not the results.
            var hits = new Hit[16];
            var found = new Collider[16];
            List<V3> corners = new(64);
            void Frame(int number)
            {
                Physics.Announce();
                for (int i = 0; i < walkers.Count; i++)
                {
                    Node n = walkers[i].Node;
                    n.Rotation = SimMath.Euler(0, number * 7 + i * 40, 0);
                    walkers[i].Move(n.Forward * 0.3f - new V3(0, 0.3f, 0));
                    Physics.RayAll(n.Position + new V3(0, 1, 0), n.Forward, hits, 50);
                    Physics.SphereAll(n.Position + new V3(0, 1, 0), 0.2f, n.Right, hits, 10);
                    Physics.BoxAll(n.Position, V3.One * 2, n.Rotation, found);
                    Physics.Capsule(n.Position, n.Position + new V3(0, 2, 0), 0.3f);
                    NavMesh.Path(n.Position, walkers[(i + 7) % walkers.Count].Node.Position, corners);
                }
            }

            // The first sixty frames warm up; the counted ones go on from 60, so the walkers keep
            // turning without a jump.
            for (int i = 0; i < 60; i++)
                Frame(i);
            Assert.Equal(0, Garbage.Of(() =>
            {
                for (int i = 60; i < 200; i++)
                    Frame(i);
            }));
        }
    }

    sealed class Listener : Component
    {
        int inside;

        /// <summary>
        /// Only counts, so that the callbacks add no garbage of their own to the measurement.
        /// </summary>
        protected internal override void OnTriggerEntered(Collider other) => inside++;

        protected internal override void OnTriggerLeft(Collider other) => inside--;
    }
}
