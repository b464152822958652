/*
 * Checks who is told to have entered or left a trigger, and when. Gate records the calls it gets,
 * "+" for entering and "-" for leaving, and Take returns and clears that record, so an assert sees
 * only what was told since the last one. Physics.Announce tells the difference between who is
 * inside now and who was at the last announcement; moving or switching nodes tells nothing until
 * then.
 */
namespace LastCamp.Engine.Tests;

public class TriggerTests
{
    sealed class Gate : Component
    {
        public List<string> Heard { get; } = [];

        protected internal override void OnTriggerEntered(Collider other) => Heard.Add($"+{Name(other)}");

        protected internal override void OnTriggerLeft(Collider other) => Heard.Add($"-{Name(other)}");

        /// <summary>
        /// A collider that is gone by the time it is told, as after DestroyNow, tests false here
        /// and is written as none.
        /// </summary>
        static string Name(Collider other) => other ? other.Node.Name : "none";

        public string Take()
        {
            string all = string.Join(' ', Heard);
            Heard.Clear();
            return all;
        }
    }

    static Gate MakeGate(V3 at)
    {
        BoxCollider box = Put.Box(at, new V3(4, 4, 4), layer: 8);
        box.IsTrigger = true;
        return box.Node.Add<Gate>();
    }

    static CharacterController Visitor(string name, V3 at)
    {
        var node = new Node(name) { Position = at, Layer = 11 };
        // Hurt boxes never announce themselves.
        node.Add<BoxCollider>().IsTrigger = true;
        return node.Add<CharacterController>();
    }

    [Fact]
    public void Whoever_is_moved_disabled_pooled_or_destroyed_leaves_at_the_next_announcement()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Gate gate = MakeGate(default);
            V3 away = new(50, 0, 0);
            // c stands at 2.5, above the gate's top at 2, so only the reach of its body brings it
            // in.
            CharacterController a = Visitor("a", default), b = Visitor("b", away), c = Visitor("c", new V3(0, 2.5f, 0));
            string Next()
            {
                Physics.Announce();
                return gate.Take();
            }

            Assert.Equal("+a +c", Next());
            Assert.Equal("", Next());
            b.Node.Position = default;
            a.Node.Position = away;
            b.Node.Order = -1;
            // Leavers are told before arrivals, although b now has the lower order.
            Assert.Equal("-a +b", Next());
            a.Node.Position = default;
            b.Enabled = false;
            c.Node.Active = false;
            Assert.Equal("-b -c +a", Next());

            // Back from the pool before anybody looked: it is somebody else now.
            a.Node.Active = false;
            a.Node.Active = true;
            Assert.Equal("-a +a", Next());
            a.Node.DestroyNow();
            Assert.Equal("-none", Next());

            b.Enabled = true;
            Assert.Equal("+b", Next());
            gate.Node.Active = false;
            // The gate hears of the leaving even though it is itself inactive.
            Assert.Equal("-b", Next());
            gate.Node.Active = true;
            Assert.Equal("+b", Next());

            Collider item = Put.Ball(default, 0.2f, layer: 19, still: false);
            Assert.Equal("", Next());
            // Such a collider is told only once Notifies is set; it has not moved meanwhile.
            item.Notifies = true;
            Assert.Equal("+Shape", Next());
            Assert.Empty(test.Problems);
        }
    }

    /// <summary>What has come or gone since the last announcement must still be told there.</summary>
    [Fact]
    public void Who_takes_over_who_is_inside_hears_only_what_is_new()
    {
        using TestPeer first = new(), second = new();
        List<(int Trigger, string Name)> inside;
        using (first.Peer.Enter())
        {
            MakeGate(new V3(50, 0, 0));
            MakeGate(default);
            Visitor("stays", default);
            Visitor("leaves", default);
            Physics.Announce();
            // The nodes belong to the first peer, so only trigger numbers and names are carried
            // over, copied while that peer is still entered.
            inside = [.. Physics.Inside.Select(static one => (one.Trigger, one.Body.Name))];
        }
        using Peer.Scope _ = second.Peer.Enter();
        // The trigger numbers are used unchanged, so the gates are made in the same order as in
        // the first peer.
        Gate other = MakeGate(new V3(50, 0, 0)), gate = MakeGate(default);
        CharacterController[] all = [Visitor("stays", default), Visitor("leaves", new V3(20, 0, 0)), Visitor("comes", default)];
        Physics.Inside = [.. inside.Select(one => (one.Trigger, all.First(body => body.Node.Name == one.Name).Node))];
        Physics.Announce();
        Assert.Equal(("", "-leaves +comes"), (other.Take(), gate.Take()));
    }

    [Fact]
    public void Frames_announce_by_themselves_until_a_game_does()
    {
        using var test = new TestPeer();
        using (test.Peer.Enter())
        {
            Gate gate = MakeGate(default);
            CharacterController a = Visitor("a", default);
            test.Run();
            Assert.Equal("+a", gate.Take());
            a.Node.Position = new V3(9, 0, 0);
            Physics.Announce();
            Assert.Equal("-a", gate.Take());
            // After one Announce by hand, frames leave announcing to the game: a is back inside,
            // yet three frames tell nothing.
            a.Node.Position = default;
            test.Run(3);
            Assert.Equal("", gate.Take());
        }
    }
}
