namespace LastCamp.Game.FrameSync;

/// <summary>Lets the battle server correct a player's position and visible state; off unless the settings ask for it.</summary>
public sealed class NetSyncPart(Character owner)
{
    /// <summary>Logic frames between two reports.</summary>
    public const int UPDATE_FRAME_GAP = 4;

    public Character Owner { get; } = owner;

    public void SyncCheck() { }
    public void SyncCameraOutPlayer() { }
    public void Release() { }
}
