using LastCamp.Service.Links;

namespace LastCamp.Service.People;

/// <summary>Who goes into a battle together: a team, or somebody alone who looks for one.</summary>
sealed class Party(string id, Player leader, int mode, bool isTeam)
{
    public string Id { get; } = id;
    public bool IsTeam { get; } = isTeam;

    /// <summary>The leader comes first, here and in their battles.</summary>
    public List<Player> Members { get; } = [leader];

    public Player Leader => Members[0];
    public HashSet<Player> Ready { get; } = [];
    public int Mode { get; set; } = mode;

    /// <summary>Who may join without being asked for: the invited.</summary>
    public Calls Invited { get; } = new();

    /// <summary>Who has asked to be let in.</summary>
    public Calls Asking { get; } = new();

    public bool IsLooking { get; set; }

    /// <summary>When it began to look for a battle.</summary>
    public long Since { get; set; }

    public TEAM_STATUS Status => IsLooking ? TEAM_STATUS.Match : Members.Exists(static m => m.Battle is not null) ? TEAM_STATUS.Game : TEAM_STATUS.Wait;
    public bool IsFull => Members.Count >= Loadout.Mode(Mode).MaxCount;

    public void Crown(Player next)
    {
        Members.Remove(next);
        Members.Insert(0, next);
    }

    public void Tell(GAME_CMD cmd, IMessage? body = null, Player? except = null)
    {
        byte[] package = Packets.Push(cmd, body);
        foreach (Player member in Members)
        {
            if (member != except)
                member.Link?.Send(package);
        }
    }

    public TeamMember Describe(Player member) => new()
    {
        Uid = member.Uid,
        NickName = member.Name,
        CharacterId = Loadout.Fighter(member.Profile),
        CharacterModelId = Loadout.Outfit(member.Profile),
        WeaponId = Loadout.Gun(member.Profile),
        Level = member.Level,
        AvatarUrl = member.Face,
        SeatIndex = Members.IndexOf(member),
        Status = member.Status,
        ReadyType = Ready.Contains(member) ? TEAM_READY_TYPE.Ready : TEAM_READY_TYPE.Unready,
    };

    public Team Describe()
    {
        var team = new Team
        {
            TeamId = Id, Leader = Leader.Uid, Status = Status, GroupId = Mode, ModeList = { Mode }, SceneId = Loadout.Mode(Mode).Map[0], MaxMemberCount = Loadout.Mode(Mode).MaxCount,
        };
        foreach (Player member in Members)
            team.Members[member.Uid] = Describe(member);
        return team;
    }
}
