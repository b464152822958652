using TcpSocket.Proto;

namespace LastCamp.Game.Net;

/// <summary>Hands packets to whoever has registered for their command.</summary>
public sealed class CmdRegistrar
{
    readonly Dictionary<uint, Func<CmdPacket, bool>> CmdMap = [];

    /// <summary>There can be only one for each command.</summary>
    public void RegisteHandle(uint cmd, Func<CmdPacket, bool> f) => CmdMap.Add(cmd, f);

    public bool UnRegisteHandle(uint cmd) => CmdMap.Remove(cmd);

    /// <summary>Whether somebody has heard of it, whatever he made of it.</summary>
    public bool DoHandle(CmdPacket cmdPkg)
    {
        if (cmdPkg.Head is not { } head || !CmdMap.TryGetValue(head.Cmd, out Func<CmdPacket, bool>? f))
            return false;
        f(cmdPkg);
        return true;
    }
}
