namespace LastCamp.Game.Net;

/// <summary>The link to a camp. Scripts connect it, send what they have written, and hear of it by the events "TCPClient:ON_SOCKET_…".</summary>
[AutoRegistLua]
public sealed class TcpSocketClient : SingletonT<TcpSocketClient>
{
    readonly TcpLink link = new("camp", isSafe: true);

    public TcpSocketClient()
    {
        // The link's own threads belong to no program, so they can't look for this one.
        LuaFuncManager scripts = LuaFuncManager.Instance;
        link.onConnected = () => LuaHelper.PostMessage(scripts, LuaHelper.SOCKET_CONNECT, "");
        link.onDisconnected = why => LuaHelper.PostMessage(scripts, LuaHelper.SOCKET_DISCONNECT, why);
        link.onException = what => LuaHelper.PostMessage(scripts, LuaHelper.SOCKET_EXCEPTION, what);
        link.onReceived = body => LuaHelper.PostMessage(scripts, LuaHelper.SOCKET_RECEIVE_MSG, body);
        link.onReplaced = scripts.ForgetEvents;
    }

    public bool IsConnected => link.IsConnected;

    /// <summary>Connects to this machine without a host, and to the usual port for 0.</summary>
    public void SendConnect(string host, int port) => ConnectServer(string.IsNullOrEmpty(host) ? GameConst.SocketAddress : host, port == 0 ? GameConst.SocketPort : port);

    public void ConnectServer(string host, int port) => link.ConnectServer(host, port);

    /// <summary>Proves to the camp who plays here, by signing what it has thought of.</summary>
    public string Prove(string nonce) => DeviceKey.Sign(nonce + link.Mark);

    public void Send(byte[] body) => link.Send(NetPackage.Pack(body));
    public void CloseSocket() => link.CloseSocket();
    public void CallCloseSocket() => link.CallCloseSocket();
}
