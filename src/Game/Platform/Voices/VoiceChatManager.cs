namespace LastCamp.Game.Platform;

/// <summary>
/// Lets players talk to each other: one channel at a time, the microphone's and the speaker's settings, and the game's own sound, which
/// gives way while the player speaks. Whatever is set before the service is ready reaches it later.
/// </summary>
[AutoRegistLua]
public sealed partial class VoiceChatManager : ComponentSingleton<VoiceChatManager>
{
    const int LoudestVolume = 100;

    readonly IVoiceService service = Peer.Current.Find<IVoiceService>() ?? (Peer.Current.Find<IIntercom>() is { } intercom ? new CampVoices(intercom) : new LoopbackVoices());
    bool reduces = true;
    float reduced = 0.2f;
    bool microphoneMute = true, speakerMute, toSpeaker = true, allowed = true;
    int volume = LoudestVolume, ownLevels = 5, otherLevels = 5;

    [AutoRegistLua]
    public enum AsyncStatus
    {
        None, Executing, Success, Failed,
    }

    public AsyncStatus InitialzeStatus { get; private set; }

    /// <summary>The name under which the service knows this player.</summary>
    public string UserID { get; set; } = "";

    /// <summary>The channel that was joined, or shall be.</summary>
    public string? ChannelID { get; set; }

    public bool IsInSingleChannel { get; set; }

    /// <summary>The game is quieter while the microphone is open.</summary>
    public bool ReduceGameVolumenWhenMicOn
    {
        get => reduces;
        set
        {
            if (reduces == value)
                return;
            reduces = value;
            GiveWay();
        }
    }

    public float ReduceGameVolumeFactor
    {
        get => reduced;
        set
        {
            reduced = value;
            GiveWay();
        }
    }

    bool IsReady => InitialzeStatus == AsyncStatus.Success;

    public void Init()
    {
        if (InitialzeStatus is AsyncStatus.Executing or AsyncStatus.Success)
        {
            DebugLog.LogError("The voice service is there already", InitialzeStatus);
            return;
        }
        InitialzeStatus = AsyncStatus.Executing;
        GameSettings settings = GameSettings.Instance;
        int error = service.Initialize(this, settings.voiceKey, settings.voiceSecret);
        if (error == 0)
            return;
        InitialzeStatus = AsyncStatus.Failed;
        DebugLog.LogError("The voice service can't start", error);
    }

    public void UnInit()
    {
        if (IsReady)
            service.Uninitialize();
        InitialzeStatus = AsyncStatus.None;
        GiveWay();
    }

    public void SetRTCServerRegion(string region, string extension) => service.SetRegion(region, extension);

    public void RequestApi(string command, string body, int requestId)
    {
        if (IsReady)
            service.Request(command, body, requestId);
    }

    public void JoinChannel(string userId, string channelId)
    {
        if (!IsReady)
        {
            DebugLog.LogError("Voices aren't ready yet");
            return;
        }
        (UserID, ChannelID) = (userId, channelId);
        int error = service.Join(userId, channelId);
        if (error != 0)
            DebugLog.LogError($"{userId} can't join the voices of {channelId}:", error);
    }

    public void LeaveAllChannel()
    {
        if (IsReady && service.LeaveAll() != 0)
            DebugLog.LogError("The voices can't be left");
    }

    public bool IsInAnyChannel() => IsReady && service.IsInAnyChannel;

    public bool IsSpeakerMute() => speakerMute;

    public void SetSpeakerMute(bool mute)
    {
        speakerMute = mute;
        if (!IsReady)
            return;
        service.MuteSpeaker(mute);
        EventCenter.sendForNativeLua(SystemEvent.ON_TALK_SPEAKER_MUTE, mute);
    }

    public bool IsOutputToSpeaker() => toSpeaker;

    /// <summary>Through the loudspeaker, or through the earpiece.</summary>
    public void SetOutputToSpeaker(bool loudspeaker)
    {
        toSpeaker = loudspeaker;
        if (IsReady && service.UseLoudspeaker(loudspeaker) is not 0 and var error)
            DebugLog.LogError(loudspeaker ? "Voices can't change to the loudspeaker:" : "Voices can't change to the earpiece:", error);
    }

    public int GetVolume() => volume;

    public void SetVolume(int value)
    {
        volume = Math.Clamp(value, 0, LoudestVolume);
        if (IsReady)
            service.SetVolume(volume);
    }

    public bool IsMicrophoneAllowed() => allowed;
    public bool GetMicrophoneMute() => microphoneMute;

    public void SetMicrophoneMute(bool mute)
    {
        microphoneMute = mute;
        if (!IsReady)
            return;
        service.MuteMicrophone(mute);
        EventCenter.sendForNativeLua(SystemEvent.ON_TALK_MICROPHONE_MUTE, mute);
        // The service says nothing any more once the microphone is shut, and the game must not stay quiet.
        if (mute)
            GiveWay();
    }

    /// <summary>In how many steps the service tells how loud speech is.</summary>
    public void SetMicrophoneLevel(int steps)
    {
        ownLevels = steps;
        if (IsReady)
            service.TellLevels(ownLevels, otherLevels);
    }

    protected override void OnCreate() => Engine.App.PauseChanged += OnPause;

    protected override void OnDispose()
    {
        Engine.App.PauseChanged -= OnPause;
        UnInit();
    }

    protected override void Tick()
    {
        service.Tick();
        FindNearby();
    }

    void OnPause(bool paused)
    {
        if (IsReady && ChannelID is not null)
            service.Pause(ChannelID, paused);
    }

    /// <summary>The game's own sound gives way to an open microphone.</summary>
    void GiveWay() => SoundManager.VolumeFactor = reduces && allowed && !microphoneMute && IsInAnyChannel() ? reduced : 1;
}
