using LastCamp.Service.Links;
using LastCamp.Service.People;

namespace LastCamp.Service.Gathering;

// What players say, and what the owner types.
sealed partial class Lobby
{
    /// <summary>What its owner can type.</summary>
    public const string Orders = "players, kick NAME, say TEXT; Ctrl+C closes the camp";

    const int LongestLine = 200;

    void HearTalk() => Hear<Chat>(GAME_CMD.GateCmdChat, Say);

    ERROR_CODE Say(Player from, Chat line)
    {
        if (!Words.IsLine(line.Msg, LongestLine))
            return ERROR_CODE.ErrInvalid;
        IEnumerable<Player>? hearers = line.ChatType switch
        {
            CHAT_TYPE.World => players.Values,
            CHAT_TYPE.Team => from.Team?.Members,
            CHAT_TYPE.Battle => from.Battle?.People,
            CHAT_TYPE.Camp => from.Battle?.CampOf(from),
            CHAT_TYPE.User => players.TryGetValue(line.Receiver, out Player? one) && one.IsHere ? [from, one] : null,
            _ => null,
        };
        if (hearers is null)
            return line.ChatType == CHAT_TYPE.User ? ERROR_CODE.ErrUserOffline : ERROR_CODE.ErrInvalid;
        // One line to everybody costs as much as a thousand others, and in a battle nobody can get away from it.
        if (line.ChatType is CHAT_TYPE.World or CHAT_TYPE.Battle or CHAT_TYPE.Camp && !from.Shouts.Take() || line.ChatType == CHAT_TYPE.User && !from.Whispers.Take())
            return ERROR_CODE.ErrUserMute;
        byte[] package = Packets.Push(GAME_CMD.GateCmdChatPush, new ChatPush
        {
            ChatType = line.ChatType,
            Msg = line.Msg,
            Uid = from.Uid,
            NickName = from.Name,
            AvatarUrl = from.Face,
            Level = from.Level,
            RecvUid = line.ChatType == CHAT_TYPE.User ? line.Receiver : "",
            CreateTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
        });
        foreach (Player hearer in hearers)
            hearer.Link?.Send(package);
        return ERROR_CODE.Success;
    }

    /// <summary>Does what the owner has typed.</summary>
    public void Obey(string line) => worker.Do(() =>
    {
        string[] words = line.Trim().Split(' ', 2);
        string rest = words.Length > 1 ? words[1].Trim() : "";
        switch (words[0])
        {
            case "players":
                foreach (Player player in Present)
                    journal.Write($"{player.Name}: {WhereIs(player)}, {(player.Link is { } link ? $"from {link.From}" : "his link is broken")}");
                journal.Write(Numbers);
                break;
            case "kick" when Present.OrderBy(p => p.Name != rest).FirstOrDefault(p => Likeness.Is(p.Name, rest)) is { } player:
                journal.Write($"{player.Name} is sent away");
                SendAway(player, Farewell.Dismissed);
                Quit(player);
                // Else he would stand in it again when he comes back.
                LeaveParty(player);
                break;
            case "kick":
                journal.Write($"There is no \"{rest}\" here.");
                break;
            case "say" when rest.Length > 0:
                Proclaim(new Notice { Content = rest });
                break;
            case "":
                break;
            default:
                journal.Write(Orders);
                break;
        }
    });

    /// <summary>Everybody who is here or in a battle: who has lost the camp may still fight.</summary>
    IEnumerable<Player> Present => players.Values.Where(static player => player.IsHere || player.Battle is not null);

    static string WhereIs(Player player) => player.Battle is { } battle ? $"in battle {battle.Mark}" : player.Status == USER_STATUS.Teaming ? "in a team" : "in the camp";

    /// <summary>Shows everybody a line.</summary>
    void Proclaim(Notice line)
    {
        byte[] news = Packets.Push(GAME_CMD.GateCmdNoticePush, new NoticePush { Notice = line });
        foreach (Player player in players.Values)
            player.Link?.Send(news);
    }
}
