namespace LastCamp.Game.App;

/// <summary>Through which shop or partner this copy of the game came.</summary>
[AutoRegistLua]
public sealed class ChannelInfo
{
    public int channelID;
    public string channelName = "Unknown";
}
