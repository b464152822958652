namespace LastCamp.Game.Combat;

// A person's own device is ahead, so it counts his rounds and reports his hits. All others fire along, and believe it within these limits.
public sealed partial class Gun
{
    /// <summary>Rounds by which a device may differ at a time.</summary>
    const int MostRoundsOff = 10;

    /// <summary>One in so many rounds fired here may never have been fired there, as the word to stop comes late.</summary>
    const int Spared = 5;

    /// <summary>Rounds of which hits may be reported before they are fired here, and those that may still be under way.</summary>
    const int MostEarly = 3, MostLate = 10;

    int roundsFired, roundsSpared, bulletsOut;

    /// <summary>Whether its bearer can have so many rounds left. A count that is always a little higher would make them endless.</summary>
    internal bool CanHold(int rounds)
    {
        int more = rounds - gunD.CurrentMagzine;
        return Math.Abs(more) <= MostRoundsOff && roundsSpared + more <= MostRoundsOff + roundsFired / Spared;
    }

    internal void TakeCount(int rounds)
    {
        roundsSpared += rounds - gunD.CurrentMagzine;
        gunD.CurrentMagzine = rounds;
    }

    /// <summary>Whether one more bullet can have hit somebody: each does so once.</summary>
    internal bool CanHit => bulletsOut > -MostEarly * gunD.BulletNum;

    internal void CountHit() => bulletsOut--;

    void CountRound()
    {
        roundsFired++;
        bulletsOut = Math.Min(bulletsOut + gunD.BulletNum, MostLate * gunD.BulletNum);
    }
}
