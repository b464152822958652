/*
 * Tests the baking of a navigation mesh and the search for ways on it, in a small yard put
 * together from colliders. The tests build the yard, bake it, add the result to NavMesh and ask
 * for paths, whose corners land in one shared list. One test also sends a CharacterController
 * along those corners, since a way is only good if a body can walk it. The work is done inside the
 * scope of a peer made by the test, and the colliders must stand before the bake.
 */
namespace LastCamp.Engine.Tests;

public class WayTests
{
    /// <summary>
    /// Upstairs lies on the platform, whose top is at 2.9 + 0.1 = 3. Roof is the middle of the top
    /// of a box 4 high. Hill is near the crest: at z = 52 the ground is 2 * (1 - cos 3.6), about
    /// 3.8.
    /// </summary>
    static readonly V3 Downstairs = new(20, 0, 20), Upstairs = new(33, 3, 24.5f), Roof = new(50, 4, 50), Hill = new(8, 3.8f, 52);

    /// <summary>
    /// Path replaces the contents at every call, so read what you need from one way before asking
    /// for the next.
    /// </summary>
    readonly List<V3> corners = [];

    /// <summary>Hilly ground, a walled yard with one door, stairs to a platform, a roof that nobody reaches, and a pond.</summary>
    static void BuildYard()
    {
        // The hill begins with height 0 at z = 40, because cos 0 is 1, and so joins the flat
        // ground without a ledge there.
        Put.Ground(64, (x, z) => x < 30 && z > 40 ? 2 * (1 - SimMath.Cos((z - 40) * 0.3f)) : x is > 40 and < 56 && z is > 4 and < 16 ? -2 : 0);
        Wall(10, 10, 36, 10);
        Wall(10, 30, 36, 30);
        Wall(10, 10, 10, 30);
        Wall(36, 10, 36, 18);
        Wall(36, 19.3f, 36, 30);
        // Step i has its top at 0.2 * (i + 1), so the fifteenth ends at 3, level with the
        // platform.
        for (int i = 0; i < 15; i++)
            Put.Box(new V3(24 + 0.3f * i, 0.1f * (i + 1), 24.5f), new V3(0.31f, 0.2f * (i + 1), 1.6f));
        Put.Box(new V3(32.1f, 2.9f, 24.5f), new V3(7.6f, 0.2f, 6));
        Put.Box(Roof - new V3(0, 2, 0), new V3(6, 4, 6));
        MeshCollider pond = Put.Triangles(Put.Sheet(18), new V3(48, -0.2f, 10), layer: 4);
        pond.TwoSided = true;
        Put.Ball(new V3(15, 0, 15), 1.5f, layer: 24);

        // The extra 0.25 gives a wall its thickness and closes the yard's corners, but also adds
        // 0.125 at either end. The gap left between 18 and 19.3 is therefore a door from 18.125 to
        // 19.175.
        static void Wall(float x0, float z0, float x1, float z1) =>
            Put.Box(new V3((x0 + x1) / 2, 1.5f, (z0 + z1) / 2), new V3(x1 - x0 + 0.25f, 3, z1 - z0 + 0.25f));
    }

    /// <summary>Builds the yard and its ways; gives the handle that removes them.</summary>
    static int AddYard()
    {
        BuildYard();
        return NavMesh.Add(NavBaker.Bake(), default, Q.Identity);
    }

    static V3 OnGround(V3 p) => NavMesh.Nearest(p, 3, out V3 on) ? on : throw new InvalidOperationException($"{p} lies off the mesh");

    /// <summary>Walks straight from corner to corner, as bots do, and gives where it ends.</summary>
    static V3 Follow(List<V3> way)
    {
        var node = new Node("Walker") { Position = way[0] + new V3(0, 0.1f, 0), Layer = 11 };
        CharacterController walker = node.Add<CharacterController>();
        walker.Height = 1.9f;
        walker.Center = new V3(0, 0.95f, 0);
        // The walker stands on corner 0 already, so it heads for corner 1. The cap on steps ends
        // the walk of one that is stuck, and the caller then finds it too far from its goal.
        for (int i = 1, steps = 0; i < way.Count && steps < 2000; steps++)
        {
            V3 to = way[i] - node.Position;
            to.Y = 0;
            float far = SimMath.Length(to);
            // Steps are at most 0.4 long, so a corner counts as reached from 0.32 away. This also
            // keeps the division below from meeting a length of zero.
            if (far < 0.32f)
                i++;
            else
                walker.Move(to * (MathF.Min(0.4f, far) / far) + new V3(0, -0.3f, 0));
        }
        V3 end = node.Position;
        node.DestroyNow();
        return end;
    }

    [Fact]
    public void Characters_arrive_by_walking_from_corner_to_corner()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            AddYard();
            Chance.Seed(2);
            List<V3> places = [OnGround(Downstairs), OnGround(Upstairs), OnGround(Hill)];
            while (places.Count < 40)
            {
                // The limit on height leaves out the roof at 4, which no way reaches.
                if (NavMesh.Nearest(new V3(Chance.Range(2, 62), Chance.Range(0, 4), Chance.Range(2, 62)), 1, out V3 on) && on.Y < 3.5f)
                    places.Add(on);
            }
            for (int i = 1; i < places.Count; i++)
            {
                V3 from = places[i - 1], to = places[i];
                PathState state = NavMesh.Path(from, to, corners);
                Assert.True(state == PathState.Complete, $"{state} from {from} to {to}");
                Assert.Equal((from, to), (corners[0], corners[^1]));
                V3 end = Follow(corners);
                Assert.True(SimMath.Distance(end, to) < 0.6f, $"from {from} to {to} it ended at {end}; corners {string.Join(' ', corners)}");
            }
        }
    }

    [Fact]
    public void Ways_tell_how_far_they_lead()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            int handle = AddYard();
            V3 start = OnGround(Downstairs), roof = OnGround(Roof);

            Assert.Equal(PathState.Partial, NavMesh.Path(start, roof, corners));
            // The ground at the foot of the box is 4 below the roof's middle and 3 to the side,
            // hence about 5 away.
            Assert.InRange(SimMath.Distance(corners[^1], roof), 3, 6);
            // A start 0.8 above the mesh isn't pulled down to it; the search fails and empties the
            // list that the call before had filled.
            Assert.Equal(PathState.Failed, NavMesh.Path(start + new V3(0, 0.8f, 0), roof, corners));
            Assert.Empty(corners);
            Assert.Equal(PathState.Failed, NavMesh.Path(start, new V3(48, -2, 10), corners));
            Assert.Equal(PathState.Complete, NavMesh.Path(start, start, corners));
            Assert.Equal([start], corners);

            // Out through the only door.
            Assert.Equal(PathState.Complete, NavMesh.Path(start, OnGround(new V3(40, 0, 28)), corners));
            Assert.Contains(corners, c => SimMath.Distance(c, new V3(36, 0, 18.65f)) < 1);

            NavMesh.Remove(handle);
            Assert.False(NavMesh.Nearest(start, 100, out _));
            Assert.Equal(PathState.Failed, NavMesh.Path(start, roof, corners));
        }
    }

    [Fact]
    public void Ways_keep_to_the_haven_and_leave_it_only_for_a_goal_outside()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        AddYard();
        V3 south = OnGround(new V3(20, 0, 5)), north = OnGround(new V3(20, 0, 35)), west = OnGround(new V3(5, 0, 20));
        // South and north are 42.7 from the haven's middle and west is 55, so only west lies
        // outside the 45.
        var haven = new Haven(new V3(60, 0, 20), 45);

        NavMesh.Path(south, north, corners);
        // Round the west side of the yard is shorter but leaves the haven. Without this check, the
        // next ones could pass even if the haven had no effect.
        Assert.Contains(corners, c => !haven.Holds(c));
        Assert.Equal(PathState.Complete, NavMesh.Path(south, north, corners, haven));
        Assert.All(corners, c => Assert.True(haven.Holds(c), $"{c}"));
        Assert.Equal(PathState.Complete, NavMesh.Path(north, west, corners, haven));
    }

    [Fact]
    public void Baking_gives_the_same_bytes_with_any_number_of_threads_and_damage_is_noticed()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            BuildYard();
            byte[] bytes = NavBaker.Bake(threads: 1).Write();
            Assert.Equal(bytes, NavBaker.Bake(threads: 4).Write());

            NavData read = NavData.Read(bytes)!;
            Assert.Equal(bytes, read.Write());
            V3 shift = new(100, 5, -30);
            Q turn = SimMath.Euler(0, 90, 0);
            NavMesh.Add(read, shift, turn);
            // Points of the yard are turned first and shifted afterwards, as the added mesh is.
            V3 from = shift + turn * new V3(20, 0, 20), to = shift + turn * Upstairs;
            Assert.True(NavMesh.Nearest(to, 0.3f, out _));
            Assert.Equal(PathState.Complete, NavMesh.Path(from, to, corners));

            Assert.Null(NavData.Read(bytes.AsSpan(0, bytes.Length - 5)));
            Assert.Null(NavData.Read("no mesh at all"u8));
            // A link to a polygon that doesn't exist must not reach a search.
            int firstLink = 24 + 4 * read.Firsts.Length + 12 * read.Corners.Length + 4 * read.FirstLinks.Length;
            // Proves that the computed offset really hits the first link's target before that
            // place is overwritten.
            Assert.Equal(read.Links[0].To, BitConverter.ToInt32(bytes, firstLink));
            BitConverter.TryWriteBytes(bytes.AsSpan(firstLink), read.Polygons);
            Assert.Null(NavData.Read(bytes));
        }
    }
}
