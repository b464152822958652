namespace LastCamp.Game.FrameSync;

/// <summary>A client who has logged in, and how far the battle has been sent to him.</summary>
sealed class Guest(NetworkConnection connection, int pvpId)
{
    // Commands: busy hands make a hundred a second, and a link that was stuck delivers some seconds at once.
    const int EachFrame = 25, MostAtOnce = 1000;

    int allowance = MostAtOnce, allowedAt;

    public NetworkConnection Connection { get; } = connection;
    public int PvpId { get; } = pvpId;

    /// <summary>Nothing was heard of him for a while, though his link may recover.</summary>
    public bool IsSilent { get; set; }

    /// <summary>The first frame that he hasn't got.</summary>
    public int NextFrame { get; set; }

    /// <summary>He still gets what happened before he came.</summary>
    public bool CatchesUp { get; set; } = true;

    /// <summary>False for more than a person can do: it would cost all others their time.</summary>
    public bool MaySay(int commands, int frame)
    {
        allowance = Math.Min(MostAtOnce, allowance + (frame - allowedAt) * EachFrame) - commands - 1;
        allowedAt = frame;
        return allowance >= 0;
    }
}
