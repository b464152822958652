/*
 * Checks how a client places other players by the samples it gets. Follow makes an arena without a
 * server of its own, samples are handed straight to OnServerPosSync, and the tests then look at
 * positions and at isToFarNoSync.
 */
using ProtoNet;

namespace LastCamp.Game.Tests.Net;

/// <summary>What a client does with the server's samples of other players.</summary>
public sealed class SamplesTests
{
    [Theory]
    [InlineData(0.005f, 0, 0)]
    [InlineData(29.9f, 0, 29.9f)]
    [InlineData(30, 30, 30)]
    public void Players_glide_to_where_the_server_has_them_and_leap_only_far(float off, float atOnce, float soon)
    {
        using Arena arena = Follow();
        using Peer.Scope _ = arena.Enter();
        Player other = arena.Join(new V3(100, 0, 100), camp: 2);
        // Samples count in thousandths, so 100 is sent as 100,000. Rounding up keeps the cast from
        // cutting off what float arithmetic leaves just below a whole number.
        other.GetNetSyncPart().OnServerPosSync(new PlayerSyncPos { PosX = (int)MathF.Ceiling((100 + off) * 1000), PosZ = 100_000 });
        float first = other.nodeTrans.Position.X - 100;
        // atOnce works as a switch: 30 asks for a leap right away, 0 only that the player is still
        // short of the sample.
        Assert.True(atOnce == 30 ? first > 29.9f : first < off, $"{first}");
        for (int i = 0; i < 2 * NetSyncPart.UPDATE_FRAME_GAP; i++)
            arena.Registry.RunFrame();
        Assert.Equal(soon, other.nodeTrans.Position.X - 100, 0.05f);
    }

    [Fact]
    public void Enemy_bots_of_whom_nothing_is_heard_are_put_away_until_the_next_sample()
    {
        using Arena arena = Follow();
        using Peer.Scope _ = arena.Enter();
        Player own = arena.Join(new V3(100, 0, 100)), bot = arena.Join(new V3(110, 0, 100), camp: 2), mate = arena.Join(new V3(120, 0, 100));
        (bot.charData.Is_AI, mate.charData.Is_AI) = (true, true);
        ObjManager.CurrRenderFrameId = 200;
        // By frame 200 no sample has come for either bot. The foe is put away, the mate of the own
        // camp stays.
        own.GetNetSyncPart().SyncCameraOutPlayer();
        Assert.Equal((true, false), (bot.charData.isToFarNoSync, mate.charData.isToFarNoSync));
        Assert.Equal(default, bot.nodeTrans.Position);

        bot.GetNetSyncPart().OnServerPosSync(new PlayerSyncPos { PosX = 130_000, PosZ = 100_000 });
        Assert.False(bot.charData.isToFarNoSync);
        Assert.Equal(130, bot.nodeTrans.Position.X);
    }

    static Arena Follow()
    {
        var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        arena.Settings.UseNetSyncState = true;
        // With the server part gone the arena acts as a client. The scope closes on return, so the
        // caller has to enter again.
        SyncServerGameFrame.Instance!.DestroyNow();
        return arena;
    }
}
