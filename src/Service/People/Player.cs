using LastCamp.Service.Battles;
using LastCamp.Service.Links;

namespace LastCamp.Service.People;

/// <summary>Somebody who has been here, and where he is now.</summary>
sealed class Player(string uid, string name, byte[] key, Profile profile)
{
    public string Uid { get; } = uid;
    public string Name { get; } = name;

    /// <summary>The public key of the one device that may use this name.</summary>
    public byte[] Key { get; } = key;

    public Profile Profile { get; } = profile;
    public Link? Link { get; set; }

    /// <summary>What his speech is encrypted with; each login gives another.</summary>
    public byte[] VoiceSecret { get; set; } = [];

    public Party? Party { get; set; }
    public Battle? Battle { get; set; }

    /// <summary>When his last battle ended, if he was away by then.</summary>
    public DateTimeOffset MissedEndAt { get; set; }

    /// <summary>How often others may ask him something: each time a card covers his screen, and his game answers.</summary>
    public Rate Cards { get; } = new(aSecond: 0.5, atOnce: 5);

    /// <summary>How often he may ask others something: he could found team after team, and invite somebody into each.</summary>
    public Rate Asks { get; } = new(aSecond: 0.2, atOnce: 5);

    /// <summary>How often he may speak to the whole camp.</summary>
    public Rate Shouts { get; } = new(aSecond: 0.5, atOnce: 5);

    /// <summary>How often he may speak to somebody alone, who can't escape it.</summary>
    public Rate Whispers { get; } = new(aSecond: 1, atOnce: 5);

    public Party? Team => Party is { IsTeam: true } ? Party : null;
    public bool IsHere => Link is not null;
    public int Level => 1 + Profile.Wins;

    /// <summary>The outfit whose face is shown.</summary>
    public string Face => Loadout.Outfit(Profile).ToString();

    public USER_STATUS Status => !IsHere ? USER_STATUS.Offline
        : Battle is not null ? USER_STATUS.Playing
        : Team is { Members.Count: > 1 } ? USER_STATUS.Teaming
        : USER_STATUS.Online;

    public void Tell(GAME_CMD cmd, IMessage? body = null) => Link?.Send(Packets.Push(cmd, body));

    public FriendDetail Describe() => new()
    {
        FriendUid = Uid, NickName = Name, UserStatus = Status, AvatarUrl = Face, Level = Level, LastLoginTimestamp = Profile.LastSeen,
    };
}
