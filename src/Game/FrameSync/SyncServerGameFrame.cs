namespace LastCamp.Game.FrameSync;

/// <summary>
/// Gives the orders of a battle. Whoever decides one has it: the battle server, where they land in the open frame, and single play,
/// where they are carried out at once. Clients have none.
/// </summary>
public partial class SyncServerGameFrame : ComponentSingleton<SyncServerGameFrame>
{
    /// <summary>Files a command of a bot, or of a player whom the server corrects.</summary>
    public virtual void addServerEventCmd(int pvpId, BattleCmdMsg msg) { }

    /// <summary>Hands a picked-up item to its player, on every peer.</summary>
    public virtual void addEquipItem(int pvpId, Item item, bool isAutoPickUp) { }

    /// <summary>Gets a downed player back on its feet, on every peer.</summary>
    public virtual void AddPlayerRescueComplete(int playerPvpId, int teamPvpId) { }

    /// <summary>Adds a buff to a player, on every peer.</summary>
    public virtual void addCreatBuff(int pvpId, int buffId, int casterPvpId) { }

}
