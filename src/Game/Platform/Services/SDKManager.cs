namespace LastCamp.Game.Platform;

/// <summary>Sets up what helps a program from outside: reports of crashes, leave to use the microphone, and the voices of players.</summary>
[AutoRegistLua]
public sealed class SDKManager : ComponentSingleton<SDKManager>
{
    const string Microphone = "android.permission.RECORD_AUDIO";

    /// <summary>Comes first of all, so that even a start that fails leaves a report.</summary>
    public void BeforeBoost()
    {
        InitCrashReporter();
        CheckPermissions();
    }

    /// <summary>Comes when everything else that a program relies on is there.</summary>
    public void AfterBoost() => InitTalking();

    public void InitCrashReporter()
    {
        if (GameSettings.IsServerPort)
            return;
        Peer.Current.Get<CrashReporter>().Channel = GameSettings.Instance.Channel.channelName;
    }

    public void CheckPermissions() => AuthorizePermission(Microphone);

    public void InitTalking()
    {
        if (!GameSettings.IsServerPort && !VoiceChatManager.Instance)
            Node.Add<VoiceChatManager>().Init();
    }

    /// <summary>Scripts tell of a player who has logged in.</summary>
    public void OnLogin(string userId)
    {
        if (GameSettings.IsServerPort)
            return;
        DebugLog.Log("Plays as", userId);
        InitCrashReporterUser(userId);
        InitTalking();
    }

    public void InitCrashReporterUser(string userId)
    {
        if (!GameSettings.IsServerPort)
            Peer.Current.Get<CrashReporter>().User = userId;
    }

    public void AuthorizePermission(string name)
    {
        IShell shell = DesktopShell.Current;
        if (!shell.HasPermission(name))
            shell.RequestPermission(name);
    }

    protected override void OnCreate() => Engine.App.Quitting += EndTalking;
    protected override void OnDispose() => Engine.App.Quitting -= EndTalking;

    static void EndTalking() => VoiceChatManager.Instance?.UnInit();
}
