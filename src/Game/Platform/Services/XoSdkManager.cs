using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace LastCamp.Game.Platform;

/// <summary>The player's account as the device's shell keeps it. Scripts ask here; answers come as events.</summary>
[AutoRegistLua]
public sealed class XoSdkManager : Component
{
    public const string objName = "XoSDKManager";

#pragma warning disable CS8981 // Scripts know it by this name.
    public enum address
#pragma warning restore CS8981
    {
        IPv4 = 0,
        IPv6 = 1,
    }

    /// <summary>Made when somebody first asks, and there until the program ends.</summary>
    public static XoSdkManager Instance => Peer.Current.Find<XoSdkManager>() ?? Make();

    public void InitSdk() => Ask("initSDK");

    public void Login(int flag)
    {
        Ask("login", flag);
        DebugLog.Log("Login", flag);
    }

    public void GameExtendInfo(string version, string deviceId, string channel) => Ask("GameExtendInfo", version, deviceId, channel);
    public void switchAccount() => Ask("switchAccount");
    public void Bind(string openId, int type) => Ask("Bind", openId, type);
    public void Logout() => Ask("logout");
    public void resetPassword() => Ask("resetPassword");
    public void deleteAccount() => Ask("deleteAccount");
    public void gameExit() => Ask("gameExit");

    /// <summary>Nothing is sold.</summary>
    public void Pay() { }

    /// <summary>This device's address in the local network: the last that a wired or wireless connection has, or an empty text.</summary>
    public static string? IP(address family)
    {
        if (family == address.IPv6 && !Socket.OSSupportsIPv6)
            return null;
        AddressFamily wanted = family == address.IPv6 ? AddressFamily.InterNetworkV6 : AddressFamily.InterNetwork;
        return NetworkInterface.GetAllNetworkInterfaces()
            .Where(static n => n is { NetworkInterfaceType: NetworkInterfaceType.Wireless80211 or NetworkInterfaceType.Ethernet, OperationalStatus: OperationalStatus.Up })
            .SelectMany(static n => n.GetIPProperties().UnicastAddresses)
            .LastOrDefault(a => a.Address.AddressFamily == wanted)?.Address.ToString() ?? "";
    }

    static XoSdkManager Make()
    {
        Node node = new(objName) { KeepOnLoad = true };
        Peer.Current.Set(node.Add<XoSdkListener>());
        XoSdkManager made = node.Add<XoSdkManager>();
        Peer.Current.Set(made);
        return made;
    }

    static void Ask(string method, params object[] arguments) => DesktopShell.Current.Call(method, arguments);
}
