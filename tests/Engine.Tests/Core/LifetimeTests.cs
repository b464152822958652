/*
 * Pins down when components are created, activated, started, ticked and ended, and what happens
 * when they interfere with that themselves. Most tests put a Recorder on a node, change the node,
 * run frames and compare the recorded lines as one string. The small components in between call
 * back into the engine from OnActivate or OnDispose, to test changes made in the middle of a
 * change. The lines belong to the entered peer, so each test starts with an empty list.
 */
namespace LastCamp.Engine.Tests;

public class LifetimeTests
{
    /// <summary>
    /// Empties the list as it reads it, so each check sees only what came since the last one.
    /// </summary>
    static string Take()
    {
        string all = string.Join(", ", Recorder.Lines);
        Recorder.Lines.Clear();
        return all;
    }

    [Fact]
    public void Callbacks_come_in_their_order_and_end_late_in_the_frame()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var node = new Node("a");
            node.Add<Recorder>();
            // Create and activate have already run inside Add; start waits for the first frame.
            Assert.Equal("a create, a activate", Take());
            test.Run();
            Assert.Equal("a start, a tick, a late", Take());

            node.Active = false;
            test.Run();
            Assert.Equal("a deactivate", Take());
            node.Active = true;
            test.Run();
            // No second start: it comes once in a component's life, however often the node is
            // switched.
            Assert.Equal("a activate, a tick, a late", Take());

            node.Destroy();
            // Destroy only marks the node. It stays usable, gets one more tick and late tick, and
            // ends at the close of the next frame.
            Assert.True(node);
            test.Run();
            Assert.Equal("a tick, a late, a deactivate, a dispose", Take());
            Assert.False(node);
            Assert.Empty(test.Problems);
        }
    }

    [Fact]
    public void A_component_on_an_inactive_node_is_created_but_waits_with_everything_else()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var parent = new Node("p") { Active = false };
            new Node("c", parent).Add<Recorder>();
            test.Run();
            // Only create runs under an inactive parent; the frame passes without start or tick.
            Assert.Equal("c create", Take());
            parent.Active = true;
            test.Run();
            Assert.Equal("c activate, c start, c tick, c late", Take());
        }
    }

    [Theory]
    [InlineData("create")]
    [InlineData("activate")]
    [InlineData("start")]
    [InlineData("tick")]
    [InlineData("late")]
    [InlineData("deactivate")]
    [InlineData("dispose")]
    public void An_exception_in_a_callback_is_logged_with_its_place_and_hurts_nobody_else(string callback)
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            // Three dollar signs make {{{callback}}} the inserted value and leave the double
            // braces of the JSON as they are. The failing Recorder sits on the root and the
            // healthy one on its child, so a fault that stopped the walk through the tree would
            // leave gaps in the child's lines.
            Template template = Template.Read($$$"""
                {"components":[{"type":"Recorder","set":{"Label":"x","Throws":"{{{callback}}}"}}],
                 "children":[{"name":"good","components":[{"type":"Recorder"}]}]}
                """, "t")!;
            Node node = template.Copy();
            test.Run();
            node.DestroyNow();
            Assert.Equal(["create", "activate", "start", "tick", "late", "deactivate", "dispose"],
                Recorder.Lines.Where(l => l.StartsWith("good")).Select(l => l["good ".Length..]));
            // The root is named after the "t" given to Read, and the logged problem must name both
            // component and node.
            Assert.Contains("Recorder on t", Assert.Single(test.Problems));
        }
    }

    [Fact]
    public void An_ended_object_equals_null_everywhere_and_warns_once()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var node = new Node("a") { Position = new V3(1, 2, 3) };
            Recorder part = node.Add<Recorder>();
            var child = new Node("b", node);
            node.DestroyNow();

            // Writing to an ended node changes nothing and throws nothing. The two writes and the
            // reads below log one problem between them.
            node.Position = V3.One;
            node.Active = true;
            Assert.Equal(default, node.Position);
            Assert.Equal(default, node.ToWorld(V3.One));
            Assert.Null(node.Get<Recorder>());
            Assert.Contains("Used after its end: a", Assert.Single(test.Problems));
            Assert.True(EngineObject.Gone(part));
            // The variables still hold references; the == of engine objects reports ended ones as
            // null, including the component and child that ended with the node.
            Assert.True(node == null && part == null && child == null);
        }
    }

    /// <summary>
    /// Ends its node and itself again while it is already being disposed, both at once and
    /// deferred.
    /// </summary>
    sealed class EndsItself : Recorder
    {
        protected override void OnDispose()
        {
            base.OnDispose();
            Node.DestroyNow();
            Node.Destroy();
            DestroyNow();
        }
    }

    [Fact]
    public void Ending_an_object_from_its_own_end_ends_it_once()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var node = new Node("a");
            node.Add<EndsItself>();
            var child = new Node("b", node);
            child.Add<Recorder>();
            // Only the component is asked to end, but its OnDispose takes the whole node along, so
            // the child must end too, and each just once.
            node.Get<EndsItself>()!.Destroy();
            test.Run();
            Assert.Single(Recorder.Lines, "a dispose");
            Assert.Single(Recorder.Lines, "b dispose");
            Assert.True(node == null && child == null);
        }
    }

    sealed class SwitchesOff : Component
    {
        protected override void OnActivate() => Node.Active = false;
    }

    [Fact]
    public void A_node_that_switches_itself_off_while_it_is_switched_on_stays_off_with_all_below()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var node = new Node("a") { Active = false };
            node.Add<SwitchesOff>();
            var child = new Node("b", node);
            Recorder below = child.Add<Recorder>();
            // OnActivate sets Active back to false while this assignment is still at work. The
            // outer change must notice and not go on to activate the child.
            node.Active = true;
            Assert.False(child.ActiveInTree);
            Assert.False(below.Running);
        }
    }

    [Fact]
    public void Ticks_follow_the_order_of_creation_even_when_the_first_starts_last()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var early = new Node("early") { Active = false };
            early.Add<Recorder>();
            new Node("later").Add<Recorder>();
            test.Run();
            early.Active = true;
            test.Run();
            // Drops the lines of the starting frames, so that one steady frame is compared.
            Recorder.Lines.Clear();
            test.Run();
            Assert.Equal("early tick, later tick, early late, later late", Take());
        }
    }

    /// <summary>
    /// Children[0] is "saved", the child made first; it leaves the tree while its parent is being
    /// disposed.
    /// </summary>
    sealed class SavesChild : Component
    {
        protected override void OnDispose() => Node.Children[0].SetParent(null);
    }

    [Fact]
    public void A_node_taken_out_of_an_ending_tree_lives_on()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            var node = new Node("a") { Position = V3.One };
            Node saved = new("saved", node), lost = new("lost", node);
            saved.Add<Recorder>();
            node.Add<SavesChild>();
            node.DestroyNow();
            Assert.True(saved && !lost && !lost.Parent);
            Assert.Equal((V3.One, true), (saved.Position, saved.ActiveInTree));
            // The tree was deactivated before the disposing began, so the rescued node is
            // activated again once it has no parent. It gets no dispose, and no start, since no
            // frame has run.
            Assert.Equal("saved create, saved activate, saved deactivate, saved activate", Take());
        }
    }
}
