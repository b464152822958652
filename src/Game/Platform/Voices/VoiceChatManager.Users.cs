namespace LastCamp.Game.Platform;

public sealed partial class VoiceChatManager
{
    /// <summary>Who speaks, and how this player wants to hear him.</summary>
    readonly OrderedDictionary<string, UserTalkInfo> users = [];

    readonly List<string> whiteList = [];

    [AutoRegistLua]
    public sealed class UserVoiceSettings
    {
        public bool Filtered;
        public bool IsOn = true;
        public int Volume = LoudestVolume;

        internal bool IsVoiceListening => IsOn && !Filtered;
    }

    [AutoRegistLua]
    public sealed class UserTalkInfo
    {
        public string UserId = "";
        public bool IsJoin;
        public bool IsTalking;
        public readonly UserVoiceSettings Settings = new();
    }

    /// <summary>Only those on the white list hear this player.</summary>
    public bool UseWhiteListForMic { get; set; }

    /// <summary>This player hears only those on the white list.</summary>
    public bool UseWhiteListForSpeaker { get; set; }

    public void SetUseWhiteListForMic(bool use)
    {
        UseWhiteListForMic = use;
        ChooseHearers();
        EventCenter.sendForNativeLua(SystemEvent.ON_TALK_MICROPHONE_USE_WHITE_LIST_CHANGED, use);
    }

    public void SetUseWhiteListForSpeaker(bool use)
    {
        UseWhiteListForSpeaker = use;
        ChooseSpeakers();
        EventCenter.sendForNativeLua(SystemEvent.ON_TALK_SPEAKER_USE_WHITE_LIST_CHANGED, use);
    }

    public void AddUserToWhiteList(string userId)
    {
        whiteList.Add(userId);
        ApplyWhiteList();
    }

    public void RemoveUserFromWhiteList(string userId)
    {
        whiteList.Remove(userId);
        ApplyWhiteList();
    }

    public void ClearWhiteList()
    {
        whiteList.Clear();
        nearby.Clear();
        ApplyWhiteList();
    }

    public void ApplyWhiteList()
    {
        ChooseHearers();
        ChooseSpeakers();
    }

    public void SetListenUserFiltered(string userId, bool filtered)
    {
        UserTalkInfo user = Known(userId);
        user.Settings.Filtered = filtered;
        Listen(user);
    }

    public void SetUserVoiceMute(string userId, bool mute)
    {
        UserTalkInfo user = Known(userId);
        user.Settings.IsOn = !mute;
        Listen(user);
    }

    public void SetUserVolume(string userId, int value)
    {
        UserTalkInfo user = Known(userId);
        user.Settings.Volume = Math.Clamp(value, 0, LoudestVolume);
        if (IsReady)
            service.SetUserVolume(userId, user.Settings.Volume);
    }

    public int GetUserVolume(string userId) => users.GetValueOrDefault(userId)?.Settings.Volume ?? 0;

    public UserTalkInfo? GetUserTalkInfo(string userId, bool addWhenMissing) => addWhenMissing ? Known(userId) : users.GetValueOrDefault(userId);

    public void GetUserList(List<UserTalkInfo>? list) => list?.AddRange(users.Values);

    public bool IsUserTalking(string userId) => IsInAnyChannel() && users.GetValueOrDefault(userId)?.IsTalking == true;
    public bool IsUserVoiceMute(string userId) => users.GetValueOrDefault(userId)?.Settings.IsOn == false;
    public bool IsUserVoiceFiltered(string userId) => Known(userId).Settings.Filtered;
    public void RemoveUserVoiceConfig(string userId) => users.Remove(userId);
    public void ClearUserVoiceConfig() => users.Clear();

    UserTalkInfo Known(string userId)
    {
        if (!users.TryGetValue(userId, out UserTalkInfo? user))
            users[userId] = user = new UserTalkInfo { UserId = userId };
        return user;
    }

    void Listen(UserTalkInfo user)
    {
        if (IsReady)
            service.Listen(user.UserId, user.Settings.IsVoiceListening);
    }

    void ChooseHearers()
    {
        if (!IsReady || !IsInSingleChannel || ChannelID is null)
            return;
        service.SetHearers(ChannelID, UseWhiteListForMic ? string.Join('|', whiteList)
            : IsBattling ? string.Join('|', whiteList.Concat(nearby.Take(Earshot.MostRivals)))
            : "all");
    }

    void ChooseSpeakers()
    {
        foreach (string userId in users.Keys.ToArray())
            SetListenUserFiltered(userId, UseWhiteListForSpeaker);
        if (!UseWhiteListForSpeaker)
            return;
        foreach (string userId in whiteList)
            SetListenUserFiltered(userId, filtered: false);
    }
}
