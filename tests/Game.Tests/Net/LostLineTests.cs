using static LastCamp.Game.Tests.Net.OnePerson;

namespace LastCamp.Game.Tests.Net;

/// <summary>Somebody whose line breaks while he runs and fires, or whose program has died.</summary>
public sealed class LostLineTests
{
    /// <summary>Seconds between two of his attempts to get back.</summary>
    const int LongestPause = 5;

    /// <summary>A line that recovers, one that has been given up, so that he comes in anew, and one that was gone for as long as a modem needs to start.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(11)]
    [InlineData(90)]
    public void Whoever_is_not_heard_stands_still_for_all_and_goes_on_as_soon_as_he_is_back(int seconds)
    {
        using var battle = new SharedBattle(bots: 0);
        Peer own = battle.Join("Ada").Program.Peer, server = battle.Server.Peer;
        battle.AwaitFight();
        In(own, static _ =>
        {
            EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
            Input.Feed(new InputFrame { Keys = { Key.W }, Buttons = { MouseButton.Left } });
        });
        battle.Run(1);
        Assert.Equal((true, true), In(server, Does));
        battle.IsCut = true;
        battle.Run(seconds);
        Assert.Equal((false, false), In(server, Does));
        battle.IsCut = false;
        battle.Run(3 + LongestPause);
        Assert.Equal((true, true), In(own, Does));
        Assert.Equal((true, true), In(server, Does));
    }

    /// <summary>A line that only falters for a moment is no way back into the battle.</summary>
    [Theory]
    [InlineData(1.5, false)]
    [InlineData(90, true)]
    public void Only_whoever_has_lost_his_line_reads_how_far_he_is(double seconds, bool wasAway)
    {
        const int Pictures = 30;
        using var battle = new SharedBattle(bots: 0);
        Peer own = battle.Join("Ada").Program.Peer;
        battle.AwaitFight();
        battle.IsCut = true;
        battle.Run(seconds);
        battle.IsCut = false;
        bool reads = false;
        for (int i = 0; i < (3 + LongestPause) * Pictures; i++)
        {
            battle.Run(1.0 / Pictures);
            reads |= In(own, static _ => SyncClientGameFrame.CaughtUp < 1);
        }
        Assert.Equal(wasAway, reads);
        Assert.Equal(1, In(own, static _ => SyncClientGameFrame.CaughtUp));
    }

    /// <summary>His scripts hear of each of the few attempts.</summary>
    [Fact]
    public void Nobody_waits_for_a_server_that_has_said_goodbye()
    {
        using var battle = new SharedBattle(bots: 0);
        TestPeer program = battle.Join("Ada").Program;
        battle.AwaitFight();
        LuaState scripts;
        using (program.Peer.Enter())
        {
            new Node("Scripts").Add<LuaManager>().lua = scripts = new LuaState();
            scripts.Run("tries = '' EventManager = { dispatchEvent = function(name, n) if name == 'BATTLE_NET_RECONNECTING' then tries = tries .. n end end }", "test");
            EventCenter.initLuaTable();
        }
        using (battle.Server.Peer.Enter())
            ServerMgr.Instance!.StopServer();
        battle.Run(20);
        Assert.Contains($"The link to the battle is lost:  {LinkEnd.Closed}", program.Problems[^1]);
        Assert.Equal("123", scripts["tries"].Text);
    }

    /// <summary>Nor for one that is gone without a word, longer than it would keep his place.</summary>
    [Fact]
    public void Whoever_hears_nothing_tries_for_as_long_as_his_place_is_kept()
    {
        const int Kept = 120;
        using var battle = new SharedBattle(bots: 0);
        TestPeer program = battle.Join("Ada").Program;
        battle.AwaitFight();
        battle.IsCut = true;
        battle.Run(Kept - 2);
        Assert.Contains("Connecting again to the battle", program.Problems[^1]);
        battle.Run(2 + 2 * LongestPause);
        Assert.Contains($"The link to the battle is lost:  {LinkEnd.GivenUp}", program.Problems[^1]);
    }

    static (bool Runs, bool Fires) Does(Player player) => (player.charData.dirPos != default, player.charData.HoldsTrigger);
}
