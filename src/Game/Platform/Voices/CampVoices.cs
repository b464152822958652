/*
 * Joins the voice manager to an intercom that knows a single connection and no channels. SetRegion
 * must store a readable address before Join can connect; further joins only change the channel's
 * name. Events go to the listener as text while the call that caused them is still running, so
 * fields are set before Tell. Tick compares the intercom's state with that of the last call and
 * reports only the differences. Volumes are kept here in percent and reach the intercom as squared
 * gains.
 */
using System.Buffers;

namespace LastCamp.Game.Platform;

/// <summary>The voices of a camp. The camp itself knows who plays together, so a channel is only a name for where the player is now.</summary>
sealed class CampVoices(IIntercom intercom) : IVoiceService
{
    const float Full = 100;
    const string Everybody = "all";

    readonly Dictionary<string, bool> listens = [];
    readonly Dictionary<string, int> volumes = [];
    List<ulong> talking = [], talked = [];
    VoiceChatManager? listener;
    (string Host, int Port, byte[] Secret)? camp;
    string? channel;
    int volume = (int)Full;
    bool mute, spoke, lacked;

    public bool IsInAnyChannel => channel is not null;

    public int Initialize(VoiceChatManager listener, string key, string secret)
    {
        this.listener = listener;
        Tell(VoiceEvent.Initialized);
        return 0;
    }

    public void Uninitialize() => LeaveAll();

    /// <summary>Takes the address of a camp, and the secret that it gave at the login.</summary>
    public void SetRegion(string region, string extension)
    {
        // Leaving comes first, because Join connects only when there is no channel and would
        // otherwise keep the connection to the old address.
        LeaveAll();
        int colon = region.LastIndexOf(':');
        var secret = new byte[SpeechSeal.SecretSize];
        // The text after the last colon is the port, so "host:7000" gives "host" and 7000. The
        // secret must fill its array exactly; whatever can't be read leaves no camp, and Join then
        // answers 1.
        camp = colon > 0 && int.TryParse(region.AsSpan(colon + 1), out int port)
            && Convert.FromHexString(extension, secret, out _, out int written) == OperationStatus.Done && written == secret.Length
            ? (region[..colon], port, secret)
            : null;
    }

    public void Request(string command, string body, int requestId) { }

    public int Join(string userId, string channelId)
    {
        if (camp is not { } known)
            return 1;
        if (channel is null)
            intercom.Connect(known.Host, known.Port, known.Secret);
        // Set before the event, which carries the name and makes the manager call MuteMicrophone;
        // that opens the microphone only within a channel.
        channel = channelId;
        Tell(VoiceEvent.Joined);
        return 0;
    }

    public int LeaveAll()
    {
        if (channel is not { } left)
            return 0;
        intercom.IsOpen = false;
        intercom.Disconnect();
        // Whoever spoke is heard no longer.
        Tick();
        // Cleared after Tick, whose events still name this channel, and before Left, so that a
        // listener who asks finds the player in none.
        channel = null;
        listener?.OnEvent($"{(int)VoiceEvent.Left},0,{left},");
        return 0;
    }

    public void Pause(string channelId, bool pause)
    {
        // Resuming opens nothing; that is left to MuteMicrophone.
        if (pause)
            intercom.IsOpen = false;
    }

    public void MuteSpeaker(bool mute)
    {
        this.mute = mute;
        intercom.Volume = mute ? 0 : Gain(volume);
    }

    public int UseLoudspeaker(bool loudspeaker) => 0;

    public void SetVolume(int volume)
    {
        this.volume = volume;
        // Goes through the mute state, so that a new volume is remembered without making a muted
        // speaker audible.
        MuteSpeaker(mute);
    }

    public void MuteMicrophone(bool mute) => intercom.IsOpen = !mute && channel is not null;
    public void TellLevels(int own, int others) { }

    /// <summary>
    /// "5|x|5|7" becomes 5 and 7, since unreadable ids turn into 0 and are dropped. An empty text
    /// gives an empty list, while "all" gives null.
    /// </summary>
    public void SetHearers(string channelId, string users) =>
        intercom.SpeakOnlyTo(users == Everybody ? null : [.. users.Split('|').Select(Number).Where(static id => id > 0).Distinct()]);

    public void Listen(string userId, bool listen)
    {
        listens[userId] = listen;
        Adjust(userId);
    }

    public void SetUserVolume(string userId, int volume)
    {
        volumes[userId] = volume;
        Adjust(userId);
    }

    /// <summary>Tells who has begun or ceased to speak since the last frame.</summary>
    public void Tick()
    {
        // The lists swap roles below, so this one still holds ids from an earlier tick, which
        // FindTalking has to replace.
        intercom.FindTalking(talking);
        foreach (ulong id in talking)
        {
            if (!talked.Contains(id))
                Tell(VoiceEvent.SpeakingBegins, $"{id}");
        }
        foreach (ulong id in talked)
        {
            if (!talking.Contains(id))
                Tell(VoiceEvent.SpeakingEnds, $"{id}");
        }
        (talking, talked) = (talked, talking);
        if (intercom.IsTalking != spoke)
        {
            spoke = !spoke;
            Tell(spoke ? VoiceEvent.OwnSpeakingBegins : VoiceEvent.OwnSpeakingEnds);
        }
        if (intercom.LacksMicrophone != lacked)
        {
            lacked = !lacked;
            Tell(VoiceEvent.MicrophonePermission, error: lacked ? 1 : 0);
        }
    }

    static ulong Number(string userId) => ulong.TryParse(userId, out ulong number) ? number : 0;

    /// <summary>Squared, so that the middle sounds like half.</summary>
    static float Gain(int volume) => volume / Full * (volume / Full);

    /// <summary>
    /// A user without settings is heard at full gain, 1; a volume of 50 gives 0.25. The volume of a
    /// user who isn't listened to stays stored for later.
    /// </summary>
    void Adjust(string userId) => intercom.SetVolume(Number(userId), listens.GetValueOrDefault(userId, true) ? Gain(volumes.GetValueOrDefault(userId, (int)Full)) : 0);

    void Tell(VoiceEvent what, string user = "", int error = 0) => listener?.OnEvent($"{(int)what},{error},{channel},{user}");
}
