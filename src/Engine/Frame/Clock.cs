namespace LastCamp.Engine;

/// <summary>A peer's time; it advances only by what a frame is told to last.</summary>
sealed class Clock
{
    const double LongestGap = 5;

    public float Scale { get; set; } = 1;
    public int TargetFrameRate { get; set; } = 60;
    public float Delta { get; private set; }
    public float UnscaledDelta { get; private set; }
    public double Seconds { get; private set; }
    public double RealSeconds { get; private set; }
    public int FrameCount { get; private set; }

    public void Advance(double seconds)
    {
        RealSeconds += seconds;
        double counted = seconds > LongestGap ? 0 : seconds;
        UnscaledDelta = (float)counted;
        Delta = (float)(counted * Scale);
        Seconds += counted * Scale;
        FrameCount++;
    }
}

/// <summary>The time of the running program.</summary>
public static class Time
{
    static Clock Clock => Peer.Current.Clock;

    /// <summary>The scaled length of this frame; a gap above 5 s, after a suspended process, counts as 0.</summary>
    public static float Delta => Clock.Delta;

    public static float UnscaledDelta => Clock.UnscaledDelta;

    /// <summary>Scaled time since the start.</summary>
    public static double Seconds => Clock.Seconds;

    /// <summary>Time since the start that is never scaled and never pauses.</summary>
    public static double RealSeconds => Clock.RealSeconds;

    public static int FrameCount => Clock.FrameCount;

    public static float Scale
    {
        get => Clock.Scale;
        set => Clock.Scale = value;
    }

    public static int TargetFrameRate
    {
        get => Clock.TargetFrameRate;
        set => Clock.TargetFrameRate = value;
    }
}
