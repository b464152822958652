using LastCamp.Game.Tests.Moves;
using static LastCamp.Game.Tests.Items.Finds;

namespace LastCamp.Game.Tests.Items;

public class DropTests
{
    const int Kestrel = 201101000;

    /// <summary>A gun lies for 15 seconds in a team battle and for ever on the island; only whoever decides the battle takes it away.</summary>
    [Theory]
    [InlineData(GameEnum.BattleModeType.TeamMode, false, 226)]
    [InlineData(GameEnum.BattleModeType.TeamMode, true, 400)]
    [InlineData(GameEnum.BattleModeType.BattleRoyale, false, 400)]
    [InlineData(GameEnum.BattleModeType.TrainingMode, false, 0)]
    public void A_dropped_gun_lies_as_long_as_the_mode_lets_it(GameEnum.BattleModeType mode, bool client, int frames)
    {
        using var arena = new Arena(mode);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Item gun = Arm(player);
        if (client)
            arena.Settings.playMode = GameEnum.PlayMode.MultiplayerMode;
        player.weaponSystem.DropWeapon(1);
        int lived = 0;
        for (; lived < 400 && !gun.isRecycleState; lived++)
            arena.Registry.LogicUpdate();
        Assert.Equal(frames, lived);
    }

    [Fact]
    public void It_is_safe_on_a_back_and_gets_its_full_time_again()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Arm(player);
        var gun = (Weapon)Make(Kestrel);
        for (int drop = 0; drop < 2; drop++)
        {
            player.weaponSystem.EquipWeapon(gun, 2);
            arena.Run(100);
            player.weaponSystem.DropWeapon(2);
            arena.Run(200);
            Assert.True(gun.chkCanPickUp());
        }
        arena.Run(30);
        Assert.True(gun.isRecycleState);
    }

    /// <summary>He is handed it a frame later, and must not hold what the battle gives to the next one who needs a gun.</summary>
    [Fact]
    public void It_waits_for_whoever_has_reached_for_it_at_the_last_moment()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Item gun = Arm(player);
        player.weaponSystem.DropWeapon(1);
        for (int i = 0; i < 225; i++)
            arena.Registry.LogicUpdate();
        gun.serverSetOwnerFirst(player);
        arena.Registry.LogicUpdate();
        Assert.True(gun.chkCanEquip(player));
    }

    [Fact]
    public void Loot_falls_is_found_by_the_map_and_goes_to_the_first_of_two()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player one = arena.Join(new V3(100, 0, 100)), two = arena.Join(new V3(101, 0, 100));
        arena.Run(3);
        Item bandage = one.Take(Bandage);
        one.GetBagPart().RemoveItem(bandage);
        Assert.False(bandage.chkCanPickUp());
        arena.Run(30);
        Assert.Equal((true, true), (bandage.isInQuad, bandage.nodeTrans.Position.Y is > -0.1f and < 0.7f));

        Told told = Told.Everybody(arena);
        foreach (Player player in (Player[])[two, one])
            player.PickUpItem(bandage, false);
        Assert.Equal([$"equip {two.charData.PvpId} {bandage.getItemPvpId()}"], told.Lines);
        Assert.Equal((false, true), (bandage.chkCanEquip(one), bandage.chkCanEquip(two)));
        bandage.Dead();
        Assert.Equal(($"dead {bandage.getItemPvpId()}", false), (told.Lines[^1], bandage.isRecycleState));
    }

    /// <summary>The buff that slows him down may be over before he has stood up again, and slow down somebody else by then.</summary>
    [Fact]
    public void Whoever_has_picked_something_up_hurries_nobody_else()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player one = arena.Join(new V3(100, 0, 100)), two = arena.Join(new V3(120, 0, 100));
        int slow = one.charData.pickUpBuffId;
        arena.Run(3);
        one.PickUpItem(Make(Bandage, 1, new V3(101, 0, 100)), false);
        arena.Run(2);
        one.GetBuffPart().removeBuff(slow);
        arena.Run();
        two.GetBuffPart().addBuff(slow, 0, 0);
        arena.Run(8);
        Assert.Equal((false, true), (one.charData.currentBaseAction == GameEnum.ActionLabel.PickUp, two.GetBuffPart().chkHasBuff(slow)));
    }

    /// <summary>Ammunition interests only who has a gun for it; the gun comes first, and its reserve follows the bag.</summary>
    [Fact]
    public void Whoever_stands_in_loot_picks_up_what_is_useful()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        ObjManager.setMyPlayer(player);
        V3 near = new(101, 0, 100);
        Make(300400001, 60, near);
        Make(HeavyAmmo, 60, near);
        Make(Bandage, 2, near);
        Make(Cap, 1, near);
        Item far = Make(Bandage, 2, new V3(104, 0, 100));
        arena.Run(90);
        Assert.Equal("300600001x2", player.Contents());
        Assert.NotNull(player.GetBagPart().curHelmet);
        Make(Kestrel, 0, near);
        arena.Run(90);
        Assert.Equal(60, player.weaponSystem.getGunByPos(1)?.gunD.CurrentBackMagzine);
        Assert.Equal(60, player.GetBagPart().GetItemCount(300400001));
        Assert.Equal((0, true), (player.GetBagPart().GetItemCount(HeavyAmmo), far.chkCanPickUp()));
    }

    /// <summary>Medicine takes its time, helps, and is gone.</summary>
    [Fact]
    public void Using_an_item_heals_and_counts_the_stack_down()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(3);
        player.Take(Bandage, 2);
        player.charData.SetHp(20);
        player.GetBagPart().UseDrug(GameEnum.ItemType.Drug_Healing);
        Assert.Equal("UseItem", player.Up());
        arena.Run(74);
        Assert.Equal((20, "300600001x2"), (player.charData.HPCur, player.Contents()));
        arena.Run(30);
        Assert.Equal(("300600001x1", true), (player.Contents(), player.charData.HPCur > 20));
    }

    /// <summary>A stack never grows above its limit, and never gives what it does not have.</summary>
    [Theory]
    [InlineData(4, 1, 5, 0)]
    [InlineData(4, 3, 5, 2)]
    [InlineData(2, -2, 0, 0)]
    [InlineData(2, -3, 2, 0)]
    public void A_stack_keeps_to_its_limits(int count, int change, int left, int over)
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        var stack = (BattleItem)Make(Bandage, count);
        if (change > 0)
            Assert.Equal(over, stack.AddCount(change));
        else
            Assert.Equal(left != count, stack.SubCount(-change));
        Assert.Equal((left, left > 0), (stack.itemCount, stack.CanUse(1)));
    }

    static Item Arm(Player player)
    {
        Item gun = Make(Kestrel);
        player.EquipItem(gun, false);
        return gun;
    }
}
