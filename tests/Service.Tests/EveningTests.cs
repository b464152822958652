namespace LastCamp.Service.Tests;

/// <summary>Friends meet, play, lose a link, come back, and play again.</summary>
public class EveningTests
{
    [Fact]
    public async Task Friends_play_together_and_stand_together_again_afterwards()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        await ada.Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10004 } });
        await ada.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = bo.Uid });
        TeamInvitePush invited = await bo.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush);
        JoinTeamRsp joined = await bo.Ask<JoinTeamRsp>(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = invited.TeamId });
        Assert.Equal([ada.Uid, bo.Uid], joined.TeamInfo.Members.Keys);

        for (int battles = 1; battles <= 2; battles++)
        {
            await bo.Try(GAME_CMD.GateCmdTeamReady, new TeamReady { ReadyType = TEAM_READY_TYPE.Ready });
            Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdTeamJoinMatch));
            Assert.Equal(ERROR_CODE.Success, await cleo.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 }));

            MatchSucPush found = await cleo.Heard<MatchSucPush>(GAME_CMD.GateCmdMatchSucPush);
            Assert.Equal((10, 7), (found.UserInfoMap.Count, found.UserInfoMap.Values.Count(static u => u.IsAi)));
            Assert.Equal(found.UserInfoMap[ada.Uid].CampId, found.UserInfoMap[bo.Uid].CampId);
            Assert.NotEqual(found.UserInfoMap[ada.Uid].CampId, found.UserInfoMap[cleo.Uid].CampId);
            Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdCasting, new Casting { CharacterId = 101040000 }));
            Assert.Equal(101040000, (await bo.Heard<SpreadCasting>(GAME_CMD.GateCmdSpreadcasting)).CharacterId);

            PlayedBattle battle = camp.Battles.Next();
            await battle.Register();
            BattleInfo info = await battle.Info();
            Assert.Equal(101040000, info.UserInfo[ada.Uid].CharacterId);
            // Before a battle royale people may take another fighter than the one they came with.
            Assert.Contains(info.UserInfo[ada.Uid].CharacterInfoList, static owned => owned.CharacterId != 101040000);

            // Each knows his own key, and no other.
            BattleAddrPush where = await ada.Heard<BattleAddrPush>(GAME_CMD.GateCmdBattleAddrPush);
            Assert.StartsWith(":", where.Addr);
            Assert.Equal(info.UserInfo[ada.Uid].BattleKey, where.BattleKey);
            Assert.Equal(3, info.UserInfo.Values.Select(static u => u.BattleKey).Where(static key => key.Length > 0).Distinct().Count());
            Assert.All((await bo.Heard<Loading>(GAME_CMD.GateCmdLoading)).UserInfo.Values, static u => Assert.Empty(u.BattleKey));

            bo.Cut();
            Assert.Equal(ERROR_CODE.Success, await bo.Enter(camp.Port));
            ReconnectPush back = await bo.Heard<ReconnectPush>(GAME_CMD.GateCmdReconnectPush);
            Assert.Equal((true, true, info.UserInfo[bo.Uid].BattleKey), (back.IsBattle, back.IsTeam, back.BattleKey));

            await battle.Report(info);
            await battle.Send(BATTLE_CMD.GameLog, new GameLog { Refused = { "Ada: 3 steps refused" } });
            await battle.Heard<BattleCloseRsp>(BATTLE_CMD.Battleclost);
            Assert.Contains($"{battle.Id[..6]}: Ada: 3 steps refused", camp.Log);
            foreach (Guest guest in (Guest[])[ada, bo, cleo])
                Assert.Equal(10, (await guest.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap.Count);
            Team team = (await ada.Ask<GetTeamRsp>(GAME_CMD.GateCmdGetTeam)).TeamInfo;
            Assert.Equal(2, team.Members.Count);
            Assert.All(team.Members.Values, static m => Assert.Equal(TEAM_READY_TYPE.Unready, m.ReadyType));
            SeasonRecord record = (await ada.Ask<UserDetailRsp>(GAME_CMD.GateCmdUserDetail)).SeasonRecordList[0];
            Assert.Equal((battles, battles * 3), (record.TotalNumberCount, record.Kill));
        }
    }

    [Fact]
    public async Task Whoever_leaves_a_battle_royale_gets_his_result_and_can_begin_the_next_while_others_fight()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo");
        await ada.Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10001 } });
        await bo.Try(GAME_CMD.GateCmdTeamApply, new TeamApply { Uid = ada.Uid });
        await ada.Try(GAME_CMD.GateCmdTeamAgreeApply, new TeamAgreeApply { Uid = bo.Uid });
        await bo.Try(GAME_CMD.GateCmdTeamReady, new TeamReady { ReadyType = TEAM_READY_TYPE.Ready });
        await ada.Try(GAME_CMD.GateCmdTeamJoinMatch);
        PlayedBattle battle = camp.Battles.Next();
        await battle.Register();
        await battle.Info();

        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdQuitBattle));
        await battle.Send(BATTLE_CMD.SurvivalSettlement, new SurvivalSettlement
        {
            Uid = ada.Uid, SettlementMap = { [ada.Uid] = new Settlement { UID = ada.Uid, KillCount = 2 } }, ResultList = { new CampResult { CampScore = 7 } },
        });
        Assert.Equal(2, (await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap[ada.Uid].KillCount);
        Assert.Contains("Ada has place 7", camp.Log);

        // His mate is still in it, and must be waited for.
        TeamMember mate = (await ada.Ask<GetTeamRsp>(GAME_CMD.GateCmdGetTeam)).TeamInfo.Members[bo.Uid];
        Assert.Equal((USER_STATUS.Playing, TEAM_READY_TYPE.Unready), (mate.Status, mate.ReadyType));
        // Nobody is asked for a place in his team while he fights.
        Guest cleo = await camp.Guest("Cleo");
        Assert.Equal(ERROR_CODE.ErrTeamGaming, await cleo.Try(GAME_CMD.GateCmdTeamApply, new TeamApply { Uid = ada.Uid }));
        Assert.Equal(ERROR_CODE.ErrTeamGaming, await ada.Try(GAME_CMD.GateCmdTeamJoinMatch));
        // Who doesn't want to wait sends him away.
        await ada.Try(GAME_CMD.GateCmdTeamKickOut, new TeamKickOut { Uid = bo.Uid });
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdTeamJoinMatch));
        await ada.Try(GAME_CMD.GateCmdQuitTeam);
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10001 }));
    }
}
