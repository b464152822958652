namespace LastCamp.Service.Tests;

/// <summary>What players may do, and what they hear when they may not.</summary>
public class RuleTests
{
    /// <summary>A: leads a team with B. C is alone, D plays, E looks alone. Nobody has the number 99.</summary>
    sealed record Wish(string Who, GAME_CMD Asks, IMessage? With, ERROR_CODE Answer);

    [Fact]
    public async Task Each_wish_gets_its_answer()
    {
        await using TestCamp camp = await TestCamp.Open(new ServiceOptions { Data = "", Wait = TimeSpan.FromSeconds(1), Choice = TimeSpan.FromMinutes(1) });
        var guests = new Dictionary<string, Guest>();
        foreach (string name in (string[])["A", "B", "C", "D", "E", "F"])
            guests[name] = await camp.Guest(name);
        string Uid(string name) => guests[name].Uid;

        await guests["D"].Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10003 });
        await guests["D"].Heard<MatchSucPush>(GAME_CMD.GateCmdMatchSucPush);
        await guests["A"].Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10004 } });
        await guests["A"].Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = Uid("B") });
        string team = (await guests["B"].Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).TeamId;
        Assert.Equal(ERROR_CODE.Success, await guests["B"].Try(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = team }));
        guests["F"].Cut();

        Wish[] wishes =
        [
            new("A", GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10004 } }, ERROR_CODE.ErrAlreadyTeam),
            new("C", GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 20001 } }, ERROR_CODE.ErrModeIdInvalid),
            new("D", GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10004 } }, ERROR_CODE.ErrUserPlaying),
            new("C", GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = team }, ERROR_CODE.ErrTeamNoFound),
            new("A", GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = Uid("B") }, ERROR_CODE.ErrUserTeaming),
            new("A", GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = Uid("D") }, ERROR_CODE.ErrUserPlaying),
            new("A", GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = "99" }, ERROR_CODE.ErrUserOffline),
            new("A", GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = Uid("F") }, ERROR_CODE.ErrUserOffline),
            new("B", GAME_CMD.GateCmdChangeMode, new ChangeMode { ModeList = { 10003 } }, ERROR_CODE.ErrTeamNoLeaderPower),
            new("A", GAME_CMD.GateCmdChangeMode, new ChangeMode { ModeList = { 7 } }, ERROR_CODE.ErrModeIdInvalid),
            new("C", GAME_CMD.GateCmdChangeMode, new ChangeMode { ModeList = { 10003 } }, ERROR_CODE.ErrTeamNoFound),
            new("B", GAME_CMD.GateCmdTeamKickOut, new TeamKickOut { Uid = Uid("A") }, ERROR_CODE.ErrTeamNoLeaderPower),
            new("A", GAME_CMD.GateCmdTeamKickOut, new TeamKickOut { Uid = Uid("A") }, ERROR_CODE.ErrInvalid),
            new("A", GAME_CMD.GateCmdTeamJoinMatch, null, ERROR_CODE.ErrTeamNoReady),
            new("A", GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 }, ERROR_CODE.ErrUserTeaming),
            new("D", GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 }, ERROR_CODE.ErrUserPlaying),
            new("C", GAME_CMD.GateCmdMatch, new Match { MatchId = 7 }, ERROR_CODE.ErrModeIdInvalid),
            new("C", GAME_CMD.GateCmdExitmatch, null, ERROR_CODE.ErrMatchInvalid),
            new("C", GAME_CMD.GateCmdCasting, new Casting { CharacterId = 101010000 }, ERROR_CODE.ErrBattleIdInvalid),
            new("D", GAME_CMD.GateCmdCasting, new Casting { CharacterId = 7 }, ERROR_CODE.ErrCharacterInvalid),
            new("C", GAME_CMD.GateCmdQuitBattle, null, ERROR_CODE.ErrBattleIdInvalid),
            new("C", GAME_CMD.GateCmdChangeCharacter, new ChangeCharacter { CharacterId = 7 }, ERROR_CODE.ErrCharacterInvalid),
            new("C", GAME_CMD.GateCmdUseCharacterModel, new UseCharacterModel { ModelId = 7 }, ERROR_CODE.ErrCharacterNotModel),
            new("C", GAME_CMD.GateCmdActiveWeapon, new ActiveWeapon { WeaponId = 7 }, ERROR_CODE.ErrWeaponInvalid),
            new("C", GAME_CMD.GateCmdEquipParts, new EquipParts { WeaponId = 201601000, Parts = { 205030014 } }, ERROR_CODE.ErrWeaponPartsTypeInvalid),
            new("C", GAME_CMD.GateCmdEquipParts, new EquipParts { WeaponId = 201101000, Parts = { 205010001, 205010003 } }, ERROR_CODE.ErrWeaponPartsTypeInvalid),
            new("C", GAME_CMD.GateCmdEquipParts, new EquipParts { WeaponId = 201101000, Parts = { 205010001, 205030002 } }, ERROR_CODE.Success),
            new("C", GAME_CMD.GateCmdChangeRavlenBuff, new ChangeRavlenBuff { PlanList = { 1, 1, 1, 1 } }, ERROR_CODE.ErrRavlenBuffCountInvalid),
            new("C", GAME_CMD.GateCmdApplyFriend, new ApplyFriend { Uid = Uid("C") }, ERROR_CODE.ErrNotAddFriendByYourself),
            new("C", GAME_CMD.GateCmdApplyFriend, new ApplyFriend { Uid = "99" }, ERROR_CODE.ErrFriendUidInvalid),
            new("C", GAME_CMD.GateCmdAgreeFriendApply, new AgreeFriendApply { FriendUid = Uid("A") }, ERROR_CODE.ErrNotFoundFriend),
            new("C", GAME_CMD.GateCmdFindFriend, new FindFriend { Key = "nobody" }, ERROR_CODE.ErrNotFoundFriend),
            new("C", GAME_CMD.GateCmdChat, new Chat { ChatType = CHAT_TYPE.World, Msg = " " }, ERROR_CODE.ErrInvalid),
            new("C", GAME_CMD.GateCmdChat, new Chat { ChatType = CHAT_TYPE.World, Msg = "two\nlines" }, ERROR_CODE.ErrInvalid),
            new("C", GAME_CMD.GateCmdChat, new Chat { ChatType = CHAT_TYPE.World, Msg = new string('a', 201) }, ERROR_CODE.ErrInvalid),
            new("C", GAME_CMD.GateCmdChat, new Chat { ChatType = CHAT_TYPE.Team, Msg = "hello" }, ERROR_CODE.ErrInvalid),
            new("C", GAME_CMD.GateCmdChat, new Chat { ChatType = CHAT_TYPE.User, Receiver = Uid("F"), Msg = "hello" }, ERROR_CODE.ErrUserOffline),
            new("C", GAME_CMD.GateCmdBuy, null, ERROR_CODE.ErrInvalid),
            new("E", GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 }, ERROR_CODE.Success),
            new("E", GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 }, ERROR_CODE.ErrAlreadyMatch),
            new("E", GAME_CMD.GateCmdExitmatch, null, ERROR_CODE.Success),
        ];
        foreach (Wish wish in wishes)
            Assert.Equal((wish, wish.Answer), (wish, await guests[wish.Who].Try(wish.Asks, wish.With)));

        Assert.Equal(0, (await guests["C"].Ask<MailBoxRsp>(GAME_CMD.GateCmdMailBox)).CalculateSize());
    }

    [Fact]
    public async Task An_open_invitation_tells_what_the_team_plays_now()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        await ada.Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10004 } });
        foreach (Guest guest in (Guest[])[bo, cleo])
        {
            await ada.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = guest.Uid });
            Assert.Equal(10004, (await guest.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).ModeList[0]);
        }
        await cleo.Try(GAME_CMD.GateCmdTeamRefuse, new TeamRefuse { TeamId = (await ada.Ask<GetTeamRsp>(GAME_CMD.GateCmdGetTeam)).TeamInfo.TeamId });

        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdChangeMode, new ChangeMode { ModeList = { 10001 } }));
        Assert.Equal(10001, (await bo.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).ModeList[0]);
        // Who has said no is left alone.
        Task<TeamInvitePush> again = cleo.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush);
        await cleo.Ask<GetTeamRsp>(GAME_CMD.GateCmdGetTeam);
        Assert.False(again.IsCompleted);
    }

    [Fact]
    public async Task Whoever_asks_the_leader_gets_into_his_team()
    {
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { Wait = TimeSpan.FromMinutes(1) });
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo");
        await ada.Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10004 } });
        await bo.Try(GAME_CMD.GateCmdTeamApply, new TeamApply { Uid = ada.Uid });
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdTeamRefuse, new TeamRefuse { Uid = bo.Uid }));
        Assert.Equal("Ada", (await bo.Heard<TeamRefusePush>(GAME_CMD.GateCmdTeamRefusePush)).NickName);

        await bo.Try(GAME_CMD.GateCmdTeamApply, new TeamApply { Uid = ada.Uid });
        TeamApplyPush asking = await ada.Heard<TeamApplyPush>(GAME_CMD.GateCmdTeamApplyPush);
        // Also while they look for a battle, which waits for him then.
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdTeamJoinMatch));
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdTeamAgreeApply, new TeamAgreeApply { Uid = asking.Uid }));
        Assert.Equal(2, (await bo.Heard<TeamAgreeApplyPush>(GAME_CMD.GateCmdTeamAgreeApplyPush)).TeamInfo.Members.Count);

        // So does a battle for whoever was invited to it.
        Guest cleo = await camp.Guest("Cleo");
        await bo.Try(GAME_CMD.GateCmdTeamReady, new TeamReady { ReadyType = TEAM_READY_TYPE.Ready });
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdTeamJoinMatch));
        await ada.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = cleo.Uid });
        JoinTeamRsp joined = await cleo.Ask<JoinTeamRsp>(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = (await cleo.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).TeamId });
        Assert.Equal((ERROR_CODE.Success, TEAM_STATUS.Wait), (joined.ErrorCode, joined.TeamInfo?.Status));

        // The leader leaves, so his mate leads on.
        await ada.Try(GAME_CMD.GateCmdQuitTeam);
        Assert.Equal(bo.Uid, (await bo.Heard<ChangeLeaderPush>(GAME_CMD.GateCmdChangeLeaderPush)).Uid);
    }

    [Fact]
    public async Task Two_who_accept_each_others_invitation_dont_change_places()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        string toAda = await Asked(ada, bo), toBo = await Asked(bo, ada);
        Assert.Equal(ERROR_CODE.Success, await Accepts(cleo, await Asked(ada, cleo)));
        Assert.Equal(ERROR_CODE.Success, await Accepts(ada, toBo));
        Assert.Equal(ERROR_CODE.ErrTeamNoFound, await Accepts(bo, toAda));
        Assert.Equal([bo.Uid, ada.Uid], (await bo.Ask<GetTeamRsp>(GAME_CMD.GateCmdGetTeam)).TeamInfo.Members.Keys);

        static async Task<string> Asked(Guest host, Guest guest)
        {
            await host.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = guest.Uid });
            return (await guest.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).TeamId;
        }

        static Task<ERROR_CODE> Accepts(Guest guest, string team) => guest.Try(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = team });
    }

    [Fact]
    public async Task Friends_find_each_other_also_after_one_has_left()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo");
        FriendDetail found = (await ada.Ask<FindFriendRsp>(GAME_CMD.GateCmdFindFriend, new FindFriend { Key = "bo" })).Detail;
        await ada.Try(GAME_CMD.GateCmdApplyFriend, new ApplyFriend { Uid = found.FriendUid });
        Assert.Equal("Ada", (await bo.Heard<ApplyFriendPush>(GAME_CMD.GateCmdApplyFriendPush)).Info.NickName);
        await bo.Try(GAME_CMD.GateCmdAgreeFriendApply, new AgreeFriendApply { FriendUid = ada.Uid });

        bo.Cut();
        Assert.Equal(USER_STATUS.Offline, (await ada.Heard<FriendStatusPush>(GAME_CMD.GateCmdFriendStatusPush)).Status);
        await camp.Restart();
        await ada.Enter(camp.Port);
        FriendDetail away = Assert.Single((await ada.Ask<FriendsRsp>(GAME_CMD.GateCmdFriends)).FriendDetailMap.Values);
        Assert.Equal(("Bo", USER_STATUS.Offline), (away.NickName, away.UserStatus));

        await ada.Try(GAME_CMD.GateCmdDelFriend, new DelFriend { FriendUid = bo.Uid });
        await bo.Enter(camp.Port);
        Assert.Empty((await bo.Ask<FriendsRsp>(GAME_CMD.GateCmdFriends)).FriendDetailMap);
    }
}
