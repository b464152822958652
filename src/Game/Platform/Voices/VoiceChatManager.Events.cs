/*
 * Turns the texts of a voice service into the manager's state and into events for the rest of the
 * game. OnEvent splits a text and picks the case; starting, joining and speaking have methods of
 * their own. Settings made before a channel exists are only held, and OnJoined hands them to the
 * service. OnMemberChange reads JSON and applies volume and white list to each member who comes or
 * goes. A service may call in here from within its own methods, so the order of steps matters.
 */
using System.Text.Json;

namespace LastCamp.Game.Platform;

/// <summary>What the voice service tells.</summary>
public sealed partial class VoiceChatManager
{
    /// <summary>Takes four fields with commas between them: what happened, an error or a level, the channel, and the user it concerns.</summary>
    public void OnEvent(string text)
    {
        // The limit of four leaves further commas in the user field: "1,0,room,a,b" gives the user
        // "a,b". A comma in the channel's name would shift the fields.
        string[] fields = text.Split(',', 4);
        if (fields.Length < 4 || !int.TryParse(fields[0], out int what) || !int.TryParse(fields[1], out int number))
        {
            DebugLog.LogError("The voice service tells nonsense:", text);
            return;
        }
        (string channel, string user) = (fields[2], fields[3]);
        switch ((VoiceEvent)what)
        {
            case VoiceEvent.Initialized:
                OnInitialized();
                break;
            case VoiceEvent.InitializeFailed:
                DebugLog.LogError("The voice service can't start", number);
                // Only a start still under way is marked as failed; in any other state the manager
                // is taken down by UnInit.
                if (InitialzeStatus == AsyncStatus.Executing)
                    InitialzeStatus = AsyncStatus.Failed;
                else
                    UnInit();
                break;
            case VoiceEvent.Joined:
                OnJoined(channel);
                break;
            case VoiceEvent.JoinFailed:
                IsInSingleChannel = false;
                EventCenter.sendForNative(SystemEvent.ON_TALK_JOIN_CHANNEL, channel, false);
                break;
            case VoiceEvent.Left:
                (ChannelID, IsInSingleChannel) = (null, false);
                EventCenter.sendForNative(SystemEvent.ON_TALK_LEAVE_CHANNEL, channel, true);
                GiveWay();
                break;
            case VoiceEvent.MicrophonePermission:
                // Zero means that the microphone may be used; any other number is the error.
                allowed = number == 0;
                if (!allowed)
                    DebugLog.LogWarning("The microphone may not be used:", number);
                EventCenter.sendForNativeLua(SystemEvent.ON_TALK_MICROPHONE_PERMISSION, allowed);
                break;
            case VoiceEvent.SpeakingBegins or VoiceEvent.SpeakingEnds:
                OnSpeaking(user, (VoiceEvent)what == VoiceEvent.SpeakingBegins);
                break;
            case VoiceEvent.OwnSpeakingBegins or VoiceEvent.OwnSpeakingEnds:
                // These events may come with an empty user, as from CampVoices, so the player's
                // own id is put in.
                OnSpeaking(UserID, (VoiceEvent)what == VoiceEvent.OwnSpeakingBegins);
                GiveWay();
                break;
            case VoiceEvent.OwnLevel or VoiceEvent.OtherLevel:
                EventCenter.sendForNativeLua(SystemEvent.ON_TALK_MICROPHONE_VOLUME, (VoiceEvent)what == VoiceEvent.OwnLevel ? UserID : user, number, ownLevels);
                break;
        }
    }

    public void OnRequestRestApi(string text) { }

    /// <summary>Takes a list of who came into a channel and who left it.</summary>
    public void OnMemberChange(string text)
    {
        // Unreadable text and news of a channel other than the current one change nothing.
        if (Read(text) is not { } change || change.ChannelId != ChannelID)
            return;
        foreach (VoiceChatRecords.MemberChangeInfo member in change.MemberChanges)
        {
            // Only someone who joins gets a new entry; the leaving of an unknown user is skipped.
            if (GetUserTalkInfo(member.UserId, addWhenMissing: member.IsJoin) is not { } user)
                continue;
            user.IsJoin = member.IsJoin;
            // The volume is sent again for everyone except the player himself when he leaves.
            if (member.IsJoin || member.UserId != UserID)
                SetUserVolume(member.UserId, user.Settings.Volume);
            // With the white list in use, whoever isn't on it is filtered; otherwise the filter is
            // lifted.
            SetListenUserFiltered(member.UserId, UseWhiteListForSpeaker && !whiteList.Contains(member.UserId));
        }
    }

    static VoiceChatRecords.MsgMemberChange? Read(string text)
    {
        try
        {
            // The JSON text "null" gives null without an exception, which the caller treats like
            // unreadable text.
            return JsonSerializer.Deserialize<VoiceChatRecords.MsgMemberChange>(text);
        }
        catch (JsonException e)
        {
            DebugLog.LogError("The voice service tells nonsense:", e.Message);
            return null;
        }
    }

    void OnInitialized()
    {
        // The start may have been given up before its answer came; then the service is taken down
        // again instead of being used.
        if (InitialzeStatus != AsyncStatus.Executing)
        {
            UnInit();
            return;
        }
        InitialzeStatus = AsyncStatus.Success;
        service.TellLevels(ownLevels, otherLevels);
        // A channel that was asked for before the service was ready is joined now.
        if (UserID.Length > 0 && ChannelID is { Length: > 0 } wanted)
            JoinChannel(UserID, wanted);
    }

    /// <summary>Everything that was set before reaches the service now.</summary>
    void OnJoined(string channel)
    {
        (ChannelID, IsInSingleChannel) = (channel, true);
        ApplyWhiteList();
        service.MuteSpeaker(speakerMute);
        service.SetVolume(volume);
        service.MuteMicrophone(microphoneMute);
        SetOutputToSpeaker(toSpeaker);
        service.TellLevels(ownLevels, otherLevels);
        EventCenter.sendForNative(SystemEvent.ON_TALK_JOIN_CHANNEL, channel, true);
    }

    void OnSpeaking(string userId, bool speaks)
    {
        // The end of speech from an unknown user is ignored, so that it doesn't create an entry; a
        // beginning may create one.
        if (userId.Length == 0 || (!speaks && !users.ContainsKey(userId)))
            return;
        UserTalkInfo user = Known(userId);
        // Repeated news stops here, so listeners hear only of real changes.
        if (user.IsTalking == speaks)
            return;
        user.IsTalking = speaks;
        EventCenter.sendForNativeLua(SystemEvent.ON_TALK_USER_VOICE_CHANGE, userId, speaks);
    }
}
