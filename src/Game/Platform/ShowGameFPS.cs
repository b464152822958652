namespace LastCamp.Game.Platform;

/// <summary>Counts the pictures a second, and keeps the highest and lowest count. It shows nothing itself.</summary>
public sealed class ShowGameFPS : ComponentSingleton<ShowGameFPS>
{
    double lastInterval;
    int frames;

    /// <summary>Seconds over which it counts.</summary>
    public float updateInterval = 0.5f;

    public int currFPS { get; private set; }

    /// <summary>0 until something was counted.</summary>
    public int H_FPS { get; private set; }
    public int L_FPS { get; private set; }

    /// <summary>Forgets the extremes, such as those of loading.</summary>
    public void ResetHL() => H_FPS = L_FPS = 0;

    protected override void OnCreate() => lastInterval = Time.RealSeconds;

    protected override void Tick()
    {
        frames++;
        double passed = Time.RealSeconds - lastInterval;
        if (passed <= updateInterval)
            return;
        (currFPS, lastInterval, frames) = ((int)(frames / passed), Time.RealSeconds, 0);
        if (currFPS == 0)
            return;
        H_FPS = Math.Max(H_FPS, currFPS);
        L_FPS = L_FPS == 0 ? currFPS : Math.Min(L_FPS, currFPS);
    }
}
