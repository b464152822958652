namespace LastCamp.Game.FrameSync;

/// <summary>Runs the commands of the frames that arrive, on every peer alike.</summary>
public class SyncGameFrame : ComponentSingleton<SyncGameFrame>
{
    /// <summary>Logic frames by which a client stays behind those that have arrived.</summary>
    public int DriftFactor = 2;

    /// <summary>The network's smoothed delay in milliseconds.</summary>
    public int AvgDelay;

    /// <summary>The players' commands of the running frame are left out.</summary>
    public bool skipFrame;
}
