using LastCamp.Game.App;
using LastCamp.Game.Battle;
using LastCamp.Game.FrameSync;

namespace LastCamp.Game.Tests.Net;

/// <summary>A battle server that gets no time of its machine for a while.</summary>
public sealed class StallTests
{
    [Theory]
    [InlineData(0.2, 3, 4)]
    [InlineData(2, 0, 2)]
    public void A_battle_makes_up_for_a_short_stall_and_goes_on_after_a_long_one(double stall, int least, int most)
    {
        using var battle = new SharedBattle(bots: 1);
        battle.Join("Ada");
        battle.RunUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Battle);
        using Peer.Scope _ = battle.Server.Peer.Enter();
        int frame = SyncServerGameFrame.Instance!.CurrentFrame;
        battle.Server.Run(1, stall);
        Assert.InRange(SyncServerGameFrame.Instance.CurrentFrame - frame, least, most);
    }

    /// <summary>All frames come later from then on, and the picture must not wait for each of them.</summary>
    [Theory]
    [InlineData(0.6)]
    [InlineData(2)]
    public void The_picture_soon_glides_again(double stall)
    {
        const int Before = 150, After = 15;
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        double step = GameSettings.Instance.fixDeltaTime;
        var clock = new FrameClock();
        clock.Reset();
        for (int frame = 0; frame <= Before + After; frame++)
        {
            double now = 10 + (frame < Before ? 0 : stall) + frame * step;
            clock.Arrived(frame, now, inTime: true);
            clock.Advance(now);
        }
        clock.Advance(10 + stall + (Before + After + 0.5) * step);
        Assert.InRange(clock.Between(Before + After + 1, 1), 0.2f, 0.8f);
    }

    /// <summary>Otherwise everybody would be shown later for half a minute, and still too early for the next gap.</summary>
    [Fact]
    public void A_second_without_network_does_not_count_as_an_uneven_one()
    {
        using var test = new TestPeer();
        using Peer.Scope _ = test.Peer.Enter();
        double step = GameSettings.Instance.fixDeltaTime;
        var clock = new FrameClock();
        clock.Reset();
        for (int frame = 0; frame < 300; frame++)
        {
            double due = 10 + frame * step;
            clock.Arrived(frame, due is > 20 and < 21 ? 21 : due + (frame % 7 == 3 ? 0.05 : 0), inTime: true);
        }
        Assert.InRange(clock.Reserve, 0.045, 0.051);
    }
}
