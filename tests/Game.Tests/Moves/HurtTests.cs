namespace LastCamp.Game.Tests.Moves;

public class HurtTests
{
    const float Gravity = -0.7f;

    static Player Join(Arena arena, HitBox_Serializable hit, int addedStop = 0)
    {
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(5);
        DataManager.Instance!.HitBoxDic["blow"] = hit;
        player.charData.hurtActionLabel = "blow";
        player.charData.hurtAddToStopFrame = addedStop;
        return player;
    }

    [Theory]
    [InlineData("Hurt", 0, false, "Hurt:9 Stand:")]
    [InlineData("HurtUp", 6, true, "HurtUp:29 StandUp:11 Stand:")]
    [InlineData("HurtUp", 6, false, "HurtUp:12 HurtLie:21 StandUp:11 Stand:")]
    [InlineData("HurtUp", 0, true, "HurtUp:")]
    [InlineData("HurtLie", 0, false, "HurtLie:19 StandUp:11 Stand:")]
    public void A_body_gets_up_again(string reaction, float up, bool knockDown, string expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new HitBox_Serializable { powerY = up, powerYAspeed = Gravity, knockDown = knockDown });
        float height = player.characterController.Height;
        player.Start(reaction);
        string seen = arena.Watch(player, 90);
        Assert.StartsWith(expected, seen);
        Assert.Contains("Stand:", seen[^9..]);
        Assert.Equal((height, false, false, false), (player.characterController.Height, player.charData.isLie, player.charData.lowFLy, player.charData.isStandUp));
    }

    [Theory]
    [InlineData(0, 3, 0)]
    [InlineData(0, 2, 0)]
    [InlineData(2, 3, 0)]
    [InlineData(2, 3, 5)]
    [InlineData(0, 0, 0)]
    public void A_launched_body_lands_whatever_the_hit_stop(int added, int stop, int slow)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new HitBox_Serializable { powerY = 6, powerYAspeed = Gravity, bearStopFrame = stop, bearSlowFrame = slow, knockDown = true }, added);
        player.Start("HurtUp");
        Assert.Matches("^HurtUp:[0-9]+ StandUp:[0-9]+ Stand:", arena.Watch(player, 90));
        Assert.Equal(1, player.charData.PlaySpeed);
    }

    [Fact]
    public void A_push_ends_with_its_time_and_goes_backwards()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new HitBox_Serializable { powerZ = 3, powerZAspeed = -3, powerZTime = 0.3f, bearStopFrame = 0 });
        player.charData.hurtDir = 90;
        player.Start("Hurt");
        Assert.Equal("Hurt:4 Stand:2", arena.Watch(player, 6));
        Assert.InRange(player.nodeTrans.Position.X, 98.5f, 99.7f);
    }

    [Fact]
    public void A_hit_while_lying_starts_the_lying_over_and_another_action_restores_the_height()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena, new HitBox_Serializable());
        float height = player.characterController.Height;
        player.Start("HurtLie");
        arena.Run(15);
        player.Start("HurtLie");
        Assert.Equal("HurtLie:10", arena.Watch(player, 10));
        Assert.True(player.characterController.Height < height / 3);
        player.Start("Run");
        Assert.Equal(height, player.characterController.Height);
    }

    [Fact]
    public void Death_without_a_throw_still_ends()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(5);
        player.ChangeState(GameEnum.CharState.Char_Dead, null, true);
        Assert.StartsWith("HurtUp:19 Dead:", arena.Watch(player, 25));
    }
}
