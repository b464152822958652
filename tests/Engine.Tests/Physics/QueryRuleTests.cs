/*
 * Checks the fixed rules of the physics queries on small hand-built scenes: what counts as
 * overlap, touch or back face, how equal hits are ordered, and which colliders a query sees at
 * all. Each test enters its own TestPeer and fills it with shapes from Put. Within a test the
 * scene is shared state: shapes are moved or switched off between steps, so later asserts depend
 * on the earlier ones.
 */
namespace LastCamp.Engine.Tests;

public class QueryRuleTests
{
    static readonly V3 Up = new(0, 1, 0), Ahead = new(0, 0, 1);

    [Fact]
    public void A_ray_passes_what_it_starts_in_and_the_backs_of_meshes_but_meets_water_from_below()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Collider box = Put.Box(default, V3.One), ball = Put.Ball(default, 1);
            Assert.False(Physics.Ray(default, Ahead, out _));
            // The direction is only 0.01 long, yet the distance comes in metres: from z = -5 the
            // ball's front at -1 is 4 away, nearer than the box's face at -0.5.
            Assert.True(Physics.Ray(-Ahead * 5, Ahead * 0.01f, out Hit h));
            Assert.Equal((4f, ball, -Ahead), (h.Distance, h.Collider, h.Normal));
            Assert.False(Physics.Ray(-Ahead * 5, Ahead, out _, 3.99f));
            Assert.False(Physics.Ray(-Ahead * 5, default, out _));
            box.Node.Active = ball.Node.Active = false;

            MeshCollider sheet = Put.Triangles(Put.Sheet(4), default);
            Assert.False(Physics.Ray(-Up, Up, out _));
            Assert.True(Physics.Ray(Up + new V3(1, 0, -0.5f), -Up, out h));
            // The sheet spans -2 to 2, so x = 1 gives u = 3 / 4 and z = -0.5 gives v = 1.5 / 4.
            // The second triangle covers the half where x is greater than z, hence index 1.
            Assert.Equal((1, Up, new V2(0.75f, 0.375f), 1), (h.Distance, h.Normal, h.UV, h.Triangle));
            sheet.TwoSided = true;
            Assert.True(Physics.Ray(-Up, Up, out h));
            Assert.Equal((1, -Up), (h.Distance, h.Normal));

            // A mirrored mesh still shows its outside.
            sheet.TwoSided = false;
            sheet.Node.LocalScale = new V3(-1, 1, 2);
            Assert.True(Physics.Ray(Up + new V3(1, 0, -0.5f), -Up, out h));
            // World x = 1 is now local -1 and z = -0.5 is local -0.25, which gives 1 / 4 and 1.75
            // / 4.
            Assert.Equal((Up, new V2(0.25f, 0.4375f)), (h.Normal, h.UV));
            Assert.False(Physics.Ray(-Up, Up, out _));
        }
    }

    [Theory]
    [InlineData(0.9f, 1, true, null)] // overlaps: passed over, or told with distance 0
    [InlineData(0.9995f, 1, false, 0f)] // a touch, moving in
    [InlineData(0.9995f, -1, false, null)] // a touch, moving away
    [InlineData(1.5f, 1, false, 0.5f)]
    [InlineData(1.5f, -1, false, null)]
    public void A_ball_tells_overlap_from_touch(float gap, int towards, bool overlaps, float? distance)
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var hits = new Hit[4];
            // The front of all three shapes lies at z = -0.5, so gap is the distance from the
            // ball's centre to the surface and gap - 1 the way left to go. A depth of half a
            // millimetre (0.9995) still counts as a touch, a tenth of a metre (0.9) as an overlap.
            V3 o = -Ahead * (gap + 0.5f), d = Ahead * towards;
            for (int kind = 0; kind < 3; kind++)
            {
                Collider c = kind == 0 ? Put.Box(default, V3.One)
                    : kind == 1 ? Put.Rod(default, 0.5f, 3)
                    : Put.Triangles(Put.Sheet(4), -Ahead * 0.5f, new V3(-90, 0, 0));
                bool met = Physics.Sphere(o, 1, d, out Hit h);
                int count = Physics.SphereAll(o, 1, d, hits);
                Assert.Equal(distance is not null, met);
                // Sphere passes over an overlap while SphereAll tells it, so an overlap gives one
                // hit here although met is false.
                Assert.Equal(met || overlaps ? 1 : 0, count);
                if (met)
                {
                    Assert.Equal(distance!.Value, h.Distance, 4);
                    Assert.Equal(0, SimMath.Distance(h.Normal, -Ahead), 3);
                }
                // An overlap has no surface point to give: the hit carries the start as its point
                // and the reversed direction as its normal.
                if (overlaps)
                    Assert.Equal((0, o, -d, c), (hits[0].Distance, hits[0].Point, hits[0].Normal, hits[0].Collider));
                c.Node.Active = false;
            }
        }
    }

    [Fact]
    public void Only_a_mesh_overlapped_at_the_start_is_met_again_ahead()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            // The ground climbs from 0 to 3 between x = 5 and x = 6. The ball of radius 0.5 starts
            // at height 0.3, sunk into the floor, and runs towards that slope.
            Put.Ground(8, (x, _) => x >= 6 ? 3 : 0);
            var hits = new Hit[4];
            V3 o = new(2, 0.3f, 4.3f), d = new(1, 0, 0);
            Assert.True(Physics.Sphere(o, 0.5f, d, out Hit h));
            // The same collider fills two hits: the overlap at distance 0, then the slope, which
            // is the one Sphere returns.
            Assert.Equal(2, Physics.SphereAll(o, 0.5f, d, hits));
            Assert.Equal((0, o), (hits[0].Distance, hits[0].Point));
            Assert.Equal(h.Distance, hits[1].Distance);
            Assert.True(h.Distance > 0);
        }
    }

    [Fact]
    public void Equal_hits_come_in_the_order_of_their_nodes_and_a_full_buffer_keeps_the_nearest()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            List<Collider> all = [];
            // Four boxes share each place, z = i / 4. They mix static with moving ones and three
            // layers, none of which may influence the order of equal hits.
            for (int i = 0; i < 40; i++)
                all.Add(Put.Box(Ahead * (i / 4), V3.One * 0.5f, still: i % 2 == 0, layer: 13 + i % 3));
            all[3].Node.Order = -7;
            Collider second = all[0].Node.Add<BoxCollider>();
            ((BoxCollider)second).Size = V3.One * 0.5f;

            var hits = new Hit[6];
            Assert.Equal(6, Physics.RayAll(-Ahead * 5, Ahead, hits));
            // Order -7 brings all[3] to the front, and two colliders on one node follow each
            // other. Five hits lie at z = 0; the sixth place goes to all[4], the first of the four
            // at z = 1.
            Assert.Equal([all[3], all[0], second, all[1], all[2], all[4]], hits.Select(h => h.Collider));
            Assert.True(Physics.Ray(-Ahead * 5, Ahead, out Hit nearest));
            Assert.Equal(all[3], nearest.Collider);

            var found = new Collider[4];
            Assert.Equal(4, Physics.BoxAll(default, V3.One * 20, Q.Identity, found));
            Assert.Equal([all[3], all[0], second, all[1]], found);
            Assert.Equal(0, Physics.BoxAll(default, V3.One * 20, Q.Identity, []));
        }
    }

    [Fact]
    public void Every_query_sees_moves_sizes_layers_and_activations_made_just_before_it()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            AddScenery();
            foreach (bool still in (bool[])[true, false])
            {
                var parent = new Node("Parent") { Position = new V3(5, 0, 0) };
                SphereCollider ball = Put.Ball(default, 0.5f, still: still);
                ball.Node.SetParent(parent, keepWorld: false);
                bool Met(float x, int layer = Put.Solid) => Physics.Ray(new V3(x, 10, 0), -Up, out _, 50, 1 << layer);

                Assert.True(Met(5));
                parent.Position = new V3(9, 0, 0);
                Assert.True(Met(9) && !Met(5));
                parent.LocalScale = new V3(1, 4, 1);
                // The ball stays round and takes the largest scale: 0.5 * 4 = 2, which reaches
                // from x = 7 to 11.
                Assert.True(Met(10.9f));
                parent.LocalScale = V3.One;
                ball.Radius = 1;
                Assert.True(Met(9.9f) && !Met(10.9f));
                ball.Node.Layer = 14;
                Assert.True(!Met(9) && Met(9, 14));
                ball.Node.Layer = Put.Solid;
                parent.Active = false;
                Assert.False(Met(9));
                // The move happens while the parent is inactive and must still count once it is
                // active again.
                parent.Position = default;
                parent.Active = true;
                Assert.True(Met(0) && !Met(9));
                ball.Enabled = false;
                Assert.False(Met(0));
                ball.Enabled = true;
                ball.Node.SetParent(null, keepWorld: false);
                ball.Node.LocalPosition = new V3(3, 0, 0);
                Assert.True(Met(3));
                ball.Node.DestroyNow();
                Assert.False(Met(3));
            }
        }
    }

    [Fact]
    public void What_lies_nowhere_hides_nobody()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            List<Collider> balls = [];
            for (int i = 0; i < 40; i++)
                balls.Add(Put.Ball(new V3(i * 3, 0, 0), 1, still: false));
            for (int round = 0; round < 2; round++)
            {
                // Every third ball gets a place that is not a number, for which no ordering
                // comparison holds. The others must still be found, and the second round repeats
                // this after all have come back.
                for (int i = 0; i < 40; i += 3)
                    balls[i].Node.Position = new V3(float.NaN, 0, 0);
                for (int i = 0; i < 40; i++)
                    Assert.Equal(i % 3 != 0, Physics.Ray(new V3(i * 3, 5, 0), -Up, out _));
                balls.ForEach(b => b.Node.Position = new V3(balls.IndexOf(b) * 3, 0, 0));
                Assert.All(balls, b => Assert.True(Physics.Ray(b.Node.Position + Up * 5, -Up, out _)));
            }
        }
    }

    static void AddScenery()
    {
        for (int i = 0; i < 60; i++)
            Put.Box(new V3(i * 3, 30, 20), V3.One, still: i % 2 == 0);
    }

    [Fact]
    public void Triggers_are_met_and_layer_2_only_when_asked_for()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Box(default, V3.One).IsTrigger = true;
            Put.Box(-Ahead * 2, V3.One, layer: 2);
            Assert.True(Physics.Line(-Ahead * 5, default, out Hit h));
            Assert.Equal(4.5f, h.Distance);
            Assert.False(Physics.Line(-Ahead * 5, -Ahead * 0.51f, out _));
            Assert.True(Physics.Ray(-Ahead * 5, Ahead, out h, mask: -1));
            Assert.Equal(2.5f, h.Distance);
            // The capsule's upper end is at y = -1, so radius 0.5 just reaches the box's face at
            // -0.5, which is no overlap; 2 mm more is.
            Assert.False(Physics.Capsule(-Up * 3, -Up, 0.5f));
            Assert.True(Physics.Capsule(-Up * 3, -Up, 0.502f));
        }
    }
}
