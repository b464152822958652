namespace LastCamp.Game.FrameSync;

/// <summary>
/// Tells when each frame of the server is due here. Frames come by themselves, so the quickest of them show when each can be expected at the
/// earliest; how late the others come is the reserve that it takes to run them evenly.
/// </summary>
sealed class FrameClock
{
    // Seconds. The server's clock and ours part slowly, and a bad spell of the network is forgotten slowly.
    const double Rise = 0.00005, Fall = 0.0004, LeastReserve = 0.005, MostReserve = 0.25;

    /// <summary>The picture's time may run so much faster or slower to follow the reserve.</summary>
    const double Bend = 0.1;

    /// <summary>Seconds; when frames stay later than any reserve for so long, the server has stood still, not the network.</summary>
    const double Patience = 0.5;

    double origin = double.NaN, start, last, lateSince = double.NaN;
    (int Frame, float Between)? lead;

    /// <summary>Seconds by which frames wait for late ones.</summary>
    public double Reserve { get; private set; } = LeastReserve;

    /// <summary>Another clock decides.</summary>
    public bool IsLed => lead is not null;

    static double Step => GameSettings.Instance.fixDeltaTime;

    public void Reset() => (origin, lateSince, Reserve) = (double.NaN, double.NaN, 2 * LeastReserve);

    /// <summary>Makes a frame due now.</summary>
    public void Set(int frame, double now) => start = now - Step * frame;

    /// <summary>A frame has come; one that was only sent again says nothing of the network.</summary>
    public void Arrived(int frame, double now, bool inTime)
    {
        double own = now - Step * frame;
        if (IsLateForGood(own, now))
            Reset();
        bool isFirst = double.IsNaN(origin);
        origin = isFirst ? own : Math.Min(own, origin + Rise);
        if (inTime && !isFirst && double.IsNaN(lateSince))
            Reserve = Math.Clamp(Math.Max(own - origin, Reserve - Fall), LeastReserve, MostReserve);
        if (isFirst)
            start = own;
    }

    /// <summary>Follows origin and reserve, evenly.</summary>
    public void Advance(double now)
    {
        double most = (now - last) * Bend, off = origin + Reserve - start;
        // What is far off was caught up with, and nobody watched.
        start += Math.Abs(off) > 1 ? off : Math.Clamp(off, -most, most);
        last = now;
    }

    /// <summary>Frames are due up to this one, and the picture lies so far after it, whatever this clock says.</summary>
    public void Lead(int frame, float between) => lead = (frame, between);

    public bool IsDue(int frame, int speed) => lead is { } led ? frame <= led.Frame : last - start >= Step * frame / speed;

    /// <summary>How far the picture lies between the frame that ran last and the next one.</summary>
    public float Between(int next, int speed) => lead?.Between ?? (float)Math.Clamp((last - start - Step * (next - 1) / speed) * speed / Step, 0, 1);

    /// <summary>After a gap that no reserve could have covered, frames are late until the last of those that it held up has come.</summary>
    bool IsLateForGood(double own, double now)
    {
        if (own - origin <= Reserve)
            lateSince = double.NaN;
        else if (own - origin > MostReserve && double.IsNaN(lateSince))
            lateSince = now;
        return now - lateSince > Patience;
    }
}
