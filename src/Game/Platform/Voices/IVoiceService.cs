namespace LastCamp.Game.Platform;

/// <summary>
/// Carries the voices of players. It answers through <see cref="VoiceChatManager.OnEvent"/> and <see cref="VoiceChatManager.OnMemberChange"/>,
/// and its calls give 0 where they succeed.
/// </summary>
public interface IVoiceService
{
    bool IsInAnyChannel { get; }

    int Initialize(VoiceChatManager listener, string key, string secret);
    void Uninitialize();

    /// <summary>Where the service is, and with what the player proves himself there.</summary>
    void SetRegion(string region, string extension);
    void Request(string command, string body, int requestId);

    int Join(string userId, string channelId);
    int LeaveAll();

    /// <summary>Stands still while the program does.</summary>
    void Pause(string channelId, bool pause);

    void MuteSpeaker(bool mute);
    int UseLoudspeaker(bool loudspeaker);
    void SetVolume(int volume);
    void MuteMicrophone(bool mute);

    /// <summary>Tells how loud speech is, in steps up to these.</summary>
    void TellLevels(int own, int others);

    /// <summary>Who may hear this player: ids with bars between them, "all" or nobody.</summary>
    void SetHearers(string channelId, string users);

    void Listen(string userId, bool listen);
    void SetUserVolume(string userId, int volume);

    /// <summary>Comes once a frame, for a service that has something to tell.</summary>
    void Tick();
}
