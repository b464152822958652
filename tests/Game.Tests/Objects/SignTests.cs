namespace LastCamp.Game.Tests.Objects;

public class SignTests
{
    [Fact]
    public void A_sign_lies_behind_people_and_an_aim_ends_at_them()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        CameraManager.Instance!.cam = new Node("camera") { Position = new V3(100, 1, 90), Euler = new V3(3, 0, 0) }.Add<Camera>();
        Player own = arena.Join(new V3(100, 0, 95), camp: 1), enemy = arena.Join(new V3(100, 0, 98), camp: 2);
        SignPart signs = own.GetSignPart();

        Assert.True(signs.DrawBoundRay(signs.MaxRange));
        Assert.Equal(0, signs.SignHit.Point.Y, 0.001f);
        Assert.True(signs.SignHit.Point.Z > 105);

        Assert.True(signs.DrawRay(100, own, -1));
        Assert.Same(enemy.trans, signs.SignHit.Collider.Node);
        Assert.True(signs.DrawRay(100, own, enemy.charData.camp));
        Assert.True(signs.SignHit.Point.Z > 105);
        enemy.ChangeState(GameEnum.CharState.Char_Dead, null, false);
        Assert.False(signs.DrawRay(100, own, -1));
    }

    [Fact]
    public void Signs_reach_farther_from_the_sky_in_every_life()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(default);
        SignPart signs = player.GetSignPart();
        player.recycleSelfImm();
        Assert.Same(player, arena.Join(default));
        EventCenter.sendForNative(SystemEvent.ON_AIR_STATE, true);
        Assert.Equal(5000, signs.MaxRange);
        EventCenter.sendForNative(SystemEvent.ON_AIR_STATE, false);
        Assert.Equal(350, signs.MaxRange);
    }
}
