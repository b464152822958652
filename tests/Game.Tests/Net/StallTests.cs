/*
 * Gives the server one single picture that lasts as long as the stall and counts the logic frames
 * it runs in it.
 */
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
        // A stall of 0.2 seconds is made up with 3 or 4 frames. At that rate 2 seconds would take
        // 30 or more, but at most 2 may run.
        battle.Server.Run(1, stall);
        Assert.InRange(SyncServerGameFrame.Instance.CurrentFrame - frame, least, most);
    }
}
