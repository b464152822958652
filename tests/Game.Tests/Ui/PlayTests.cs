using LastCamp.Game.Tests.Platform;
using static LastCamp.Game.Tests.Ui.Battles;
using static LastCamp.Game.Tests.Ui.Sitting;

namespace LastCamp.Game.Tests.Ui;

/// <summary>Battles as a person plays them, with the real scripts.</summary>
public sealed class PlayTests : IDisposable
{
    readonly Sitting game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_battle_leads_to_its_result_and_into_the_next()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        Assert.True(Says("Quarry Brawl") && !Says("Kestrel"));
        game.WaitForFight();
        Assert.True(Input.CursorLocked && Says("Kestrel"));

        TakeOut(Rivals[0], by: Own);
        game.Wait(0.2f);
        Assert.True(Says("You took out"));
        Assert.Contains("First blood", Node.Find("feats")!.Get<Text>()!.Value);

        // The key is still held when he falls, and when he is back.
        game.Hands.Keys.Add(Key.W);
        TakeOut(Own, by: Rivals[1]);
        game.WaitFor("Death");
        Assert.False(Input.CursorLocked);
        (float told, int since) = (LastCamp.Game.Ui.HudValues.Read().Round.ReturnWait, ObjManager.CurrRenderFrameId);
        game.WaitUntil(() => Says("You return in 3"));
        game.WaitUntil(() => !IsOpen("Death"));
        Assert.Equal(told, (ObjManager.CurrRenderFrameId - since) * GameSettings.Instance.fixDeltaTime, 0.3f);
        game.Wait(0.2f);
        Assert.True(Input.CursorLocked && Own.charData.isMoving);
        game.Hands.Keys.Clear();

        game.PlayUntil(() => IsOpen("Settlement"));
        bool won = Says("Victory");
        game.Press(Key.Enter);
        Assert.True(IsOpen("Settlement") && !Input.CursorLocked);
        Assert.Equal(5, ObjManager.Instance.GetCharOnList().Count);
        RunScript($"local p = Backend.profile() assert(p.battles == 1 and p.kills == 1 and p.wins == {(won ? 1 : 0)})");

        game.ReadResult();
        game.Press(Key.Enter, "HUD");
        game.WaitForFight();
        Assert.True(Input.CursorLocked && Says("5:00"));
        game.Leave();
        RunScript("assert(Backend.profile().battles == 2)");
        Assert.True(CameraManager.Instance!.cam);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_comes_into_a_team_while_he_trains_alone_is_heard_by_it()
    {
        var intercom = new FakeIntercom();
        using Peer.Scope _ = game.Restart(() => Peer.Current.Set<IIntercom>(intercom));
        game.GoInto(Training);
        VoiceChatManager.Instance!.SetRTCServerRegion("[::1]:9800", new string('A', 2 * SpeechSeal.SecretSize));
        RunScript("Link.state, Link.uid = 'on', '7' TeamService.members[2] = { uid = '8', name = 'Nadia' } EventManager.dispatchEvent('TEAM_CHANGED')");
        Assert.True(VoiceChatManager.Instance.IsInSingleChannel);
        Assert.Null(intercom.Hearers);
    }

    [Fact]
    public void Shots_hurt_on_the_training_ground_after_a_battle_that_ended_in_a_ceasefire()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Elimination);
        game.WaitForFight();
        foreach (Player rival in Rivals)
            TakeOut(rival, by: Own);
        game.Wait(0.2f);
        game.Leave();

        game.GoInto(Training);
        FaceTarget();
        game.Hands.Buttons.Add(MouseButton.Left);
        game.Wait(1.5f);
        Assert.True(Says("You took out"));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Who_is_out_follows_his_mates_until_the_next_round()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Elimination);
        game.WaitForFight();
        int own = Own.charData.PvpId;
        TakeOut(Own, by: Rivals[0]);
        game.WaitFor("Death");
        game.Click("Watch");
        Player first = Watched;
        game.Press(Key.D);
        Player second = Watched;
        Assert.Equal(3, new[] { own, first.charData.PvpId, second.charData.PvpId }.Distinct().Count());
        game.Press(Key.A);
        Assert.Same(first, Watched);

        TakeOut(first, by: Rivals[0]);
        game.Wait(3);
        Assert.False(Watched.IsDeadState());
        foreach (Player rival in Rivals)
            TakeOut(rival, by: Watched);
        game.Wait(0.2f);
        Assert.True(Says("Round won"));

        game.WaitUntil(() => Says("Round 2 of 5"));
        game.WaitForFight();
        Assert.Equal((own, true), (Watched.charData.PvpId, Input.CursorLocked));

        // Keys that are held when the round ends don't stick.
        game.Hands.Keys.Add(Key.W);
        game.Hands.Buttons.Add(MouseButton.Left);
        game.Wait(0.5f);
        foreach (Player rival in Rivals)
            TakeOut(rival, by: Own);
        game.Wait(1);
        Assert.Equal((GameEnum.ActionLabel.Stand, false), (Own.charData.currentBaseAction, Own.weaponSystem.getActiveGun()!.onFire));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void The_fallen_look_at_their_killer_and_come_back_with_a_level_view()
    {
        const int Condor = 201301000;
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl, Condor);
        game.WaitForFight();
        Camera eye = CameraManager.Instance!.cam!;
        float usual = eye.Fov;
        Action[] lastDeeds =
        [
            () => game.Hands.Buttons.Add(MouseButton.Right),
            () => game.Press(Key.Q),
            () => game.Look(new V2(0, 30)),
        ];
        foreach (Action deed in lastDeeds)
        {
            deed();
            game.Wait(0.5f);
            Player killer = Rivals[0];
            killer.charData.beGod = true;
            TakeOut(Own, by: killer);
            game.Hands.Buttons.Clear();
            game.Wait(1.5f);
            V3 chest = killer.nodeTrans.Position + new V3(0, 1.4f, 0), seen = eye.ToViewport(chest);
            Assert.True(seen is { X: > 0.5f and < 0.9f, Y: > 0.2f and < 0.8f, Z: > 0 }, $"The killer is seen at {seen}");
            Assert.False(PhysicsHelper.Linecast(eye.Node.Position, chest, LayerHelper.GetGroundLayerMask()), "Something hides the killer");

            game.PlayUntil(() => !IsOpen("Death"));
            game.Wait(1);
            Assert.Equal((usual, 0, true), (MathF.Round(eye.Fov), Own.cameraCtrl.angleV, Input.CursorLocked));
        }

        // A menu stays open through a death and the new life.
        game.Press(Key.Escape, "Pause");
        TakeOut(Own, by: Rivals[0]);
        game.Wait(10);
        Assert.True(IsOpen("Pause") && !Input.CursorLocked && !Own.IsDeadState());
        game.Click("Go on");
        Assert.True(Input.CursorLocked);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_shot_widens_the_picture_and_moves_it_along_the_aim_alone()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Training);
        game.Wait(2);
        Camera eye = CameraManager.Instance!.cam!;
        float usual = eye.Fov;
        var shown = new List<(V3 Place, float Fov)>();
        Peer.Current.Get<Drawing>().FrameBegins += () => shown.Add((eye.Node.LocalPosition, eye.Fov));
        game.Hands.Buttons.Add(MouseButton.Left);
        game.Wait(1);
        Assert.True(Own.weaponSystem.getActiveGun()!.gunD.CurrentMagzine < 28);
        Assert.All(shown, picture => Assert.Equal((0, 0), (picture.Place.X, picture.Place.Y)));
        Assert.InRange(shown.Max(picture => picture.Fov), usual + 0.3f, usual + 3.5f);
        // Raising the gun brings the rig half a metre nearer at once, the picture hardly.
        Assert.InRange(shown.Min(picture => picture.Place.Z), -0.8f, -0.3f);
        Assert.Equal((default, usual), (eye.Node.LocalPosition, MathF.Round(eye.Fov)));
    }

    [Theory]
    [InlineData("won won won", "Victory", "3 : 0", false)]
    [InlineData("won won won", "Victory", "3 : 0", true)]
    [InlineData("lost won lost won lost", "Defeat", "2 : 3", false)]
    public void Three_rounds_win_an_elimination_also_for_whoever_does_not_wait_for_the_end(string rounds, string verdict, string score, bool leaves)
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Elimination);
        string[] ends = rounds.Split(' ');
        for (int round = 1; round <= ends.Length; round++)
        {
            game.WaitForFight();
            Assert.Equal(round == 5, Says("Deciding round"));
            Player winner = ends[round - 1] == "won" ? Own : Rivals[0];
            foreach (Player loser in ObjManager.Instance.GetCharOnList().Where(p => p.charData.camp != winner.charData.camp).ToArray())
                TakeOut(loser, by: winner);
            game.Wait(1);
            Assert.True(Says(round == ends.Length ? verdict : $"Round {ends[round - 1]}"));
        }
        if (leaves)
        {
            game.Press(Key.Escape, "Pause");
            game.Click("Leave");
        }
        game.PlayUntil(() => IsOpen("Settlement"));
        game.Wait(0.5f);
        Assert.True(Says(verdict) && Says(score));
        RunScript($"local p = Backend.profile() assert(p.battles == 1 and p.wins == {(verdict == "Victory" ? 1 : 0)})");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void The_closing_ring_has_a_clock_and_the_teams_change_sides()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Ring);
        game.WaitForFight();
        game.PlayUntil(() => Says("Closes in"));
        V3 camp = Own.nodeTrans.Position;
        foreach (Player rival in Rivals)
            TakeOut(rival, by: Own);
        game.PlayUntil(() => Says("The teams have changed sides"));
        game.WaitForFight();
        Assert.True(SimMath.Distance(camp, Own.nodeTrans.Position) > 50 && Says("1"));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void The_mates_are_those_whom_the_loading_screen_showed_and_a_gate_lets_one_walk_on()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        game.WaitForFight();
        IEnumerable<int> mates = ObjManager.Instance.GetCharOnList().Where(p => p != Own).Except(Rivals).Select(p => p.charData.charId);
        Assert.Equal(GameSettings.Instance.MateCharacters.Order(), mates.Order());

        IReadOnlyList<Portal> gates = GameSceneManager.Instance!.GetPortals()!;
        (Node near, Node far) = (gates[0].Node, gates[1].Node);
        Own.nodeTrans.Position = near.Position + near.Forward * 2;
        Own.cameraCtrl.angleH = near.Euler.Y + 180;
        game.Hands.Keys.Add(Key.W);
        game.Wait(1.5f);
        Assert.InRange(SimMath.Dot(Own.nodeTrans.Position - far.Position, far.Forward), 3, 8);
    }

    [Fact]
    public void A_gun_that_fires_by_itself_stops_when_another_fire_mode_is_chosen()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Training);
        RunScript($"SettingService.fireMode.set({(int)GameEnum.FireMode.AutoFire})");
        FaceTarget();
        Assert.True(Own.charData.Btn_Fire);
        RunScript($"SettingService.fireMode.set({(int)GameEnum.FireMode.DirectFire})");
        game.Wait(0.3f);
        Assert.False(Own.charData.Btn_Fire);
    }

    [Fact]
    public void A_gun_chosen_in_a_battle_comes_with_the_next_life_or_at_once_while_nobody_can_hurt_its_owner()
    {
        const int Wasp = 201501000, Boar = 201601000;
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        game.WaitForFight();
        Own.charData.beGod = true;
        Assert.Equal(Wasp, Take("Wasp"));
        Own.charData.beGod = false;
        Assert.Equal(Wasp, Take("Boar"));
        TakeOut(Own, by: Rivals[0]);
        game.PlayUntil(() => Own is { } back && !back.IsDeadState());
        Assert.Equal(Boar, Own.weaponSystem.getActiveGun()!.getItemId());
        Sitting.RunScript($"assert(Backend.profile().gun == {Boar}, 'The next battle begins with another gun')");

        int? Take(string gun)
        {
            game.Press(Key.Escape, "Pause");
            game.Click("Change gun");
            game.WaitFor("Guns");
            game.Click(gun);
            game.Wait(0.5f);
            return Own.weaponSystem.getActiveGun()?.getItemId();
        }
    }

    [Fact]
    public void Whoever_falls_with_a_menu_open_reads_who_did_it_once_he_closes_it()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        game.WaitForFight();
        game.Press(Key.Escape, "Pause");
        TakeOut(Own, by: Rivals[0]);
        game.Wait(0.3f);
        Assert.True(IsOpen("Pause") && !IsOpen("Death"));
        game.Press(Key.Escape, "Death");
        Assert.False(IsOpen("Pause"));
        game.LookAtSettings();
        Assert.True(IsOpen("Death") && !IsOpen("Settings"));
    }

    [Fact]
    public void Menus_take_the_mouse_and_give_it_back_without_a_shot()
    {
        const int Shotgun = 201601000, ShotgunFiresOnPress = 1105;
        using Peer.Scope _ = game.Enter();
        LocalCache.SetInt($"setting_{ShotgunFiresOnPress}", 0);
        // He looks at another window while the map loads.
        Peer.Current.Get<AppState>().TellFocus(false);
        game.GoInto(Training, Shotgun);
        game.WaitFor("Pause");
        game.Click("Go on");
        Weapon_GunData gun = Own.weaponSystem.getActiveGun()!.gunD;
        int loaded = gun.CurrentMagzine;

        game.Hands.Keys.Add(Key.W);
        game.Press(Key.Escape, "Pause");
        Assert.False(Input.CursorLocked || Own.charData.isMoving);
        game.Hands.Keys.Clear();
        game.Click("Go on");
        Assert.True(Input.CursorLocked);

        Peer.Current.Get<AppState>().TellFocus(false);
        game.WaitFor("Pause");
        game.Click("Settings");
        game.WaitFor("Settings");
        Assert.False(Input.CursorLocked);
        game.Press(Key.W);
        Assert.True(Input.CursorLocked && !IsOpen("Settings"));

        game.Press(Key.Backquote);
        Assert.False(Input.CursorLocked);
        game.Click(Node.Find("cross")!);
        Assert.Equal((true, loaded), (Input.CursorLocked, gun.CurrentMagzine));
        game.Click(Node.Find("cross")!);
        Assert.Equal(loaded - 1, gun.CurrentMagzine);

        game.Press(Key.T, "Ravlen");
        Assert.True(Says("Awake") && !Input.CursorLocked);
        game.Press(Key.T);
        game.Wait(0.5f);
        Assert.False(IsOpen("Ravlen"));
        game.Press(Key.C, Key.H, Key.X, Key.N, Key.L, Key.K, Key.M);
        Assert.True(Input.CursorLocked);
        Assert.Empty(game.Problems);
    }

    [Theory]
    [InlineData(Brawl)]
    [InlineData(Royale)]
    public void All_words_of_a_battle_follow_the_language(int mode)
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(mode);
        if (mode == Royale)
            game.WaitForShip();
        else
            game.WaitForFight();
        // What is called out passes by itself.
        game.Wait(2);
        RunScript("SettingService.language.set('de-DE')");
        game.Wait(0.5f);
        HashSet<string> english = [.. ExcelData.Des.Values.Select(text => text.EN).Except(ExcelData.Des.Values.Select(text => text.DE))];
        Assert.DoesNotContain(Widgets.OfType<Text>(), text => english.Contains(text.Value));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_battle_with_scripts_and_pictures_makes_next_to_no_garbage()
    {
        const int WarmSeconds = 60, Seconds = 60;
        using Peer.Scope _ = game.Enter();
        Peer.Current.Get<Drawing>().Gpu = new RecordingGpu { Writes = false };
        Audio.Recording = false;
        game.GoInto(Brawl);
        game.WaitForFight();
        TakeOut(Own, by: Rivals[0]);
        game.Wait(WarmSeconds);
        long[] bytes = new long[Seconds];
        for (int i = 0; i < Seconds; i++)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            game.Wait(1);
            bytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // What is left: texts that were never shown before, log lines, and the screen of whoever falls, a few times a minute.
        Assert.True(IsOpen("HUD") && !IsOpen("Settlement"));
        Array.Sort(bytes);
        Assert.InRange(bytes[Seconds / 2], 0, 4_000);
        Assert.InRange(bytes[Seconds * 8 / 10], 0, 25_000);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void The_HUD_makes_no_garbage_from_frame_to_frame()
    {
        const int Frames = 200;
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        game.WaitForFight();
        TakeOut(Rivals[0], by: Own);
        game.Wait(0.2f);
        RunScript($$"""
            function RunHud()
                local hud = require "view/HUD"
                collectgarbage()
                collectgarbage("stop")
                hud:LateUpdate()
                local before = collectgarbage("count")
                for _ = 1, {{Frames}} do hud:LateUpdate() end
                local bytes = (collectgarbage("count") - before) * 1024
                collectgarbage("restart")
                return bytes
            end
            """);
        LuaFunction run = LuaManager.Instance!.lua!.GetFunction("RunHud")!;
        Assert.InRange(run.Ask<float>(), 0, Frames);
        Assert.InRange(Garbage.Of(() => run.Ask<float>()), 0, Frames);
    }

    void FaceTarget()
    {
        game.Wait(1);
        Own.nodeTrans.Position = Rivals[0].nodeTrans.Position - new V3(0.46f, 0, 6);
        Own.cameraCtrl.SetHV(0, -3);
        game.Wait(1);
    }
}
