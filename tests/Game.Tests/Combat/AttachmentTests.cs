/*
 * Tests the parts fitted to a gun through its SlotSystem: how their rates add up, what they change
 * on the gun and what is left once they are taken off. Range.Make supplies the gun. The Kestrel
 * brings a red dot sight of its own, which gives way to another sight and comes back when that is
 * gone.
 */
namespace LastCamp.Game.Tests.Combat;

public class AttachmentTests
{
    const int Compensator = 205010001, RedDot = 205030001, Stock = 205040001, Grip = 205060001;

    /// <summary>
    /// Each part takes its share off a rate that starts at 1. The compensator takes 0.25 of yaw and
    /// 0.15 of pitch, so five of them would bring yaw to -0.25; it stops at 0, while pitch ends at
    /// 0.25.
    /// </summary>
    [Theory]
    [InlineData("", 1, 1, 1)]
    [InlineData("205010001", 0.75f, 0.85f, 1)]
    [InlineData("205010001 205060001 205040001", 0.55f, 0.75f, 0.75f)]
    [InlineData("205010001 205010001 205010001 205010001 205010001", 0, 0.25f, 1)]
    public void Attachments_add_up_and_never_turn_a_value_round(string fitted, float yaw, float pitch, float motion)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        SlotSystem slots = Range.Make(Range.Kestrel).SlotSystem!;
        foreach (string id in fitted.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            slots.AddSlot(int.Parse(id));
        Assert.Equal(yaw, slots.GetYawRate(), 1e-6);
        Assert.Equal(pitch, slots.GetPitchRate(), 1e-6);
        Assert.Equal(motion, slots.GetMotionSpreadRate(), 1e-6);
        Assert.Equal(1, slots.GetSpeedRate(), 1e-6);
    }

    [Theory]
    [InlineData(Range.Trident, GameEnum.FireType.BURST, 0.06f, 0.36f)]
    [InlineData(Range.Kestrel, GameEnum.FireType.AUTO, 0.1f, 0)]
    public void A_part_for_automatic_fire_gives_back_what_it_changed(int id, GameEnum.FireType before, float rate, float interval)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        // The row is changed before the part is fitted, since fitting is what switches the gun.
        ExcelData.SlotProperties[Stock].SwitchAuto = true;
        Gun gun = Range.Make(id);
        Weapon_GunData data = gun.gunD;
        gun.SlotSystem!.AddSlot(Stock);
        Assert.Equal((GameEnum.FireType.AUTO, rate, interval), (data.FireType, data.FireRate, data.FireInterval));
        gun.SlotSystem.RemoveSlot(Stock);
        // The rate is compared with the gun's own row, so that a value worked out backwards from
        // the automatic one would have to match it exactly.
        Assert.Equal((before, ExcelData.GunWp[id].FireRate, 1f), (data.FireType, data.FireRate, data.RecoilRatePitch));
    }

    [Fact]
    public void Stripping_a_gun_leaves_its_own_sight_and_ends_its_perks()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        ExcelData.SlotProperties[Stock].IsPerk = true;
        SlotSystem slots = Range.Make(Range.Kestrel).SlotSystem!;
        Assert.Equal([RedDot], slots.getEquipSlotList());
        Slot perk = slots.AddSlot(Stock)!;
        foreach (int id in (int[])[Compensator, Grip])
            slots.AddSlot((Slot)ObjManager.Instance.CreatItemById(id)!);
        Assert.Equal((2, 2), (slots.getEquipSlotList().Count, slots.getEquipSlotPvpIdList().Count));
        // Only the two fitted items are handed back, the last one first. The perk is recycled
        // instead, and the gun's own sight stays.
        Assert.Equal([Grip, Compensator], slots.RemoveAllSlot().Select(item => item.getItemId()));
        Assert.Equal([RedDot], slots.getEquipSlotList());
        Assert.True(perk.isRecycleState);
    }

    /// <summary>A gun that comes back out of a snapshot has one sight, not two.</summary>
    [Fact]
    public void A_recorded_set_is_fitted_again()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Gun gun = Range.Make(Range.Kestrel);
        int grip = ObjManager.Instance.CreatItemById(Grip)!.getItemPvpId();
        // The first list names items that exist by their PvpId, the second gives item ids to be
        // created. 77777 belongs to no item: it is left out and reported as one problem.
        gun.initEquipByPvpIdSlots([grip, 77777], [205030003]);
        Assert.Equal([Grip, 205030003], gun.SlotSystem!.Slots.Select(slot => slot.getItemId()));
        Assert.Equal((2f, GameEnum.GunSlotType.Scope2x, 1), (gun.SlotSystem.GetCurMagnification(), gun.SlotSystem.GetScopeType(), arena.Problems.Count));
        // Null clears the recorded parts, and the gun's own sight returns.
        gun.initEquipSlots(null);
        Assert.Equal([RedDot], gun.SlotSystem.getEquipSlotList());
    }
}
