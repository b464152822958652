namespace LastCamp.Game.Tests.Combat;

public class GunTests
{
    /// <summary>Code assumes, the record says more, the table has the last word; and no gun changes the record of its model.</summary>
    [Fact]
    public void Values_come_in_layers()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Gun gun = Range.Make(Range.Badger, record => (record.ItemId, record.ReloadTime, record.muzzlePos) = (7, 9, new V3(0, 0, 1)));
        Weapon_GunData data = gun.gunD;
        Assert.Equal((Range.Badger, "Badger", 9f, 1.9f, 25, 0.13f), (data.ItemId, data.Name, data.ReloadTime, data.BattleReloadTime, data.FullMagzine, data.FireRate));
        Assert.Equal(new V3(0, 0, 1), gun.nodeTrans.Child("muzzle")!.LocalPosition);
        data.recoilList.Add(default);
        Assert.Single(DataManager.Instance!.WeaponGunDic["Badger"].recoilList);

        DataManager.Instance.WeaponGunDic.Clear();
        Weapon_GunData bare = ((Gun)ObjManager.Instance.CreatWeaponById(Range.Wasp, -1)!).gunD;
        Assert.Equal((2.1f, 32, 1), (bare.ReloadTime, bare.FullMagzine, arena.Problems.Count));
    }

    [Theory]
    [InlineData(GameEnum.BattleModeType.TeamMode, 30, 12)]
    [InlineData(GameEnum.BattleModeType.SpecialTraining, 17, 0)]
    [InlineData(GameEnum.BattleModeType.TeachMode, 30, 12)]
    public void A_reload_takes_from_the_reserve_only_where_rounds_count(GameEnum.BattleModeType mode, int magazine, int reserve)
    {
        using var arena = new Arena(mode);
        using Peer.Scope _ = arena.Enter();
        Gun gun = Range.Make(Range.Kestrel);
        (gun.gunD.CurrentMagzine, gun.gunD.CurrentBackMagzine) = (5, 12);
        gun.FillMagzin();
        Assert.Equal($"{magazine}/{reserve}", gun.GetWeaponCount());
    }

    [Fact]
    public void A_larger_magazine_brings_a_larger_reserve()
    {
        using var arena = new Arena(GameEnum.BattleModeType.SpecialTraining);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        player.charData.Add_Rate_FullMagzine = 2000;
        Gun gun = player.Arm();
        gun.SlotSystem!.AddSlot(205070001);
        Assert.Equal((46, 184), (gun.gunD.GetRealFullMagazine(), gun.gunD.GetRealBackMagzine()));

        // What no longer fits goes back with the next reload.
        gun.gunD.CurrentMagzine = 46;
        player.weaponSystem.DropWeapon(1);
        int reserve = gun.gunD.CurrentBackMagzine;
        gun.FillMagzin();
        Assert.Equal((40, reserve + 6), (gun.gunD.CurrentMagzine, gun.gunD.CurrentBackMagzine));
    }

    /// <summary>The trigger is held for three seconds; how many pictures are drawn makes no difference.</summary>
    [Theory]
    [InlineData(Range.Wasp, 1, 39, 41)]
    [InlineData(Range.Wasp, 4, 39, 41)]
    [InlineData(Range.Badger, 1, 23, 24)]
    [InlineData(Range.Badger, 4, 23, 24)]
    [InlineData(Range.Trident, 1, 25, 27)]
    [InlineData(Range.Trident, 2, 25, 27)]
    [InlineData(Range.Trident, 4, 25, 27)]
    public void Shots_keep_their_rate_at_any_frame_rate(int id, int pictures, int least, int most)
    {
        using var arena = new Arena(pictures: pictures);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun gun = player.Arm(id);
        gun.gunD.CurrentMagzine = 100;
        arena.Run(10);
        player.GetCmdPart().On_Attack(1, 0);
        while (!gun.onFire)
            arena.Run();
        arena.Run(45);
        Assert.InRange(100 - gun.gunD.CurrentMagzine, least, most);
        Assert.Empty(arena.Problems);
    }

    [Theory]
    [InlineData(27, 24)]
    [InlineData(2, 0)]
    public void A_burst_is_finished_after_the_trigger_is_let_go(int loaded, int left)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun gun = player.Arm(Range.Trident);
        gun.gunD.CurrentBackMagzine = 0;
        gun.gunD.CurrentMagzine = loaded;
        arena.Run(10);
        player.GetCmdPart().On_Attack(1, 0);
        while (gun.gunD.CurrentMagzine == loaded)
            arena.Run();
        player.GetCmdPart().On_Attack(0, 0);
        arena.Run(20);
        Assert.Equal(left, gun.gunD.CurrentMagzine);
    }

    /// <summary>Guns of single shots fire when the button goes down or when it comes up, as their owner likes it.</summary>
    [Theory]
    [InlineData(Range.Boar, GameEnum.FireMode.ScopeFire, false, 0, 1)]
    [InlineData(Range.Boar, GameEnum.FireMode.DirectFire, false, 0, 1)]
    [InlineData(Range.Boar, GameEnum.FireMode.DirectFire, true, 1, 1)]
    [InlineData(Range.Condor, GameEnum.FireMode.ScopeFire, false, 0, 1)]
    [InlineData(Range.Condor, GameEnum.FireMode.AutoFire, false, 1, 1)]
    public void A_single_shot_leaves_on_press_or_on_release(int id, GameEnum.FireMode mode, bool onPress, int held, int after)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        (player.charData.SR_FireMode, player.charData.ShotGun_FireMode) = (mode, mode);
        (player.charData.SR_DownFire, player.charData.ShotGun_DownFire) = (onPress, onPress);
        Gun gun = player.Arm(id, record => record.hasPlug = id == Range.Condor);
        int loaded = gun.gunD.CurrentMagzine;
        arena.Run(30);
        player.GetCmdPart().On_Attack(1, 0);
        arena.Run(12);
        Assert.Equal(held, loaded - gun.gunD.CurrentMagzine);
        player.GetCmdPart().On_Attack(0, 0);
        arena.Run(12);
        Assert.Equal(after, loaded - gun.gunD.CurrentMagzine);
    }

    /// <summary>The bolt works between two shots, and pulls the sniper out of the aim.</summary>
    [Fact]
    public void A_bolt_action_is_worked_after_each_shot()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun gun = FireBoltAction(arena, player);
        int frames = 0;
        for (; player.charData.currentUpLayerAction != "PullingPlug"; frames++)
            arena.Run();
        Assert.Equal(10, frames); // 0.6 s and the rest of a step
        arena.Run(20);
        Assert.Equal(3, gun.gunD.CurrentMagzine);
    }

    /// <summary>The trigger stays pulled after the first shot.</summary>
    static Gun FireBoltAction(Arena arena, Player player)
    {
        player.charData.SR_FireMode = GameEnum.FireMode.AutoFire;
        Gun gun = player.Arm(Range.Condor, record => record.hasPlug = true);
        arena.Run(30);
        player.GetCmdPart().On_Aimming(1);
        player.GetCmdPart().On_Attack(1, 0);
        while (gun.gunD.CurrentMagzine == 5)
            arena.Run();
        return gun;
    }

    /// <summary>Guns are used again, also those whose owner died in the middle of a shot.</summary>
    [Fact]
    public void Nobody_works_the_bolt_for_the_last_shot_of_a_dead_man()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun gun = FireBoltAction(arena, player);
        player.recycleSelfImm();
        gun.recycleSelfImm();

        Player next = arena.Join(new V3(100, 0, 100));
        Assert.Same(gun, next.Arm(Range.Condor, record => record.hasPlug = true));
        for (int i = 0; i < 60; i++)
        {
            arena.Run();
            Assert.NotEqual("PullingPlug", next.charData.currentUpLayerAction);
        }
        Assert.Equal(5, gun.gunD.CurrentMagzine);
    }

    [Theory]
    [InlineData(false, 0.8f, 1.5f, 0.03f)]
    [InlineData(true, 0.8f, 1.5f, 0.006f)]
    [InlineData(true, 0.9f, 1.5f, 0)]
    [InlineData(false, 1, 3, 0)]
    public void Accuracy_gives_the_cone_of_a_shot(bool crouches, float accuracy, float widest, float spread)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100));
        Gun gun = player.Arm(change: record => (record.HipAccuracy, record.MaxSpread) = (new(0.1f, accuracy), widest));
        if (crouches)
            player.ChangeState(GameEnum.CharState.Char_Crouch, null, false);
        gun.SetFirstAccuracy();
        Assert.Equal(spread, gun.GetCurrentSpread(), 1e-6);
    }

    [Theory]
    [InlineData(0, "dot", 1)]
    [InlineData(205030001, "miaozhunjing_hongdian_2", 2)]
    [InlineData(205030002, "miaozhunjing_quanxi_2", 1)]
    [InlineData(205030003, "miaozhunjing_sanbeijingzhunxin", 1)]
    [InlineData(205030010, "dot", 1)]
    [InlineData(205030013, "miaozhunjing_sanbeijingzhunxin", 1)]
    public void Each_sight_has_its_crosshair_and_its_place(int scope, string crosshair, float arms)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Gun gun = Range.Make(Range.Kestrel, record =>
        {
            record.CrossHairName = "dot";
            record.scopeArmFPSPosOffsetAim = new V3(1, 0, 0);
            record.redDotArmFPSPosOffsetAim = new V3(2, 0, 0);
            record.holoArmFPSRotOffsetAim = new V3(0, 9, 0);
        });
        gun.SlotSystem!.RemoveSlot(GameEnum.ItemType.Scope);
        if (scope != 0)
            gun.SlotSystem.AddSlot(scope);
        Assert.Equal((crosshair, arms, scope == 205030002 ? 9f : 180f), (gun.GetCrossHairName(), gun.GetAimPosOffset().X, gun.GetAimRotOffset().Y));
    }
}
