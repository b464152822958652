using LastCamp.Game.Tests.Combat;

namespace LastCamp.Game.Tests.Moves;

public class HandsTests
{
    static Player Join(Arena arena)
    {
        Player player = arena.Join(new V3(100, 0, 100));
        arena.Run(3);
        return player;
    }

    [Fact]
    public void Hip_fire_raises_the_gun_shoots_while_the_trigger_is_held_and_slows_the_legs()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Gun gun = player.GiveGun();
        arena.Run(2);
        player.Push(new V3(1, 0, 0));
        player.charData.Btn_Fire = true;
        player.Start("Aiming");
        Assert.Equal(("Walk", false), (player.Base(), gun.onFire));
        arena.Run(2);
        Assert.Equal((true, GameEnum.AimState.AimingFinish), (gun.onFire, player.charData.aimState));
        player.charData.Btn_Fire = false;
        gun.StopFire();
        arena.Run(2);
        Assert.Equal(("UpIdle", "Run", GameEnum.AimState.Null), (player.Up(), player.Base(), player.charData.aimState));
    }

    /// <summary>It was lowered for good, though the trigger was held.</summary>
    [Fact]
    public void Whoever_pulls_the_trigger_again_right_after_a_shot_fires_on()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Gun gun = player.GiveGun();
        arena.Run(12);
        CmdPart cmd = player.GetCmdPart();
        cmd.On_Attack(1, 0);
        arena.Run(6);
        for (int frames = 1; frames < 4; frames++)
        {
            cmd.On_Attack(0, 0);
            arena.Run(frames);
            cmd.On_Attack(1, 0);
            int left = gun.gunD.CurrentMagzine;
            arena.Run(8);
            Assert.True(gun.gunD.CurrentMagzine < left - 1, $"after {frames} frames");
        }
    }

    /// <summary>His own device is at the next thing already when the order comes. He kept the gun, and the next finder had it, too.</summary>
    [Theory]
    [InlineData(GameEnum.ActionLabel.ChangeWeapon)]
    [InlineData(GameEnum.ActionLabel.Reloading)]
    public void Whoever_has_to_let_go_of_a_gun_does_so_with_busy_hands_too(string busy)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Gun gun = player.GiveGun();
        arena.Run(12);
        gun.gunD.CurrentMagzine = 1;
        player.Start(busy);
        arena.Run(2);
        Assert.Equal(busy, player.Up());
        player.DropItem(gun);
        arena.Run(60);
        Assert.Equal((false, 1, "UpIdle"), (gun.hasOwner(), gun.gunD.CurrentMagzine, player.Up()));
        Assert.Empty(arena.Problems);
    }

    /// <summary>His hands may be at the old gun again before he is handed the new one. It followed his hand, or was loaded on the ground.</summary>
    [Theory]
    [InlineData(GameEnum.ActionLabel.ScopeAiming, GameEnum.ActionLabel.ScopeAiming)]
    [InlineData(GameEnum.ActionLabel.Reloading, GameEnum.ActionLabel.UpIdle)]
    public void Work_on_a_gun_ends_as_another_takes_its_place(string work, string then)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Gun old = player.GiveGun(loaded: 1);
        arena.Run(12);
        player.charData.Btn_Aim = true;
        player.Start(work);
        arena.Run(12);
        player.GiveGun();
        arena.Run(12);
        Assert.Equal(then, player.Up());
        // As when he turns away from a wall.
        player.charData.aimState = GameEnum.AimState.Begin;
        arena.Run(60);
        Assert.Equal((false, true, 1), (old.hasOwner(), old.itemData.isOnGround, old.gunD.CurrentMagzine));
        Assert.Empty(arena.Problems);
    }

    [Fact]
    public void A_dropped_gun_comes_to_rest_on_the_ground()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Gun gun = player.GiveGun();
        arena.Run(12);
        player.DropItem(gun);
        arena.Run(60);
        Assert.True(gun.itemData.isOnGround);
        Assert.Equal(player.nodeTrans.Position.Y, gun.nodeTrans.Position.Y, 0.05f);
    }

    [Theory]
    [InlineData(GameEnum.CharState.Char_Idle, 1)]
    [InlineData(GameEnum.CharState.Char_Idle, WeaponSystem.MeleePos)]
    [InlineData(GameEnum.CharState.Char_Hurt, 1)]
    public void A_weapon_chosen_while_the_hands_are_busy_is_taken_afterwards(int state, int slot)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        player.Arm(slot: 1);
        player.Arm(slot: 2);
        player.charData.SpecialWeaponId = 102010001;
        player.EquipSpecialWeapon(900);
        arena.Run(12);
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, 2, 0);
        arena.Run(1);
        if (state == GameEnum.CharState.Char_Hurt)
            player.ChangeState(state, null, false);
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, slot, 0);
        arena.Run(2);
        player.ChangeState(GameEnum.CharState.Char_Idle, null, false);
        arena.Run(40);
        Assert.Equal((slot, "UpIdle"), (player.weaponSystem.UseActivePos, player.Up()));
    }

    [Theory]
    [InlineData("Aiming")]
    [InlineData("ScopeAiming")]
    public void A_gun_at_a_wall_waits_and_aims_again_when_the_way_is_free(string label)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Gun gun = player.GiveGun();
        var wall = new Node("wall") { Layer = (int)ELayer.Terrain, Position = player.trans.Position + new V3(0, 0, 0.6f) };
        wall.Add<BoxCollider>().Size = new V3(4, 4, 0.2f);
        arena.Run(5);
        player.charData.Btn_Fire = true;
        player.Start(label);
        arena.Run(10);
        Assert.Equal((label, false, GameEnum.AimState.Null), (player.Up(), gun.onFire, player.charData.aimState));
        wall.Active = false;
        arena.Run(12);
        Assert.Equal((label, true), (player.Up(), gun.onFire));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(2, true)]
    [InlineData(3, false)]
    public void The_first_three_aims_of_a_fall_slow_it(int aimsBefore, bool slowed)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        player.GiveGun();
        player.nodeTrans.Position = new V3(100, 60, 100);
        arena.Run(10);
        player.charData.AimCount = aimsBefore;
        float before = player.Height();
        player.charData.Btn_Aim = true;
        player.Start("ScopeAiming");
        arena.Run(5);
        Assert.Equal(slowed, before - player.Height() < 1);
        Assert.Equal(aimsBefore + 1, player.charData.AimCount);
    }

    [Theory]
    [InlineData(0, 35, 30)]
    [InlineData(10, 29, 30)]
    public void A_magazine_is_changed_at_once_at_the_end(int loaded, int frames, int after)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Gun gun = player.GiveGun(loaded: loaded);
        player.Start("Reloading");
        arena.Run(frames - 1);
        Assert.Equal((loaded, "Reloading"), (gun.gunD.CurrentMagzine, player.Up()));
        arena.Run();
        Assert.Equal((after, "UpIdle"), (gun.gunD.CurrentMagzine, player.Up()));
    }

    [Fact]
    public void Shells_go_in_one_by_one_and_a_press_of_fire_keeps_those_that_are_in()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        Gun gun = player.GiveGun(GameEnum.Weapon_GunType.ShotGun, 201601000, loaded: 27);
        player.Start("Reloading");
        var landed = new List<int>();
        for (int i = 1, before = 27; i <= 40; i++)
        {
            arena.Run();
            if (gun.gunD.CurrentMagzine > before)
                landed.Add(i);
            before = gun.gunD.CurrentMagzine;
        }

        // After 1.07, 1.57 and 2.07 seconds; the hand is free after 2.64.
        Assert.Equal([17, 24, 32], landed);
        Assert.Equal("UpIdle", player.Up());

        gun.gunD.CurrentMagzine = 20;
        player.Start("Reloading");
        arena.Run(20);
        player.charData.Btn_Fire = true;
        arena.Run();
        Assert.Equal((21, "Aiming"), (gun.gunD.CurrentMagzine, player.Up()));
        player.charData.Btn_Fire = false;
        arena.Run(60);

        // The press has fired once, and no shell has followed.
        Assert.Equal(20, gun.gunD.CurrentMagzine);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    public void A_grenade_let_go_early_leaves_the_hand_on_the_same_frame_everywhere(int pictures)
    {
        using var arena = new Arena(pictures: pictures);
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        TestGrenade grenade = Armoury.Make<TestGrenade>(204010001, GameEnum.ItemType.Grenade);
        grenade.grenadeData = ExcelData.Grenade[204010001];
        player.weaponSystem.EquipGrenade(grenade);
        player.charData.Btn_Fire = true;
        player.Start("UseGrenade");
        int start = ObjManager.CurrRenderFrameId;
        arena.Run(2);
        player.charData.Btn_Fire = false;
        arena.Run(20);

        // 0.4 s to pull back, 0.133 s to swing.
        Assert.Equal(9, grenade.ThrownAt - start);
        Assert.Equal(20, SimMath.Length(grenade.Velocity), 0.01);
        Assert.Equal("UpIdle", player.Up());
    }

    [Fact]
    public void With_a_grenade_in_hand_the_gun_on_the_back_is_neither_loaded_nor_aimed()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        player.GiveGun(loaded: 5);
        TestGrenade grenade = Armoury.Make<TestGrenade>(204010001, GameEnum.ItemType.Grenade);
        grenade.grenadeData = ExcelData.Grenade[204010001];
        player.weaponSystem.EquipGrenade(grenade);
        player.Key(GameEnum.KeyInput.Reload);
        arena.Run();
        Assert.Equal("UpIdle", player.Up());
        player.Start("Sliding");
        player.charData.Btn_Fire = true;
        arena.Run(20);
        Assert.Equal("UseGrenade", player.Up());
    }

    [Fact]
    public void A_gun_taken_in_place_of_a_grenade_is_held_like_a_gun()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        player.GiveGun();
        float pose = AnimHelper.GetWeaponType(player);
        player.weaponSystem.EquipGrenade(Armoury.Make<TestGrenade>(204010001, GameEnum.ItemType.Grenade));
        player.Key(GameEnum.KeyInput.CgWeapon, 1);
        arena.Run();
        Assert.Equal(pose, AnimHelper.GetWeaponType(player));
    }

    [Theory]
    [InlineData(20, 1)]
    [InlineData(4, 0)]
    public void An_item_works_only_when_its_time_is_over(int frames, int used)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        TestMedicine medicine = Armoury.Make<TestMedicine>(300600001, GameEnum.ItemType.Drug_Healing);
        medicine.ownerPlayer = player;
        player.Push(new V3(1, 0, 0));
        player.doActionSkillByLabel("UseItem", 0, false, [ActionValue.Of(medicine)], 0);
        arena.Run(frames / 2);
        if (used == 0)
            Assert.Equal(4 * 0.523f, player.GetMovePart().speed, 0.001);
        arena.Run(frames / 2);
        player.Start("UpIdle");
        arena.Run(20);
        Assert.Equal((used, 4f, false, false), (medicine.Used, player.GetMovePart().speed, player.charData.unEquipWeapon, medicine.nodeTrans.Active));
    }

    /// <summary>Whoever was attacked while he bandaged himself couldn't defend himself until he was done.</summary>
    [Theory]
    [InlineData(true, "UseItem", 1)]
    [InlineData(false, "Aiming", 0)]
    public void Pulling_the_trigger_ends_bandaging_and_a_held_one_fires_after_it(bool isHeldBefore, string meanwhile, int used)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        player.GiveGun();
        arena.Run(12);
        TestMedicine medicine = Armoury.Make<TestMedicine>(300600001, GameEnum.ItemType.Drug_Healing);
        medicine.ownerPlayer = player;
        if (isHeldBefore)
            player.GetCmdPart().On_Attack(1, 0);
        player.doActionSkillByLabel("UseItem", 0, false, [ActionValue.Of(medicine)], 0);
        arena.Run(2);
        if (!isHeldBefore)
            player.GetCmdPart().On_Attack(1, 0);
        arena.Run();
        Assert.Equal(meanwhile, player.Up());
        arena.Run(12);
        Assert.Equal(("Aiming", used), (player.Up(), medicine.Used));
    }

    [Fact]
    public void A_blow_ends_bandaging_too()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player player = Join(arena);
        player.charData.SpecialWeaponId = 102010001;
        player.EquipSpecialWeapon(900);
        player.weaponSystem.UseWeaponPos(WeaponSystem.MeleePos);
        TestMedicine medicine = Armoury.Make<TestMedicine>(300600001, GameEnum.ItemType.Drug_Healing);
        medicine.ownerPlayer = player;
        player.doActionSkillByLabel("UseItem", 0, false, [ActionValue.Of(medicine)], 0);
        arena.Run(2);
        player.GetCmdPart().On_Attack(1, 0);
        arena.Run(2);
        Assert.Equal((GameEnum.ActionType.Skill, "UpIdle"), (player.charData.currentBaseActionType, player.Up()));
    }

    [Theory]
    [InlineData("alone", "equipped")]
    [InlineData("client", "")]
    [InlineData("server", "filed")]
    [InlineData("server, gone", "")]
    public void Whoever_decides_hands_a_picked_up_item_over(string role, string expected)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = Join(arena);
        arena.Settings.playMode = role == "alone" ? GameEnum.PlayMode.SingleMode : GameEnum.PlayMode.MultiplayerMode;
        arena.Settings.isServer = role.StartsWith("server");
        if (role == "client")
            SyncServerGameFrame.Instance!.DestroyNow();
        Gun gun = Armoury.MakeGun(201101000);
        if (role.Contains("gone"))
            gun.ownerPlayer = arena.Join(new V3(110, 0, 100));
        player.doActionSkillByLabel("PickUp", 0, true, [ActionValue.Of(gun), false], 0);
        string happened = player.weaponSystem.getWeaponByPos(1) == gun ? "equipped" : SyncServerGameFrame.Instance?.Ordered.Any(m => m.Value2 == gun.getItemPvpId()) == true ? "filed" : "";
        Assert.Equal((expected, role.Contains("gone") ? "Stand" : "PickUp"), (happened, player.Base()));
        for (int i = 0; i < 7; i++)
            player.GetSkillPart().SynUpdate();
        Assert.Equal("Stand", player.Base());
    }
}
