using Microsoft.Data.Sqlite;

namespace LastCamp.Service.People;

// Who stands together, for a camp that is closed and opened again in the middle of an evening.
sealed partial class Accounts
{
    /// <summary>Each team is written again about once a minute.</summary>
    static readonly TimeSpan Rhythm = TimeSpan.FromMinutes(1);

    /// <summary>How teams stand by now; none for one that is gone, or in which somebody is alone: he gets a new one when he comes.</summary>
    readonly Dictionary<string, Team?> teams = [];

    public void Changed(Party team)
    {
        if (team.IsTeam)
            teams[team.Id] = team.Members.Count > 1 ? team.Describe() : null;
    }

    /// <summary>The teams that were there until so long ago.</summary>
    public List<Team> Teams(TimeSpan ago) => ReadAll("team", Team.Parser,
        "DELETE FROM teams WHERE seen < unixepoch() - $ago; SELECT info FROM teams", ("$ago", (long)(ago + Rhythm).TotalSeconds));

    void WriteTeams()
    {
        foreach ((string id, Team? team) in teams)
        {
            using SqliteCommand change = team is null
                ? Command("DELETE FROM teams WHERE id = $id", ("$id", id))
                : Command("INSERT OR REPLACE INTO teams(id, info, seen) VALUES($id, $info, unixepoch())", ("$id", id), ("$info", team.ToByteArray()));
            change.ExecuteNonQuery();
        }
    }
}
