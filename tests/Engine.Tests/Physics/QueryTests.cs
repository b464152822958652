/*
 * Compares physics queries with Exact, which answers the same questions in double precision, over
 * a seeded random scene of terrain, boxes, balls, rods and stones. Scatter builds the scene and
 * wraps its colliders; Check and Find then judge one ray or sweep against all of them. Chance must
 * be seeded before Scatter, since scene and queries draw from one sequence. The last test has a
 * ground of its own and only asks that no ray is lost.
 */
namespace LastCamp.Engine.Tests;

public class QueryTests
{
    /// <summary>Results may differ only where a tenth of a millimetre more or less decides.</summary>
    const double Grazing = 0.0001;

    static V3 Anywhere(float size) => new(Chance.Range(0, size), Chance.Range(-2, size / 3), Chance.Range(0, size));

    static V3 AnyTurn() => new(Chance.Range(0, 360), Chance.Range(0, 360), Chance.Range(0, 360));

    static List<Exact> Scatter()
    {
        // Heights are multiples of 0.5 between -4 and 4, with a trench of nine missing cells at x
        // = 7.
        List<Collider> all = [Put.Ground(32, (x, z) => MathF.Round(4 * (SimMath.Sin(x * 0.4f) + SimMath.Cos(z * 0.3f))) / 2, (x, z) => x == 7 && z < 9)];
        Mesh[] stones = [Put.Stone(), Put.Stone(12, 8)];
        for (int i = 0; i < 150; i++)
        {
            V3 at = Anywhere(32), turn = AnyTurn();
            bool still = i % 3 != 0;
            int layer = 13 + i % 4;
            Collider c = (i % 4) switch
            {
                0 => Put.Box(at, new V3(Chance.Range(0.1f, 4), Chance.Range(0.1f, 2), Chance.Range(0.1f, 4)), turn, layer, still),
                1 => Put.Ball(at, Chance.Range(0.1f, 1), layer, still),
                2 => Put.Rod(at, Chance.Range(0.1f, 0.5f), Chance.Range(0.3f, 3), i / 4 % 3, turn, layer, still),
                _ => Put.Triangles(stones[i / 4 % 2], at, turn, layer, still),
            };
            c.Node.LocalScale = new V3(Chance.Range(0.5f, 1.5f), Chance.Range(0.5f, 1.5f), Chance.Range(0.5f, 1.5f));
            all.Add(c);
        }
        return [.. all.Select(c => new Exact(c))];
    }

    [Fact]
    public void Random_rays_and_sweeps_agree_with_double_precision()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(7);
            List<Exact> truth = Scatter();
            var hits = new Hit[64];
            int met = 0;
            for (int i = 0; i < 3000; i++)
            {
                V3 o = Anywhere(32), d = SimMath.Unit(new V3(Chance.Range(-1, 1), Chance.Range(-1, 1), Chance.Range(-1, 1)));
                // Even rounds cast a ray (r = 0), odd ones sweep a ball.
                float max = Chance.Range(0.5f, 50), r = i % 2 == 0 ? 0 : Chance.Range(0.05f, 0.6f);
                bool found = r == 0 ? Physics.Ray(o, d, out Hit nearest, max) : Physics.Sphere(o, r, d, out nearest, max);
                int count = r == 0 ? Physics.RayAll(o, d, hits, max) : Physics.SphereAll(o, r, d, hits, max);
                Check(truth, o, d, r, max, hits.AsSpan(0, count));
                // Hits whose point is the start are overlaps, which Sphere passes over, so they
                // are left out before the first hit is compared with the nearest.
                Hit[] ahead = [.. hits.AsSpan(0, count).ToArray().Where(h => h.Point != o)];
                Assert.Equal(ahead.Length > 0, found);
                if (!found)
                    continue;
                met++;
                Assert.Equal((ahead[0].Distance, ahead[0].Collider, ahead[0].Normal), (nearest.Distance, nearest.Collider, nearest.Normal));
                Assert.InRange(SimMath.Length(nearest.Normal), 0.999f, 1.001f);
                Assert.True(SimMath.Dot(nearest.Normal, d) < 0.01f);
                Assert.InRange(truth.Find(t => t.Collider == nearest.Collider)!.Distance(nearest.Point), 0, 0.001);
                Assert.Equal(r, SimMath.Distance(o + d * nearest.Distance, nearest.Point), 0.001f);
            }
            // Guards the test itself: a scene where almost nothing or everything is met would
            // prove little.
            Assert.InRange(met, 1000, 2999);
        }
    }

    static void Check(List<Exact> truth, V3 o, V3 d, float r, float max, ReadOnlySpan<Hit> hits)
    {
        for (int i = 1; i < hits.Length; i++)
            Assert.True(hits[i - 1].Distance <= hits[i].Distance);
        foreach (Exact e in truth)
        {
            double expected = Find(e, o, d, r, max, out bool overlaps), found = double.PositiveInfinity;
            bool toldOverlap = false;
            // A collider may be told twice, as an overlap and again ahead, so the two are gathered
            // apart. Without a hit ahead, found stays infinite.
            foreach (Hit h in hits)
            {
                if (h.Collider != e.Collider)
                    continue;
                if (h.Distance == 0 && h.Point == o)
                    toldOverlap = true;
                else
                    found = h.Distance;
            }
            // For two misses the difference of the infinities is NaN, so only the equality catches
            // them.
            if (Math.Abs(expected - found) < 0.001 || expected == found)
            {
                if (toldOverlap == overlaps)
                    continue;
            }
            // What the smallest change of size decides may go either way.
            double less = Find(e, o, d, r - Grazing, max, out bool lessOverlaps), more = Find(e, o, d, r + Grazing, max + Grazing, out bool moreOverlaps);
            // A disagreement passes only if shrinking and growing the size by Grazing leads to
            // distances over 0.5 mm apart, to one hit and one miss, or to different overlaps.
            Assert.True(Math.Abs(less - more) > 0.0005 || double.IsInfinity(less) != double.IsInfinity(more) || lessOverlaps != moreOverlaps,
                $"{e.Collider.GetType().Name}: from {o} along {d}, radius {r}, up to {max}: expected {expected} {overlaps}, found {found} {toldOverlap} distance {e.Distance(o)}");
        }
    }

    /// <summary>
    /// A radius near zero asks for a ray, which tells no overlap; a negative one, as a shrunken ray
    /// has, counts as a miss. Whatever lies past max becomes infinity, so a miss has a single
    /// value.
    /// </summary>
    static double Find(Exact e, V3 o, V3 d, double r, double max, out bool overlaps)
    {
        overlaps = false;
        // A ray is as thin as can be; to see what it grazes, it gets a size.
        double t = Math.Abs(r) < 1e-9 ? e.Ray(o, d, max) : r < 0 ? double.PositiveInfinity : e.Sweep(o, d, r, max, out overlaps);
        return t <= max ? t : double.PositiveInfinity;
    }

    [Fact]
    public void Random_overlaps_and_closest_points_agree_with_double_precision()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(8);
            List<Exact> truth = Scatter();
            int met = 0;
            for (int i = 0; i < 1500; i++)
            {
                V3 p = Anywhere(32);
                float r = Chance.Range(0.05f, 0.5f);
                double nearest = truth.Min(t => t.Distance(p));
                // With both ends at p the capsule is a ball. A shape must reach more than 1 mm
                // into it to count, so r - 0.001 is the border, and points within Grazing of it
                // are skipped.
                if (Math.Abs(nearest - (r - 0.001)) > Grazing)
                {
                    Assert.Equal(nearest < r - 0.001, Physics.Capsule(p, p, r));
                    met += nearest < r ? 1 : 0;
                }
                Exact e = truth[i % truth.Count];
                Assert.Equal(e.Distance(p), SimMath.Distance(p, e.Collider.Closest(p)), 0.001);
            }
            Assert.InRange(met, 100, 1400);
        }
    }

    [Fact]
    public void A_box_finds_what_a_fine_grid_of_its_points_finds()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(9);
            List<Exact> truth = Scatter();
            // 200 places exceed the 151 colliders of the scene, so nothing is cut off and an
            // absent collider was really not found.
            var found = new Collider[200];
            for (int i = 0; i < 30; i++)
            {
                V3 center = Anywhere(32), half = new(Chance.Range(0.3f, 1), Chance.Range(0.3f, 1), Chance.Range(0.3f, 1));
                Q turn = SimMath.Euler(AnyTurn());
                int count = Physics.BoxAll(center, half, turn, found);
                HashSet<Collider> all = [.. found.AsSpan(0, count)];
                Assert.Equal(count, all.Count);
                foreach (Exact e in truth)
                {
                    double least = e.Distance(center);
                    // half is at most 1 on each axis, so no corner is farther than 1.74 from the
                    // centre, and shapes beyond 4 are ruled out without the grid.
                    if (least > 4)
                    {
                        Assert.DoesNotContain(e.Collider, all);
                        continue;
                    }
                    const int Steps = 6;
                    for (int k = 0; k < (Steps + 1) * (Steps + 1) * (Steps + 1); k++)
                    {
                        // k counts through 7 * 7 * 7 points. Its digits in base 7 become -1 to 1
                        // on each axis: 0 gives one corner of the box and 342 the opposite one.
                        V3 part = new V3(k % (Steps + 1), k / (Steps + 1) % (Steps + 1), k / (Steps + 1) / (Steps + 1)) * (2f / Steps) - V3.One;
                        least = Math.Min(least, e.Distance(center + turn * (part * half)));
                    }
                    // No point of the box is farther than this from the grid.
                    double gap = SimMath.Length(half) / Steps;
                    // Between these two limits the grid cannot decide, so neither answer is
                    // checked. With half = (0.6, 0.6, 0.6) the gap is 1.04 / 6, about 0.17.
                    if (least < 1e-6)
                        Assert.Contains(e.Collider, all);
                    else if (least > gap + 0.001)
                        Assert.DoesNotContain(e.Collider, all);
                }
            }
        }
    }

    [Fact]
    public void No_ray_falls_through_the_grid_lines_of_the_ground()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Put.Ground(64, (x, z) => (x * 7 + z * 13) % 11 * 0.37f);
            for (int i = 0; i < 4000; i++)
            {
                // z is whole, and x is whole or, in every third round, a half, so p lies on a grid
                // line or corner. The margin of 2 keeps slanted rays over the ground: from the
                // greatest height, 3.7, they drift less than 1.5 along either axis.
                V3 p = new(i % 60 + 2 + i % 3 % 2 * 0.5f, 0, i / 67 + 2), slanted = new(i % 7 * 0.05f, -1, i % 5 * 0.1f);
                Assert.True(Physics.Ray(p + new V3(0, 30, 0), new V3(0, -1, 0), out _));
                Assert.True(Physics.Ray(p - slanted * (5 + i % 400), slanted, out _));
            }
        }
    }
}
