namespace LastCamp.Game.Platform;

/// <summary>Chat rooms and spoken messages of whoever plays here.</summary>
[AutoRegistLua]
public sealed class IMSDKManager : Component
{
    public const string objName = nameof(IMSDKManager);

    /// <summary>Stands in where nobody has signed in.</summary>
    const string TestUser = "1001";

    SpokenMessages messages = null!;
    string user = TestUser;

    /// <summary>Made when somebody first asks, and there until the program ends.</summary>
    public static IMSDKManager Instance => Peer.Current.Find<IMSDKManager>() ?? new Node(objName) { KeepOnLoad = true }.Add<IMSDKManager>();

    public void Init() => messages = new SpokenMessages(this);

    public void IMLogin()
    {
        user = GameSettings.Instance.UID is { Length: > 0 } own ? own : TestUser;
        messages.Login(user);
    }

    public void IMLogout() => messages.Logout();

    /// <summary>Nobody else is in this program, so every room is empty.</summary>
    public void JoinChatRoom(string roomId) { }

    /// <summary>Begins to record, and gives the number of the message.</summary>
    public ulong SendAudioMessage() => messages.Record(user);

    /// <summary>Ends the recording and sends it.</summary>
    public void StopAudioMessage() => messages.Send();

    public void CancleAudioMessage() => messages.Cancel();
    public void PlayAudio(ulong requestId) => messages.Download(requestId, Path.Combine(Paths.Writable, $"message {requestId}"));

    internal void OnLogin(int error, string userId) => DebugLog.Log("OnLogin", error == 0 ? "success" : error, userId);
    internal void OnLogout() => DebugLog.Log("OnLogout");

    internal void OnRecvMessage(in ChatMessage message)
    {
        if (message.Type != ChatMessage.Voice)
            return;
        DebugLog.Log($"A spoken message of {message.Seconds} s from {message.Sender} to {message.Receiver}: {message.Text}");
        EventCenter.sendForNativeLua(SystemEvent.ON_REVICE_AUDIO_MESSAGE, message.RequestId);
    }

    internal void OnDownload(int error, in ChatMessage message, string path)
    {
        if (error == 0 && message.Type == ChatMessage.Voice)
            DebugLog.Log("Playing", message.RequestId, path);
    }

    protected override void OnCreate()
    {
        Peer.Current.Set(this);
        Init();
    }
}
