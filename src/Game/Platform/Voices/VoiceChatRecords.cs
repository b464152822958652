namespace LastCamp.Game.Platform;

/// <summary>The JSON texts in which a voice service tells who came and went, and what it answers to requests.</summary>
public static class VoiceChatRecords
{
    public sealed class MemberChangeInfo
    {
        public string UserId { get; set; } = "";
        public bool IsJoin { get; set; }
    }

    public sealed class MsgMemberChange
    {
        public string ChannelId { get; set; } = "";
        public List<MemberChangeInfo> MemberChanges { get; set; } = [];
        public int Type { get; set; }
    }

    public sealed class MsgRestAPIResponse
    {
        public int Error { get; set; }
        public string Query { get; set; } = "";
        public int RequestId { get; set; }
        public string Result { get; set; } = "";
        public int Type { get; set; }
    }
}
