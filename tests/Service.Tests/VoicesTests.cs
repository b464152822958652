using LastCamp.Engine;

namespace LastCamp.Service.Tests;

/// <summary>Who hears whom, in the camp and in battles.</summary>
public class VoicesTests
{
    static readonly TimeSpan Patience = TimeSpan.FromSeconds(60), Way = TimeSpan.FromSeconds(0.15);

    readonly Dictionary<string, Phone> phones = [];
    readonly Dictionary<ulong, string> names = [];
    ushort word;

    [Fact]
    public async Task Only_those_who_play_together_hear_each_other()
    {
        await using TestCamp camp = await TestCamp.Open();
        Guest ada = await camp.Guest("Ada"), bo = await camp.Guest("Bo"), cleo = await camp.Guest("Cleo");
        foreach (Guest guest in (Guest[])[ada, bo, cleo])
            (phones[guest.Name], names[ulong.Parse(guest.Uid)]) = (new Phone(camp.Port, guest.VoiceSecret), guest.Name);
        // He has seen how Bo's datagrams begin, but not his secret.
        phones["a stranger"] = new Phone(camp.Port, [.. bo.VoiceSecret[..SpeechSeal.TicketSize], .. ada.VoiceSecret[SpeechSeal.TicketSize..]]);
        await Hear();

        await ada.Try(GAME_CMD.GateCmdCreateTeam, new CreateTeam { ModeList = { 10004 } });
        await ada.Try(GAME_CMD.GateCmdTeamInvite, new TeamInvite { InviteeUid = bo.Uid });
        await bo.Ask<JoinTeamRsp>(GAME_CMD.GateCmdJoinTeam, new JoinTeam { TeamId = (await bo.Heard<TeamInvitePush>(GAME_CMD.GateCmdTeamInvitePush)).TeamId });
        await Hear("Ada to Bo", "Bo to Ada");

        // A list can leave people out, but let nobody in.
        phones["Bo"].SpeakOnlyTo(ulong.Parse(cleo.Uid));
        await Hear("Ada to Bo");
        phones["Bo"].SpeakOnlyTo(ulong.Parse(cleo.Uid), ulong.Parse(ada.Uid));
        await Hear("Ada to Bo", "Bo to Ada");

        await bo.Try(GAME_CMD.GateCmdTeamReady, new TeamReady { ReadyType = TEAM_READY_TYPE.Ready });
        await ada.Try(GAME_CMD.GateCmdTeamJoinMatch);
        await cleo.Try(GAME_CMD.GateCmdMatch, new Match { MatchId = 10004 });
        MatchSucPush found = await cleo.Heard<MatchSucPush>(GAME_CMD.GateCmdMatchSucPush);
        Assert.NotEqual(found.UserInfoMap[ada.Uid].CampId, found.UserInfoMap[cleo.Uid].CampId);
        PlayedBattle battle = camp.Battles.Next();
        await battle.Register();
        await Hear("Ada to Bo", "Bo to Ada");

        // A rival is near Bo; he hears him, as far as Bo's own list allows.
        var near = new NearbyPlayers { List = { new NearbyPlayer { Uid = bo.Uid, NearUid = cleo.Uid }, new NearbyPlayer { Uid = cleo.Uid, NearUid = bo.Uid } } };
        await battle.Send(BATTLE_CMD.NearbyPlayers, near);
        await Hear("Ada to Bo", "Bo to Ada", "Bo to Cleo", "Cleo to Bo");
        phones["Bo"].SpeakOnlyTo(ulong.Parse(ada.Uid));
        await Hear("Ada to Bo", "Bo to Ada", "Cleo to Bo");
        await battle.Send(BATTLE_CMD.NearbyPlayers, new NearbyPlayers());
        await Hear("Ada to Bo", "Bo to Ada");

        // Still of one team, but one fights and the other is back in the camp.
        Assert.Equal(ERROR_CODE.Success, await bo.Try(GAME_CMD.GateCmdQuitBattle, new QuitBattle()));
        await Hear();
        foreach (Phone phone in phones.Values)
            phone.Dispose();
    }

    /// <summary>All speak at once, again and again, until just these have been heard; and then nobody else may be.</summary>
    async Task Hear(params string[] expected)
    {
        long end = Environment.TickCount64 + (long)Patience.TotalMilliseconds;
        string[] heard = await Round();
        while (!heard.SequenceEqual(expected) && Environment.TickCount64 < end)
            heard = await Round();
        Assert.Equal(expected, heard);
        for (int i = 0; i < 3; i++)
            Assert.Subset(expected.ToHashSet(), (await Round()).ToHashSet());
    }

    async Task<string[]> Round()
    {
        word++;
        foreach (Phone phone in phones.Values)
            phone.Say(word);
        await Task.Delay(Way);
        return [.. phones.SelectMany(phone => phone.Value.WhoSaid(word).Select(from => $"{names[from]} to {phone.Key}")).Order()];
    }
}
