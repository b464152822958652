using LastCamp.Game.Render;
using LastCamp.Game.Ui;
using static LastCamp.Game.Tests.Ui.Battles;
using static LastCamp.Game.Tests.Ui.Sitting;

namespace LastCamp.Game.Tests.Ui;

/// <summary>A battle royale as a person plays it alone, with the real scripts.</summary>
public sealed class RoyalePlayTests : IDisposable
{
    const string NamesDiffer = """
        local Names, battle, settings = require "battle/Names", BattleData.Instance, GameSettings.Instance
        local called = settings.Nickname
        -- One of his mates has the second name himself.
        for _, own in ipairs { called, "sunniva" } do
            settings.Nickname = own
            local seen = {}
            for _, uid in ipairs(Lists.of(battle.playerScoreOrders)) do
                local name = Names.fighter(battle:GetPlayer(uid).PvpId)
                assert(name ~= "" and not seen[name:lower()], name)
                seen[name:lower()] = true
            end
            assert(seen[own:lower()])
        end
        settings.Nickname = called
        """;

    readonly Sitting game = new();

    public void Dispose() => game.Dispose();

    static PlayerBattleInfo OwnRecord => BattleData.Instance.GetPlayerByPvpId(GameSceneManager.Instance!.MypvpId)!;

    [Fact]
    public void The_loading_picture_stays_until_the_choice_of_fighters_is_there()
    {
        using Peer.Scope _ = game.Enter();
        RunScript("""
            local Fighters = require "view/Fighters"
            function Fighters:build(template)
                function Fighters.arrive()
                    Fighters.build = nil
                    self:build(template)
                end
            end
            """);
        game.GoInto(Royale);
        game.WaitUntil(static () => BattleManager.Instance!.BattlePhase == BattlePhase.Prepare);
        game.Wait(1);
        Assert.True(IsOpen("Loading"));
        RunScript("require('view/Fighters').arrive()");
        game.WaitUntil(static () => !IsOpen("Loading"));
        Assert.True(Says("Time to choose"));
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_player_jumps_arms_himself_comes_back_for_coins_and_wins()
    {
        const int Lark = 101020000, Wren = 101060000, Kestrel = 201101000;
        using Peer.Scope _ = game.Enter();
        game.GoInto(Royale);
        game.WaitFor("Fighters");
        game.LookAtSettings();
        Assert.True(Says("Time to choose"));
        game.Click("Wren");
        // A mate was quicker, and goes.
        SyncCmd.Choose(OwnRecord, Lark, isOver: true);
        game.WaitUntil(() => Says("Wren is taken. You fight as Lark.") && Says("The air ship leaves in"));
        SyncCmd.Choose(OwnRecord, Wren, isOver: false);
        game.WaitForShip();
        Assert.False(IsOpen("Fighters") || Says("Alive"));
        Assert.True(Input.CursorLocked && Says("Jump"));
        RunScript(NamesDiffer);

        game.JumpOut();
        game.WaitForLanding();
        Assert.Equal(Wren, Own.charData.charId);
        Assert.True(Says("Alive") && !Says("Jump"));
        Item gun = ObjManager.Instance.CreatItemById(Kestrel)!;
        gun.trans.SetLocal(Own.trans.Position + new V3(0, 0.7f, 0), Q.Identity);
        gun.SetVisible(true);
        gun.OnGround();
        game.WaitUntil(() => Says("Kestrel"));
        game.Press(Key.E);
        game.WaitUntil(() => Own.weaponSystem.hasGun());
        // The second time a screen is there at once, while the key is still pressed.
        foreach ((Key key, string menu) in new[] { (Key.B, "Bag"), (Key.B, "Bag"), (Key.M, "Map"), (Key.Y, "Shop") })
        {
            game.Press(key, menu);
            game.Press(key);
            game.Wait(0.5f);
            Assert.False(IsOpen(menu), menu);
        }

        // G drops what the pointer is on in the bag, and the gun in hand only outside.
        game.WaitUntil(() => Own.weaponSystem.getActiveGun() is not null);
        game.Press(Key.B, "Bag");
        game.Press(Key.G);
        game.Wait(0.5f);
        Assert.True(Own.weaponSystem.hasGun());
        game.Press(Key.B);
        game.Wait(0.5f);
        game.Press(Key.G);
        game.WaitUntil(() => !Own.weaponSystem.hasGun());
        Own.EquipGunWeapon(Kestrel, GameSceneManager.Instance!.getItemPvpId(), 1);
        game.Press(Key.B, "Bag");
        game.Point(Node.Find("held")!.Get<UIRect>()!.Bounds.Center);
        game.Press(Key.G);
        game.WaitUntil(() => !Own.weaponSystem.hasGun());
        game.Press(Key.B);
        game.Wait(0.5f);

        // A scratch takes a bandage, a wound the medkit.
        const int Bandage = 300600001, Medkit = 300600002, FirstAid = 300600003;
        Own.charData.beGod = true;
        foreach (int id in (ReadOnlySpan<int>)[FirstAid, Medkit, Bandage])
            Own.GetBagPart().takeItem(ObjManager.Instance.CreatItemById(id)!, isAutoPickUp: false);
        foreach ((float health, int used) in (ReadOnlySpan<(float, int)>)[(0.9f, Bandage), (0.5f, Medkit)])
        {
            Own.charData.SetHp((int)(Own.charData.HpMax * health));
            game.Press(Key.D4);
            game.WaitUntil(() => Own.GetBagPart().GetItemCount(used) == 0);
            Assert.Equal(1, Own.GetBagPart().GetItemCount(FirstAid));
        }
        Own.charData.beGod = false;

        // Whoever has knocked somebody down has no share in whom others take out meanwhile.
        EventCenter.sendForLua(SystemEvent.ON_KILL_ENEMY, 100, 1, (int)GameEnum.HitPos.Chest, false);
        Player[] others = Rivals;
        Finish(others[^1], by: others[0]);
        game.Wait(0.2f);
        Assert.False(Says("You took out"));

        game.Press(Key.B, "Bag");
        Player killer = Rivals[0];
        TakeOut(Own, by: killer);
        game.WaitUntil(() => !IsOpen("Bag"));
        Assert.False(Own.IsDeadState());

        // The shot that brought him down is told, wherever the killer has gone since. Without coins only the team can help.
        int shot = OwnRecord.atkDownDistance;
        killer.GetCmdPart().On_Put(Own.nodeTrans.Position + new V3(shot + 20, 0, 0));
        Finish(Own, by: killer);
        game.WaitFor("Death");
        Assert.True(Says($"Kestrel, {shot} m"));
        Assert.True(Says("Ask your team") && Says("You have 0 of 50"));
        // The same for whoever has come back since then: he has no body, and has not heard how he fell.
        int own = OwnRecord.PvpId;
        ObjManager.setMyPlayer(null);
        EventCenter.sendForLua(SystemEvent.ON_NEARDEATH_TEAMMATE_AROUND, true);
        EventCenter.sendForLua(SystemEvent.CHARACTER_ON_CREATE, own);
        EventCenter.sendForLua(SystemEvent.ON_SYNC_SNAP_SHOT_CREATE_ALL_FRAME);
        game.WaitUntil(() => Says("Space: your way back"));
        game.Press(Key.Space, "Death");
        Assert.True(Says("Ask your team") && !Says("Out by yourself"));
        // The fallen lose half of their coins.
        game.Wait(3);
        OwnRecord.battleCoinCount = 70;
        game.Wait(0.1f);
        Assert.True(Says("Return for 50"));
        game.Press(Key.Enter, "Landing");
        // Whoever fell while dodging still has his fingers on these keys.
        Input.CursorLocked = true;
        game.Wait(0.5f);
        Assert.True(IsOpen("Landing") && !Input.CursorLocked);
        Assert.Equal(20, OwnRecord.battleCoinCount);
        game.Click(Node.Find("field")!);
        Assert.InRange(OwnRecord.RevivePosition.X, 505, 519);
        game.PlayUntil(() => !IsOpen("Landing"));
        Assert.True(Input.CursorLocked && HudValues.Read().Royale.Flight.Dives);
        game.WaitForLanding();
        // Whoever was away hears all of it again, within one frame.
        EventCenter.sendForLua(SystemEvent.ON_SHOW_MINIMAP_CHOOSE_POINT, own, own);
        EventCenter.sendForLua(SystemEvent.CHARACTER_ON_CREATE, own);
        game.Wait(1);
        Assert.False(IsOpen("Landing"));

        int[] camps = [.. Rivals.Select(p => p.charData.camp).Distinct()];
        foreach (int camp in camps[..^3])
            WipeOut(camp, by: Own);
        game.WaitUntil(() => BattleData.Instance.KillKingPvpId == OwnRecord.PvpId);
        game.Press(Key.Escape, "Pause");
        game.Click("Leave");
        game.WaitUntil(() => Says("This battle counts as lost."));
        foreach (int camp in camps[^3..])
            WipeOut(camp, by: Own);
        game.WaitUntil(() => !IsOpen("Dialog"));
        // He sees himself cheer, and fingers that were still fighting don't end that.
        game.Press(Key.Escape, "Winner");
        Player winner = Own;
        game.WaitUntil(() =>
        {
            game.Press(Key.Space);
            return !IsOpen("Winner") || winner.charData.currentBaseAction == GameEnum.ActionLabel.Display;
        });
        Assert.True(IsOpen("Winner") && Says("Last camp") && !CameraManager.Instance!.StillFollows(OwnRecord.PvpId));
        Assert.False(winner.ViewGameObj!.Get<Outlines>()!.Enabled);
        game.Wait(2);
        game.Press(Key.Space, "Settlement");
        game.Wait(0.5f);
        Assert.True(Says("Last camp") && Says("Best of 10 camps"));
        RunScript("local p = Backend.profile() assert(p.battles == 1 and p.kills > 0 and p.wins == 1)");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void The_last_of_both_camps_may_fall_together()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Royale);
        game.WaitForShip();
        game.JumpOut();
        game.WaitForAllToLand();
        Player[] squad = [.. ObjManager.Instance.GetCharOnList().Where(static p => p.charData.camp == Own.charData.camp)];
        foreach (int camp in Rivals.Select(static p => p.charData.camp).Distinct().ToArray()[1..])
            WipeOut(camp, by: Own);
        Finish(Own, by: Rivals[0]);
        game.WaitUntil(static () => Own is null);
        foreach (Player last in (Player[])[.. Rivals, .. squad[1..]])
            Finish(last, by: last);
        game.WaitFor("Winner");
        game.Wait(1);
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Whoever_loses_his_whole_squad_gets_his_result_at_once_or_watches_on()
    {
        const int Condor = 201301000;
        using Peer.Scope _ = game.Enter();
        game.GoInto(Royale);
        game.WaitForShip();
        OwnRecord.TakeLead(false);
        game.WaitUntil(() => Says("Your leader jumps for you") && Says("K: on your own"));
        game.Press(Key.K);
        game.WaitUntil(() => Says("Jump") && !Says("K: on your own"));
        OwnRecord.TakeLead(true);
        game.JumpOut();
        game.WaitForAllToLand();
        int camp = Own.charData.camp;
        WipeOut(Rivals[0].charData.camp, by: Own);
        // Whoever lies downed himself can't hurt anybody.
        Finish(Own, by: Rivals.Last(static rival => rival.charData.serverDead == GameEnum.CharDeadState.Live));
        game.WaitFor("Death");
        game.Click("Watch");
        // Whoever watches a mate sees what lies at his feet.
        game.WaitUntil(() => Watched != Own && HudValues.Read().Royale.Flight.OnGround);
        Item gun = ObjManager.Instance.CreatItemById(Condor)!;
        gun.trans.SetLocal(Watched.trans.Position + new V3(0, 0.7f, 0), Q.Identity);
        gun.SetVisible(true);
        gun.OnGround();
        game.WaitUntil(() => Says("Sniper rifle"));
        game.WaitUntil(() =>
        {
            // Somebody may just be on his way back by air.
            WipeOut(camp, by: Rivals[0]);
            return Says("Your result");
        });
        // Though the mate whom he watched has fallen, too. And no result tears him out of a menu.
        game.Press(Key.Escape, "Pause");
        game.Wait(9);
        game.Press(Key.Escape);
        game.Wait(0.5f);
        Assert.True(Says("Your result"));
        // Bots may have been quicker with others.
        int place = BattleData.Instance.GetCamp(camp)!.RoyaleRank, kills = OwnRecord.KillTimes;
        Assert.InRange(place, 2, 9);
        Assert.InRange(kills, 1, 4);
        game.Click("Watch");
        game.Wait(10);
        // Whoever was watched may have fallen by now; the next one takes his place.
        game.WaitUntil(() => IsOpen("HUD") && Watched.charData.camp != camp && !Watched.IsDeadState());
        game.Press(Key.Space, "Death");
        game.PlayUntil(() => IsOpen("Settlement"));
        game.Wait(0.5f);
        Assert.True(Says($"Place {place}"));
        RunScript($"local p = Backend.profile() assert(p.battles == 1 and p.kills == {kills} and p.wins == 0)");
        Assert.Empty(game.Problems);
    }
}
