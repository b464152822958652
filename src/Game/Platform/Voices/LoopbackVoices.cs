/*
 * Answers the manager's calls at once and in the same order of events as a real service, without
 * carrying any sound. Initialize keeps the listener and reports success, Join reports the channel
 * and then its one member, and LeaveAll reports the end. The settings have nothing to act on and
 * do nothing.
 */
using System.Text.Json;

namespace LastCamp.Game.Platform;

/// <summary>A voice service without a server: its player is alone in every channel, and hears nobody.</summary>
sealed class LoopbackVoices : IVoiceService
{
    VoiceChatManager? listener;
    string? channel, user;

    public bool IsInAnyChannel => channel is not null;

    public int Initialize(VoiceChatManager listener, string key, string secret)
    {
        this.listener = listener;
        Tell(VoiceEvent.Initialized);
        return 0;
    }

    /// <summary>
    /// Forgets the channel without a Left event, unlike LeaveAll.
    /// </summary>
    public void Uninitialize() => (channel, user) = (null, null);
    public void SetRegion(string region, string extension) { }
    public void Request(string command, string body, int requestId) { }

    public int Join(string userId, string channelId)
    {
        (user, channel) = (userId, channelId);
        Tell(VoiceEvent.Joined);
        // Must follow Joined: the manager sets its ChannelID there, and drops member changes for
        // another channel.
        listener?.OnMemberChange(JsonSerializer.Serialize(new VoiceChatRecords.MsgMemberChange
        {
            ChannelId = channelId,
            MemberChanges = [new VoiceChatRecords.MemberChangeInfo { UserId = userId, IsJoin = true }],
        }));
        return 0;
    }

    public int LeaveAll()
    {
        if (channel is null)
            return 0;
        string left = channel;
        // Cleared before the event, so that IsInAnyChannel is already false for the listener; the
        // copy supplies the name.
        channel = null;
        listener?.OnEvent($"{(int)VoiceEvent.Left},0,{left},");
        return 0;
    }

    public void Pause(string channelId, bool pause) { }
    public void MuteSpeaker(bool mute) { }
    public int UseLoudspeaker(bool loudspeaker) => 0;
    public void SetVolume(int volume) { }
    public void MuteMicrophone(bool mute) { }
    public void TellLevels(int own, int others) { }
    public void SetHearers(string channelId, string users) { }
    public void Listen(string userId, bool listen) { }
    public void SetUserVolume(string userId, int volume) { }
    public void Tick() { }

    void Tell(VoiceEvent what) => listener?.OnEvent($"{(int)what},0,{channel},{user}");
}
