/*
 * Checks the numbers CharData keeps for a character: what reSet clears, how gun buffs become
 * factors, which rescue row applies and how fast the ultimate skill charges. Most tests take the
 * data from a player who has joined an Arena; the rescue test puts it on a bare node with a table
 * of its own.
 */
using static LastCamp.Game.GameEnum;

namespace LastCamp.Game.Tests.Objects;

public class CharDataTests
{
    [Fact]
    public void A_new_life_forgets_the_battle_but_not_who_one_is()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        CharData data = arena.Join(default).charData;
        data.SetHp(3);
        data.SetShield(0, 60);
        (data.StaminaCur, data.isDashing, data.beGod, data.currentBaseAction, data.NearDeathCount) = (4, true, true, "Roll", 2);
        data.HurtDic[7] = 5;
        data.ChangeGunProp(GunBuffPropType.FireRate, Weapon_GunType.AR, 100);
        (data.AngerCur, data.PvpId, data.RunSpeed, data.ravlenBuffId1, data.FakeArmor) = (77, 123, 5.5f, 9, ItemQuality.bule2);
        data.SteryShopGun.Add(4);

        // The values above differ from those of a fresh life, or the checks below could not tell
        // cleared from kept. Health, stamina, states, hurts and gun buffs go back, while anger,
        // id, speed, shield and shop guns stay.
        data.reSet();

        Assert.Equal((100, 1000, false, false, "Stand", 0, 0), (data.HPCur, data.StaminaCur, data.isDashing, data.beGod, data.currentBaseAction, data.NearDeathCount, data.HurtDic.Count));
        Assert.Equal(1, data.GetGunProp(GunBuffPropType.FireRate, Weapon_GunType.AR));
        Assert.Equal((77, 123, 5.5f, 9, 60, 1), (data.AngerCur, data.PvpId, data.RunSpeed, data.ravlenBuffId1, data.ShieldCur, data.SteryShopGun.Count));
    }

    [Theory]
    [InlineData(GunBuffPropType.ReloadSpeed, 15000, 0)]
    [InlineData(GunBuffPropType.ReloadSpeed, -5000, 1)]
    [InlineData(GunBuffPropType.AimSpeed, 2000, 0.8f)]
    [InlineData(GunBuffPropType.FireRate, 2500, 1.25f)]
    [InlineData(GunBuffPropType.FireRange, 300, 300)]
    [InlineData((GunBuffPropType)10, 300, 1)]
    public void Gun_buffs_become_factors_within_bounds(GunBuffPropType prop, int sum, float factor)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        CharData data = arena.Join(default).charData;
        // Sums count in ten-thousandths. AimSpeed 2000 gives 1 - 0.2 = 0.8 and FireRate 2500 gives
        // 1 + 0.25 = 1.25. ReloadSpeed is held between 0 and 1, so 15000 ends at 0 and -5000 at 1.
        // FireRange is the plain sum, and an unknown property gives 1.
        data.ChangeGunProp(prop, Weapon_GunType.NONE, sum);
        Assert.Equal(factor, data.GetGunProp(prop, Weapon_GunType.ShotGun));
        // A buff for NONE reaches the shotgun but leaves the pistol at 1.
        Assert.Equal(1, data.GetGunProp(prop, Weapon_GunType.Pistol));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(2, 2)]
    [InlineData(5, 3)]
    public void Being_down_again_gets_harder_up_to_the_last_row(int times, int row)
    {
        using TestPeer test = Tests.GameData.Tables.From("*Fall_Rescue^1^0^0^0^0^0^0^0^\n*Fall_Rescue^2^0^0^0^0^0^0^0^\n*Fall_Rescue^3^0^0^0^0^0^0^0^\n");
        using Peer.Scope _ = test.Peer.Enter();
        CharData data = new Node("data").Add<CharData>();
        // The count leads to a row between 1 and 3: 0 still gives the first, and 5 stops at the
        // last.
        data.NearDeathCount = times;
        Assert.Equal(row, data.GetRescueItem()!.Id);
    }

    [Theory]
    [InlineData(BattleModeType.TeamMode, 2)]
    [InlineData(BattleModeType.BattleRoyale, 1)]
    public void Short_rounds_charge_the_ultimate_skill_twice_as_fast(BattleModeType mode, int times)
    {
        using var arena = new Arena(mode);
        using Peer.Scope _ = arena.Enter();
        CharData data = arena.Join(default).charData;
        // Set before the table is read, to show that reading it changes the rates and not the
        // charge already gained.
        data.AngerCur = 9999;
        data.doExcelDataCover(101010000);
        ExcelData.CharacterItem row = ExcelData.Character[101010000];
        Assert.Equal((row.AngerRecover * times, row.DamageAngerRecover * times, 9999), (data.AngerRecover, data.DamageAngerRecover, data.AngerCur));
    }
}
