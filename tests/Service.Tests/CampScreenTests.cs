using System.Net;
using System.Net.Sockets;
using LastCamp.Engine;
using LastCamp.Game.Tests.Ui;

namespace LastCamp.Service.Tests;

/// <summary>What a person reads and clicks in a camp, with the real screens and the real camp.</summary>
public sealed class CampScreenTests : IDisposable
{
    readonly Sitting ada = new(hasCompany: true);

    public void Dispose() => ada.Dispose();

    [Fact]
    public async Task Every_step_of_an_evening_shows_and_can_be_taken_back()
    {
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { Wait = TimeSpan.FromMinutes(5) });
        Guest bo = await camp.Guest("Bo");
        using (ada.Enter())
        {
            Come(camp);
            ada.WaitUntil(static () => Sitting.Says("Play"));

            // Enter is for the chat, whatever lies under the pointer.
            ada.Point(Sitting.Find("Play").Rect.Bounds.Center);
            ada.Press(Key.Enter);
            ada.Type("Hello");
            ada.Press(Key.Enter, Key.Escape);
            ada.WaitUntil(static () => Sitting.Says("Ada  Hello"));
            Assert.False(Sitting.Says("Looking for players"));

            // But it presses what keys have chosen, and nothing else.
            UI.Selected = Sitting.Find("Play").Node.GetInParents<Button>()!.Node;
            ada.Press(Key.Enter);
            ada.WaitUntil(static () => Sitting.Says("Looking for players") && Sitting.Says("Cancel"));
            Assert.Null(UI.Selected);
            ada.Click("Cancel");
            ada.WaitUntil(static () => !Sitting.Says("Looking for players") && Sitting.Says("Play"));

            ada.Click("Play");
            ada.WaitUntil(static () => Sitting.Says("Looking for players") && Sitting.Says("Cancel"));
            ada.Click("Cancel");
            ada.WaitUntil(static () => !Sitting.Says("Looking for players") && Sitting.Says("Play"));

            ShowResult();
            ada.Wait(1.5f);
            ada.Click("Play again");
            ada.WaitUntil(static () => Sitting.Says("Looking for players") && Sitting.Says("Cancel"));
            ada.Click("Cancel");
            ada.WaitUntil(static () => !Sitting.Says("Looking for players") && Sitting.Says("Play again"));
            ada.Click("Lobby");
            ada.WaitFor("Lobby");
        }

        string uid = await FindAda(bo);
        await bo.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = uid });
        using (ada.Enter())
        {
            ada.WaitFor("Invitation");
            ada.Click("Not now");
        }
        Assert.Equal("Ada", (await bo.Heard<TeamRefusePush>(GAME_CMD.GateCmdTeamRefusePush)).NickName);

        await bo.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = uid });
        using (ada.Enter())
        {
            ada.WaitFor("Invitation");
            ada.Press(Key.F1, "Lobby");
            ada.WaitUntil(static () => Sitting.Says("Leave team") && Sitting.Says("Ready"));
            ada.Click("Ready");
            ada.WaitUntil(static () => Sitting.Says("Not ready"));
        }

        await bo.Try(GAME_CMD.GateCmdChat, new Chat { ChatType = CHAT_TYPE.Team, Msg = string.Concat(Enumerable.Repeat("你好朋友", 50)) });
        using (ada.Enter())
            ada.WaitUntil(static () => Sitting.Widgets.OfType<Text>().Any(static text => text.Value.Contains("你好朋友")));

        await bo.Try(GAME_CMD.GateCmdQuitTeam);
        Task closed;
        using (ada.Enter())
        {
            ada.WaitUntil(static () => !Sitting.Says("Leave team") && Sitting.Says("Play"));
            Assert.DoesNotContain(ada.Problems, static line => !line.Contains("Connecting"));
            closed = camp.Close();
            ada.WaitUntil(static () => Sitting.IsOpen("Login") && Sitting.Says("This camp has closed."));
        }
        await closed;
    }

    [Fact]
    public async Task Two_who_have_invited_each_other_need_one_answer()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest bo = await camp.Guest("Bo");
        using (ada.Enter())
            Come(camp);
        string uid = await FindAda(bo);
        await bo.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = uid });
        using (ada.Enter())
            ada.WaitFor("Invitation");
        await Invite(bo);
        using (ada.Enter())
        {
            ada.WaitUntil(static () => Sitting.Says("Leave team") && !Sitting.IsOpen("Invitation"));
            // As if she had agreed in the same moment.
            Sitting.RunScript("require('view/Invitation').agree()");
            ada.Wait(1);
            Assert.True(Sitting.Says("Leave team") && !Sitting.Says("This team is no longer there."));
        }
    }

    [Fact]
    public async Task Of_two_who_ask_at_once_nobody_is_refused_unseen()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        using (ada.Enter())
            Come(camp);
        string uid = await FindAda(bo);
        Assert.Equal((ERROR_CODE.Success, ERROR_CODE.Success),
            (await bo.Try(GAME_CMD.GateCmdTeamApply, new TeamApply { Uid = uid }), await cleo.Try(GAME_CMD.GateCmdTeamApply, new TeamApply { Uid = uid })));
        foreach ((string name, Guest guest, string team) in new[] { ("Bo", bo, "Quarry Brawl, 1 of 5 in the team"), ("Cleo", cleo, "Quarry Brawl, 2 of 5 in the team") })
        {
            using (ada.Enter())
            {
                ada.WaitUntil(() => Sitting.Says("Wants to join") && Sitting.Says(name) && Sitting.Says(team));
                ada.Press(Key.F1, "Lobby");
            }
            await guest.Heard<TeamAgreeApplyPush>(GAME_CMD.GateCmdTeamAgreeApplyPush);
        }
    }

    [Fact]
    public async Task Whoever_has_come_in_meanwhile_no_longer_asks_to_be_let_in()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        using (ada.Enter())
            Come(camp);
        string uid = await FindAda(bo);
        await bo.Try(GAME_CMD.GateCmdTeamApply, new TeamApply { Uid = uid });
        using (ada.Enter())
            ada.WaitFor("Invitation");
        await cleo.Try(GAME_CMD.GateCmdTeamApply, new TeamApply { Uid = uid });
        await Invite(cleo);
        using (ada.Enter())
        {
            ada.WaitUntil(static () => Sitting.Says("Leave team"));
            ada.Press(Key.F1);
            ada.Wait(2);
            Assert.False(Sitting.IsOpen("Invitation"));
        }
    }

    [Fact]
    public async Task Whoever_passes_on_the_lead_or_is_let_in_stays_in_the_list_of_players()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest bo = await camp.Guest("Bo");
        using (ada.Enter())
            Come(camp);
        await Invite(bo);
        using (ada.Enter())
        {
            ada.WaitUntil(static () => Sitting.Says("Leave team"));
            Sitting.RunScript("ViewHelper.showView('Players')");
            ada.WaitFor("Players");
            ada.Click("Your team");
            ada.WaitUntil(static () => Sitting.Says("Make leader"));
            ada.Click("Make leader");
            ada.WaitUntil(static () => !Sitting.Says("Your team"));
        }
        Task<TeamApplyPush> asked = bo.Heard<TeamApplyPush>(GAME_CMD.GateCmdTeamApplyPush);
        using (ada.Enter())
        {
            Sitting.RunScript("TeamService.leave()");
            ada.WaitUntil(static () => Sitting.Says("Invite"));
            Sitting.RunScript("PeopleService.here(function(all) TeamService.apply(all[1].FriendUid) end)");
            ada.WaitUntil(() => asked.IsCompleted);
        }
        await bo.Try(GAME_CMD.GateCmdTeamAgreeApply, new TeamAgreeApply { Uid = (await asked).Uid });
        using (ada.Enter())
        {
            ada.WaitUntil(static () => Sitting.Says("You are in the team of Bo now."));
            Assert.True(Sitting.IsOpen("Players"));
            ada.Press(Key.Escape, "Lobby");
            Assert.False(Sitting.IsOpen("Dialog"));
        }
    }

    /// <summary>Nobody who has played with friends finds himself alone in the next battle.</summary>
    [Fact]
    public async Task Whose_camp_is_gone_after_a_battle_plays_again_there_or_reads_why_not()
    {
        await using TestCamp camp = await TestCamp.Open();
        using Peer.Scope _ = ada.Enter();
        Come(camp);
        ShowResult();
        ada.Wait(1.5f);
        Sitting.RunScript("Link.close(3)");
        Read("Play again");
        ada.WaitFor("Lobby");
        Sitting.RunScript("assert(Link.state == 'on')");
        // A camp that was asked to close does so as its last battle ends, before the result stands there.
        Sitting.RunScript("ViewHelper.showView 'Loading' Link.close(3)");
        ShowResult();
        Sitting.RunScript("ViewHelper.closeView 'Loading'");
        Read("Lobby");
        ada.WaitUntil(static () => Sitting.IsOpen("Login") && Sitting.Says("This camp has closed."));

        void Read(string next)
        {
            // Also after the message that passes.
            ada.Wait(6);
            Assert.True(Sitting.Says("This camp has closed."));
            ada.Click(next);
        }
    }

    [Fact]
    public async Task Whoever_waits_for_a_mate_sees_that_he_has_gone()
    {
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { KeepsPlace = TimeSpan.FromMinutes(5) });
        Guest bo = await camp.Guest("Bo");
        using (ada.Enter())
            Come(camp);
        await Invite(bo);
        using (ada.Enter())
        {
            ada.WaitUntil(static () => Sitting.Says("Leave team"));
            ShowResult();
            ada.WaitUntil(static () => Sitting.Says("Waiting for Bo"));
            bo.Cut();
            ada.WaitUntil(static () => Sitting.Says("Waiting for Bo (Not here)"));
        }
        // Without the camp he would begin the next battle alone.
        await camp.Restart();
        using (ada.Enter())
        {
            ada.WaitUntil(static () => Sitting.Says("Looking for the camp again"));
            ada.Click("Play again");
            ada.WaitUntil(static () => !Sitting.Says("Looking for the camp again"));
            Assert.True(Sitting.IsOpen("Settlement"));
        }
    }

    [Fact]
    public async Task Whoever_stays_out_of_his_battle_can_look_for_the_next()
    {
        await using TestCamp camp = await TestCamp.Open();
        using (ada.Enter())
        {
            Come(camp);
            ada.WaitUntil(() => Looks(camp, 1));
        }
        PlayedBattle first = camp.Battles.Next();
        await first.Register();
        await first.Info();

        using (ada.Restart())
        {
            ada.Click("Connect to a server");
            ada.WaitFor("Connect");
            ada.Click("Connect");
            ada.WaitFor("Return");
            ada.Click("Stay out");
            ada.WaitUntil(() => Looks(camp, 2));
        }
    }

    [Fact]
    public async Task The_camp_looks_for_what_the_player_chose_last()
    {
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { Wait = TimeSpan.FromMinutes(5) });
        Guest bo = await camp.Guest("Bo");
        // One more, and their battle is full.
        for (int i = 1; i <= 9; i++)
            await (await camp.Guest($"Guest {i}")).Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10003 });
        using (ada.Enter())
            Come(camp);
        string uid = await FindAda(bo);
        await bo.Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10005 } });
        await bo.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = uid });
        using (ada.Enter())
        {
            ada.WaitFor("Invitation");
            ada.Click("Join");
            ada.WaitUntil(static () => Sitting.Says("Leave team"));
        }
        await bo.Try(GAME_CMD.GateCmdQuitTeam);
        using (ada.Enter())
        {
            ada.WaitUntil(static () => Sitting.Says("Play"));
            ada.Click("Play");
            ada.WaitUntil(static () => Sitting.Says("Cancel"));
            Choose(10003);
            ada.WaitFor("Found");
            Assert.Contains("Elimination, 10 players", camp.Log);
        }
    }

    [Fact]
    public async Task A_team_plays_what_its_leader_chose_a_moment_ago()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest bo = await camp.Guest("Bo");
        using (ada.Enter())
            Come(camp);
        await Invite(bo);
        await bo.Try(GAME_CMD.GateCmdTeamReady, new TeamReady { ReadyType = TEAM_READY_TYPE.Ready });
        using (ada.Enter())
        {
            ada.WaitUntil(static () => Sitting.Says("Leave team"));
            Sitting.RunScript("Backend.set('mode', 10003) Entry.play()");
            ada.WaitFor("Found");
            Assert.Contains("Elimination, 2 players", camp.Log);
        }
    }

    [Fact]
    public async Task Whoever_trains_alone_looks_no_longer()
    {
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { Wait = TimeSpan.FromMinutes(5) });
        using (ada.Enter())
        {
            Come(camp);
            ada.Click("Play");
            ada.WaitUntil(static () => Sitting.Says("Cancel"));
            Choose(20001);
            ada.WaitFor("HUD");
            Assert.False(Sitting.Says("Looking for players"));
        }
    }

    [Fact]
    public async Task Also_the_last_of_many_can_be_asked_into_the_team()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest last = null!;
        for (int i = 1; i <= 12; i++)
            last = await camp.Guest($"Guest {i}");
        using (ada.Enter())
        {
            Come(camp);
            Sitting.RunScript("ViewHelper.showView('Players')");
            ada.WaitFor("Players");
            ada.WaitUntil(() => Sitting.Says(last.Name));
            ada.Point(Sitting.Find("Guest 3").Rect.Bounds.Center);
            ada.Hands.Wheel = new V2(0, -20);
            ada.Wait(1);
            Assert.InRange(Sitting.Find(last.Name).Rect.Bounds.Center.Y, 0, Engine.App.ScreenSize.Y);
            ada.Click("Invite");
        }
        Assert.Equal("Ada", (await last.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).NickName);
    }

    [Fact]
    public async Task Whoever_came_from_the_lobby_can_change_a_name_that_is_taken()
    {
        await using TestCamp camp = await TestCamp.Open();
        await camp.Guest("Ada");
        using Peer.Scope _ = ada.Enter();
        ada.Type("Ada");
        ada.Press(Key.Enter, "Lobby");
        Sitting.RunScript($"ViewHelper.showView('Connect', '127.0.0.1:{camp.Port}', 'Lobby')");
        ada.WaitUntil(static () => Sitting.IsOpen("Login") && Sitting.Says("Somebody else has this name here. Take another one."));

        ada.Click("Ada");
        ada.Type(" B");
        ada.Click("Connect to a server");
        ada.WaitFor("Connect");
        ada.Press(Key.Enter, "Lobby");
        Assert.Contains("Ada B is here", camp.Log);
    }

    [Fact]
    public void Whoever_types_a_wrong_address_reads_what_is_there()
    {
        using var website = new TcpListener(IPAddress.Loopback, 0);
        website.Start();
        _ = Task.Run(async () =>
        {
            using TcpClient asks = await website.AcceptTcpClientAsync();
            await asks.GetStream().WriteAsync("HTTP/1.1 400 Bad Request\r\n\r\n"u8.ToArray());
            await asks.GetStream().CopyToAsync(Stream.Null);
        });
        using Peer.Scope scope = ada.Enter();
        TypeAddress(((IPEndPoint)website.LocalEndpoint).Port);
        ada.Press(Key.Enter);
        ada.WaitUntil(static () => Sitting.Says("What answers there is no camp of this game."));
        website.Stop();
        ada.Press(Key.Enter);
        ada.WaitUntil(static () => Sitting.Says("Nobody answers there."));
    }

    static async Task<string> FindAda(Guest guest) => (await guest.Ask<FindFriendRsp>(GAME_CMD.GateCmdFindFriend, new FindFriend { Key = "ada" })).Detail.FriendUid;

    void ShowResult()
    {
        Sitting.RunScript("""
            ViewHelper.showView("Settlement", {
                words = function() return "", "" end, colour = Colour.Ink, mode = ExcelData.Match[TeamService.mode()].ModeNameKey, map = 0, seconds = 0, team = {}, inCamp = Entry.inCamp(),
                me = { kills = 0, damage = 0, falls = 0, longest = 0 },
            })
            """);
        ada.WaitFor("Settlement");
    }

    /// <summary>Ada invites a player, who joins her.</summary>
    async Task Invite(Guest guest)
    {
        Task<TeamInvitePush> invited = guest.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush);
        using (ada.Enter())
        {
            Sitting.RunScript($"TeamService.invite('{guest.Uid}')");
            ada.WaitUntil(() => invited.IsCompleted);
        }
        await guest.Try(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = (await invited).TeamId });
    }

    void Come(TestCamp camp)
    {
        TypeAddress(camp.Port);
        ada.Press(Key.Enter, "Lobby");
    }

    void TypeAddress(int port)
    {
        ada.Type("Ada");
        ada.Click("Connect to a server");
        ada.WaitFor("Connect");
        ada.Type($"127.0.0.1:{port}");
    }

    void Choose(int mode)
    {
        ada.Press(Key.M, "Match");
        Sitting.RunScript($"Backend.set('mode', {mode})");
        ada.Click("Start");
    }

    /// <summary>Presses "Play" until the camp has begun so many battles.</summary>
    static bool Looks(TestCamp camp, int battles)
    {
        Sitting.RunScript("if not TeamService.lookingSince then Entry.play() end");
        return camp.Log.Split("Quarry Brawl").Length > battles;
    }
}
