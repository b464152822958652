namespace LastCamp.Game.Net;

/// <summary>The names under which scripts hear of their link.</summary>
static class LuaHelper
{
    internal const string LUA_NETWORK_MODULE = "TCPClient:";
    internal const string SOCKET_CONNECT = "ON_SOCKET_CONNECTED";
    internal const string SOCKET_DISCONNECT = "ON_SOCKET_DISCONNECTED";
    internal const string SOCKET_EXCEPTION = "ON_SOCKET_EXCEPTION";
    internal const string SOCKET_RECEIVE_MSG = "ON_SOCKET_RECEIVED_MSG";

    internal static void PostMessage(LuaFuncManager scripts, string name, string text) => scripts.dispatchCustomEvent(LUA_NETWORK_MODULE + name, text);
    internal static void PostMessage(LuaFuncManager scripts, string name, byte[] body) => scripts.dispatchCustomEvent(LUA_NETWORK_MODULE + name, body);
}
