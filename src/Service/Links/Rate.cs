namespace LastCamp.Service.Links;

/// <summary>Allows so many things a second, and some at once.</summary>
sealed class Rate(double aSecond, double atOnce)
{
    double used;
    long last = Environment.TickCount64;

    public bool Take()
    {
        long now = Environment.TickCount64;
        used = Math.Max(0, used - (now - last) * aSecond / 1000);
        last = now;
        if (used + 1 > atOnce)
            return false;
        used++;
        return true;
    }
}
