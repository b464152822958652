using LastCamp.Service.Links;
using LastCamp.Service.People;

namespace LastCamp.Service.Battles;

/// <summary>One battle: its participants, and the server that plays it. Its description is kept, so that it survives a restart of the camp.</summary>
sealed class Battle(BattleInfo info, IEnumerable<Player> players)
{
    readonly Dictionary<string, Player> people = players.ToDictionary(static p => p.Uid);

    public BattleInfo Info { get; } = info;
    public string Id => Info.BattleId;

    /// <summary>Short enough to tell battles apart, too short to register with.</summary>
    public string Mark => Id[..6];

    public long Since { get; } = Environment.TickCount64;

    /// <summary>The port that its server was told to open.</summary>
    public int Port => int.Parse(Info.TcpListenAddr.AsSpan(Info.TcpListenAddr.LastIndexOf(':') + 1));

    /// <summary>Its server is on the camp's own machine, as only a port was told.</summary>
    public bool IsHere => Info.TcpListenAddr.StartsWith(':');

    public bool IsStarted => Info.BattleStatus == BATTLE_STATUS.Start;
    public bool IsOver { get; set; }

    /// <summary>Too near its end for anybody to join.</summary>
    public bool IsClosed { get; set; }

    /// <summary>Somebody is out who didn't leave, and may watch the rest.</summary>
    public bool IsWatched { get; set; }

    public Link? Link { get; set; }

    /// <summary>When its server was last missed.</summary>
    public long AloneSince { get; set; }

    /// <summary>Ends its server, if this camp has started it.</summary>
    public Action EndServer { get; set; } = static () => { };

    /// <summary>The rivals near each player, by number, as the battle server sees it.</summary>
    public ILookup<string, string>? Near { get; set; }

    /// <summary>Players who are still in it, here or not.</summary>
    public IReadOnlyCollection<Player> People => people.Values;

    public Player? Find(string uid) => people.GetValueOrDefault(uid);

    public IEnumerable<Player> CampOf(Player player) => people.Values.Where(mate => Info.UserInfo[mate.Uid].CampId == Info.UserInfo[player.Uid].CampId);

    public IEnumerable<Player> RivalsNear(Player player) => Near?[player.Uid].Select(Find).OfType<Player>() ?? [];

    public IEnumerable<Player> FriendsOf(Party party) => people.Values.Where(player => party.Members.Exists(member => member.Profile.Friends.Contains(player.Uid)));

    /// <summary>
    /// The places that these people could take, all of one camp, and beside their friends if they can; null when they can't come in. First those that
    /// others have left, then those of bots: people who come and go shall not empty a battle.
    /// </summary>
    public IReadOnlyList<BattleUserInfo>? RoomFor(Party party)
    {
        if (!IsStarted || IsOver || IsClosed || Link is null || people.Count == 0 || party.Members.Exists(member => Info.UserInfo.ContainsKey(member.Uid)))
            return null;
        ILookup<int, Player> friends = FriendsOf(party).ToLookup(friend => Info.UserInfo[friend.Uid].CampId);
        return Info.UserInfo.Values.Where(static user => user.IsAi || user.HasLeft).GroupBy(static place => place.CampId).Where(places => places.Count() >= party.Members.Count)
            .MaxBy(places => (friends[places.Key].Count(), places.Count())) is { } places
            ? [.. places.OrderBy(static place => place.HasLeft).TakeLast(party.Members.Count)]
            : null;
    }

    public void Replace(BattleUserInfo before, BattleUserInfo user, Player player)
    {
        Info.UserInfo.Remove(before.UID);
        Info.UserInfo[user.UID] = user;
        people[player.Uid] = player;
    }

    public void Release(Player player)
    {
        people.Remove(player.Uid);
        player.Battle = null;
        Info.UserInfo[player.Uid].HasLeft = true;
    }

    /// <summary>All participants as every player may know them: without the keys.</summary>
    public Loading Announce()
    {
        var all = new Loading { BattleId = Mark, UserInfo = { Info.UserInfo.Clone() } };
        foreach (BattleUserInfo user in all.UserInfo.Values)
            user.BattleKey = "";
        return all;
    }

    public MatchSucPush Introduce()
    {
        var found = new MatchSucPush { ModeId = Info.ModeId, SceneId = Info.SceneId };
        foreach (BattleUserInfo user in Info.UserInfo.Values)
        {
            found.UserInfoMap[user.UID] = new MatchUserInfo
            {
                UID = user.UID,
                NickName = user.NickName,
                CampId = user.CampId,
                CharacterId = user.CharacterId,
                CharacterModelId = user.CharacterModelId,
                IsAi = user.IsAi,
                AiLevel = user.AiLevel,
                Index = user.Index,
                IsTeam = user.IsTeam,
            };
        }
        return found;
    }
}
