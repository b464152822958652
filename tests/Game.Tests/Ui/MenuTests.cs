using static LastCamp.Game.Tests.Ui.Sitting;

namespace LastCamp.Game.Tests.Ui;

/// <summary>Title, lobby, loadout and match, used by keys and pointer. No test may leave a line in the log.</summary>
public sealed class MenuTests : IDisposable
{
    const int Ember = 101040000, EmberAtDusk = 101040002, SkyStrike = 2005, KestrelDawn = 201101001;
    const int Silencer = 205010003, Scope3x = 205030008, ExtendedMagazine = 205070001;
    const int EdgeII = 2, StrideII = 4, Mercy = 5, Cheer = 2;

    readonly Sitting game = new();

    public void Dispose()
    {
        string[] problems = [.. game.Problems];
        game.Dispose();
        Assert.Empty(problems);
    }

    [Fact]
    public void The_result_of_large_teams_shows_the_best_of_them()
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        RunScript("""
            local function side(name, count)
                local all = {}
                for i = 1, count do all[i] = { called = function() return name .. i end, character = 101010000, gun = 201101000, kills = count - i, damage = 100, falls = 0, longest = 0 } end
                return all
            end
            local team = side("Mate", 6)
            Stage.hide()
            Stage.whenReady(function()
                ViewHelper.showView("Settlement", {
                    me = team[1], team = team, rivals = side("Rival", 8), words = function() return "Defeat", "0 : 1" end, colour = Colour.Red, mode = 0, map = 0, seconds = 60,
                })
            end)
            """);
        game.WaitFor("Settlement");
        Assert.All((string[])["Mate5", "Rival5"], static best => Assert.True(Says(best)));
        Assert.All((string[])["Mate6", "Rival6"], static other => Assert.False(Says(other)));
    }

    [Theory]
    [InlineData("Quarry Brawl", 10004)]
    [InlineData("Training Ground", 20001)]
    public void The_whole_loadout_outlasts_a_restart_and_arrives_in_the_battle(string mode, int modeId)
    {
        using Peer.Scope _ = game.Enter();
        game.Type("Marlo");
        game.Press(Key.Enter, "Lobby");
        Assert.Equal("local_Marlo", Peer.Current.Get<CrashReporter>().User);
        game.Press(Key.L, "Loadout");
        game.Click("Ember");
        Fit(0, "Silencer");
        Fit(2, "3x scope");
        Fit(4, "Extended magazine");
        Assert.True(Says("Assault rifle, 40 rounds"));
        game.Press(Key.E);
        game.Click("Ember at Dusk");
        game.Click("Kestrel Dawn");
        game.Press(Key.E);
        game.Click("Mercy");
        game.Press(Key.E);
        game.Click("Cheer");
        game.Press(Key.Escape, "Lobby");
        game.Press(Key.M, "Match");
        game.Click(Node.Find("modes")!.Children.Select(card => card.Descendant("name")!).Single(name => name.Get<Text>()!.Value == mode));
        Assert.Empty(game.Problems);

        using Peer.Scope again = game.Restart();
        game.Press(Key.Enter, "Lobby");
        game.Press(Key.Enter, "HUD");
        game.WaitUntil(() => ObjManager.MyPlayer is not null);

        Player me = ObjManager.MyPlayer!;
        CharData data = me.charData;
        Gun gun = Assert.IsType<Gun>(me.weaponSystem.getWeaponByPos(1));
        Assert.Equal(("Marlo", modeId), (GameSettings.Instance.Nickname, BattleData.Instance.ModeID));
        Assert.Equal((Ember, EmberAtDusk, KestrelDawn), (data.charId, data.avatarId, gun.getItemId()));
        Assert.Equal([Silencer, Scope3x, ExtendedMagazine], gun.SlotSystem!.getEquipSlotList());
        Assert.Equal(40, gun.gunD.CurrentMagzine);
        Assert.Equal((SkyStrike, Mercy, StrideII, EdgeII), (data.UltimateSkillId, data.ravlenBuffId1, data.ravlenBuffId2, data.ravlenBuffId3));
        Assert.Equal(Cheer, me.Info!.actionList[0]);
    }

    [Theory]
    [InlineData("Calm", 0, true, 9)]
    [InlineData("Fierce", 4, false, 5)]
    public void Bots_come_as_chosen(string name, int level, bool mates, int count)
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        game.Press(Key.M, "Match");
        game.Click(name);
        if (!mates)
            game.Click(Node.Find("mates")!);
        game.Press(Key.Enter, "HUD");
        game.WaitUntil(() => ObjManager.MyPlayer is not null);

        IEnumerable<PlayerBattleInfo> bots = BattleData.Instance.players.Values.Where(p => p.IsAI);
        Assert.Equal(Enumerable.Repeat(level, count), bots.Select(bot => ObjManager.Instance.GetCharacterByPvpId(bot.PvpId)!.charData.AI_Level));
    }

    [Fact]
    public void A_map_that_belongs_to_another_mode_is_refused_with_a_tip()
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        game.Press(Key.M, "Match");
        game.Click(Node.Find("maps")!.Children.Last(static cell => cell.Active));
        game.WaitUntil(() => Says("This mode is played on another map"));
        game.Wait(3);
        Assert.False(IsOpen("Tips"));
        game.Press(Key.Escape, "Lobby");
        Assert.True(Says("Quarry Brawl"));
    }

    [Fact]
    public void Keys_alone_fit_an_attachment_and_Escape_goes_back_one_step_at_a_time()
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        game.Press(Key.L, "Loadout");
        for (int i = 0; i < 30 && UI.Selected?.Parent != Node.Find("slots")!.Children[4]; i++)
            game.Press(Key.Tab);
        game.Press(Key.Enter, Key.Right);
        Assert.True(Says("Ten more rounds."));
        game.Press(Key.Enter);
        Assert.True(Says("Assault rifle, 40 rounds"));

        game.Press(Key.Enter);
        Assert.True(Says("Quick magazine"));
        game.Press(Key.Escape);
        Assert.True(IsOpen("Loadout") && Says("Badger") && Says("Assault rifle, 40 rounds"));
        game.Press(Key.Escape, "Lobby");
    }

    [Fact]
    public void Escape_spares_a_screen_that_is_still_loading()
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        RunScript("ViewHelper.showView('Loadout')");
        game.Press(Key.Escape, "Loadout");
        Assert.Empty(game.Problems);
    }

    [Fact]
    public void Escape_closes_what_lies_in_front_also_when_something_opens_behind_it()
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        RunScript("ViewHelper.showView('Settings')");
        game.WaitFor("Settings");
        RunScript("ViewHelper.showView('Loadout')");
        game.WaitFor("Loadout");
        game.Press(Key.Escape);
        Assert.Equal((false, true), (IsOpen("Settings"), IsOpen("Loadout")));
    }

    [Fact]
    public void Why_a_battle_stood_still_can_be_read_also_after_a_short_gap()
    {
        using Peer.Scope _ = game.Enter();
        RunScript("EventManager.dispatchEvent(SystemEvent.BATTLE_NET_SILENT, true)");
        game.WaitFor("Silent");
        RunScript("EventManager.dispatchEvent(SystemEvent.BATTLE_NET_SILENT, false)");
        game.Wait(0.5f);
        Assert.True(Says("Waiting for the network"));
        game.WaitUntil(static () => !IsOpen("Silent"));
    }

    [Fact]
    public void A_question_keeps_all_keys_and_only_its_second_answer_quits()
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        game.Press(Key.Escape, "Dialog");
        game.Press(Key.L, Key.M, Key.Enter);
        Assert.True(IsOpen("Lobby"));
        Assert.False(IsOpen("Dialog") || Engine.App.IsQuitting);

        game.Press(Key.Escape, "Dialog");
        game.Press(Key.Right, Key.Enter);
        Assert.True(Engine.App.IsQuitting);
    }

    [Fact]
    public void Dragging_turns_the_fighter()
    {
        using Peer.Scope _ = game.Enter();
        game.Press(Key.Enter, "Lobby");
        game.Wait(4);
        Node head = Node.Find("Head")!;
        V3 before = head.Forward;
        V2 middle = Engine.App.ScreenSize / 2;
        for (int i = 0; i < 4; i++)
            game.Drag(middle, middle + new V2(30, 0));
        game.Wait(1);
        Assert.InRange(SimMath.Angle(before, head.Forward), 80, 160);
    }

    [Theory]
    [InlineData("""{"table": [1, 2, 3]}""", "Rook", "0 wins")]
    [InlineData("""{"table": {"name": 7, "wins": -3, "kills": 1.5, "character": 5, "gun": 201101001, "mode": 99, "bots": 9, "emote": "x", "ravlen": 3}}""", "Rook", "0 wins")]
    [InlineData("""{"table": {"wins": 12.0, "character": 101020000, "outfits": {"101020000": 101040002}, "finishes": {"201101000": 201501000},""" +
        """ "attachments": {"201101000/20503": 205030014, "201101000/20501": {}}, "ravlen": {"1": 1, "2": 2, "3": 5, "4": 7}}}""", "Lark", "12 wins")]
    public void What_is_unsound_in_a_stored_profile_falls_back_and_the_rest_stays(string stored, string fighter, string wins)
    {
        using Peer.Scope _ = game.Restart(() => LocalCache.SetString("profile", stored));
        game.Press(Key.Enter, "Lobby");
        Assert.All([fighter, wins, "Camper", "0 kills", "Kestrel", "Quarry Brawl", "Bots: Easy"], words => Assert.True(Says(words), words));
        game.Press(Key.Enter, "HUD");
        game.WaitUntil(() => ObjManager.MyPlayer is not null);

        Player me = ObjManager.MyPlayer!;
        Assert.Equal((me.charData.charId + 1, StrideII), (me.charData.avatarId, me.charData.ravlenBuffId2));
        Assert.Equal([205030001], ((Gun)me.weaponSystem.getWeaponByPos(1)!).SlotSystem!.getEquipSlotList());
    }

    [Fact]
    public void A_profile_that_can_not_be_read_is_told_once_and_replaced()
    {
        using Peer.Scope _ = game.Restart(() => LocalCache.SetString("profile", """{"table": {"name": "Mar"""));
        game.Press(Key.Enter, "Lobby");
        Assert.Contains("can't be read", Assert.Single(game.Problems));
        using Peer.Scope again = game.Restart();
    }

    void Fit(int slot, string attachment)
    {
        game.Click(Node.Find("slots")!.Children[slot]);
        game.Click(attachment);
    }
}
