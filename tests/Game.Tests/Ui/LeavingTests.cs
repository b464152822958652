using static LastCamp.Game.Tests.Ui.Battles;
using static LastCamp.Game.Tests.Ui.Sitting;

namespace LastCamp.Game.Tests.Ui;

/// <summary>Battles that a person leaves in the middle, and what comes after.</summary>
public sealed class LeavingTests : IDisposable
{
    readonly Sitting game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_battle_that_is_left_just_before_its_opening_flight_ends_leaves_nothing_to_the_next()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        PathMover lastFlight = GameSceneManager.Instance!.GetPreviewCameraRedAnimator()!;
        game.WaitUntil(() => lastFlight.At > lastFlight.Seconds - 0.3f);
        BattleManager.Instance!.StopBattle();
        game.WaitFor("Lobby");
        Assert.Equal((null, 0, 0), (CameraManager.Instance!.target, CameraManager.Instance.targetPvpId, CameraManager.Instance.targetCamp));

        game.GoInto(Brawl);
        game.WaitForFight();
        Assert.Same(Own, Watched);
        Assert.Empty(game.Problems);
    }

    [Theory]
    [InlineData("BattleManager.Instance:StopBattle()")]
    [InlineData("Entry.settled({ SettlementMap = { somebody = {} } })")]
    public void A_battle_with_others_that_is_left_or_over_before_its_rules_run_leads_back_at_once_and_leaves_no_link(string end)
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        Sitting.RunScript($"Flow.join({Brawl}, MatchService.map({Brawl}))");
        game.WaitUntil(static () => ClientMgr.Instance is not null);
        Assert.False(BattleManager.Instance!.LogicStarted);
        RunScript(end);
        game.WaitUntil(static () => IsOpen("Lobby") || IsOpen("HUD"));
        Assert.False(IsOpen("HUD"));
        Assert.Null(ClientMgr.Instance);
        // Its result comes late, and isn't that of the next battle.
        Sitting.RunScript("Entry.settled({ SettlementMap = { somebody = {} } }) assert(not Entry.results())");
    }

    [Fact]
    public void Whose_camp_closes_during_the_way_back_gets_to_the_title()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        RunScript("EventManager.add(SystemEvent.BATTLE_ON_UNLOADING_END, {}, function() EventManager.dispatchEvent('LINK_CHANGED', 'off', 'lost') end)");
        BattleManager.Instance!.StopBattle();
        game.WaitUntil(static () => IsOpen("Login") && !IsOpen("Loading"));
    }

    [Fact]
    public void Whoever_begins_a_battle_before_the_way_back_has_ended_sees_its_picture_until_the_fight()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        BattleManager.Instance!.StopBattle();
        game.WaitUntil(static () => IsOpen("Lobby"));
        Assert.True(IsOpen("Loading"));
        RunScript("assert(Flow.start())");
        game.WaitUntil(static () => !IsOpen("Loading"));
        Assert.True(IsOpen("HUD"));
    }

    [Fact]
    public void A_battle_that_begins_on_the_way_back_keeps_its_picture_until_the_fight()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        // The picture comes later than the camp.
        RunScript("""
            local Loading = require "view/Loading"
            local shown = Loading.shown
            function Loading:shown(team, pictured, uids) shown(self, team, team and function() Loading.pictured = pictured end, uids) end
            EventManager.add(SystemEvent.BATTLE_ON_UNLOADING_END, {}, function() Flow.start() end)
            """);
        BattleManager.Instance!.StopBattle();
        game.WaitUntil(() => Node.Find("CharacterPlace") is not null);
        game.Wait(1);
        Assert.True(IsOpen("Loading") && !IsOpen("Lobby"));
        RunScript("require('view/Loading').pictured()");
        game.WaitForFight();
        Assert.Empty(game.Problems);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_battle_that_is_left_while_the_watched_fighter_aims_leaves_nothing_to_the_next(bool isMate)
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        game.WaitForFight();
        Dictionary<string, int> listeners = Listeners();
        if (isMate)
        {
            TakeOut(Own, by: Rivals[0]);
            game.WaitFor("Death");
            game.Click("Watch");
            Watched.charData.Btn_Aim = true;
            Watched.ActAnyway(GameEnum.ActionLabel.ScopeAiming);
        }
        else
        {
            game.Hands.Buttons.Add(MouseButton.Right);
            game.Wait(1);
        }
        Assert.True(Watched.charData.isScopeAiming);
        BattleManager.Instance!.StopBattle();
        game.WaitFor("Lobby");
        game.Hands.Buttons.Clear();

        game.GoInto(Brawl);
        game.WaitForFight();
        Assert.Equal(listeners, Listeners());
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void A_battle_in_which_the_window_is_closed_counts_once_with_what_was_achieved_in_it()
    {
        using Peer.Scope _ = game.Enter();
        game.GoInto(Brawl);
        game.WaitForFight();
        TakeOut(Rivals[0], by: Own);
        game.WaitUntil(static () => BattleData.Instance.GetPlayerByPvpId(GameSceneManager.Instance!.MypvpId)!.KillTimes == 1);
        RunScript("require('Main').OnApplicationQuit()");
        RunScript("local profile = Backend.profile() assert(profile.battles == 1 and profile.kills == 1 and profile.wins == 0)");

        BattleManager.Instance!.StopBattle();
        RunScript("require('Main').OnApplicationQuit() assert(Backend.profile().battles == 1)");
    }

    [Fact]
    public void A_map_that_cannot_be_loaded_leads_back_to_the_lobby()
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        RunScript("Flow.start()");
        game.WaitUntil(() => BattleManager.Instance!.Status == BattleManager.SceneStatus.Loading);
        GameSettings.Instance.MapName = "Scene/Battle/Nowhere";
        game.WaitFor("Lobby");
        Assert.True(Says("This map can't be loaded: its files are missing or damaged"));
        Assert.Contains("nowhere", Assert.Single(game.Problems));

        game.GoInto(Brawl);
        game.WaitForFight();
    }

    /// <summary>How many listen to each event that concerns everybody.</summary>
    static Dictionary<string, int> Listeners() => typeof(SystemEvent).GetFields().Select(f => (string)f.GetValue(null)!).Distinct()
        .ToDictionary(name => name, name => EventCenter.eventDispatcher.GetDynamicDelegate(name, create: false)?.Count ?? 0);
}
