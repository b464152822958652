namespace LastCamp.Service.Tests;

/// <summary>People who come while a battle is running.</summary>
public class JoiningTests
{
    [Fact]
    public async Task Late_friends_take_the_places_of_bots_until_the_end_is_near()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        PlayedBattle battle = await Look(camp, ada);
        await battle.Register();
        BattleInfo info = await battle.Info();

        await bo.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        MidwayJoinPush late = await battle.Heard<MidwayJoinPush>(BATTLE_CMD.MidwayJoinPush);
        BattleUserInfo user = Assert.Single(late.UserInfo).Value;
        BattleUserInfo bot = info.UserInfo[Assert.Single(late.AiList)];
        Assert.True(bot.IsAi);
        Assert.Equal((bo.Uid, bot.CampId), (user.UID, user.CampId));
        Assert.NotEqual(info.UserInfo[ada.Uid].CampId, user.CampId);
        Assert.Contains($"battle {battle.Id[..6]}: Bo joined", camp.Log);
        Assert.Equal(10, (await bo.Heard<MatchSucPush>(GAME_CMD.GateCmdMatchSucPush)).UserInfoMap.Count);
        Assert.Equal(user.BattleKey, (await bo.Heard<BattleAddrPush>(GAME_CMD.GateCmdBattleAddrPush)).BattleKey);

        await battle.Send(BATTLE_CMD.CloseMidway, new CloseMidway());
        await battle.Heard<CloseMidwayRsp>(BATTLE_CMD.CloseMidway);
        Assert.NotEqual(battle.Id, (await Look(camp, cleo)).Id);

        info.UserInfo.Remove(bot.UID);
        info.UserInfo[user.UID] = user;
        await battle.Report(info);
        Assert.Equal(1, (await bo.Ask<UserDetailRsp>(GAME_CMD.GateCmdUserDetail)).SeasonRecordList[0].TotalNumberCount);
    }

    [Fact]
    public async Task Whoever_comes_late_fights_beside_his_friends()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo");
        await ada.Try(GAME_CMD.GateCmdApplyFriend, new ApplyFriend { Uid = bo.Uid });
        await bo.Try(GAME_CMD.GateCmdAgreeFriendApply, new AgreeFriendApply { FriendUid = ada.Uid });
        PlayedBattle battle = await Look(camp, ada);
        await battle.Register();
        BattleInfo info = await battle.Info();

        await bo.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        MidwayJoinPush late = await battle.Heard<MidwayJoinPush>(BATTLE_CMD.MidwayJoinPush);
        Assert.Equal(info.UserInfo[ada.Uid].CampId, late.UserInfo[bo.Uid].CampId);
    }

    /// <summary>No bot comes back when they have left.</summary>
    [Fact]
    public async Task Whoever_comes_and_goes_again_and_again_empties_no_battle()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        PlayedBattle battle = await Look(camp, ada);
        await battle.Register();
        await battle.Info();
        int bots = 0;
        for (int i = 0; i < 4; i++)
        {
            Guest restless = await camp.Guest($"Restless {i}");
            await restless.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
            bots += (await battle.Heard<MidwayJoinPush>(BATTLE_CMD.MidwayJoinPush)).AiList.Count;
            await restless.Try(GAME_CMD.GateCmdQuitBattle);
        }
        Assert.InRange(bots, 1, 2);
    }

    static async Task<PlayedBattle> Look(TestCamp camp, Guest guest)
    {
        await guest.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        return camp.Battles.Next();
    }
}
