namespace LastCamp.Game.FrameSync;

/// <summary>The battle server's side of the frame stream: files what bots and the battle itself do in the open frame.</summary>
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

    public virtual void addDropItem(int pvpId, int dropType, int itemPvpId) { }
    public virtual void addDeadDamageCmd(SynHurtInfo synInfo, int pvpId, bool isMultiScope, float SwimmingDeadHeight) { }
}
