namespace LastCamp.Game.FrameSync;

/// <summary>
/// Gives the orders of a battle. Whoever decides one has it: the battle server, where they land in the open frame, and single play,
/// where they are carried out at once. Clients have none.
/// </summary>
public partial class SyncServerGameFrame : ComponentSingleton<SyncServerGameFrame>
{
    /// <summary>Commands from clients are dropped.</summary>
    public bool receivePaused;

    /// <summary>Players whose commands are dropped until they are ready for the next round.</summary>
    public readonly HashSet<int> ignorePvpIdCmdList = [];

    /// <summary>The players' commands of the running frame are left out.</summary>
    public bool skipFrame;

    public virtual void StartFrame() { }
    public virtual void StopFrame() { }
    public virtual void OnRecievedBattleLoginIn(NetworkConnection conn, BattleLoginIn msg) { }
    public virtual void BroadcastPlayerInfo(string uid) { }

    /// <summary>Files a command of a bot, or of a player whom the server corrects.</summary>
    public virtual void addServerEventCmd(int pvpId, BattleCmdMsg msg) { }
}
