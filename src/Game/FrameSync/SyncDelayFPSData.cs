namespace LastCamp.Game.FrameSync;

/// <summary>How fast a player's link and pictures were: the extremes, and means that follow slowly.</summary>
public sealed class SyncDelayFPSData
{
    const int DelayCount = 12;

    public int PvpId;

    // Milliseconds
    public int Height_Delay, Avg_Delay, Low_Delay;

    public int Height_Fps, Avg_Fps, Low_Fps;

    /// <summary>Adds what a client reports.</summary>
    public void setValue(SynDelayFps report)
    {
        Height_Delay = Math.Max(Height_Delay, report.HeightDelay);
        Avg_Delay = Follow(Avg_Delay, report.AvgDelay);
        Low_Delay = Low_Delay == 0 ? report.LowDelay : Math.Min(Low_Delay, report.LowDelay);
        Height_Fps = Math.Max(Height_Fps, report.HeightFps);
        Avg_Fps = Follow(Avg_Fps, report.AvgFps);
        Low_Fps = Low_Fps == 0 ? report.LowFps : Math.Min(Low_Fps, report.LowFps);
    }

    static int Follow(int mean, int value) => mean > 0 ? (Math.Max(0, value) + mean * (DelayCount - 1)) / DelayCount : Math.Max(0, value);
}
