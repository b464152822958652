using System.Net;
using System.Security.Cryptography;
using LastCamp.Engine;
using LastCamp.Game.App;
using LastCamp.Service.Links;
using LastCamp.Service.People;
using BattleVersion = LastCamp.Game.Net.BattleVersion;

namespace LastCamp.Service.Gathering;

// Who comes in, who goes, and what each link may ask.
sealed partial class Lobby
{
    const int MostOthers = 50;

    static readonly TimeSpan UntilLogin = TimeSpan.FromSeconds(10), LongestSilence = TimeSpan.FromSeconds(15);

    readonly HashSet<Link> links = [];
    readonly Newcomers newcomers = new();

    /// <summary>Who had another version since the last figures. Games try again, and strangers can give any names.</summary>
    readonly HashSet<string> others = [];

    string told = "", lastStranger = "";
    int strangers;
    int online;

    /// <summary>How many players are here.</summary>
    public int Online => Volatile.Read(ref online);

    public void Arrive(Link link) => worker.Do(() => links.Add(link));

    public void Leave(Link link) => worker.Do(() =>
    {
        links.Remove(link);
        if (link.Player is not { } player || player.Link != link)
            return;
        player.Link = null;
        Interlocked.Decrement(ref online);
        journal.Write($"{player.Name} has left");
        KeepPlace(player);
        TellFriends(player);
    });

    /// <summary>Called by a link's own thread: packets are read and signatures checked there, and handled in turn here.</summary>
    public void Take(Link link, CmdPacket packet)
    {
        PkgHead head = packet.Head;
        if (head.Cmd == (uint)GAME_CMD.GateCmdHello)
        {
            string nonce = DeviceProof.NewNonce();
            link.Question = nonce + Mark;
            link.Send(Welcome(head, nonce));
        }
        else if (head.Cmd == (uint)GAME_CMD.GateCmdLogin)
        {
            Login asked = Login.Parser.ParseFrom(packet.Body);
            byte[]? key = DeviceProof.Check(asked.DeviceId, link.Question, asked.Token);
            link.Question = "";
            Handle(link, head, () => LetIn(link, head, asked, key));
        }
        else if (commands.TryGetValue(head.Cmd, out Command<Player> command))
        {
            IMessage asked = command.Parser.ParseFrom(packet.Body);
            Handle(link, head, () => Answer(link, head, player => command.Does(player, asked)));
        }
        else
        {
            worker.Do(() => Answer(link, head, _ => Refusals.To(head.Cmd)));
        }
    }

    // Whoever gets no answer takes his link for broken, so he gets one whatever fails here.
    void Handle(Link link, PkgHead head, Action what) => worker.Do(() =>
    {
        try
        {
            what();
        }
        catch
        {
            link.Send(Packets.Answer(head, Refusals.To(head.Cmd)));
            throw;
        }
    });

    /// <summary>Tells the owner who was dropped. Strangers are only counted: there may be thousands.</summary>
    public void Blame(Link link, string why) => worker.Do(() =>
    {
        if (link.Player is { } player)
            journal.Write($"{player.Name}, from {link.From}, was dropped: {why}");
        else
            (strangers, lastStranger) = (strangers + 1, $"{link.From}: {why}");
    });

    // A quiet camp has no news.
    void TellHowItGoes()
    {
        if (strangers > 0)
            journal.Write($"{Journal.Count(strangers, "stranger")} dropped who didn't speak like the game. The last was {lastStranger}");
        strangers = 0;
        others.Clear();
        if (Numbers == told)
            return;
        told = Numbers;
        journal.Write($"{told}, {Environment.WorkingSet >> 20} MB");
    }

    string Numbers => $"{Journal.Count(Online, "player")}, {Journal.Count(battles.Count, "battle")}";

    void Answer(Link link, PkgHead head, Func<Player, IMessage?> ask)
    {
        if (link.Player is not { } player)
        {
            link.Close("not logged in");
            return;
        }
        // Whoever has come again over another link speaks there.
        if (player.Link != link)
            return;
        if (ask(player) is { } answer)
            link.Send(Packets.Answer(head, answer));
    }

    byte[] Welcome(PkgHead asked, string nonce) =>
        Packets.Answer(asked, new HelloRsp { Version = Version }, ("name", options.Name), ("players", $"{Online}"), ("nonce", nonce), ("content", OffersContent ? "here" : ""));

    void LetIn(Link link, PkgHead head, Login asked, byte[]? key)
    {
        if (link.Player is not null)
            return;
        if (asked.Version != Version)
        {
            TellOfOther(asked.OpenID.Trim(), BattleVersion.Number(asked.Version));
            link.Send(Packets.Push(GAME_CMD.GateCmdLoginOutPush, new LoginOutPush { Cause = (int)Farewell.OtherVersion }));
            link.Finish();
            return;
        }
        ERROR_CODE no = Recognise(asked.OpenID.Trim(), key, link.From, out Player player);
        // While the camp closes, only battles can be returned to.
        if (no == ERROR_CODE.Success && closing && player.Battle is null)
            no = ERROR_CODE.ErrOfficialLimit;
        if (no == ERROR_CODE.Success && player is { IsHere: false, Battle: null } && !HasPlaceFor(link.From, isNew: false))
            no = ERROR_CODE.ErrInvalid;
        if (no != ERROR_CODE.Success)
        {
            link.Send(Packets.Answer(head, new LoginRsp { ErrorCode = no }));
            return;
        }

        if (player.IsHere)
            SendAway(player, Farewell.ElsewhereNow);
        else
            Interlocked.Increment(ref online);
        (player.Link, link.Player) = (link, player);
        player.VoiceSecret = RandomNumberGenerator.GetBytes(SpeechSeal.SecretSize);
        player.Profile.LastSeen = DateTimeOffset.UtcNow.ToUnixTimeSeconds();
        accounts.Changed(player);
        journal.Write($"{player.Name} is here");
        link.Send(Packets.Answer(head, new LoginRsp
        {
            UID = player.Uid,
            Name = player.Name,
            OpenId = player.Name,
            Level = player.Level,
            UseCharacter = Loadout.Fighter(player.Profile),
            CharacterModelId = Loadout.Outfit(player.Profile),
            AvatarUrl = player.Face,
            CurTimestamp = player.Profile.LastSeen,
        }, ("voice", Convert.ToHexString(player.VoiceSecret))));
        BringBack(player);
        TellFriends(player);
    }

    void TellOfOther(string name, string number)
    {
        if (others.Count < MostOthers && Words.IsName(name, GameConst.LongestName) && others.Add(name + number))
            journal.Write($"{name} can't come in: that game has version {number}, this camp {BattleVersion.Number(Version)}");
    }

    // A name belongs to the device that used it first.
    ERROR_CODE Recognise(string name, byte[]? key, IPAddress from, out Player player)
    {
        player = null!;
        if (key is null)
            return ERROR_CODE.ErrTokenMalformed;
        Player? known = accounts.Named(name, key);
        if (known is null)
        {
            if (!Words.IsName(name, GameConst.LongestName))
                return ERROR_CODE.ErrNickNameLimit;
            if (!HasPlaceFor(from, isNew: true))
                return ERROR_CODE.ErrInvalid;
            if (!newcomers.Admit(key, from))
                return ERROR_CODE.ErrInvalidOpenid;
            known = accounts.Add(name, key);
            if (known is null)
                newcomers.GiveBack(key, from);
        }
        if (Known(known) is not { } found)
            return ERROR_CODE.ErrInvalid;
        player = found;
        return player.Key.AsSpan().SequenceEqual(key) ? ERROR_CODE.Success : ERROR_CODE.ErrNickNameExist;
    }

    bool HasPlaceFor(IPAddress from, bool isNew) =>
        Places.HasOneFor(from, isNew, options.MostPlayers, [.. Present.Select(static player => player.Link?.From ?? IPAddress.None)]);

    static void SendAway(Player player, Farewell why)
    {
        player.Tell(GAME_CMD.GateCmdLoginOutPush, new LoginOutPush { Cause = (int)why });
        player.Link?.Finish();
    }

    void CloseSilentLinks()
    {
        foreach (Link link in links)
        {
            if (link.Silence > LongestSilence)
                link.Close("silent");
            else if (link.Player is null && link.Age > UntilLogin)
                link.Close("not logged in");
        }
        foreach (Link link in battleLinks)
        {
            if (link.Silence > options.BattleSilence)
                link.Close("silent");
        }
    }
}
