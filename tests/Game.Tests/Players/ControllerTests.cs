using LastCamp.Game.Actions.Framework;
using LastCamp.Game.Combat;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.FrameSync;
using LastCamp.Game.Objects;
using LastCamp.Game.Tests.Combat;
using LastCamp.Game.Tests.Items;
using LastCamp.Game.Tests.Moves;
using static LastCamp.Game.Tests.Items.Finds;

namespace LastCamp.Game.Tests.Players;

public class ControllerTests
{
    const int Rook = 101010000, Lark = 101020000, Hook = 300700001;

    [Theory]
    [InlineData("W", 360, 0, 1)]
    [InlineData("W D", 45, 1, 1)]
    [InlineData("D", 90, 1, 0)]
    [InlineData("S D", 135, 1, -1)]
    [InlineData("S", 180, 0, -1)]
    [InlineData("S A", -135, -1, -1)]
    [InlineData("A", -90, -1, 0)]
    [InlineData("W A", -45, -1, 1)]
    public void Keys_are_a_stick_that_follows_the_camera(string keys, float angle, float right, float ahead)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), yaw: 90, control: GameEnum.CtrlType.keyBordCtrl);
        CameraManager.Instance!.FocusPlayer(player);
        arena.Run();
        arena.Hold(keys);
        arena.Run();
        CharData data = player.charData;
        Assert.Equal(angle, data.JoyAngle);
        Assert.Equal((ahead, -right), (MathF.Round(data.dirPos.X, 4), MathF.Round(data.dirPos.Z, 4)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Nobody_stays_under_the_crosshair_who_has_left(bool watcherLeaves)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl), enemy = arena.Join(new V3(110, 0, 100));
        CameraManager view = CameraManager.Instance!;
        view.FocusPlayer(player);
        view.lastHitter = enemy;
        if (watcherLeaves)
            view.FocusPlayer(null);
        else
            enemy.recycleSelfImm();
        Assert.Null(view.lastHitter);
    }

    [Fact]
    public void One_move_command_for_the_same_keys_and_one_stop()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        List<string> heard = Listen(player);
        arena.Hold("W");
        arena.Run(5);
        arena.Hold("W LeftShift");
        arena.Run(3);
        arena.Hold("D");
        arena.Run(3);
        arena.Hold("");
        arena.Run(5);
        Assert.Equal(["move", "dash", "move", "stop"], heard);
    }

    [Theory]
    [InlineData("W", true)]
    [InlineData("", false)]
    public void Only_who_still_holds_his_keys_runs_off_as_the_fight_begins(string held, bool runs)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        CameraManager.Instance!.FocusPlayer(player);
        player.charData.isBeginNoCtrl = true;
        foreach (string keys in (string[])["W", "W LeftShift", held])
        {
            arena.Hold(keys);
            arena.Run(3);
        }
        player.charData.isBeginNoCtrl = false;
        player.cameraCtrl.onMouseMove(20, 0);
        arena.Run(5);
        Assert.Equal(runs, player.charData.isMoving);
    }

    [Fact]
    public void A_free_cursor_passes_only_releases()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        List<string> heard = Listen(player);
        arena.Hold("", MouseButton.Left);
        arena.Run();
        arena.Hold("");
        arena.Run();
        Assert.Equal(["fire False"], heard);

        arena.Hold("Backquote");
        arena.Run();
        Assert.True(Input.CursorLocked);
        arena.Hold("", MouseButton.Left);
        arena.Run();
        arena.Hold("Backquote", MouseButton.Left);
        arena.Run();
        arena.Hold("");
        arena.Run();
        Assert.Equal(["fire False", "fire True", "stop", "fire False"], heard);
    }

    [Theory]
    [InlineData("Right", GameEnum.ActionLabel.ScopeAiming, "R")]
    [InlineData("Right", GameEnum.ActionLabel.ScopeAiming, "D3 D1")]
    [InlineData("Right", GameEnum.ActionLabel.ScopeAiming, "Q")]
    [InlineData("Left", GameEnum.ActionLabel.Aiming, "R")]
    [InlineData("Left", GameEnum.ActionLabel.Aiming, "D3 D1")]
    [InlineData("Left", GameEnum.ActionLabel.Aiming, "Q")]
    [InlineData("Left Right", GameEnum.ActionLabel.ScopeAiming, "R")]
    [InlineData("Left Right", GameEnum.ActionLabel.ScopeAiming, "D3 D1")]
    public void Who_holds_a_button_goes_on_when_his_hands_are_free(string buttons, string label, string keys)
    {
        MouseButton[] held = [.. buttons.Split(' ').Select(Enum.Parse<MouseButton>)];
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSkills(arena, Lark);
        player.EquipSpecialWeapon(900);
        Gun gun = player.Arm();
        gun.gunD.CurrentMagzine = 20;
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Run(30);
        arena.Hold("", held);
        arena.Run(10);
        Assert.Equal(label, player.charData.currentUpLayerAction);
        foreach (string key in keys.Split(' '))
        {
            arena.Hold(key, held);
            arena.Run();
            arena.Hold("", held);
            arena.Run(2);
            Assert.NotEqual(label, player.charData.currentUpLayerAction);
        }
        for (int frames = 0; frames < 60 && player.charData.currentUpLayerAction != label; frames++)
            arena.Run();
        int left = gun.gunD.CurrentMagzine;
        arena.Run(8);
        Assert.Equal((label, held.Contains(MouseButton.Left)), (player.charData.currentUpLayerAction, gun.gunD.CurrentMagzine < left));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_holds_the_trigger_in_the_sky_fires_when_he_has_landed(bool before)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSkills(arena);
        Gun gun = player.Arm();
        gun.gunD.CurrentMagzine = 20;
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Run(30);
        if (before)
            arena.Hold("", MouseButton.Left);
        arena.Run(3);
        player.trans.Position += new V3(0, 40, 0);
        player.charData.ActionInt2 = 1;
        player.ActAnyway(GameEnum.ActionLabel.Parachuting);
        arena.Run(3);
        arena.Hold("", MouseButton.Left);
        arena.Run(3);
        int left = gun.gunD.CurrentMagzine;
        Assert.Equal(GameEnum.ActionLabel.Parachuting, player.charData.currentBaseAction);
        for (int frames = 0; frames < 300 && player.charData.currentBaseAction == GameEnum.ActionLabel.Parachuting; frames++)
            arena.Run();
        arena.Run(20);
        Assert.True(gun.gunD.CurrentMagzine < left);
    }

    /// <summary>Each step is what is held, and for how many pictures of a sixtieth second.</summary>
    [Theory]
    [InlineData("left:5 R:4 :8", 1, GameEnum.ActionLabel.Reloading)]
    [InlineData("left:9 :1 R:4 :8", 1, GameEnum.ActionLabel.Reloading)]
    [InlineData("1:2 R:2 :60", 0, GameEnum.ActionLabel.Reloading)]
    [InlineData("R:4 left:5 :40", 1, GameEnum.ActionLabel.UpIdle)]
    [InlineData("right:3 right+left:5 right:40", 1, GameEnum.ActionLabel.ScopeAiming)]
    public void The_shortest_press_is_answered_whatever_the_hands_do(string steps, int shots, string label)
    {
        using var arena = new Arena(pictures: 4, windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSkills(arena, Lark);
        player.EquipSpecialWeapon(900);
        Gun gun = player.Arm();
        gun.gunD.CurrentMagzine = 10;
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, steps[0] == '1' ? WeaponSystem.MeleePos : 1, 0);
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Run(30);
        foreach (string step in steps.Split(' '))
        {
            string[] held = step.Split(':');
            arena.Hold(held[0] switch { "R" => "R", "1" => "D1", _ => "" }, [.. Enum.GetValues<MouseButton>().Where(button => held[0].Contains(button.ToString(), StringComparison.OrdinalIgnoreCase))]);
            arena.RunPictures(int.Parse(held[1]));
        }
        Assert.Equal((10 - shots, label), (gun.gunD.CurrentMagzine, player.charData.currentUpLayerAction));
    }

    [Theory]
    [InlineData("D1")]
    [InlineData("D3")]
    [InlineData("Tab")]
    [InlineData("F")]
    public void Who_takes_a_weapon_right_after_throwing_has_thrown(string key)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale, windowed: true);
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        player.Arm();
        player.weaponSystem.EquipGrenade((Grenade)player.Take(Frag, 2));
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Hold("", MouseButton.Left);
        arena.Run(2);
        arena.Hold(key);
        arena.Run(1);
        arena.Hold("");
        arena.Run(25);
        Assert.Equal((1, false), (player.GetBagPart().GetItemById(Frag)?.getItemCount(), player.weaponSystem.hasGrenade()));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_grenade_that_is_wound_up_stays_in_the_hand_of_whoever_turns_to_something_else(bool opensMenu)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale, windowed: true);
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        var grenade = (Grenade)player.Take(Frag, 2);
        player.weaponSystem.EquipGrenade(grenade);
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Hold("", MouseButton.Left);
        arena.Run(10);
        Assert.Equal(GameEnum.ActionLabel.UseGrenade, player.charData.currentUpLayerAction);
        if (opensMenu)
            EventCenter.sendForNative(SystemEvent.ON_UNLOCK_MOUSE);
        else
            Peer.Current.Get<AppState>().TellFocus(false);
        arena.Hold("");
        arena.Run(20);
        Assert.Equal((2, GameEnum.ActionLabel.UpIdle, grenade), (grenade.getItemCount(), player.charData.currentUpLayerAction, player.weaponSystem.ActiveGrenade));

        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Hold("", MouseButton.Left);
        arena.Run(10);
        arena.Hold("");
        arena.Run(20);
        Assert.Equal(1, grenade.getItemCount());
    }

    [Fact]
    public void The_blade_asked_for_during_a_skill_strikes_after_it()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSkills(arena);
        player.Arm();
        player.EquipSpecialWeapon(900);
        arena.Run(160);
        foreach (string key in new[] { "Q", "F", "" })
        {
            arena.Hold(key);
            arena.Run();
        }
        Assert.NotEqual(WeaponSystem.MeleePos, player.weaponSystem.UseActivePos);
        arena.Run(20);
        Assert.Equal(WeaponSystem.MeleePos, player.weaponSystem.UseActivePos);
        Assert.False(player.charData.Btn_Fire);
    }

    [Fact]
    public void Whoever_strikes_and_asks_for_his_gun_and_a_reload_gets_both()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSkills(arena, Lark);
        player.EquipSpecialWeapon(900);
        Gun gun = player.Arm();
        gun.gunD.CurrentMagzine = 10;
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Run(30);
        foreach (string key in (string[])["F", "", "D1", "", "R", ""])
        {
            arena.Hold(key);
            arena.Run();
        }
        arena.Run(80);
        Assert.Equal((1, true), (player.weaponSystem.UseActivePos, gun.gunD.CurrentMagzine > 10));
    }

    /// <summary>During a blow he sees nothing that lies there, and the key was lost.</summary>
    [Theory]
    [InlineData(8, "PickUp")]
    [InlineData(30, "Stand")]
    public void What_somebody_wants_to_pick_up_he_takes_as_soon_as_he_sees_it_unless_that_takes_long(int frames, string action)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSkills(arena);
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Run(30);
        arena.Hold("E");
        arena.Run();
        arena.Hold("");
        arena.Run(frames);
        player.canPickupItem = arena.Registry.CreatWeaponById(Combat.Range.Condor, -1);
        arena.Run();
        Assert.Equal(action, player.charData.currentBaseAction);
    }

    static Player JoinWithSkills(Arena arena, int fighter = Rook)
    {
        arena.LoadAuthored();
        Player player = arena.Registry.CreatPlayerByCharId(fighter, null, GameEnum.CtrlType.keyBordCtrl, -1, true)!;
        player.BeBronOnGrond();
        return player;
    }

    [Theory]
    [InlineData("Z", "Q")]
    [InlineData("Q", "Z")]
    public void A_skill_asked_for_during_another_follows_it(string first, string second)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSkills(arena);
        player.charData.AngerCur = player.charData.AngerMax;
        arena.Run(160);
        foreach (string key in new[] { first, second, "" })
        {
            arena.Hold(key);
            arena.Run();
        }
        arena.Run(20);
        SkillPart skills = player.GetSkillPart();
        Assert.False(skills.ActiveSkill!.chkCanUseSKill() || skills.UltimateSkill!.chkCanUseSKill());
    }

    [Fact]
    public void A_skill_asked_for_in_the_last_moment_of_a_life_does_not_come_in_the_next()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player player = Live();
        Controller keys = player.GetCtrl()!;
        arena.Run(160);
        foreach (string key in new[] { "Z", "Q", "" })
        {
            arena.Hold(key);
            arena.Run();
        }
        player.recycleSelfImm();

        player = Live();
        Assert.Same(keys, player.GetCtrl());
        List<string> heard = ListenToKeys(player);
        arena.Run(30);
        Assert.Empty(heard);

        Player Live()
        {
            Player one = arena.Registry.CreatPlayerByCharId(101010000, null, GameEnum.CtrlType.keyBordCtrl, -1, true)!;
            one.BeBronOnGrond();
            one.charData.AngerCur = one.charData.AngerMax;
            return one;
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void The_camera_answers_in_the_next_picture_and_the_character_in_the_next_logic_frame(int picturesIntoLogicFrame)
    {
        const int Pictures = 4;
        using var arena = new Arena(pictures: Pictures, windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        CameraManager.Instance!.FocusPlayer(player);
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Run(10);
        arena.RunPictures(picturesIntoLogicFrame);

        Node eye = player.cameraCtrl.Node;
        float before = eye.Euler.Y;
        arena.Feed(new InputFrame { MouseMove = new V2(20, 0) });
        arena.RunPictures(1);
        float atOnce = eye.Euler.Y - before;
        arena.Run(5);
        Assert.InRange(atOnce, 10, 90);
        Assert.Equal(eye.Euler.Y - before, atOnce, 0.1f);

        V3 stood = player.trans.Position;
        arena.Hold("W");
        arena.RunPictures(Pictures + 1);
        Assert.True(SimMath.Dot(player.trans.Position - stood, eye.Forward) > 0.01f);
    }

    /// <summary>A command is written as its kind and values; those that the own client applies before the server answers begin with a star.</summary>
    [Theory]
    [InlineData(GameEnum.BattleModeType.TeamMode, "LeftCtrl R Q Z", "*8 0 0, *9 0 0, *13 1 0, *13 0 0, *14 1 0, *14 0 0")]
    [InlineData(GameEnum.BattleModeType.TeamMode, "F D1 D3", "*10 3 1, *10 1 0, *10 3 0")]
    [InlineData(GameEnum.BattleModeType.TeamMode, "D2 G B Y T H C E RightCtrl", "25 0 0")]
    [InlineData(GameEnum.BattleModeType.BattleRoyale, "D2 B Y T K", "*10 2 0, *21 0 0, 36 0 0, 25 0 0, 32 0 0")]
    public void Keys_raise_their_commands_in_the_modes_they_belong_to(GameEnum.BattleModeType mode, string keys, string commands)
    {
        using var arena = new Arena(mode, windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        player.Arm();
        List<string> heard = ListenToKeys(player);
        foreach (string key in keys.Split(' '))
        {
            arena.Hold(key);
            arena.Run();
            arena.Hold("");
            arena.Run();
        }
        Assert.Equal(commands, string.Join(", ", heard));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(2, 1)]
    [InlineData(3, 1)]
    [InlineData(0, 6)]
    public void However_short_the_key_is_held_the_hook_flies_once(int picturesIntoLogicFrame, int held)
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale, pictures: 4, windowed: true);
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        player.Take(Hook, 2);
        arena.Run(2);
        arena.RunPictures(picturesIntoLogicFrame);
        List<string> heard = ListenToKeys(player);
        arena.Hold("J");
        arena.RunPictures(held);
        arena.Hold("");
        arena.Run(30);
        Assert.Equal(["*15 0 0", "*15 1 0"], heard);
        Assert.Equal(GameEnum.ActionLabel.UpIdle, player.charData.currentUpLayerAction);
    }

    [Fact]
    public void A_hook_that_is_held_as_a_menu_opens_is_put_away_and_does_not_fly()
    {
        using var arena = new Arena(GameEnum.BattleModeType.BattleRoyale, windowed: true);
        using Peer.Scope _ = arena.Enter();
        arena.LoadAuthored();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        player.Take(Hook, 2);
        arena.Run(2);
        arena.Hold("J");
        arena.Run(8);
        Assert.Equal(GameEnum.ActionLabel.UseGrapple, player.charData.currentUpLayerAction);
        List<string> heard = ListenToKeys(player);
        EventCenter.sendForNative(SystemEvent.ON_UNLOCK_MOUSE);
        arena.Run(2);
        arena.Hold("");
        arena.Run(30);
        Assert.Equal((GameEnum.ActionLabel.UpIdle, "27 1 0"), (player.charData.currentUpLayerAction, string.Join(", ", heard)));
    }

    [Fact]
    public void Who_walks_into_a_menu_takes_the_cursor_back_only_by_walking_anew()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        arena.Hold("W");
        arena.Run(3);
        EventCenter.sendForNative(SystemEvent.ON_UNLOCK_MOUSE);
        arena.Run(3);
        Assert.Equal((false, default), (Input.CursorLocked, player.charData.dirPos));

        arena.Hold("");
        arena.Run();
        arena.Hold("W");
        arena.Run();
        Assert.True(Input.CursorLocked && player.charData.dirPos != default);
    }

    [Fact]
    public void Behind_a_menu_a_gun_stops_firing_and_keys_do_nothing()
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.keyBordCtrl);
        player.Arm();
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Hold("", MouseButton.Left);
        arena.Run(3);
        List<string> keys = ListenToKeys(player), others = Listen(player);
        EventCenter.sendForNative(SystemEvent.ON_UNLOCK_MOUSE);
        arena.Run(3);
        Assert.Equal(["stop", "fire False"], others);

        arena.Hold("Q Z D3 LeftCtrl Space R F", MouseButton.Left);
        arena.Run(3);
        Assert.Empty(keys);
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Hold("");
        arena.Run();
        arena.Hold("R");
        arena.Run();
        Assert.Equal("9 0 0", keys[^1].TrimStart('*'));
    }

    [Fact]
    public void Buttons_of_the_touch_screen_raise_their_commands()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.JoyCtrl);
        List<string> keys = ListenToKeys(player), others = Listen(player);
        EventCenter.sendForNative(SystemEvent.UI_BAT_ON_KEYSTATE, GameEnum.KeyInput.Squat, 0, 0);
        EventCenter.sendForNative(SystemEvent.UI_BAT_ON_KEYSTATE, GameEnum.KeyInput.Reload, 0, 0);
        EventCenter.sendForNative<object>(SystemEvent.UI_ON_NEAR_ITEM_PICKUP, "no item");
        EventCenter.sendForNative(SystemEvent.UI_BAT_ON_Attack, 1, 0);
        EventCenter.sendForNative(SystemEvent.UI_BAT_ON_SPRINT_STATE, true);
        EventCenter.sendForNative(SystemEvent.UI_BAT_ON_SPRINT_STATE, false);
        Assert.Equal(["*8 0 0", "9 0 0"], keys);
        Assert.Equal(["fire True", "dash", "stop"], others);
    }

    [Theory]
    [InlineData(10, true, 1)]
    [InlineData(360, true, 1)]
    [InlineData(11, true, 0)]
    [InlineData(360, false, 0)]
    public void A_stick_held_straight_ahead_follows_a_dragged_view(double angle, bool drags, int moves)
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.JoyCtrl);
        EventCenter.sendForNative(SystemEvent.UI_HUD_ON_JOYSTICK_MOVE, new V2(0, 1), false, angle);
        EventCenter.sendForNative(SystemEvent.UI_HUD_ON_ROTATE_TOUCH_STATE, drags);
        List<string> heard = Listen(player);
        player.cameraCtrl.SetHV(40, 0);
        arena.Run(3);
        Assert.Equal(moves, heard.Count);
    }

    [Fact]
    public void The_stick_of_the_touch_screen_is_relative_to_the_camera_and_a_dash_follows_it()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), yaw: 90, control: GameEnum.CtrlType.JoyCtrl);
        arena.Run();
        EventCenter.sendForNative(SystemEvent.UI_HUD_ON_JOYSTICK_MOVE, new V2(0, 3), false, 360.0);
        Assert.Equal(1, player.charData.dirPos.X, 0.0001f);
        EventCenter.sendForNative(SystemEvent.UI_HUD_ON_JOYSTICK_UP, true);
        player.cameraCtrl.SetHV(180, 0);
        arena.Run();
        Assert.Equal((-1f, true), (MathF.Round(player.charData.dirPos.Z, 4), player.charData.isDashing));
    }

    [Theory]
    [InlineData(1, false, 1.5f, 0.75f)]
    [InlineData(2, true, 0, 0)]
    [InlineData(3, false, 0, 0)]
    [InlineData(3, true, 1.5f, 0.75f)]
    public void The_gyroscope_turns_the_view_when_it_may(int mode, bool scope, float yaw, float pitch)
    {
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.JoyCtrl);
        arena.Run();
        InputSetting settings = InputSetting.Instance;
        settings.UseGyroscopeState = mode;
        settings.GyroscopeHorizontalSpeed = settings.GyroscopeVerticalSpeed = 1;
        settings.sensitivityTurn = settings.defaultTurnSensity;
        player.charData.isScopeAiming = scope;
        V2 turned = default;
        player.GetEvent().addListener<CmdEvt_TouchMove>(CharEvent.OnTouch_Move, e => turned = new V2(e.deltaX, e.deltaY));
        arena.Feed(new InputFrame { GyroRate = new V3(0.2f, -0.4f, 0) });
        arena.Run();
        // The command carries a quarter of it on.
        Assert.Equal((yaw / 4, pitch / 4), (turned.X, turned.Y));
    }

    [Fact]
    public void A_new_control_type_parks_the_old_controller_first()
    {
        using var arena = new Arena();
        using Peer.Scope _ = arena.Enter();
        Player player = arena.Join(new V3(100, 0, 100), control: GameEnum.CtrlType.JoyCtrl);
        Controller touch = player.GetCtrl()!;
        player.ctrlType = GameEnum.CtrlType.JoyCtrl;
        Assert.Same(touch, player.GetCtrl());

        player.ctrlType = GameEnum.CtrlType.keyBordCtrl;
        Assert.IsType<KeyboardMouseController>(player.GetCtrl());
        Assert.True(touch.isRecycled && touch.character is null);
        EventCenter.sendForNative(SystemEvent.UI_HUD_ON_JOYSTICK_MOVE, new V2(0, 1), false, 360.0);
        Assert.Equal(default, player.charData.dirPos);

        player.ctrlType = GameEnum.CtrlType.Null;
        Assert.Null(player.GetCtrl());
        player.ctrlType = GameEnum.CtrlType.JoyCtrl;
        Assert.Same(touch, player.GetCtrl());
        CtrlManager.Instance!.ClearAll();
        Assert.NotSame(touch, CtrlManager.Instance.getController(GameEnum.CtrlType.JoyCtrl));
    }

    static List<string> ListenToKeys(Player player)
    {
        var heard = new List<string>();
        player.GetEvent().addListener<CmdEvt_KeyState>(CharEvent.On_KeyState,
            e => heard.Add($"{(e is CmdEvt_KeyStateClientFirst ? "*" : "")}{e.keyType} {e.value1} {e.value2}"));
        return heard;
    }

    static List<string> Listen(Player player)
    {
        var heard = new List<string>();
        EventDispatcher bus = player.GetEvent();
        bus.addListener<CmdEvt_Joy_Move>(CharEvent.OnJoy_Move, e => heard.Add(e.isDash ? "dash" : "move"));
        bus.addListener<CmdEvt_Joy_Up>(CharEvent.OnJoy_Up, _ => heard.Add("stop"));
        bus.addListener<CmdEvt_Attack>(CharEvent.On_Attack, e => heard.Add($"fire {e.isDown}"));
        return heard;
    }
}
