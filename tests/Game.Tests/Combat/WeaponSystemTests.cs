namespace LastCamp.Game.Tests.Combat;

public class WeaponSystemTests
{
    /// <summary>Both slots are full: a gun takes the place of one of its model that is no better, else the first.</summary>
    [Theory]
    [InlineData(Range.Kestrel, Range.Kestrel, 2)]
    [InlineData(Range.Kestrel, Range.GoldenKestrel, 2)]
    [InlineData(Range.GoldenKestrel, Range.Kestrel, 1)]
    [InlineData(Range.Kestrel, Range.Wasp, 1)]
    public void A_new_gun_takes_the_place_it_improves(int second, int found, int slot)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun[] held = [player.Arm(Range.Badger), player.Arm(second, slot: 2)];
        held[slot - 1].SlotSystem!.AddSlot((Slot)ObjManager.Instance.CreatItemById(205060001)!);
        Gun gun = Range.Make(found);
        player.weaponSystem.EquipWeapon(gun, 0);
        Assert.Equal((gun, held[2 - slot]), (player.weaponSystem.getGunByPos(slot), player.weaponSystem.getGunByPos(3 - slot)));
        Assert.Null(held[slot - 1].ownerPlayer);
        Assert.NotNull(gun.SlotSystem!.GetSlotByType(GameEnum.ItemType.Underbarrel));
    }

    [Fact]
    public void The_same_gun_stays_in_the_hand_when_slots_are_swapped()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        WeaponSystem weapons = player.weaponSystem;
        Gun first = player.Arm(), second = player.Arm(Range.Badger, slot: 2);
        weapons.ExchangeWeapon12();
        Assert.Equal((2, first, second), (weapons.UseActivePos, weapons.getActiveGun(), weapons.getGunByPos(1)));
        Assert.True(first.itemData.ItemOnHand);
        weapons.UseWeaponPos(0);
        Assert.Equal((3, 2, false, true), (weapons.UseActivePos, weapons.lastActivePos, first.itemData.ItemOnHand, player.charData.hideAimBtn));
        weapons.UseWeaponPos(7);
        Assert.Equal(3, weapons.UseActivePos);
    }

    [Fact]
    public void Nobody_picks_up_at_once_what_he_has_just_dropped()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale);
        using Peer.Scope _ = arena.Enter();
        InputSetting.Instance.NeedAutoPick = true;
        Player player = arena.Join(new V3(100, 0, 100)), other = arena.Join(new V3(105, 0, 100));
        Gun gun = player.Arm();
        ObjManager.CurrRenderFrameId = 50;
        player.weaponSystem.DropWeapon(1);
        Assert.Null(gun.ownerPlayer);
        foreach ((int frame, bool may) in ((int, bool)[])[(50, false), (949, false), (950, true), (950, true)])
        {
            ObjManager.CurrRenderFrameId = frame;
            Assert.Equal((may, true), (player.weaponSystem.checkCanAutoPickUpWeapon_Gun(gun), other.weaponSystem.checkCanAutoPickUpWeapon_Gun(gun)));
        }
    }

    [Fact]
    public void An_empty_gun_of_a_skill_makes_room_for_the_own_one()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun own = player.Arm(), lent = Range.Make(Range.Wasp);
        player.weaponSystem.EquipSkillWeapon(lent);
        Assert.Equal((lent, true, false), (player.weaponSystem.GetGunOnHand(), lent.itemData.ItemOnHand, own.itemData.ItemOnHand));
        lent.gunD.CurrentMagzine = 0;
        player.weaponSystem.checkNeedReload();
        Assert.Equal((own, true, true), (player.weaponSystem.GetGunOnHand(), own.itemData.ItemOnHand, lent.isRecycled));
    }
}
