namespace LastCamp.Game.Tests.Moves;

public class JumpTests
{
    [Fact]
    public void A_jump_rises_for_five_frames_and_lands_in_the_gait_of_the_stick()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(10);
        float ground = player.Height();
        player.GetCmdPart().On_Jump(1);
        var rises = new List<float>();
        for (int i = 0; i < 6; i++)
        {
            arena.Run();
            rises.Add(player.Height() - ground);
        }
        Assert.Equal(rises[..5].Order(), rises[..5]);
        Assert.Equal(1.27, rises[4], 0.01);
        Assert.True(rises[5] < rises[4]);
        player.Push(new V3(1, 0, 0));
        Assert.Matches("^Jump:[0-9] Run:", arena.Watch(player, 10));
    }

    [Theory]
    [InlineData("from the ground", 900)]
    [InlineData("twice", 850)]
    [InlineData("off an edge", 1000)]
    [InlineData("off a board", 1000)]
    public void Only_own_jumps_cost_stamina(string how, int left)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(5);
        CharData data = player.charData;
        (data.StaminaMax, data.StaminaCur, data.StamCost_Jump, data.StamCost_DoubleJump) = (1000, 1000, 100, 50);
        switch (how)
        {
            case "off an edge":
                player.nodeTrans.Position = new V3(100, 5, 100);
                arena.Run(8);
                break;
            case "off a board":
                data.LeapPower = 20;
                player.doActionSkillByLabel("Jump", 1, false, default, 0);
                break;
            default:
                player.GetCmdPart().On_Jump(1);
                break;
        }
        arena.Run();
        if (how == "twice")
            player.GetCmdPart().On_Jump(1);
        Assert.Equal((how == "twice" ? "DoubleJump" : "Jump", left), (player.Base(), data.StaminaCur));
    }

    [Fact]
    public void Whoever_is_thrown_cannot_steer_until_the_landing()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(5);
        player.Push(new V3(1, 0, 0), dash: true);
        (player.charData.LeapPower, player.charData.IsThrown) = (10, true);
        player.doActionSkillByLabel("Jump", 1, false, [new V3(0, 0, 0.4f)], 0);
        player.Push(new V3(-1, 0, 0));
        arena.Run(8);
        V3 flown = player.nodeTrans.Position - new V3(100, 0, 100);
        Assert.Equal(0, flown.X, 0.01);
        Assert.InRange(flown.Z, 1.5f, 3);
        Assert.Matches("^Jump:[0-9]+ Run:", arena.Watch(player, 20));
        Assert.Equal(default, player.GetMovePart().extraForce);
    }

    /// <summary>His next jump went straight up, though he ran.</summary>
    [Fact]
    public void Whoever_lands_with_a_bandage_in_hand_is_thrown_no_longer()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(5);
        player.GetCmdPart().On_Char_SideBoard(6, 0.4f, new V3(0, 0, 1));
        arena.Run(2);
        TestMedicine bandage = Armoury.Make<TestMedicine>(300600001, GameEnum.ItemType.Drug_Healing);
        (bandage.ownerPlayer, player.charData.UsedItemPvpId) = (player, 7);
        player.doActionSkillByLabel("UseItem", 0, false, [ActionValue.Of(bandage)], 0);
        Assert.Matches("^Jump:[0-9]+ Stand:", arena.Watch(player, 12));
        player.Push(new V3(1, 0, 0));
        arena.Run(2);
        V3 from = player.nodeTrans.Position;
        player.GetCmdPart().On_Jump(1);
        arena.Run(5);
        Assert.True(player.nodeTrans.Position.X - from.X > 1, $"He has jumped from {from} to {player.nodeTrans.Position}.");
    }

    [Fact]
    public void A_low_ceiling_ends_the_rise()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(5);
        player.GetCmdPart().On_Jump(1);
        string free = arena.Watch(player, 20);
        Acting.Block(new V3(100, 2.7f, 100), new V3(5, 1, 5));
        player.GetCmdPart().On_Jump(1);
        Assert.Equal(("Jump:10 Stand:10", "Jump:2 Stand:18"), (free, arena.Watch(player, 20)));
    }
}
