using System.Collections.Frozen;
using LastCamp.Service.Links;

namespace LastCamp.Service.Gathering;

/// <summary>The answers to all that this camp doesn't offer.</summary>
static class Refusals
{
    // Their answers have no place for a code; an empty one says that there is nothing.
    static readonly FrozenSet<uint> Codeless = new[]
    {
        GAME_CMD.GateCmdTemFriends, GAME_CMD.GateCmdLayout, GAME_CMD.GateCmdGameRecord, GAME_CMD.GateCmdProperty, GAME_CMD.GateCmdBoxRecord,
        GAME_CMD.GateCmdCurrency, GAME_CMD.GateCmdTask, GAME_CMD.GateCmdBeginnerTask, GAME_CMD.GateCmdSeason, GAME_CMD.GateCmdRank,
        GAME_CMD.GateCmdAllNotice, GAME_CMD.GateCmdMailBox, GAME_CMD.GateCmdDelMail, GAME_CMD.GateCmdNetDelay,
    }.Select(static cmd => (uint)cmd).ToFrozenSet();

    public static IMessage To(uint cmd) => Packets.Only(Codeless.Contains(cmd) ? ERROR_CODE.Success : ERROR_CODE.ErrInvalid);
}
