/*
 * Answers questions about permissions and calls to the account services on the spot. Current gives
 * the shell registered with the peer, and registers a DesktopShell only where there is none, so
 * one set earlier takes precedence. Call maps a service's name to a method of XoSdkListener, which
 * has run by the time Call returns.
 */
namespace LastCamp.Game.Platform;

/// <summary>A desktop leaves permissions to the system, and knows its player by the device alone.</summary>
sealed class DesktopShell : IShell
{
    /// <summary>The shell of this program.</summary>
    internal static IShell Current
    {
        get
        {
            if (Peer.Current.Find<IShell>() is { } own)
                return own;
            Peer.Current.Set<IShell>(new DesktopShell());
            return Peer.Current.Find<IShell>()!;
        }
    }

    public bool PrefersOpenGl => true;

    /// <summary>A desktop has nothing but OpenGL.</summary>
    public bool UsesVulkan { get => false; set { } }

    public bool HasPermission(string name) => true;

    public void RequestPermission(string name) { }

    public void Call(string method, params object[] arguments)
    {
        if (Peer.Current.Find<XoSdkListener>() is not { } listener)
            return;
        // A name without a case here, such as "deleteAccount", brings no answer.
        switch (method)
        {
            case "initSDK":
                listener.initCallBack();
                break;
            case "login" or "switchAccount":
                // The listener splits this at "=" into id and nickname; the third field is absent,
                // so it takes "Pc".
                listener.onLoginResult(string.Join('=', DeviceKey.Id, GameSettings.Instance.Nickname));
                break;
            case "logout":
                listener.logoutCallBack("");
                break;
            case "Bind":
                listener.onBindEmailResult();
                break;
            case "resetPassword":
                listener.onResetPasswordResult();
                break;
            case "gameExit":
                Engine.App.Quit();
                break;
        }
    }
}
