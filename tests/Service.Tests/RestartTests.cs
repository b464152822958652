using LastCamp.Game.Tests.App;
using LastCamp.Service.Battles;
using Microsoft.Data.Sqlite;

namespace LastCamp.Service.Tests;

/// <summary>What happens to players and battles when something breaks.</summary>
public class RestartTests
{
    /// <summary>A busy machine may need long until everybody is back.</summary>
    static readonly ServiceOptions Patient = TestCamp.InHurry with { BattlePatience = TimeSpan.FromMinutes(1) };

    [Fact]
    public async Task A_battle_survives_a_restart_of_the_camp_and_counts_once()
    {
        await using TestCamp camp = await TestCamp.Open(Patient);
        Guest ada = await camp.Guest("Ada");
        (PlayedBattle battle, BattleInfo info) = await Begin(camp, ada);

        await camp.Restart();
        Assert.Equal(ERROR_CODE.Success, await ada.Enter(camp.Port));
        Assert.Equal(info.UserInfo[ada.Uid].BattleKey, (await ada.Heard<ReconnectPush>(GAME_CMD.GateCmdReconnectPush)).BattleKey);
        await battle.Register();
        await battle.Report(info);
        Assert.Equal(10, (await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap.Count);

        // The answer to the report was lost, so it comes once more, to a camp that has started again meanwhile.
        await camp.Restart();
        await battle.Register();
        await battle.Report(info);
        await ada.Enter(camp.Port);
        Assert.Equal(1, (await ada.Ask<UserDetailRsp>(GAME_CMD.GateCmdUserDetail)).SeasonRecordList[0].WinCount);
    }

    [Fact]
    public async Task Whoever_has_left_a_battle_is_free_and_has_lost_it_once_also_after_a_restart()
    {
        await using TestCamp camp = await TestCamp.Open(Patient);
        Guest ada = await camp.Guest("Ada");
        (PlayedBattle battle, BattleInfo info) = await Begin(camp, ada);
        await ada.Try(GAME_CMD.GateCmdQuitBattle);

        await camp.Restart();
        await ada.Enter(camp.Port);
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10001 }));
        await battle.Register();
        await battle.Report(info);
        Assert.Equal(1, (await ada.Ask<UserDetailRsp>(GAME_CMD.GateCmdUserDetail)).SeasonRecordList[0].TotalNumberCount);
    }

    [Fact]
    public async Task Whoever_was_away_from_his_battle_for_too_long_is_not_asked_back()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo");
        (PlayedBattle missed, _) = await Begin(camp, bo);
        bo.Cut();
        await camp.Reads("Bo has left");
        await missed.Send(BATTLE_CMD.KickOutBattle, new KickOutBattle { Uid = bo.Uid });
        await missed.Heard<KickOutBattleRsp>(BATTLE_CMD.KickOutBattle);
        await bo.Enter(camp.Port);
        ReconnectPush told = await bo.Heard<ReconnectPush>(GAME_CMD.GateCmdReconnectPush);
        Assert.Equal((false, BATTLE_STATUS.GameOver), (told.IsBattle, told.BattleStatus));

        (PlayedBattle battle, _) = await Begin(camp, ada);
        await battle.Send(BATTLE_CMD.KickOutBattle, new KickOutBattle { Uid = ada.Uid });
        Assert.Equal(BATTLE_RESULT.Lose, (await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap[ada.Uid].Result);
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 }));
    }

    [Fact]
    public async Task A_team_whose_camp_was_closed_during_its_battle_or_after_it_still_stands_together_and_has_its_leader()
    {
        await using TestCamp camp = await TestCamp.Open(Patient with { KeepsPlace = TimeSpan.FromMinutes(5) });
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        await ada.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = bo.Uid });
        await bo.Try(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = (await bo.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).TeamId });
        await ada.Try(GAME_CMD.GateCmdChangeLeader, new ChangeLeader { Uid = bo.Uid });
        await ada.Try(GAME_CMD.GateCmdTeamReady, new TeamReady { ReadyType = TEAM_READY_TYPE.Ready });
        await bo.Try(GAME_CMD.GateCmdTeamJoinMatch);
        PlayedBattle battle = camp.Battles.Next();
        await battle.Register();
        BattleInfo info = await battle.Info();
        // He decides when they jump.
        Assert.Equal((true, 0, false), (info.UserInfo[bo.Uid].IsLeader, info.UserInfo[bo.Uid].Index, info.UserInfo[ada.Uid].IsLeader));

        await camp.Restart();
        foreach (Guest guest in (Guest[])[bo, ada, cleo])
            await guest.Enter(camp.Port);
        await cleo.Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10004 } });
        await battle.Register();
        await battle.Report(info);
        await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement);
        await Together();

        await camp.Restart();
        await ada.Enter(camp.Port);
        await bo.Enter(camp.Port);
        Assert.Equal(2, (await ada.Heard<ReconnectPush>(GAME_CMD.GateCmdReconnectPush)).TeamInfo.Members.Count);
        await Together();

        async Task Together()
        {
            Team team = (await bo.Ask<GetTeamRsp>(GAME_CMD.GateCmdGetTeam)).TeamInfo;
            Assert.Equal((bo.Uid, 2), (team.Leader, team.Members.Count));
        }
    }

    [Fact]
    public async Task A_camp_that_closes_sends_everybody_home_but_lets_battles_end()
    {
        const int Closing = 3;
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { Wait = TimeSpan.FromSeconds(3) });
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        (PlayedBattle battle, BattleInfo info) = await Begin(camp, ada);
        await bo.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10003 });

        Task closed = camp.Close();
        foreach (Guest guest in (Guest[])[bo, cleo])
            Assert.Equal(Closing, (await guest.Heard<LoginOutPush>(GAME_CMD.GateCmdLoginOutPush)).Cause);
        Assert.Equal(ERROR_CODE.ErrOfficialLimit, await cleo.Enter(camp.Port));
        Assert.False(closed.IsCompleted);
        await battle.Report(info);
        Assert.NotEmpty((await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap);
        Assert.Equal(Closing, (await ada.Heard<LoginOutPush>(GAME_CMD.GateCmdLoginOutPush)).Cause);
        await closed;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task A_battle_without_a_result_costs_nobody_anything(bool crashes)
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        (PlayedBattle battle, _) = await Begin(camp, ada);
        if (crashes)
            battle.Crash();
        else
            battle.Cut();
        Assert.Empty((await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap);
        Assert.Equal(0, (await ada.Ask<UserDetailRsp>(GAME_CMD.GateCmdUserDetail)).SeasonRecordList[0].TotalNumberCount);
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 }));
    }

    [Fact]
    public async Task A_battle_server_that_hangs_keeps_nobody()
    {
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { BattleSilence = TimeSpan.FromSeconds(3) });
        Guest ada = await camp.Guest("Ada");
        await Begin(camp, ada);
        Assert.Empty((await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap);
    }

    /// <summary>Else it would keep its port, and its share of the machine.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task A_battle_server_that_never_reports_or_has_no_players_to_wait_for_is_ended(bool leaves)
    {
        using var folder = new TestFolder();
        string number = Path.Combine(folder.Path, "process");
        await using TestCamp camp = await TestCamp.Open(leaves ? Patient : null, new BattleCommand($"""sh -c "echo $$ > {number}; exec sleep 1000" """));
        Guest ada = await camp.Guest("Ada");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        await ada.Heard<MatchSucPush>(GAME_CMD.GateCmdMatchSucPush);
        Assert.True(SpinWait.SpinUntil(() => File.Exists(number) && new FileInfo(number).Length > 0, TimeSpan.FromSeconds(30)));
        if (leaves)
            await ada.Try(GAME_CMD.GateCmdQuitBattle);
        else
            Assert.Empty((await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap);
        int process = int.Parse(await File.ReadAllTextAsync(number));
        Assert.True(SpinWait.SpinUntil(() => System.Diagnostics.Process.GetProcesses().All(running => running.Id != process), TimeSpan.FromSeconds(30)));
    }

    /// <summary>So it is when the game is built anew while the camp is open. All players would be turned away at the door of the battle.</summary>
    [Fact]
    public async Task A_battle_server_of_another_build_gets_no_players()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        await camp.Battles.Next().Introduce("another");
        Assert.Empty((await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap);
        Assert.Equal(Notice_TYPE.GameNotice, (await ada.Heard<NoticePush>(GAME_CMD.GateCmdNoticePush)).Notice.NoticeType);
        Assert.Contains("not of the same build", camp.Log);
    }

    [Fact]
    public async Task A_battle_server_whose_link_broke_goes_on_over_the_next()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        (PlayedBattle battle, BattleInfo info) = await Begin(camp, ada);
        battle.Cut();
        await camp.Reads("is broken");
        await battle.Register();
        await battle.Report(info);
        Assert.NotEmpty((await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement)).SettlementMap);
    }

    /// <summary>The player never finds his way into it, so bots fight it out.</summary>
    [Fact]
    public async Task A_real_battle_server_takes_a_battle_over_and_reports_its_end()
    {
        await using TestCamp camp = await TestCamp.Open(TestCamp.InHurry with { BattlePatience = TimeSpan.FromMinutes(5) }, new LiveBattles());
        Guest ada = await camp.Guest("Ada");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        await ada.Heard<BattleAddrPush>(GAME_CMD.GateCmdBattleAddrPush);
        while (!camp.Log.Contains("has ended", StringComparison.Ordinal))
        {
            Assert.DoesNotContain("broken off", camp.Log);
            await Task.Delay(100);
        }
        // The bots have looked for each other all over the map.
        var score = System.Text.RegularExpressions.Regex.Match(camp.Log, @"has ended, (\d+) \(.*\) : (\d+) \(bots\)");
        Assert.InRange(int.Parse(score.Groups[1].Value) + int.Parse(score.Groups[2].Value), 15, 60);
        Assert.Equal(1, (await ada.Ask<UserDetailRsp>(GAME_CMD.GateCmdUserDetail)).SeasonRecordList[0].TotalNumberCount);
        Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 }));
    }

    [Fact]
    public async Task A_result_that_cannot_be_written_is_told_to_nobody_until_it_is()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        (PlayedBattle battle, BattleInfo info) = await Begin(camp, ada);
        using var bo = new Guest("Bo");
        Task reported;
        Task<UserSettlement> told;
        using (var other = new SqliteConnection($"Data Source={camp.File};Pooling=False"))
        {
            other.Open();
            using SqliteTransaction holding = other.BeginTransaction(System.Data.IsolationLevel.Serializable);
            reported = battle.Report(info);
            told = ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement);
            await camp.Reads("CAN'T BE KEPT");
            for (int i = 0; i < 6; i++)
            {
                using var again = new Guest("Bo", bo.Device);
                Assert.Equal(ERROR_CODE.ErrInvalid, await again.Enter(camp.Port));
            }
            Assert.False(reported.IsCompleted || told.IsCompleted);
            // She can play on meanwhile.
            Assert.Equal(ERROR_CODE.Success, await ada.Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10004 } }));
        }
        await reported;
        Assert.NotEmpty((await told).SettlementMap);
        Assert.Contains("can be kept again", camp.Log);
        Assert.Equal(ERROR_CODE.Success, await bo.Enter(camp.Port));

        await camp.Restart();
        await ada.Enter(camp.Port);
        Assert.Equal(1, (await ada.Ask<UserDetailRsp>(GAME_CMD.GateCmdUserDetail)).SeasonRecordList[0].TotalNumberCount);
    }

    [Fact]
    public async Task Whoever_deletes_the_file_of_an_open_camp_hears_of_it_and_loses_nothing()
    {
        // There nobody can.
        if (OperatingSystem.IsWindows())
            return;
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada");
        (PlayedBattle battle, BattleInfo info) = await Begin(camp, ada);
        File.Delete(camp.File);
        await camp.Reads("written again");
        // Even if the camp crashed now.
        using (var other = new SqliteConnection($"Data Source={camp.File};Pooling=False;Mode=ReadOnly"))
        {
            other.Open();
            using SqliteCommand ask = other.CreateCommand();
            ask.CommandText = "SELECT name FROM players";
            Assert.Equal("Ada", ask.ExecuteScalar());
        }
        await battle.Report(info);
        await ada.Heard<UserSettlement>(GAME_CMD.GateCmdUsersettlement);

        await camp.Restart();
        await ada.Enter(camp.Port);
        Assert.Equal(1, (await ada.Ask<UserDetailRsp>(GAME_CMD.GateCmdUserDetail)).SeasonRecordList[0].TotalNumberCount);
    }

    static async Task<(PlayedBattle, BattleInfo)> Begin(TestCamp camp, Guest guest)
    {
        await guest.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        PlayedBattle battle = camp.Battles.Next();
        await battle.Register();
        return (battle, await battle.Info());
    }
}
