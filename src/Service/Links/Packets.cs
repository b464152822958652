using LastCamp.Game.Net;

namespace LastCamp.Service.Links;

/// <summary>Messages as they travel: with their number, and answers with that of their question.</summary>
static class Packets
{
    public static byte[] Push(GAME_CMD cmd, IMessage? body = null) => Push((uint)cmd, body);
    public static byte[] Push(BATTLE_CMD cmd, IMessage? body = null) => Push((uint)cmd, body);

    /// <summary>What the game's own messages have no field for travels in the options of the head.</summary>
    public static byte[] Answer(PkgHead asked, IMessage body, params ReadOnlySpan<(string Name, string Value)> options)
    {
        var head = new PkgHead { Cmd = asked.Cmd, TransType = TRANS_TYPE.Response, Serial = asked.Serial };
        foreach ((string name, string value) in options)
            head.Options[name] = value;
        return NetPackage.Pack(new CmdPacket { Head = head, Body = body.ToByteString() });
    }

    /// <summary>An answer that says only how it went: the code is the first field of each of them.</summary>
    public static IMessage Only(ERROR_CODE code) => new QuitTeamRsp { ErrorCode = code };

    static byte[] Push(uint cmd, IMessage? body) => NetPackage.Pack(new CmdPacket
    {
        Head = new PkgHead { Cmd = cmd },
        Body = body?.ToByteString() ?? ByteString.Empty,
    });
}
