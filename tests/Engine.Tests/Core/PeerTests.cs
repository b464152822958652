/*
 * Checks that a peer is a closed world with its own nodes, clock and services, and that a frame
 * runs its phases in a fixed order. Static calls such as Time, Prefs and Node.Find go to the peer
 * entered last, and leaving a scope brings back the one before. The first test interleaves two
 * peers at different frame rates; the second records hooks, start and quit events of a single one.
 */
namespace LastCamp.Engine.Tests;

public class PeerTests
{
    sealed class Counter : Component
    {
        public double Seconds;
        public int Ticks;

        protected internal override void Tick()
        {
            Ticks++;
            Seconds += Time.Delta;
        }
    }

    [Fact]
    public void Two_programs_run_side_by_side_with_nodes_clocks_and_services_of_their_own()
    {
        using var server = new TestPeer();
        using var client = new TestPeer();
        Counter onServer, onClient;
        using (server.Peer.Enter())
        {
            onServer = new Node("shared name").Add<Counter>();
            Prefs.Set("who", "server");
        }
        using (client.Peer.Enter())
        {
            Assert.Null(Node.Find("shared name"));
            onClient = new Node("shared name").Add<Counter>();
            Time.Scale = 0.5f;
            Prefs.Set("who", "client");
        }

        for (int i = 0; i < 15; i++)
        {
            // Both cover one second: 15 frames of 1/15 and 60 of 1/60. The client's scale of 0.5
            // halves its deltas, not its number of ticks, so it counts 60 ticks but 0.5 seconds.
            server.Run(1, 1 / 15.0);
            client.Run(4, 1 / 60.0);
        }

        Assert.Equal((15, 60), (onServer.Ticks, onClient.Ticks));
        Assert.Equal(1, onServer.Seconds, 4);
        Assert.Equal(0.5, onClient.Seconds, 4);
        using (server.Peer.Enter())
        {
            Assert.Equal("server", Prefs.Text("who"));
            Assert.Same(onServer.Node, Node.Find("shared name"));
            using (client.Peer.Enter())
                Assert.Equal("client", Prefs.Text("who"));
            // The inner scope has closed, so this is the server's clock again.
            Assert.Equal(1, Time.Seconds, 6);
        }
        Assert.False(Peer.Any);
    }

    [Fact]
    public void Phases_hooks_and_program_events_come_in_order()
    {
        using var test = new TestPeer();
        var seen = new List<string>();
        using (test.Peer.Enter())
        {
            // Added in reverse, so that the expected order can only come from the phases
            // themselves.
            foreach (Phase p in Enum.GetValues<Phase>().Reverse())
                Frame.Append(p, () => seen.Add(p.ToString()));
            // Throws between two hooks of the same phase; the later one must still run, and one
            // problem is logged.
            Frame.Append(Phase.Update, () => throw new InvalidOperationException("test"));
            Frame.Append(Phase.Update, () => seen.Add("second hook"));
            App.AtStart(() => seen.Add("at start"));
            App.Quitting += () => seen.Add("quitting");
            test.Run(1, 6);
            // A frame of six seconds counts in full as real time but moves game time by nothing.
            Assert.Equal(0, Time.Delta);
            Assert.Equal(6, Time.RealSeconds);
            // Only asks to quit: "quitting" is not yet in the list compared below, and must be
            // there once after another run and Dispose.
            App.Quit();
        }
        Assert.Equal(["at start", "TimeUpdate", "Initialization", "EarlyUpdate", "FixedUpdate", "PreUpdate", "Update", "second hook",
            "PreLateUpdate", "PostLateUpdate", "End"], seen);
        Assert.Single(test.Problems);
        test.Run();
        test.Peer.Dispose();
        Assert.Single(seen, "quitting");
    }
}
