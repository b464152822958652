using LastCamp.Game.GameData;
using LastCamp.Service.Battles;
using LastCamp.Service.People;

namespace LastCamp.Service.Gathering;

// From "play" to a found battle, alone or as a team.
sealed partial class Lobby
{
    readonly List<Party> looking = [];

    void HearQueue()
    {
        Hear<Match>(GAME_CMD.GateCmdMatch, (player, m) =>
        {
            if (player.Battle is not null)
                return ERROR_CODE.ErrUserPlaying;
            if (player.Party is not null)
                return player.Team is null ? ERROR_CODE.ErrAlreadyMatch : ERROR_CODE.ErrUserTeaming;
            if (Loadout.FindMode(m.MatchId) is null)
                return ERROR_CODE.ErrModeIdInvalid;
            player.Party = new Party("", player, m.MatchId, isTeam: false);
            return Look(player.Party);
        });
        Hear<ExitMatch>(GAME_CMD.GateCmdExitmatch, (player, _) =>
        {
            if (player.Party is not { IsTeam: false, IsLooking: true })
                return ERROR_CODE.ErrMatchInvalid;
            LeaveParty(player);
            return ERROR_CODE.Success;
        });
        Hear<TeamJoinMatch>(GAME_CMD.GateCmdTeamJoinMatch, (player, _) => Lead(player, team =>
            team.Members.Exists(member => member != player && !team.Ready.Contains(member)) ? ERROR_CODE.ErrTeamNoReady : Look(team)));
        Hear<TeamQuitMatch>(GAME_CMD.GateCmdTeamQuitMatch, (player, _) =>
        {
            if (player.Team is not { IsLooking: true } team)
                return ERROR_CODE.ErrMatchInvalid;
            StopLooking(team);
            return ERROR_CODE.Success;
        });
    }

    ERROR_CODE Look(Party party)
    {
        (party.IsLooking, party.Since) = (true, Environment.TickCount64);
        looking.Add(party);
        if (party.IsTeam)
            party.Tell(GAME_CMD.GateCmdTeamJoinMatchPush);
        return ERROR_CODE.Success;
    }

    void StopLooking(Party party)
    {
        Dequeue(party);
        if (party.IsTeam)
            party.Tell(GAME_CMD.GateCmdTeamQuitMatchPush);
    }

    void Dequeue(Party party)
    {
        party.IsLooking = false;
        looking.Remove(party);
    }

    /// <summary>A battle begins when it is full, or when its first party has waited long enough: then bots take the free places. Until then people can take theirs in a running one.</summary>
    void FillBattles()
    {
        if (closing)
            return;
        isCrowded &= looking.Count > 0;
        foreach (int id in looking.Select(static party => party.Mode).Distinct().ToList())
        {
            ExcelData.MatchItem mode = Loadout.Mode(id);
            while (true)
            {
                List<Party>[] camps = Draw.Camps(mode, looking.Where(party => party.Mode == id));
                List<Party> all = [.. camps.SelectMany(static camp => camp)];
                if (all.Count == 0)
                    break;
                bool isFull = all.Sum(static party => party.Members.Count) == mode.MaxTeamCount * mode.MaxCount;
                if (!isFull && JoinBattles(mode))
                    continue;
                if (!isFull && Environment.TickCount64 - all.Min(static party => party.Since) < options.Wait.TotalMilliseconds)
                    break;
                if (!Begin(mode, camps, all) && !JoinBattles(mode))
                    break;
            }
        }
    }
}
