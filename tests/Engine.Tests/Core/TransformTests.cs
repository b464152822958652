/*
 * Checks where nodes stand in the world, how they keep their place under a new parent, how they
 * turn and how they are found. Placement is compared with a product of matrices worked out
 * alongside the tree, within small tolerances. The other tests use small fixed trees whose answers
 * can be worked out by hand.
 */
namespace LastCamp.Engine.Tests;

public class TransformTests
{
    static void Near(V3 expected, V3 actual, float by = 0.0005f) =>
        Assert.True(SimMath.Distance(expected, actual) < by, $"expected {expected}, got {actual}");

    [Fact]
    public void Random_trees_place_points_like_the_product_of_their_matrices()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Chance.Seed(4);
            for (int round = 0; round < 200; round++)
            {
                Node? node = null;
                M4 world = M4.Identity;
                float scale = 1;
                for (int depth = 0; depth < 4; depth++)
                {
                    // Even scales: only those have no shear, which nodes leave out.
                    float s = Chance.Range(0.5f, 2);
                    node = new Node("n", node)
                    {
                        LocalPosition = new V3(Chance.Range(-5, 5), Chance.Range(-5, 5), Chance.Range(-5, 5)),
                        LocalEuler = new V3(Chance.Range(0, 360), Chance.Range(0, 360), Chance.Range(0, 360)),
                        LocalScale = new V3(s, s, s),
                    };
                    // The new node's matrix stands to the left of its parents', so it is applied
                    // to the point first. Swapping the factors would apply the outermost node
                    // first.
                    world = M4.Place(node.LocalPosition, node.LocalRotation, node.LocalScale) * world;
                    scale *= s;
                }
                V3 p = new(1, -2, 3);
                // The limit is wider here, as both sides round separately through four levels; the
                // way there and back below keeps the narrow one.
                Near(world.Point(p), node!.ToWorld(p), 0.002f);
                Near(p, node.ToLocal(node.ToWorld(p)));
                Assert.Equal(scale, node.WorldScale.X, 3);
            }
        }
    }

    [Fact]
    public void Changing_the_parent_keeps_the_place_in_the_world_or_the_local_values()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var from = new Node("from") { Position = new V3(1, 2, 3), Euler = new V3(10, 80, 5), LocalScale = new V3(2, 2, 2) };
            var to = new Node("to") { Position = new V3(-4, 0, 9), Euler = new V3(0, 200, 0) };
            var node = new Node("n", from) { LocalPosition = V3.One };
            V3 place = node.Position, ahead = node.Forward;
            node.SetParent(to);
            Near(place, node.Position);
            Near(ahead, node.Forward);
            // The node itself had scale 1 under a parent of 2. Under the unscaled "to" its local
            // scale must make up for that.
            Near(new V3(2, 2, 2), node.WorldScale);

            V3 local = node.LocalPosition;
            // Now the local numbers stay and the place in the world may change.
            node.SetParent(from, keepWorld: false);
            Near(local, node.LocalPosition);
            // node is a child of from, so this would close a circle. It is refused: from stays a
            // root and one problem is logged.
            from.SetParent(node);
            Assert.Null(from.Parent);
            Assert.Single(test.Problems);
        }
    }

    /// <summary>
    /// The node starts with a yaw of 40. The length of the direction does not matter, as (0, 0, -2)
    /// gives 180. Straight up has no yaw and a zero vector no direction at all, so both keep the
    /// 40.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, 0)]
    [InlineData(1, 0, 0, 90)]
    [InlineData(0, 0, -2, 180)]
    [InlineData(0, 5, 0, 40)]
    [InlineData(0, 0, 0, 40)]
    public void Looking_along_a_direction_turns_the_yaw_and_keeps_it_when_there_is_none(float x, float y, float z, float yaw)
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var node = new Node("n") { Euler = new V3(0, 40, 0) };
            node.Forward = new V3(x, y, z);
            Assert.Equal(yaw, node.Euler.Y, 2);
            // True only for the straight-up case, which must still pitch the node although its yaw
            // stays.
            if (y > 0)
                Near(new V3(0, 1, 0), node.Forward);
        }
    }

    [Fact]
    public void Names_paths_and_tags_find_nodes()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var root = new Node("root");
            var off = new Node("off", root) { Active = false, Tag = "T" };
            // Active itself but below an inactive node. Child and Descendant still reach it, while
            // Find and WithTag pass it over.
            var deep = new Node("deep", off) { Tag = "T" };
            var on = new Node("on", root) { Tag = "T" };
            Assert.Same(deep, root.Child("off/deep"));
            Assert.Null(root.Child("off/none"));
            Assert.Same(deep, root.Descendant("deep"));
            Assert.Null(Node.Find("deep"));
            Assert.Same(on, Node.Find("on"));
            var tagged = new List<Node>();
            Node.WithTag("T", tagged);
            Assert.Equal([on], tagged);
            // Moves the node to the front of its siblings, and "off" shifts back by one.
            on.Index = 0;
            Assert.Equal(["on", "off"], root.Children.Select(c => c.Name));
        }
    }
}
