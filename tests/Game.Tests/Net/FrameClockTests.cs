namespace LastCamp.Game.Tests.Net;

public sealed class FrameClockTests
{
    [Fact]
    public void The_clock_waits_for_late_frames_and_forgets_them_slowly()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var clock = new FrameClock();
        clock.Reset();
        Hear(clock, 0, 300, static (frame, due) => due + (frame % 7 == 3 ? 0.08 : 0));
        Assert.InRange(clock.Reserve, 0.075, 0.081);
        Hear(clock, 300, 600, static (_, due) => due);
        Assert.InRange(clock.Reserve, 0.005, 0.01);
    }

    /// <summary>Otherwise everybody would be shown later for half a minute, and still too early for the next gap.</summary>
    [Fact]
    public void A_second_without_network_does_not_count_as_an_uneven_one()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var clock = new FrameClock();
        clock.Reset();
        Hear(clock, 0, 300, static (frame, due) => due is > 20 and < 21 ? 21 : due + (frame % 7 == 3 ? 0.05 : 0));
        Assert.InRange(clock.Reserve, 0.045, 0.051);
    }

    /// <summary>After a stall of the server all frames come later, and the picture must not wait for each of them.</summary>
    [Theory]
    [InlineData(0.6)]
    [InlineData(2)]
    public void The_picture_soon_glides_again(double stall)
    {
        const int Before = 150, After = 15;
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        var clock = new FrameClock();
        clock.Reset();
        for (int frame = 0; frame <= Before + After; frame++)
        {
            double now = Due(frame) + (frame < Before ? 0 : stall);
            clock.Arrived(frame, now, inTime: true);
            clock.Advance(now);
        }
        clock.Advance(Due(Before + After + 0.5) + stall);
        Assert.InRange(clock.Between(Before + After + 1, 1), 0.2f, 0.8f);
    }

    /// <summary>Lets frames come when they are due, or at the time that "arrives" makes of that.</summary>
    static void Hear(FrameClock clock, int begin, int end, Func<int, double, double> arrives)
    {
        for (int frame = begin; frame < end; frame++)
            clock.Arrived(frame, arrives(frame, Due(frame)), inTime: true);
    }

    static double Due(double frame) => 10 + frame * GameSettings.Instance.fixDeltaTime;
}
