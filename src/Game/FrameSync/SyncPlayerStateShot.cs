namespace LastCamp.Game.FrameSync;

/// <summary>Samples what players look like now, for clients that watch them.</summary>
public sealed class SyncPlayerStateShot
{
    /// <summary>Whether some client watches this player.</summary>
    public static bool isPlayerCameraTarget(int pvpId) => false;
}
