/*
 * Plays a keyboard-and-mouse player frame by frame and checks what becomes of a request that
 * arrives while another action has his hands: it is answered at once, kept until he is free, or
 * dropped. A test opens and enters an Arena, sets up a player, then alternates Hold, which
 * replaces the whole set of held keys and buttons, with Run or RunPictures, which lets time pass.
 * Results are read from the current actions, magazine, item counts, or the commands heard. Tests
 * that press mouse buttons send ON_LOCK_MOUSE beforehand, because a press with a free cursor is
 * not passed on.
 */
using LastCamp.Game.Tests.Combat;
using LastCamp.Game.Tests.Items;
using LastCamp.Game.Tests.Moves;
using static LastCamp.Game.Tests.Items.Finds;

namespace LastCamp.Game.Tests.Players;

// What is asked for while the hands are busy.
public partial class ControllerTests
{
    /// <summary>
    /// The label is what the held buttons should bring back: Right alone or both buttons give
    /// ScopeAiming, Left alone gives Aiming. Two keys such as "D3 D1" are pressed one after the
    /// other, and each has to interrupt the hands.
    /// </summary>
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
        // "Left Right" becomes two buttons. The array goes along with each later Hold, since a
        // Hold that left it out would release the buttons.
        MouseButton[] held = [.. buttons.Split(' ').Select(Enum.Parse<MouseButton>)];
        using var arena = new Arena(windowed: true);
        using Peer.Scope _ = arena.Enter();
        (Player player, Gun gun) = JoinWithBladeAndGun(arena, rounds: 20);
        arena.Hold("", held);
        arena.Run(10);
        Assert.Equal(label, player.charData.currentUpLayerAction);
        foreach (string key in keys.Split(' '))
        {
            // The key is down for one frame and up for two while the buttons stay down. The label
            // must be gone by then, otherwise its return below would prove nothing.
            arena.Hold(key, held);
            arena.Run();
            arena.Hold("", held);
            arena.Run(2);
            Assert.NotEqual(label, player.charData.currentUpLayerAction);
        }
        // Ends as soon as the label is back, and after 60 frames at the latest, so a player who
        // never aims again fails the last assertion instead of looping forever.
        for (int frames = 0; frames < 60 && player.charData.currentUpLayerAction != label; frames++)
            arena.Run();
        // The rounds are counted only now, after a possible reload, so that a refilled magazine
        // cannot hide the shots of the next eight frames. "Right" expects (ScopeAiming, false) and
        // "Left Right" expects (ScopeAiming, true).
        int left = gun.gunD.CurrentMagzine;
        arena.Run(8);
        Assert.Equal((label, held.Contains(MouseButton.Left)), (player.charData.currentUpLayerAction, gun.gunD.CurrentMagzine < left));
    }

    /// <summary>
    /// With true the trigger is down before the fall begins and stays down; with false it is first
    /// pressed under the parachute. Both must end in a shot on the ground.
    /// </summary>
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
        // Height, flag and action are set by hand, which puts him under the parachute without a
        // flight. The assertion on currentBaseAction below confirms that the state has held for
        // six frames.
        player.trans.Position += new V3(0, 40, 0);
        player.charData.FallsBelowShip = true;
        player.ActAnyway(GameEnum.ActionLabel.Parachuting);
        arena.Run(3);
        // When the button is already down this changes nothing, so that case never sees a second
        // press.
        arena.Hold("", MouseButton.Left);
        arena.Run(3);
        // Counted while he still hangs in the air, so a shot fired before the fall does not count
        // as the one expected after landing.
        int left = gun.gunD.CurrentMagzine;
        Assert.Equal(GameEnum.ActionLabel.Parachuting, player.charData.currentBaseAction);
        // Waits for the landing, 300 frames at most, and then leaves 20 frames for the gun to come
        // up and fire.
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
        // Four pictures make one logic frame, so "R:4" lasts as long as a logic frame and "R:2"
        // half as long. A press can thus begin and end without a logic frame in between.
        using var arena = new Arena(pictures: 4, windowed: true);
        using Peer.Scope _ = arena.Enter();
        Player player = JoinWithSkills(arena, Lark);
        player.EquipSpecialWeapon(900);
        Gun gun = player.Arm();
        gun.gunD.CurrentMagzine = 10;
        // The steps that begin with 1 ask for the gun, so the blade has to be in hand first; the
        // others start with the gun at position 1.
        player.GetCmdPart().On_KeyState(GameEnum.KeyInput.CgWeapon, steps[0] == '1' ? WeaponSystem.MeleePos : 1, 0);
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Run(30);
        foreach (string step in steps.Split(' '))
        {
            string[] held = step.Split(':');
            // The part before the colon is matched whole for keys but searched for button names,
            // so "right+left" holds both buttons and "R" holds none. An empty part, as in ":8",
            // releases everything.
            arena.Hold(held[0] switch { "R" => "R", "1" => "D1", _ => "" }, [.. Enum.GetValues<MouseButton>().Where(button => held[0].Contains(button.ToString(), StringComparison.OrdinalIgnoreCase))]);
            arena.RunPictures(int.Parse(held[1]));
        }
        // In "R:4 left:5 :40" the shot breaks off the reload: 10 - 1 = 9 rounds are left and the
        // hands are idle. In "1:2 R:2 :60" the reload waits for the change of weapon and is still
        // running at the end.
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
        // The button winds the grenade up for two frames. The next Hold names only the key, so the
        // throw is released and the weapon asked for in the same frame.
        arena.Hold("", MouseButton.Left);
        arena.Run(2);
        arena.Hold(key);
        arena.Run(1);
        arena.Hold("");
        arena.Run(25);
        // One of the two grenades must be gone from the bag and none left in the hand. Had the
        // stack vanished, the count would be null and the comparison would fail.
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
        // Makes sure that he has really wound up, so that UpIdle further down means the grenade
        // was put back.
        Assert.Equal(GameEnum.ActionLabel.UseGrenade, player.charData.currentUpLayerAction);
        // Two ways of turning away: a menu frees the cursor, or the window loses the focus. The
        // button is still down in both and is let go only afterwards, which must not throw.
        if (opensMenu)
            EventCenter.sendForNative(SystemEvent.ON_UNLOCK_MOUSE);
        else
            Peer.Current.Get<AppState>().TellFocus(false);
        arena.Hold("");
        arena.Run(20);
        Assert.Equal((2, GameEnum.ActionLabel.UpIdle, grenade), (grenade.getItemCount(), player.charData.currentUpLayerAction, player.weaponSystem.ActiveGrenade));

        // A full press and release afterwards throws one, 2 - 1 = 1, which shows that the
        // broken-off throw has not blocked the next.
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
        // Each key is down for a single frame, and the next Hold lets it go while pressing its
        // successor. F therefore arrives one frame after Q, while the skill still runs.
        foreach (string key in new[] { "Q", "F", "" })
        {
            arena.Hold(key);
            arena.Run();
        }
        // The blade must not be out yet, which proves that the request was kept waiting; 20 frames
        // later it is. Btn_Fire must be up again by then, or the postponed blow would go on as a
        // held trigger.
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
        (Player player, Gun gun) = JoinWithBladeAndGun(arena, rounds: 10);
        // The empty entries let go of everything for a frame, so D1 and R come as separate presses
        // during the blow.
        foreach (string key in (string[])["F", "", "D1", "", "R", ""])
        {
            arena.Hold(key);
            arena.Run();
        }
        arena.Run(80);
        // More than the 10 rounds he began with can only come from the reload, and position 1 is
        // the gun.
        Assert.Equal((1, true), (player.weaponSystem.UseActivePos, gun.gunD.CurrentMagzine > 10));
    }

    /// <summary>During a blow he sees nothing that lies there.</summary>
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
        // E is pressed while nothing lies there. The item appears by hand 9 or 31 frames after the
        // press began: the earlier one is still picked up, for the later one the wish has lapsed.
        arena.Hold("E");
        arena.Run();
        arena.Hold("");
        arena.Run(frames);
        player.canPickupItem = arena.Registry.CreatWeaponById(Combat.Range.Condor, -1);
        arena.Run();
        Assert.Equal(action, player.charData.currentBaseAction);
    }

    /// <summary>
    /// Loads the authored data before it creates the fighter, and puts him on the ground. The
    /// cursor stays free, so callers that use mouse buttons lock it themselves.
    /// </summary>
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
        // Full anger leaves the ultimate skill ready, so that either of the two can be the one
        // that has to wait.
        player.charData.AngerCur = player.charData.AngerMax;
        arena.Run(160);
        foreach (string key in new[] { first, second, "" })
        {
            arena.Hold(key);
            arena.Run();
        }
        arena.Run(20);
        SkillPart skills = player.GetSkillPart();
        // The condition is false only if neither skill can be used any more, which means that the
        // second was carried out as well as the first.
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
        // Q is asked for one frame after Z, so it is still waiting when the life ends just below.
        foreach (string key in new[] { "Z", "Q", "" })
        {
            arena.Hold(key);
            arena.Run();
        }
        player.recycleSelfImm();

        player = Live();
        // The next life gets the very same controller. Without this check the silence below would
        // prove nothing, since a new object could not have kept the old request.
        Assert.Same(keys, player.GetCtrl());
        List<string> heard = ListenToKeys(player);
        arena.Run(30);
        Assert.Empty(heard);

        // Creates a life with full anger. It does not load the authored data, which the test does
        // once before the first call.
        Player Live()
        {
            Player one = arena.Registry.CreatPlayerByCharId(101010000, null, GameEnum.CtrlType.keyBordCtrl, -1, true)!;
            one.BeBronOnGrond();
            one.charData.AngerCur = one.charData.AngerMax;
            return one;
        }
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(1, 1)]
    [InlineData(2, 1)]
    [InlineData(3, 1)]
    [InlineData(0, 6)]
    public void However_short_the_key_is_held_the_hook_flies_once(int picturesIntoLogicFrame, int held)
    {
        // The offsets 0 to 3 start the press at each of the four places within a logic frame. Held
        // for one picture, it may be over before the next logic frame; held for six, it outlasts
        // one.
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
        // One pair of commands and no more: kind 15 with value 0, then with value 1. A repeated or
        // lost press would change the list.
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
        // Listening begins after the hook is out, so the command of the press itself is not in the
        // list.
        List<string> heard = ListenToKeys(player);
        EventCenter.sendForNative(SystemEvent.ON_UNLOCK_MOUSE);
        arena.Run(2);
        arena.Hold("");
        arena.Run(30);
        // The menu brings a single 27, and letting go of J afterwards must not add the "15 1 0"
        // with which the hook would fly.
        Assert.Equal((GameEnum.ActionLabel.UpIdle, "27 1 0"), (player.charData.currentUpLayerAction, string.Join(", ", heard)));
    }

    /// <summary>Somebody who plays by mouse and keys, and has so many rounds in his gun.</summary>
    static (Player, Gun) JoinWithBladeAndGun(Arena arena, int rounds)
    {
        // The blade and the gun are both given before the cursor is locked, and 30 frames pass
        // before the caller acts, so its first key meets idle hands.
        Player player = JoinWithSkills(arena, Lark);
        player.EquipSpecialWeapon(900);
        Gun gun = player.Arm();
        gun.gunD.CurrentMagzine = rounds;
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        arena.Run(30);
        return (player, gun);
    }
}
