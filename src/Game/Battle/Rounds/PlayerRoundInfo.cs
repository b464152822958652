namespace LastCamp.Game.Battle;

/// <summary>A player's record in one round.</summary>
[AutoRegistLua]
public sealed class PlayerRoundInfo
{
    public string UID = "";
    public int PvpId;
    public int TeamID;
    public int Camp;
    public int KillTimes;
    public PlayerRoundStatus Status;

    /// <summary>Seconds until the dead player comes back.</summary>
    public float ResurrectionTime;
}
