/*
 * Follows grenades from the bag to the hand, through the air and to the blast or the smoke. Some
 * tests play by command: UseItem takes the grenade in hand, and Throw presses and releases the
 * fire button. Others use Let, which fires from a chosen place at a chosen speed and returns the
 * missile, so that fuse, blast and cloud can be measured without aiming. Frames last about 1/15 s,
 * so 60 of them are 4 s.
 */
using LastCamp.Game.Tests.Moves;
using static LastCamp.Game.Tests.Items.Finds;

namespace LastCamp.Game.Tests.Items;

public class GrenadeTests
{
    /// <summary>Thrown by the fire button, counted down one by one; the last of a stack hands over to the next stack.</summary>
    [Fact]
    public void Throwing_uses_up_one_stack_after_the_other_and_gives_the_hand_back()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(3);
        player.Take(Frag, 3);
        Item second = player.Take(Frag, 1);
        Assert.Equal("204010001x3 204010001x1", player.Contents());
        // The key names one stack by its own id, here the first, and its kind by Frag.
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.UseItem, player.GetBagPart().itemBag[0]!.getItemPvpId(), Frag);
        Assert.Empty(arena.Problems);
        Assert.NotNull(player.weaponSystem.ActiveGrenade);
        foreach (string left in (string[])["204010001x2 204010001x1", "204010001x1 204010001x1", "204010001x1", ""])
        {
            // A new missile must be in the hand before each throw. Before the fourth it comes from
            // the second stack, since the third throw has emptied the first.
            Assert.NotNull(player.weaponSystem.ActiveGrenade?.curMissile);
            Throw(arena, player);
            Assert.Equal(left, player.Contents());
        }
        Assert.Null(player.weaponSystem.ActiveGrenade);
        arena.Run(120);
        // 120 frames are 8 s, far longer than the last fuse. By then the emptied stack and the
        // missiles must be back in their pools.
        Assert.True(second.isRecycleState);
        Assert.DoesNotContain(arena.Registry.ObjPool.getOnList(), o => o is Missile);
        Assert.Empty(arena.Problems);
    }

    [Fact]
    public void Whoever_takes_a_gun_with_a_grenade_in_hand_has_his_own_gun_there_again()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun own = player.GiveGun();
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.UseItem, player.Take(Frag, 1).getItemPvpId(), Frag);
        Assert.False(own.itemData.ItemOnHand);
        // The new gun is equipped while the grenade is still in hand, and yet the hand must go
        // back to the old one.
        player.EquipItem(Armoury.MakeGun(201102000), false);
        Assert.Same(own, player.weaponSystem.GetGunOnHand());
    }

    /// <summary>It lay there for others and stayed in the hand; whoever took it lost it with the next throw of the first.</summary>
    [Fact]
    public void A_grenade_dropped_out_of_the_hand_is_in_it_no_longer()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun own = player.GiveGun();
        Item grenade = player.Take(Frag, 2);
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.UseItem, grenade.getItemPvpId(), Frag);
        player.GetCmdPart().On_Attack(1, 0);
        arena.Run(10);
        // The drop falls between press and release, so the release finds no grenade to throw. The
        // count of 2 below shows that none was spent.
        player.GetBagPart().SendDropItem(grenade.getItemPvpId());
        player.GetCmdPart().On_Attack(0, 0);
        arena.Run(10);
        Assert.Same(own, player.weaponSystem.GetGunOnHand());
        Assert.Equal((null, null, 2), (player.weaponSystem.ActiveGrenade, grenade.ownerPlayer, grenade.getItemCount()));
        Assert.DoesNotContain(arena.Registry.ObjPool.getOnList(), o => o is Missile);
    }

    [Fact]
    public void A_throw_that_the_battle_has_never_seen_blocks_no_grenade_for_good()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        var grenade = (Grenade)player.Take(Frag, 2);
        // Set by hand, with no throw behind it that could finish. After 60 frames the flag must no
        // longer keep the grenade out of the hand.
        grenade.onFire = true;
        arena.Run(60);
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.UseItem, grenade.getItemPvpId(), Frag);
        Assert.Same(grenade, player.weaponSystem.ActiveGrenade);
    }

    [Fact]
    public void The_fuse_burns_from_the_first_touch()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Missile thrown = Let(player, Frag, new V3(100, 0.5f, 120), default);
        int touched = 0, frames = 0;
        for (; !thrown.isRecycleState; frames++)
        {
            // At rest the centre is 0.05 high, so below 0.06 means touched. 0 can stand for "not
            // yet", because the fall from 0.5 takes several frames.
            if (touched == 0 && thrown.nodeTrans.Position.Y < 0.06f)
                touched = frames;
            arena.Run();
        }
        Assert.Equal(22, frames - touched); // 1.5 s, with the frame of the touch
    }

    /// <summary>Nearness counts, and so does cover, but only when it hides head and heart.</summary>
    [Theory]
    [InlineData(16 / 11f, 0, 165)]
    [InlineData(4, 0, 84)]
    [InlineData(8, 0, 33)]
    [InlineData(15.9f, 0, 1)]
    [InlineData(16.5f, 0, 0)]
    [InlineData(4, 1, 84)]
    [InlineData(4, 3, 0)]
    public void A_blast_hurts_by_distance_and_cover(float distance, float wall, int damage)
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player thrower = arena.Join(new V3(200, 0, 200)), victim = arena.Join(new V3(100, 0, 100), camp: 2);
        arena.Run(3);
        // With 1000 points the strongest blast of 165 cannot kill, so the points lost are the
        // whole damage.
        victim.charData.SetHp(1000, 1000);
        // The wall stands on the ground, one metre from the victim on the side of the blast. At a
        // distance of 4, a wall 1 high leaves the 84 as they are, and one 3 high brings them down
        // to 0.
        if (wall > 0)
            Acting.Block(new V3(100, wall / 2, 101), new V3(4, wall, 0.2f));
        Missile thrown = Let(thrower, Frag, victim.nodeTrans.Position + new V3(0, 0.05f, distance), default);
        // Set off by hand, so that it bursts exactly where it was put, before it can fall or roll.
        // The thrower is some 140 away and out of reach.
        thrown.Bomb();
        Assert.Equal(damage, 1000 - victim.charData.HPCur);
    }

    [Fact]
    public void One_thrown_at_a_wall_close_by_goes_off_too()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Acting.Block(new V3(100, 1, 120), new V3(2, 2, 2));
        // It starts in the middle of the block, where a flight ends at once. The 30 frames are 2
        // s, enough for a fuse of 1.5 s if that end lights it as a touch does.
        Missile thrown = Let(arena.Join(new V3(100, 0, 100)), Frag, new V3(100, 1, 120), new V3(0, 0, 5));
        arena.Run(30);
        Assert.True(thrown.isRecycleState);
    }

    [Fact]
    public void Smoke_rises_where_it_lands_and_hides_people_for_a_while()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Missile thrown = Let(arena.Join(new V3(100, 0, 100)), Smoke, new V3(100, 1, 110), new V3(0, 3, 5));
        arena.Run(60);
        Assert.True(thrown.isRecycleState);
        var cloud = Assert.Single(arena.Registry.EffectPool.getOnList(), e => e.EffectId == 9015);
        // From a height of 1 with 3 upwards it first lands after about 0.84 s, near Z 114.2; the
        // rest of the range is for bouncing on.
        Assert.InRange(cloud.nodeTrans.Position.Z, 113, 118);
        // Brings the time since the throw to 225 frames, 15 s, when the cloud must still be there.
        // 60 frames later, at 19 s, it must be gone.
        arena.Run(15 * 15 - 60);
        Assert.False(cloud.isRecycleState);
        arena.Run(60);
        Assert.True(cloud.isRecycleState);
    }

    [Fact]
    public void Throwing_makes_no_garbage()
    {
        using Arena arena = Island();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.charData.SetHp(100000, 100000);
        arena.Run(3);
        var grenade = (Grenade)player.Take(Frag);
        // One stack has to last for all rounds, because a change of stacks would be measured too.
        // The many hit points above keep the thrower alive among his own blasts.
        grenade.maxCount = 1000;
        grenade.itemCount = 1000;
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.UseItem, grenade.getItemPvpId(), Frag);
        int thrown = 0;
        // Twelve throws go unmeasured first, so that what is allocated on first use does not
        // count.
        Round(12);
        Assert.Equal(0, Garbage.Of(() => Round(4)));
        Assert.Equal(1000 - thrown, grenade.itemCount);

        // Counts its throws itself, so the check of the stack holds however often Garbage.Of calls
        // it.
        void Round(int times)
        {
            for (int i = 0; i < times; i++, thrown++)
                Throw(arena, player);
        }
    }

    /// <summary>
    /// Ten frames pass after the press and ten after the release, which also gives the next grenade
    /// time to come into the hand.
    /// </summary>
    static void Throw(Arena arena, Player player)
    {
        player.GetCmdPart().On_Attack(1, 0);
        arena.Run(10);
        player.GetCmdPart().On_Attack(0, 0);
        arena.Run(10);
    }

    static Missile Let(Player player, int id, V3 from, V3 velocity)
    {
        var grenade = (Grenade)player.Take(id);
        grenade.Equip(player);
        // Fetched before Fire, while the grenade still holds this missile; afterwards curMissile
        // may be another one or none.
        Missile missile = grenade.curMissile!;
        grenade.Fire(from, velocity, 0.05f);
        return missile;
    }
}
