using LastCamp.Service.Links;
using LastCamp.Service.People;

namespace LastCamp.Service.Gathering;

// Teams: who belongs together, who leads, who is ready.
sealed partial class Lobby
{
    readonly Dictionary<string, Party> teams = [];

    int lastTeam;

    void HearTeams()
    {
        Hear<CreateTeam>(GAME_CMD.GateCmdCreateTeam, (player, m) => CanCreate(player, m.ModeList) is var no && no != ERROR_CODE.Success
            ? new CreateTeamRsp { ErrorCode = no }
            : new CreateTeamRsp { TeamInfo = Found(player, m.ModeList[0]).Describe() });
        Hear<GetTeam>(GAME_CMD.GateCmdGetTeam, static (player, _) => new GetTeamRsp { TeamInfo = player.Team?.Describe() });
        Hear<TeamInvite>(GAME_CMD.GateCmdTeamInvite, (player, m) => Invite(player, m.InviteeUid));
        Hear<JoinTeam>(GAME_CMD.GateCmdJoinTeam, (player, m) =>
        {
            ERROR_CODE no = Accept(player, m.TeamId);
            return new JoinTeamRsp { ErrorCode = no, TeamInfo = no == ERROR_CODE.Success ? player.Party!.Describe() : null };
        });
        Hear<TeamApply>(GAME_CMD.GateCmdTeamApply, (player, m) => Apply(player, m.Uid));
        Hear<TeamAgreeApply>(GAME_CMD.GateCmdTeamAgreeApply, (player, m) => AgreeApply(player, m.Uid));
        Hear<TeamRefuse>(GAME_CMD.GateCmdTeamRefuse, (player, m) => m.TeamId.Length > 0 ? RefuseInvitation(player, m.TeamId) : RefuseApply(player, m.Uid));
        Hear<QuitTeam>(GAME_CMD.GateCmdQuitTeam, (player, _) =>
        {
            if (player.Team is null)
                return ERROR_CODE.ErrTeamNoFound;
            LeaveParty(player);
            return ERROR_CODE.Success;
        });
        Hear<TeamReady>(GAME_CMD.GateCmdTeamReady, static (player, m) => player.Team is not { } team ? ERROR_CODE.ErrTeamNoFound
            : team.IsLooking ? ERROR_CODE.ErrTeamMatching
            : SetReady(team, player, m.ReadyType == TEAM_READY_TYPE.Ready));
        Hear<ChangeMode>(GAME_CMD.GateCmdChangeMode, (player, m) => Lead(player, team => ChangeMode(team, m.ModeList)));
        Hear<ChangeLeader>(GAME_CMD.GateCmdChangeLeader, (player, m) => Lead(player, team =>
            team.Members.Find(other => other.Uid == m.Uid) is { } next ? Crown(team, next) : ERROR_CODE.ErrInvalid));
        // Those who are back from a battle needn't wait for whoever still fights.
        Hear<TeamKickOut>(GAME_CMD.GateCmdTeamKickOut, (player, m) => Rule(player, team =>
        {
            if (team.Members.Find(other => other.Uid == m.Uid) is not { } unwanted || unwanted == player)
                return ERROR_CODE.ErrInvalid;
            LeaveParty(unwanted, GAME_CMD.GateCmdTeamKickOutPush, new TeamKickOutPush { Uid = m.Uid });
            return ERROR_CODE.Success;
        }));
    }

    static ERROR_CODE CanCreate(Player player, IList<int> modes) => player.Battle is not null ? ERROR_CODE.ErrUserPlaying
        : player.Team is not null ? ERROR_CODE.ErrAlreadyTeam
        : modes.Count == 0 || Loadout.FindMode(modes[0]) is null ? ERROR_CODE.ErrModeIdInvalid
        : ERROR_CODE.Success;

    Party Found(Player player, int mode)
    {
        LeaveParty(player);
        var team = new Party($"{++lastTeam}", player, mode, isTeam: true);
        return player.Party = teams[team.Id] = team;
    }

    /// <summary>Whoever stood together when the camp was closed does so again, if it was only a moment ago.</summary>
    void RestoreTeams()
    {
        foreach (Team told in accounts.Teams(options.KeepsPlace))
        {
            Player[] members = [.. told.Members.Values.OrderBy(static member => member.SeatIndex).Select(member => Find(member.Uid)).OfType<Player>()];
            if (members.Length < 2 || Loadout.FindMode(told.GroupId) is null)
                continue;
            var team = new Party(told.TeamId, members[0], told.GroupId, isTeam: true);
            team.Members.AddRange(members[1..]);
            teams[team.Id] = team;
            foreach (Player member in members)
            {
                member.Party = team;
                KeepPlace(member);
            }
        }
        // Those of running battles have their numbers there, too.
        lastTeam = battles.Values.SelectMany(static battle => battle.Info.UserInfo.Values).Select(static user => user.TeamId).Concat(teams.Keys)
            .Select(static id => int.TryParse(id, out int number) ? number : 0).DefaultIfEmpty().Max();
    }

    ERROR_CODE Invite(Player from, string uid)
    {
        if (!players.TryGetValue(uid, out Player? guest) || !guest.IsHere)
            return ERROR_CODE.ErrUserOffline;
        if (guest == from || guest.Status == USER_STATUS.Teaming)
            return ERROR_CODE.ErrUserTeaming;
        if (guest.Battle is not null || from.Battle is not null)
            return ERROR_CODE.ErrUserPlaying;
        Party team = from.Team ?? Found(from, from.Party?.Mode ?? Loadout.FirstMode);
        if (team.IsFull)
            return ERROR_CODE.ErrTeamFull;
        return Ring(team.Invited, uid, () => Card(from, guest, GAME_CMD.GateCmdTeamInvitePush, new TeamInvitePush
        {
            TeamId = team.Id,
            NickName = from.Name,
            AvatarUrl = from.Face,
            CharacterId = Loadout.Fighter(from.Profile),
            Level = from.Level,
            ModeList = { team.Mode },
            SceneId = Loadout.Mode(team.Mode).Map[0],
            MemberCount = team.Members.Count,
        }));
    }

    ERROR_CODE Accept(Player player, string id) =>
        !teams.TryGetValue(id, out Party? team) || !team.Invited.Holds(player.Uid) ? ERROR_CODE.ErrTeamNoFound : Join(player, team);

    // Whoever sees friends in a team can ask its leader.
    ERROR_CODE Apply(Player player, string uid)
    {
        if (!players.TryGetValue(uid, out Player? member) || member.Team is not { } team || team == player.Team)
            return ERROR_CODE.ErrTeamNoFound;
        if (team.Status == TEAM_STATUS.Game)
            return ERROR_CODE.ErrTeamGaming;
        if (team.IsFull)
            return ERROR_CODE.ErrTeamFull;
        return Ring(team.Asking, player.Uid, () => Card(player, team.Leader, GAME_CMD.GateCmdTeamApplyPush, new TeamApplyPush
        {
            Uid = player.Uid,
            NickName = player.Name,
            AvatarUrl = player.Face,
            CharacterId = Loadout.Fighter(player.Profile),
            Level = player.Level,
            ModeList = { team.Mode },
            SceneId = Loadout.Mode(team.Mode).Map[0],
            MemberCount = team.Members.Count,
        }));
    }

    /// <summary>Asks by a card, unless the same one has just been shown.</summary>
    static ERROR_CODE Ring(Calls calls, string uid, Func<bool> show) => calls.Rings(uid) || calls.Ring(uid, show) ? ERROR_CODE.Success : ERROR_CODE.ErrUserMute;

    /// <summary>Shows a card on this player's screen; false while he plays, or when too many came to him, or from the other. Friends needn't wait for strangers.</summary>
    static bool Card(Player from, Player asked, GAME_CMD command, IMessage card)
    {
        bool isFriend = asked.Profile.Friends.Contains(from.Uid);
        if (asked.Battle is not null || (!isFriend && asked.Cards.IsSpent) || !from.Asks.Take())
            return false;
        if (!isFriend)
            asked.Cards.Take();
        asked.Tell(command, card);
        return true;
    }

    ERROR_CODE AgreeApply(Player leader, string uid)
    {
        if (leader.Team is not { } team || team.Leader != leader)
            return ERROR_CODE.ErrTeamNoLeaderPower;
        if (!team.Asking.Holds(uid) || !players.TryGetValue(uid, out Player? player) || !player.IsHere)
            return ERROR_CODE.ErrUserOffline;
        ERROR_CODE no = Join(player, team);
        if (no == ERROR_CODE.Success)
            player.Tell(GAME_CMD.GateCmdTeamAgreeApplyPush, new TeamAgreeApplyPush { TeamInfo = team.Describe() });
        return no;
    }

    // Whoever has asked shall not wait in vain.
    ERROR_CODE RefuseInvitation(Player player, string id)
    {
        if (!teams.TryGetValue(id, out Party? team) || !team.Invited.Forget(player.Uid))
            return ERROR_CODE.ErrTeamNoFound;
        team.Tell(GAME_CMD.GateCmdTeamRefusePush, new TeamRefusePush { NickName = player.Name });
        return ERROR_CODE.Success;
    }

    ERROR_CODE RefuseApply(Player leader, string uid)
    {
        if (leader.Team is not { } team || team.Leader != leader || !team.Asking.Forget(uid))
            return ERROR_CODE.ErrTeamNoFound;
        Find(uid)?.Tell(GAME_CMD.GateCmdTeamRefusePush, new TeamRefusePush { NickName = leader.Name });
        return ERROR_CODE.Success;
    }

    ERROR_CODE Join(Player player, Party team)
    {
        if (player.Battle is not null)
            return ERROR_CODE.ErrUserPlaying;
        if (team.Status == TEAM_STATUS.Game)
            return ERROR_CODE.ErrTeamGaming;
        if (team.IsFull)
            return ERROR_CODE.ErrTeamFull;
        // Whoever joins shall come along.
        if (team.IsLooking)
            StopLooking(team);
        // Those whom he has invited himself and joins now have nothing to accept any more: they would only change places.
        team.Members.ForEach(member => player.Team?.Invited.Forget(member.Uid));
        LeaveParty(player);
        team.Members.Add(player);
        accounts.Changed(team);
        team.Invited.Forget(player.Uid);
        team.Asking.Forget(player.Uid);
        player.Party = team;
        team.Tell(GAME_CMD.GateCmdJoinTeamPush, new JoinTeamPush { Member = team.Describe(player) }, except: player);
        foreach (Player member in team.Members)
            TellFriends(member);
        return ERROR_CODE.Success;
    }

    /// <summary>Out of a team, or out of the queue alone. The others hear that he has left, unless they are told something else.</summary>
    void LeaveParty(Player player, GAME_CMD news = GAME_CMD.GateCmdQuitTeamPush, IMessage? told = null)
    {
        if (player.Party is not { } party)
            return;
        if (party.IsLooking)
            StopLooking(party);
        if (party.IsTeam)
            party.Tell(news, told ?? new QuitTeamPush { Uid = player.Uid });
        bool led = party.Leader == player;
        player.Party = null;
        party.Members.Remove(player);
        party.Ready.Remove(player);
        accounts.Changed(party);
        if (party.Members.Count == 0)
            teams.Remove(party.Id);
        else if (led)
            PassOnLead(party);
        TellFriends(player);
    }

    /// <summary>Whoever loses his link gets his place back for a while, in a battle until it ends.</summary>
    void KeepPlace(Player player)
    {
        if (player.Battle is not null || player.Party is null)
            return;
        if (player.Party.IsLooking)
            StopLooking(player.Party);
        if (player.Team is not { } team)
        {
            LeaveParty(player);
            return;
        }
        // Without him nobody shall begin.
        SetReady(team, player, false);
        byte[] login = player.VoiceSecret;
        worker.After(options.KeepsPlace / 8, () =>
        {
            if (IsStillAway() && team.Leader == player)
                PassOnLead(team);
        });
        worker.After(options.KeepsPlace, () =>
        {
            if (IsStillAway())
                LeaveParty(player);
        });

        bool IsStillAway() => player is { IsHere: false, Battle: null } && player.VoiceSecret == login && player.Team == team;
    }

    static ERROR_CODE SetReady(Party team, Player player, bool ready)
    {
        if (ready ? team.Ready.Add(player) : team.Ready.Remove(player))
            team.Tell(GAME_CMD.GateCmdTeamReadyPush, new TeamReadyPush { Uid = player.Uid, ReadyType = ready ? TEAM_READY_TYPE.Ready : TEAM_READY_TYPE.Unready });
        return ERROR_CODE.Success;
    }

    ERROR_CODE ChangeMode(Party team, IList<int> modes)
    {
        if (modes.Count == 0 || Loadout.FindMode(modes[0]) is not { } mode)
            return ERROR_CODE.ErrModeIdInvalid;
        if (team.Members.Count > mode.MaxCount)
            return ERROR_CODE.ErrTeamFull;
        team.Mode = mode.ModeId;
        accounts.Changed(team);
        team.Tell(GAME_CMD.GateCmdChangeModePush, new ChangeModePush { GroupId = mode.ModeId, ModeList = { mode.ModeId }, SceneId = mode.Map[0] });
        team.Invited.RingAgain();
        team.Asking.RingAgain();
        return ERROR_CODE.Success;
    }

    /// <summary>To somebody who is here, if there is one.</summary>
    void PassOnLead(Party team) => Crown(team, team.Members.Find(static member => member.IsHere) ?? team.Leader);

    ERROR_CODE Crown(Party team, Player next)
    {
        team.Crown(next);
        accounts.Changed(team);
        team.Tell(GAME_CMD.GateCmdChangeLeaderPush, new ChangeLeaderPush { Uid = next.Uid });
        team.Asking.RingAgain();
        return ERROR_CODE.Success;
    }

    /// <summary>Does what only the leader of a waiting team may do.</summary>
    static ERROR_CODE Lead(Player player, Func<Party, ERROR_CODE> does) =>
        Rule(player, team => team.Status == TEAM_STATUS.Game ? ERROR_CODE.ErrTeamGaming : does(team));

    /// <summary>Does what only the leader may do, also while somebody is in a battle.</summary>
    static ERROR_CODE Rule(Player player, Func<Party, ERROR_CODE> does) => player.Team is not { } team ? ERROR_CODE.ErrTeamNoFound
        : team.Leader != player ? ERROR_CODE.ErrTeamNoLeaderPower
        : team.IsLooking ? ERROR_CODE.ErrTeamMatching
        : does(team);
}
