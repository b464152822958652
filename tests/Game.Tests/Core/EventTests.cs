namespace LastCamp.Game.Tests.Core;

public class EventTests
{
    /// <summary>Listeners a, b and c hear an event; b does something about them meanwhile.</summary>
    [Theory]
    [InlineData("nothing", "abc")]
    [InlineData("add d", "abcd")]
    [InlineData("remove a", "abc")]
    [InlineData("remove c", "ab")]
    [InlineData("remove b, add b", "abcb")]
    [InlineData("remove a, remove c, remove b, add d", "abd")] // an action hands the stick over to the next
    [InlineData("clear", "ab")]
    [InlineData("clear, add d", "ab")]
    [InlineData("send", "ababcc")]
    [InlineData("remove a, send", "abbcc")]
    public void Listeners_change_while_an_event_runs(string what, string heard)
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var bus = new EventDispatcher();
        string order = "";
        bool done = false;
        var listeners = new Dictionary<char, DynamicDelegate.Callback>();
        foreach (char c in "acd")
            listeners[c] = () => order += c;
        listeners['b'] = () =>
        {
            order += 'b';
            if (done)
                return;
            done = true;
            foreach (string step in what.Split(", "))
            {
                switch (step.Split(' '))
                {
                    case ["add", var who]: bus.addListener("x", listeners[who[0]]); break;
                    case ["remove", var who]: bus.removeListener("x", listeners[who[0]]); break;
                    case ["clear"]: bus.ClearAllEvent(); break;
                    case ["send"]: bus.send("x"); break;
                }
            }
        };
        foreach (char c in "abc")
            bus.addListener("x", listeners[c]);

        bus.send("x");
        Assert.Equal(heard, order);
    }

    [Fact]
    public void A_listener_that_leaves_and_comes_back_in_each_call_hears_an_event_once_more()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var bus = new EventDispatcher();
        bus.addListener("x", ComeBack);
        bus.send("x");
        bus.send("x");
        Assert.Equal(4, counted);

        void ComeBack()
        {
            counted++;
            bus.removeListener("x", ComeBack);
            bus.addListener("x", ComeBack);
        }
    }

    [Fact]
    public void An_event_reaches_the_listeners_whose_arguments_fit()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var bus = new EventDispatcher();
        var heard = new List<string>();
        bus.addListener("x", () => heard.Add("none"));
        bus.addListener<int>("x", n => heard.Add($"int {n}"));
        bus.addListener<long>("x", n => heard.Add($"long {n}"));
        bus.addListener<object>("x", o => heard.Add($"object {o}"));
        bus.addListener<IEnumerable<char>>("x", s => heard.Add("characters"));
        bus.addListener<string, bool>("x", (s, b) => heard.Add("two"));

        bus.send("x", 5);
        bus.send("x");
        bus.send("x", "text");
        bus.send<object>("x", "text");
        bus.send("x", "text", true);
        bus.send("X", 5);
        Assert.Equal(["int 5", "none", "object text", "characters", "object text", "two"], heard);
    }

    [Fact]
    public void A_listener_counts_once_and_its_name_is_dropped_with_the_last()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var bus = new EventDispatcher();
        bus.addListener<int>("x", Count);
        bus.addListener<int>("x", Count);
        bus.send("x", 1);
        Assert.Equal(1, counted);
        Assert.Contains("Already contain method EventTests.Count", Assert.Single(test.Problems));

        bus.removeListener<int>("x", Count);
        Assert.Null(bus.GetDynamicDelegate("x", create: false));
    }

    [Fact]
    public void Sending_to_three_listeners_allocates_nothing()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        for (int i = 0; i < 3; i++)
            EventCenter.eventDispatcher.addListener<int, V3>(SystemEvent.ON_AIR_DROP_CREATE, new Adder().Add);
        for (int i = 0; i < 100; i++)
            EventCenter.sendForNativeLua(SystemEvent.ON_AIR_DROP_CREATE, i, V3.One.X);
        Send(200_000);
        Assert.Equal(0, Garbage.Of(() => Send(1000)));

        static void Send(int times)
        {
            for (int i = 0; i < times; i++)
                EventCenter.sendForNative(SystemEvent.ON_AIR_DROP_CREATE, i, V3.One);
        }
    }

    [Fact]
    public void Names_are_unique_but_for_the_voice_that_is_heard()
    {
        static IEnumerable<string> Shared(Type type) => type.GetFields().GroupBy(static f => (string)f.GetRawConstantValue()!).Where(static g => g.Count() > 1).Select(static g => g.Key);
        Assert.Equal([SystemEvent.ON_TALK_USER_VOICE_CHANGE], Shared(typeof(SystemEvent)));
        Assert.Equal(SystemEvent.ON_TALK_USER_VOICE_CHANGE, SystemEvent.ON_TALK_USER_LISTENING_CHANGED);
        Assert.Empty(Shared(typeof(CharEvent)));
    }

    int counted;

    void Count(int n) => counted += n;

    sealed class Adder
    {
        float sum;

        public void Add(int n, V3 at) => sum += n + at.X;
    }
}
