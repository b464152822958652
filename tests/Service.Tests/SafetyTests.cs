using System.Net;
using System.Net.Sockets;
using LastCamp.Game.Net;
using LastCamp.Service.Links;
using LastCamp.Service.People;
using Microsoft.AspNetCore.Connections;

namespace LastCamp.Service.Tests;

/// <summary>What strangers, thieves and broken programs may do to a camp: nothing that anybody else notices.</summary>
public class SafetyTests
{
    static byte[] Packet(GAME_CMD cmd, IMessage? body = null) => NetPackage.Pack(new CmdPacket { Head = new PkgHead { Cmd = (uint)cmd, Serial = 1 }, Body = body?.ToByteString() ?? ByteString.Empty });

    static byte[] Header(uint length) => [.. "kvrt"u8, .. BitConverter.GetBytes(length), .. new byte[8]];

    /// <summary>What somebody hears who says this in the clear, until he is hung up on.</summary>
    static async Task<byte[]> Say(int port, byte[] bytes)
    {
        using var client = new TcpClient();
        await client.ConnectAsync(IPAddress.Loopback, port);
        await client.GetStream().WriteAsync(bytes);
        var heard = new MemoryStream();
        try
        {
            await client.GetStream().CopyToAsync(heard).WaitAsync(TimeSpan.FromMinutes(1));
        }
        catch (IOException)
        {
            // Hung up on without ceremony.
        }
        return heard.ToArray();
    }

    [Fact]
    public async Task Bad_bytes_and_floods_end_only_their_own_link()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        (string What, bool LoggedIn, byte[] Bytes)[] attacks =
        [
            ("a length of four gigabytes", false, Header(uint.MaxValue)),
            ("more than a player has to say", false, Header(16 * 1024 + 1)),
            ("a mark that changes", false, [.. Packet(GAME_CMD.GateCmdHello), .. "kvrx"u8, .. new byte[40]]),
            ("no message", false, [.. Header(3), 0xFF, 0xFF, 0xFF]),
            ("a packet without a head", false, [.. Header(2), 0x12, 0x00]),
            ("a request before the login", false, Packet(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 })),
            ("a body that is no message", true, NetPackage.Pack(new CmdPacket { Head = new PkgHead { Cmd = (uint)GAME_CMD.GateCmdChat }, Body = ByteString.CopyFrom(0x1A, 0x7F, 0x01) })),
            ("a flood", true, [.. Enumerable.Repeat(Packet(GAME_CMD.GateCmdHeartbeat), 200).SelectMany(static b => b)]),
        ];
        foreach ((string what, bool loggedIn, byte[] bytes) in attacks)
        {
            using var stranger = new Guest("Stranger");
            if (loggedIn)
                await stranger.Enter(camp.Port);
            else
                await stranger.Connect(camp.Port);
            await stranger.Write(bytes);
            try
            {
                await stranger.Gone;
            }
            catch (TimeoutException)
            {
                Assert.Fail($"After {what} the link was still open.");
            }
            Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdHeartbeat));
        }
    }

    /// <summary>Names that look alike, and some that only nearly do.</summary>
    [Theory]
    [InlineData("Ada", "ADA", "ada ", "\u0410d\u0430", "\u0391da", "\uFF21\uFF44\uFF41")]
    [InlineData("Alice", "AIice", "A1ice", "ALlCE", "al\u0456ce")]
    [InlineData("Olga", "0lga", "\u039FIga")]
    [InlineData("vlad", "\u03BDlad", "V1ad")]
    [InlineData("\u039D\u03AF\u03BA\u03BF\u03C2", "\u03BD\u03AF\u03BA\u03BF\u03C2", "N\u00EDkoc")]
    [InlineData("Emma", "Ernrna")]
    [InlineData("Lily", "Li\u0142y", "\u13DE\u13A5\u13DE\u13A9", "Lil\u04AF")]
    [InlineData("Tess", "\u1D1Bess", "\uA4D4\uA4F0\uA4E2\uA4E2", "TE\u0405\u054F")]
    [InlineData("Eva Lo", "E\u13D9a Lo", "Eva \u0627\u0665")]
    public void Whoever_looks_like_another_is_taken_for_him(string name, params string[] others)
    {
        Assert.All(others, other => Assert.True(Likeness.Is(name, other.Trim()), other));
        Assert.All((string[])["Ad", "Adam", "Olaf", "\u041E\u043B\u044F", "Emil", "Vera"], other => Assert.False(Likeness.Is(name, other), other));
    }

    [Fact]
    public async Task A_name_belongs_to_the_device_that_used_it_first()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        foreach (string name in (string[])["Ada", " ada ", "\u0410d\u0430"])
        {
            using var thief = new Guest(name);
            Assert.Equal(ERROR_CODE.ErrNickNameExist, await thief.Enter(camp.Port));
        }
        foreach (string name in (string[])["", "A\u200Bda", "A\nda", "A  da", "Ada\uFE0F", "Ada\u3164", "A\u0301da", "Ada\U000E0101", "\u0E01\u0E34\u0E34\u0E34\u0E34", "fifteen letters", "\U0001D4D0da", "\u24B6da"])
        {
            using var odd = new Guest(name);
            Assert.Equal(ERROR_CODE.ErrNickNameLimit, await odd.Enter(camp.Port));
        }

        foreach (string name in (string[])["\u0141ukasz", "S\u00F8ren", "Zo\u00EB", "\u0402\u043E\u0440\u0452\u0435", "\u0395\u03BB\u03AD\u03BD\u03B7", "\u738B\u82B3"])
            await camp.Guest(name);

        // The same device may come again; its old link is told why it ends.
        using var again = new Guest("Ada", ada.Device);
        Assert.Equal(ERROR_CODE.Success, await again.Enter(camp.Port));
        Assert.Equal(1, (await ada.Heard<LoginOutPush>(GAME_CMD.GateCmdLoginOutPush)).Cause);
        await ada.Gone;
    }

    [Fact]
    public async Task One_device_takes_a_few_names_a_day_and_keeps_them()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        var answers = new List<ERROR_CODE>();
        for (int i = 0; i < 10; i++)
        {
            using var greedy = new Guest($"Camper {i}", ada.Device);
            answers.Add(await greedy.Enter(camp.Port));
        }
        Assert.Equal((4, 6), (answers.Count(static code => code == ERROR_CODE.Success), answers.Count(static code => code == ERROR_CODE.ErrInvalidOpenid)));
        Assert.Equal(ERROR_CODE.Success, await ada.Enter(camp.Port));
    }

    [Fact]
    public void Who_finds_his_network_out_of_names_can_take_one_elsewhere()
    {
        var newcomers = new Newcomers();
        IPAddress crowded = IPAddress.Parse("192.0.2.1"), home = IPAddress.Parse("198.51.100.1");
        Assert.Equal(100, Enumerable.Range(0, 200).Count(device => newcomers.Admit([(byte)device], crowded)));
        for (int i = 0; i < 10; i++)
            Assert.False(newcomers.Admit([255], crowded));
        Assert.True(newcomers.Admit([255], home));
    }

    [Fact]
    public async Task Nobody_floods_another_or_his_battle_with_lines_or_covers_screens_with_accents()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo"), dora = await camp.Guest("Dora");
        foreach (Guest fighter in (Guest[])[cleo, dora])
        {
            await fighter.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10001 });
            await camp.Battles.Next().Register();
        }
        foreach ((Guest loud, CHAT_TYPE kind) in ((Guest, CHAT_TYPE)[])[(bo, CHAT_TYPE.User), (cleo, CHAT_TYPE.Battle), (dora, CHAT_TYPE.Camp)])
        {
            var answers = new List<ERROR_CODE>();
            for (int i = 0; i < 15; i++)
                answers.Add(await loud.Try(GAME_CMD.GateCmdChat, new Chat { ChatType = kind, Receiver = ada.Uid, Msg = "psst" }));
            Assert.InRange(answers.Count(static code => code == ERROR_CODE.Success), 5, 10);
        }
        Assert.Equal(ERROR_CODE.Success, await bo.Try(GAME_CMD.GateCmdChat, new Chat { ChatType = CHAT_TYPE.World, Msg = "a\u0301\u0302" }));
        Assert.Equal(ERROR_CODE.ErrInvalid, await bo.Try(GAME_CMD.GateCmdChat, new Chat { ChatType = CHAT_TYPE.World, Msg = "a" + new string('\u0301', 20) }));
    }

    /// <summary>Each of her invitations is into another team.</summary>
    [Fact]
    public async Task Nobody_keeps_a_screen_covered_or_friends_away_by_inviting_again_and_again()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        var invited = new TeamInvite { InviteeUid = ada.Uid };
        int shown = 0;
        for (var time = System.Diagnostics.Stopwatch.StartNew(); time.Elapsed < TimeSpan.FromSeconds(9); await Task.Delay(100))
        {
            shown += await bo.Try(GAME_CMD.GateCmdTeamInvite, invited) == ERROR_CODE.Success ? 1 : 0;
            await bo.Try(GAME_CMD.GateCmdQuitTeam);
        }
        Assert.InRange(shown, 5, 7);
        Assert.Equal(ERROR_CODE.Success, await cleo.Try(GAME_CMD.GateCmdTeamInvite, invited));
    }

    [Fact]
    public async Task A_proof_counts_once_and_only_for_its_own_link()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        // The thief has a camp of his own: there he asks Ada what he is asked here, and she answers with the certificate that she sees.
        await using TestCamp thiefs = await TestCamp.Open();
        using var visitor = new Guest("Ada", ada.Device);
        await visitor.Connect(thiefs.Port);
        foreach (Func<string, string> proof in (Func<string, string>[])[_ => ada.Prove("an older question"), visitor.Prove, ada.Prove])
        {
            using var thief = new Guest("Ada");
            await thief.Connect(camp.Port);
            CmdPacket hello = await thief.Ask(GAME_CMD.GateCmdHello);
            LoginRsp answer = await thief.Ask<LoginRsp>(GAME_CMD.GateCmdLogin, new Login
            {
                OpenID = "Ada", DeviceId = Convert.ToBase64String(ada.Device.ExportSubjectPublicKeyInfo()), Token = proof(hello.Head.Options["nonce"]),
                Version = HelloRsp.Parser.ParseFrom(hello.Body).Version,
            });
            // What Ada says to this very camp is the only thing that counts.
            Assert.Equal(proof == ada.Prove ? ERROR_CODE.Success : ERROR_CODE.ErrTokenMalformed, answer.ErrorCode);
        }
    }

    /// <summary>It speaks in the clear, and shall not believe that nobody is there.</summary>
    [Fact]
    public async Task An_older_program_hears_that_the_camp_plays_another_version()
    {
        const int OtherVersion = 4;
        await using TestCamp camp = await TestCamp.Open();
        CmdPacket heard = CmdPacket.Parser.ParseFrom((await Say(camp.Port, Packet(GAME_CMD.GateCmdHello)))[NetPackage.MIN_PACKAGE_SIZE..]);
        Assert.Equal(((uint)GAME_CMD.GateCmdLoginOutPush, OtherVersion), (heard.Head.Cmd, LoginOutPush.Parser.ParseFrom(heard.Body).Cause));
    }

    [Fact]
    public async Task Whoever_never_finishes_his_first_words_is_not_waited_for()
    {
        await using TestCamp camp = await TestCamp.Open();
        byte[][] beginnings = [[], [22], [22, 3, 1, 2, 0, 1], "GE"u8.ToArray()];
        Assert.All(await Task.WhenAll(beginnings.Select(bytes => Say(camp.Port, bytes))), Assert.Empty);
    }

    /// <summary>Who comes when from where, whether he speaks, and who has to go for him. Four places, two for the strangers of each network.</summary>
    [Fact]
    public void Strangers_give_way_and_whoever_is_silent_goes_first()
    {
        var crowd = new Crowd(most: 4, mostFromOne: 2);
        var gone = new List<string>();
        (string Who, string From, bool Speaks, string Goes)[] guests =
        [
            ("a", "2001:db8:0:1::1", true, ""), ("b", "2001:db8:0:1:ffff::2", false, ""), ("c", "2001:db8:0:1::3", true, "b"),
            ("d", "192.0.2.1", false, ""), ("e", "2001:db8:0:2::1", true, ""), ("f", "192.0.2.2", true, "a"), ("g", "192.0.2.3", true, "d"),
        ];
        foreach ((string who, string from, bool speaks, string goes) in guests)
        {
            gone.Clear();
            crowd.Enter(new Visitor(IPAddress.Parse(from), () => gone.Add(who)) { HasSpoken = speaks });
            Assert.Equal((who, goes), (who, string.Concat(gone)));
        }
    }

    [Fact]
    public void Players_are_no_strangers_however_many_come_from_one_network()
    {
        var crowd = new Crowd(most: 5, mostFromOne: 2);
        var gone = new List<string>();
        foreach (string who in (string[])["Ada", "Bo", "Cleo", "x", "y", "z"])
        {
            var link = new Links.Link(new DefaultConnectionContext(who), static () => Task.CompletedTask) { Player = who.Length > 1 ? new Player(who, who, [], new People.Profile()) : null };
            crowd.Enter(new Visitor(IPAddress.Parse("2001:db8::1"), () => gone.Add(who)) { Link = link });
        }
        Assert.Equal(["x"], gone);
    }

    /// <summary>Twenty places: the last two are for those who were here before, and no network gets more than five.</summary>
    [Theory]
    [InlineData(17, 0, true, true)]
    [InlineData(18, 0, true, false)]
    [InlineData(18, 0, false, true)]
    [InlineData(20, 0, false, false)]
    [InlineData(0, 4, false, true)]
    [InlineData(0, 5, false, false)]
    public void No_crowd_takes_all_places_of_a_camp(int others, int ofNetwork, bool isNew, bool hasOne)
    {
        IPAddress[] taken = [.. Enumerable.Range(1, others).Select(static i => IPAddress.Parse($"192.0.2.{i}")), .. Enumerable.Range(1, ofNetwork).Select(static i => IPAddress.Parse($"2001:db8::{i}"))];
        Assert.Equal(hasOne, Places.HasOneFor(IPAddress.Parse("2001:db8::f"), isNew, 20, taken));
    }

    [Fact]
    public async Task A_full_camp_says_so_and_keeps_the_places_of_those_who_fight()
    {
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { MostPlayers = 2 });
        Guest ada = await camp.Guest("Ada");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        await camp.Battles.Next().Register();
        Guest bo = await camp.Guest("Bo");
        ada.Cut();
        using var cleo = new Guest("Cleo");
        Assert.Equal(ERROR_CODE.ErrInvalid, await cleo.Enter(camp.Port));
        Assert.Equal(ERROR_CODE.Success, await ada.Enter(camp.Port));
        bo.Cut();
        await camp.Reads("Bo has left");
        Assert.Equal(ERROR_CODE.Success, await cleo.Enter(camp.Port));
    }

    [Fact]
    public async Task A_silent_crowd_keeps_nobody_out()
    {
        const int Places = 2200;
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        var crowd = new List<TcpClient>();
        for (int i = 0; i < Places + 100; i++)
        {
            crowd.Add(new TcpClient());
            await crowd[^1].ConnectAsync(IPAddress.Loopback, camp.Port);
        }
        await camp.Guest("Bo");
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdHeartbeat));
        crowd.ForEach(static one => one.Dispose());
    }

    [Fact]
    public async Task Nothing_that_a_stranger_says_changes_what_is_not_his()
    {
        const int Strangers = 60, MostAtOnce = 50;
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        await ada.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = bo.Uid });
        string team = (await bo.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).TeamId;
        await bo.Try(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = team });
        await ada.Try(GAME_CMD.GateCmdApplyFriend, new ApplyFriend { Uid = cleo.Uid });
        await cleo.Try(GAME_CMD.GateCmdAgreeFriendApply, new AgreeFriendApply { FriendUid = ada.Uid });
        await cleo.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10001 });
        PlayedBattle battle = camp.Battles.Next();
        await battle.Register();
        await battle.Info();
        string before = await All();

        var babble = new Babble(seed: 1,
            [ada.Uid, bo.Uid, cleo.Uid, "0" + ada.Uid, $" {bo.Uid}", "+" + cleo.Uid, "-1", "99999999999999999999", team, "0" + team, "", "Ada", "bot1_1", battle.Id, "' OR ''='", new string('x', 3000)],
            [0, 1, -1, 7, int.MaxValue, int.MinValue, 10001, 10004, 20001, 101010000, 101040000, 201101000, 205010001, 205030002]);
        for (int i = 0; i < Strangers; i++)
        {
            using var stranger = new Guest($"Stranger {i}");
            await stranger.Enter(camp.Port);
            for (int said = 0; said < MostAtOnce; said++)
                await stranger.Write(babble.Next());
            // Answered after all of it.
            await stranger.Try(GAME_CMD.GateCmdHeartbeat);
        }
        Assert.Equal(before, await All());
        Assert.DoesNotContain("failed", camp.Log);

        async Task<string> All()
        {
            List<IMessage> all = [await ada.Ask<GetTeamRsp>(GAME_CMD.GateCmdGetTeam)];
            foreach (Guest guest in (Guest[])[ada, bo, cleo])
            {
                all.Add(await guest.Ask<UserDetailRsp>(GAME_CMD.GateCmdUserDetail));
                all.Add(await guest.Ask<FriendsRsp>(GAME_CMD.GateCmdFriends));
                all.Add(await guest.Ask<CharacterRsp>(GAME_CMD.GateCmdCharacter));
            }
            return string.Join('\n', all);
        }
    }

    [Fact]
    public async Task Nobody_covers_the_screen_of_another_with_invitations_into_ever_new_teams()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), stranger = await camp.Guest("Stranger");
        var answers = new List<ERROR_CODE>();
        for (int i = 0; i < 20; i++)
        {
            answers.Add(await stranger.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = ada.Uid }));
            await stranger.Try(GAME_CMD.GateCmdQuitTeam);
        }
        Assert.Equal(ERROR_CODE.Success, answers[0]);
        Assert.Contains(ERROR_CODE.ErrUserMute, answers);

        // A friend needn't wait for that.
        Guest friend = await camp.Guest("Friend");
        await friend.Try(GAME_CMD.GateCmdApplyFriend, new ApplyFriend { Uid = ada.Uid });
        await ada.Try(GAME_CMD.GateCmdAgreeFriendApply, new AgreeFriendApply { FriendUid = friend.Uid });
        Assert.Equal(ERROR_CODE.Success, await friend.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = ada.Uid }));

        // Whoever else has to is told so until his card comes.
        Guest bo = await camp.Guest("Bo");
        while (await bo.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = ada.Uid }) != ERROR_CODE.Success)
            await Task.Delay(200);
        string from = "";
        while (from != "Bo")
            from = (await ada.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).NickName;
    }

    /// <summary>Else a few who come and go would soon have all ports of the camp. Whoever is out without leaving may watch how it ends.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_battle_ends_when_everybody_has_left_it(bool isWatched)
    {
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { Wait = TimeSpan.FromSeconds(3) });
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10001 });
        await bo.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10001 });
        PlayedBattle battle = camp.Battles.Next();
        await battle.Register();
        Assert.Contains(bo.Uid, (await battle.Info()).UserInfo.Keys);
        if (isWatched)
        {
            await battle.Send(BATTLE_CMD.SurvivalSettlement, new SurvivalSettlement { Uid = ada.Uid });
            await battle.Heard<SurvivalSettlementRsp>(BATTLE_CMD.SurvivalSettlement);
        }
        else
            await ada.Try(GAME_CMD.GateCmdQuitBattle);
        await bo.Try(GAME_CMD.GateCmdQuitBattle);
        if (!isWatched)
        {
            await camp.Reads("everybody has left");
            return;
        }
        await Task.Delay(1000);
        Assert.DoesNotContain("everybody has left", camp.Log);
    }

    [Fact]
    public async Task Whoever_is_kicked_leaves_his_battle_too()
    {
        const int Dismissed = 2;
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        PlayedBattle battle = camp.Battles.Next();
        await battle.Register();
        await battle.Info();
        camp.Type("kick ada");
        Assert.Equal(ada.Uid, (await battle.Heard<UserQuitBattlePush>(BATTLE_CMD.UserQuitBattlePush)).Uid);
        Assert.Equal(Dismissed, (await ada.Heard<LoginOutPush>(GAME_CMD.GateCmdLoginOutPush)).Cause);
        await ada.Gone;
    }

    [Fact]
    public async Task Nobody_registers_for_a_battle_that_has_its_server_or_does_not_exist()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        PlayedBattle battle = camp.Battles.Next();
        await battle.Register();
        foreach (string id in (string[])[battle.Id, "guessed"])
        {
            Assert.Empty(await Say(camp.BattleDoor, NetPackage.Pack(new CmdPacket { Head = new PkgHead { Cmd = (uint)BATTLE_CMD.Register, Serial = 1 }, Body = new Register { BattleId = id }.ToByteString() })));
        }
        await battle.Report(await battle.Info());
        Assert.NotEmpty((await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap);
        Assert.DoesNotContain(battle.Id, camp.Log);
    }
}
