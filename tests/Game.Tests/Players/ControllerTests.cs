/*
 * Checks how keys, mouse, touch screen and gyroscope turn into commands, movement and camera
 * turns, and how controllers are swapped. Keyboard tests feed a windowed Arena with Hold and let
 * frames pass; touch tests send the events of the on-screen controls through EventCenter. The
 * outcome is read from the player's data or from the lists of Listen and ListenToKeys, which hook
 * into his event bus and write down each command as text. A list knows only what comes after it
 * was made, so the place of that call decides which commands a test counts.
 */
using LastCamp.Game.Tests.Combat;
using LastCamp.Game.Tests.Items;
using LastCamp.Game.Tests.Moves;
using static LastCamp.Game.Tests.Items.Finds;

namespace LastCamp.Game.Tests.Players;

public partial class ControllerTests
{
    /// <summary>
    /// Rook and Lark are fighter ids for CreatPlayerByCharId, while Hook is an item id that is
    /// given with Take.
    /// </summary>
    const int Rook = 101010000, Lark = 101020000, Hook = 300700001;

    /// <summary>
    /// The angle is that of a stick, clockwise from straight ahead. Ahead is 360 rather than 0, and
    /// the left side counts as negative.
    /// </summary>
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
        // The camera needs its player and one frame to take over his yaw before a key is turned
        // into a direction.
        CameraManager.Instance!.FocusPlayer(player);
        arena.Run();
        arena.Hold(keys);
        arena.Run();
        CharData data = player.charData;
        Assert.Equal(angle, data.JoyAngle);
        // At yaw 90 the camera looks along +X, so its right is -Z. "D" gives (0, -1) and "W D"
        // gives (1, -1): a diagonal is not shortened to length one.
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
        // Set by hand in place of a hit, so that the test depends only on who leaves: either the
        // camera loses its player or the enemy is recycled.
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
        // Five frames of W make one "move". Adding LeftShift makes it a "dash", D without it a
        // "move" again, and five frames without keys make a single "stop".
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
        // Control is blocked while the keys change. The last entry of the loop is what he still
        // holds when the block ends: W, or nothing.
        player.charData.isBeginNoCtrl = true;
        foreach (string keys in (string[])["W", "W LeftShift", held])
        {
            arena.Hold(keys);
            arena.Run(3);
        }
        player.charData.isBeginNoCtrl = false;
        // The view turns after the block has ended. That must not set off somebody who has let go,
        // although he held W and LeftShift during the block.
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
        // The cursor is free at the start: the press goes unheard, but the release is passed on,
        // so a trigger cannot stay down.
        arena.Hold("", MouseButton.Left);
        arena.Run();
        arena.Hold("");
        arena.Run();
        Assert.Equal(["fire False"], heard);

        // This key locks the cursor, and pressing it again frees it.
        arena.Hold("Backquote");
        arena.Run();
        Assert.True(Input.CursorLocked);
        arena.Hold("", MouseButton.Left);
        arena.Run();
        arena.Hold("Backquote", MouseButton.Left);
        arena.Run();
        arena.Hold("");
        arena.Run();
        // With the cursor locked the press is heard. Freeing it under a held button brings "stop",
        // and the trigger is let go exactly once, not a second time when the button comes up.
        Assert.Equal(["fire False", "fire True", "stop", "fire False"], heard);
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
        // Shifts the input to one of the four places within a logic frame, so that the result
        // cannot depend on a lucky moment.
        arena.RunPictures(picturesIntoLogicFrame);

        Node eye = player.cameraCtrl.Node;
        float before = eye.Euler.Y;
        // The whole movement of 20 comes in one picture, and the turn is measured directly after
        // it.
        arena.Feed(new InputFrame { MouseMove = new V2(20, 0) });
        arena.RunPictures(1);
        float atOnce = eye.Euler.Y - before;
        arena.Run(5);
        Assert.InRange(atOnce, 10, 90);
        // Five logic frames later the view must stand where the first picture put it: the turn is
        // neither spread over time nor applied again by the logic.
        Assert.Equal(eye.Euler.Y - before, atOnce, 0.1f);

        V3 stood = player.trans.Position;
        arena.Hold("W");
        // Five pictures hold a complete logic frame wherever they begin, with one to spare for
        // showing the step.
        arena.RunPictures(Pictures + 1);
        // The dot product measures the way along the view, so a step sideways or backwards would
        // not pass.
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
        // He is armed before listening starts, so that no command of the arming gets into the
        // list.
        player.Arm();
        List<string> heard = ListenToKeys(player);
        // Each key is down for one frame and up for one. Q shows both ends, "*13 1 0" when pressed
        // and "*13 0 0" when let go, while R raises a command only once.
        foreach (string key in keys.Split(' '))
        {
            arena.Hold(key);
            arena.Run();
            arena.Hold("");
            arena.Run();
        }
        // The whole text is compared, so a key that should be silent fails the test if it raises
        // anything. D2 gives "*10 2 0" in BattleRoyale and nothing in TeamMode.
        Assert.Equal(commands, string.Join(", ", heard));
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
        // W is still held, yet after three frames the cursor is free and he stands: a held key
        // does not take the cursor back.
        Assert.Equal((false, default), (Input.CursorLocked, player.charData.dirPos));

        // One frame without keys turns the next W into a new press, and that locks the cursor and
        // moves him.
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
        // Both lists begin after the first shot, so "fire True" is missing from them and what
        // follows comes from the menu.
        List<string> keys = ListenToKeys(player), others = Listen(player);
        EventCenter.sendForNative(SystemEvent.ON_UNLOCK_MOUSE);
        arena.Run(3);
        // The menu stops him and lets go of the trigger although the button is still down.
        Assert.Equal(["stop", "fire False"], others);

        // Seven keys that otherwise raise commands are pressed at once behind the menu, and none
        // may be heard, now or later.
        arena.Hold("Q Z D3 LeftCtrl Space R F", MouseButton.Left);
        arena.Run(3);
        Assert.Empty(keys);
        EventCenter.sendForNative(SystemEvent.ON_LOCK_MOUSE);
        // Everything is let go for a frame, so R comes as a new press. Only the last command is
        // looked at, and without its star, as it does not matter here who applies it first.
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
        // Sent as object, which the type argument states, since a string would otherwise be
        // inferred. A payload that is no item must add nothing to either list.
        EventCenter.sendForNative<object>(SystemEvent.UI_ON_NEAR_ITEM_PICKUP, "no item");
        EventCenter.sendForNative(SystemEvent.UI_BAT_ON_Attack, 1, 0);
        EventCenter.sendForNative(SystemEvent.UI_BAT_ON_SPRINT_STATE, true);
        EventCenter.sendForNative(SystemEvent.UI_BAT_ON_SPRINT_STATE, false);
        // No frame has run since the events were sent, so the commands are raised within the calls
        // themselves.
        Assert.Equal(["*8 0 0", "9 0 0"], keys);
        Assert.Equal(["fire True", "dash", "stop"], others);
    }

    /// <summary>
    /// Up to 10 degrees count as straight ahead and 11 no longer do; 360 is exactly ahead. Without
    /// a dragging finger the turned view raises no move.
    /// </summary>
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
        // Listening starts after the stick was moved, so the one command expected is the one that
        // the turned view causes.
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
        // The stick vector has length 3, but the direction must come out with length 1, along +X
        // because the camera looks at yaw 90.
        EventCenter.sendForNative(SystemEvent.UI_HUD_ON_JOYSTICK_MOVE, new V2(0, 3), false, 360.0);
        Assert.Equal(1, player.charData.dirPos.X, 0.0001f);
        // The value true lets him run on as a dash after the stick is released. Turned to 180, the
        // view then takes the direction with it to -Z.
        EventCenter.sendForNative(SystemEvent.UI_HUD_ON_JOYSTICK_UP, true);
        player.cameraCtrl.SetHV(180, 0);
        arena.Run();
        Assert.Equal((-1f, true), (MathF.Round(player.charData.dirPos.Z, 4), player.charData.isDashing));
    }

    /// <summary>
    /// Mode 1 turns the view without the scope, mode 2 not even with it, and mode 3 only with it.
    /// </summary>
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
        // Speeds of 1 and the default sensitivity keep the player's own settings out of the
        // expected numbers.
        settings.GyroscopeHorizontalSpeed = settings.GyroscopeVerticalSpeed = 1;
        settings.sensitivityTurn = settings.defaultTurnSensity;
        player.charData.isScopeAiming = scope;
        // Stays zero if no command arrives, which is what the rows with 0 expect.
        V2 turned = default;
        player.GetEvent().addListener<CmdEvt_TouchMove>(CharEvent.OnTouch_Move, e => turned = new V2(e.deltaX, e.deltaY));
        // Yaw comes from the Y rate with its sign turned, 0.4 * 3.75 = 1.5, and pitch from the X
        // rate, 0.2 * 3.75 = 0.75.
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
        // Setting the type he already has must keep the controller and not swap it for another.
        player.ctrlType = GameEnum.CtrlType.JoyCtrl;
        Assert.Same(touch, player.GetCtrl());

        player.ctrlType = GameEnum.CtrlType.keyBordCtrl;
        Assert.IsType<KeyboardMouseController>(player.GetCtrl());
        // The parked controller has let go of its player, so the stick event sent next must not
        // move him.
        Assert.True(touch.isRecycled && touch.character is null);
        EventCenter.sendForNative(SystemEvent.UI_HUD_ON_JOYSTICK_MOVE, new V2(0, 1), false, 360.0);
        Assert.Equal(default, player.charData.dirPos);

        player.ctrlType = GameEnum.CtrlType.Null;
        Assert.Null(player.GetCtrl());
        player.ctrlType = GameEnum.CtrlType.JoyCtrl;
        // Going back takes the parked controller out again instead of making a new one. After
        // ClearAll the old one must no longer be handed out.
        Assert.Same(touch, player.GetCtrl());
        CtrlManager.Instance!.ClearAll();
        Assert.NotSame(touch, CtrlManager.Instance.getController(GameEnum.CtrlType.JoyCtrl));
    }

    /// <summary>
    /// Writes a command as kind, value1 and value2, with a star if it is a
    /// CmdEvt_KeyStateClientFirst. The returned list goes on growing as long as the player raises
    /// commands, so it can be read at several points of a test.
    /// </summary>
    static List<string> ListenToKeys(Player player)
    {
        var heard = new List<string>();
        player.GetEvent().addListener<CmdEvt_KeyState>(CharEvent.On_KeyState,
            e => heard.Add($"{(e is CmdEvt_KeyStateClientFirst ? "*" : "")}{e.keyType} {e.value1} {e.value2}"));
        return heard;
    }

    /// <summary>
    /// Covers moving, stopping and firing, the commands that do not come as a key state. They share
    /// one list, so their order can be checked too.
    /// </summary>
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
