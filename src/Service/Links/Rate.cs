namespace LastCamp.Service.Links;

/// <summary>Allows so many things a second, and some at once.</summary>
sealed class Rate(double aSecond, double atOnce)
{
    double used;
    long last = Environment.TickCount64;

    /// <summary>It is as if nothing had ever been taken.</summary>
    public bool IsUnused
    {
        get
        {
            Recover();
            return used == 0;
        }
    }

    /// <summary>For now there is nothing left to take.</summary>
    public bool IsSpent
    {
        get
        {
            Recover();
            return used + 1 > atOnce;
        }
    }

    public bool Take()
    {
        if (IsSpent)
            return false;
        used++;
        return true;
    }

    /// <summary>What was taken last came to nothing.</summary>
    public void GiveBack() => used = Math.Max(0, used - 1);

    void Recover()
    {
        long now = Environment.TickCount64;
        used = Math.Max(0, used - (now - last) * aSecond / 1000);
        last = now;
    }
}
