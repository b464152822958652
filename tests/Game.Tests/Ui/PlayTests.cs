using LastCamp.Game.Battle;
using LastCamp.Game.Combat;
using LastCamp.Game.Controls;
using LastCamp.Game.Core;
using LastCamp.Game.Objects;
using LastCamp.Game.Script;
using LastCamp.Game.World;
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
        game.WaitUntil(() => Says("You return in 3"));
        game.WaitUntil(() => !IsOpen("Death"));
        game.Wait(0.2f);
        Assert.True(Input.CursorLocked && Own.charData.isMoving);
        game.Hands.Keys.Clear();

        game.PlayUntil(() => IsOpen("Settlement"));
        bool won = Says("Victory");
        game.Press(Key.Enter);
        Assert.True(IsOpen("Settlement") && !Input.CursorLocked);
        Assert.Equal(5, ObjManager.Instance.GetCharOnList().Count);
        RunScript($"local p = Backend.profile() assert(p.battles == 1 and p.kills == 1 and p.wins == {(won ? 1 : 0)})");

        game.Wait(1);
        game.Press(Key.Enter, "HUD");
        game.WaitForFight();
        Assert.True(Input.CursorLocked && Says("5:00"));
        game.Leave();
        RunScript("assert(Backend.profile().battles == 2)");
        Assert.True(CameraManager.Instance!.cam);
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
    public void Menus_take_the_mouse_and_give_it_back_without_a_shot()
    {
        const int Shotgun = 201601000, ShotgunFiresOnPress = 1105;
        using Peer.Scope _ = game.Enter();
        LocalCache.SetInt($"setting_{ShotgunFiresOnPress}", 0);
        game.GoInto(Training, Shotgun);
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

        game.Press(Key.C, Key.H, Key.T, Key.X, Key.N, Key.L, Key.K, Key.M);
        Assert.True(Input.CursorLocked);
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
}
