using System.Net;
using System.Net.Sockets;
using LastCamp.Service.Battles;

namespace LastCamp.Service.Tests;

/// <summary>What the owner of a camp reads when something is wrong, and what he can do.</summary>
public class OwnerTests
{
    const int Brawl = 10004, BattlePorts = 90;

    [Fact]
    public async Task He_is_told_once_that_no_port_is_free_and_battles_begin_as_soon_as_one_is()
    {
        await using TestCamp camp = await TestCamp.Open();
        Socket[] others = [.. Enumerable.Range(camp.Port + 10, BattlePorts).Select(Occupy).OfType<Socket>()];
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = Brawl });
        await camp.Reads("NO BATTLE CAN BEGIN");
        await bo.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10003 });
        await Task.Delay(TimeSpan.FromSeconds(1));
        Array.ForEach(others, static other => other.Dispose());
        await ada.Heard<MatchSucPush>(GAME_CMD.GateCmdMatchSucPush);
        Assert.Single(System.Text.RegularExpressions.Regex.Matches(camp.Log, "NO BATTLE CAN BEGIN"));
    }

    [Fact]
    public async Task He_reads_why_a_battle_server_has_ended()
    {
        await using TestCamp camp = await TestCamp.Open(servers: new BattleCommand("""sh -c "echo the map is missing >&2; echo '   at Somewhere' >&2; exit 1" """));
        Guest ada = await camp.Guest("Ada");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = Brawl });
        await camp.Reads("its server has ended. the map is missing" + Environment.NewLine);
    }

    [Fact]
    public async Task He_reads_that_a_battle_server_was_killed_and_not_what_it_said_before()
    {
        await using TestCamp camp = await TestCamp.Open(servers: new BattleCommand("""sh -c "echo 'Warning: md.BattleInfo' >&2; kill -9 $$" """));
        Guest ada = await camp.Guest("Ada");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = Brawl });
        await camp.Reads("its server has ended. Somebody killed it");
    }

    [Fact]
    public async Task He_cannot_open_two_camps_that_would_spoil_each_others_players()
    {
        await using TestCamp camp = await TestCamp.Open();
        IOException no = Assert.Throws<IOException>(() => new People.Accounts(Path.GetDirectoryName(camp.File)!, new Journal(TextWriter.Null)));
        Assert.Contains("open already", no.Message);
        await camp.Restart();
    }

    /// <summary>He may have lost his link to the camp, and his name may have letters that aren't on the owner's keyboard.</summary>
    [Fact]
    public async Task He_can_send_away_whoever_still_fights()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("\u0410da");
        await ada.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = Brawl });
        PlayedBattle battle = camp.Battles.Next();
        await battle.Register();
        await battle.Info();
        ada.Cut();
        await camp.Reads("has left");
        camp.Type("kick ada");
        Assert.Equal(ada.Uid, (await battle.Heard<UserQuitBattlePush>(BATTLE_CMD.UserQuitBattlePush)).Uid);
    }

    /// <summary>Else he would stand in it again as soon as he comes back.</summary>
    [Fact]
    public async Task Whoever_is_sent_away_leaves_his_team()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo");
        await ada.Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { Brawl } });
        await ada.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = bo.Uid });
        await bo.Try(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = (await bo.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).TeamId });
        camp.Type("kick bo");
        Assert.Equal(bo.Uid, (await ada.Heard<QuitTeamPush>(GAME_CMD.GateCmdQuitTeamPush)).Uid);
    }

    static Socket? Occupy(int port)
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        try
        {
            socket.Bind(new IPEndPoint(IPAddress.Any, port));
            return socket;
        }
        catch (SocketException)
        {
            // Somebody else does it for us.
            socket.Dispose();
            return null;
        }
    }
}
