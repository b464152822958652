namespace LastCamp.Engine.Tests.Rendering;

public class ParticleTests
{
    [Fact]
    public void A_burst_comes_where_it_was_put_after_its_start_and_shows_once_however_slow_the_screen()
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        Particles flash = new Node("flash").Add<Particles>();
        (flash.Burst, flash.Life) = (3, new V2(0.04f));
        flash.Restart();
        flash.Node.Position = new V3(50, 2, 7);
        flash.Advance(0.1f);
        Assert.Equal(3, flash.Count);
        Assert.Equal(0, SimMath.Distance(flash.Bounds.Center, flash.Node.Position), 0.001f);
        flash.Advance(0.1f);
        Assert.Equal((0, false), (flash.Count, flash.Playing));
    }

    [Theory]
    [InlineData(4, 2.5f)]
    [InlineData(100, 100)]
    public void A_trail_fills_the_way_of_a_flight_but_not_that_of_a_leap(float way, float middle)
    {
        using var test = new TestPeer(windowed: true);
        using Peer.Scope _ = test.Peer.Enter();
        Particles smoke = new Node("smoke").Add<Particles>();
        smoke.Rate = 32;
        smoke.Restart();
        smoke.Advance(0);
        smoke.Node.Position = new V3(way, 0, 0);
        smoke.Advance(0.125f);
        Assert.Equal(middle, smoke.Bounds.Center.X, 0.001f);
    }
}
