namespace LastCamp.Game.Tests.Core;

public class QuadTreeTests
{
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void A_search_misses_nothing_and_names_everything_once(int seed)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        Chance.Seed(seed);
        var tree = seed == 1 ? new RectQuadTree<object>(4, 2) : new RectQuadTree<object>(4, 2, new Rect(0, 0, 100, 60));
        var places = new Dictionary<object, Rect>();
        var found = new List<object>();
        for (int step = 0; step < 4000; step++)
        {
            object[] all = [.. places.Keys];
            object some = all.Length > 0 ? all[Chance.Int(0, all.Length)] : "";
            int what = Chance.Int(0, 10);
            if (what < 5 || all.Length == 0)
            {
                var made = new object();
                tree.Insert(made, places[made] = AnyRect());
            }
            else if (what < 7)
            {
                tree.Update(some, places[some] = AnyRect());
            }
            else if (what < 8)
            {
                Assert.True(tree.Remove(some));
                places.Remove(some);
            }
            else
            {
                Rect area = AnyRect();
                found.Clear();
                tree.Search(area, found);
                Assert.Equal(found.Count, found.Distinct().Count());
                Assert.All(found, o => Assert.True(places.ContainsKey(o)));
                foreach ((object o, Rect place) in places)
                    Assert.True(!Meet(place, area) || found.Contains(o), $"{place} in {area}");
            }
        }
        Assert.Equal(places.Count, tree.Count);
        tree.Clear();
        found.Clear();
        tree.Search(new Rect(-1000, -1000, 2000, 2000), found);
        Assert.Empty(found);
        Assert.Empty(test.Problems);

        // On a coarse grid, so that many lie on borders and some are lines or points.
        static Rect AnyRect() => new(Chance.Int(-40, 140), Chance.Int(-30, 90), Chance.Int(0, 5), Chance.Int(0, 5));
        static bool Meet(Rect a, Rect b) => a.XMin <= b.XMax && b.XMin <= a.XMax && a.YMin <= b.YMax && b.YMin <= a.YMax;
    }

    [Fact]
    public void The_root_starts_as_a_power_of_the_cell_and_grows_by_doubling()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        Assert.Equal(new Rect(-12, -212, 1024, 1024), new RectQuadTree<object>(10, 2, new Rect(0, 0, 1000, 600)).m_Root!.rect);

        var tree = new RectQuadTree<object>(10, 2);
        tree.Insert("first", new Rect(3, 5, 1, 1));
        Assert.Equal(new Rect(2, 4, 2, 2), tree.m_Root!.rect);

        var grown = new RectQuadTree<object>(10, 8, new Rect(0, 0, 8, 8));
        grown.Insert("on the border", new Rect(7, 7, 1, 1));
        Assert.Equal(8, grown.m_Root!.rect.Width);
        grown.Insert("outside", new Rect(-1, 2, 1, 1));
        Assert.Equal(new Rect(-8, 0, 16, 16), grown.m_Root.rect);
    }

    [Fact]
    public void Places_that_are_no_places_are_refused()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var tree = new RectQuadTree<object>(10, 2, new Rect(0, 0, 0, 0));
        tree.Insert("a", new Rect(float.NaN, 0, 1, 1));
        tree.Insert("b", new Rect(0, float.PositiveInfinity, 1, 1));
        Assert.Equal(0, tree.Count);
        tree.Insert("c", new Rect(1, 1, 1, 1));
        tree.Insert("c", new Rect(5, 5, 1, 1));
        Assert.Equal(3, test.Problems.Count);
        Assert.Equal(1, tree.Count);
    }

    [Fact]
    public void Objects_are_found_by_their_footprints()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var tree = new QuadTree();
        tree.initQuad(0, new Rect(0, 0, 100, 100));
        ObjBase[] all = [.. Enumerable.Range(0, 200).Select(i => new ObjBase { rect = new Rect(i % 20 * 5, i / 20 * 10, 2, 2) })];
        Array.ForEach(all, tree.Insert);
        List<ObjBase> found = tree.Retrieve([], new Rect(0, 0, 20, 20));
        Assert.Equal(found.Count, found.Distinct().Count());
        Assert.Empty(all.Where(static o => o.rect is { X: <= 20, Y: <= 20 }).Except(found));
        Assert.InRange(found.Count, 1, all.Length / 2);
        tree.Clear();
        Assert.Empty(tree.Retrieve([], new Rect(0, 0, 100, 100)));
    }
}
