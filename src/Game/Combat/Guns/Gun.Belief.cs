namespace LastCamp.Game.Combat;

// A person's own device is ahead, so it counts his rounds and reports his hits. All others fire along, and believe it within these limits.
public sealed partial class Gun
{
    /// <summary>Rounds by which a device may differ at a time: so many are fired here until the word to stop comes.</summary>
    const int MostRoundsOff = 10;

    /// <summary>One in so many rounds fired here may never have been fired there, as the word to stop comes late.</summary>
    const int Spared = 5;

    /// <summary>Rounds of which hits may be reported before they are fired here, and those that may still be under way.</summary>
    const int MostEarly = 3, MostLate = 10;

    /// <summary>Logic frames; a device whose player holds the trigger says something in each.</summary>
    const int Unheard = 6;

    int roundsFired, roundsSpared, bulletsOut;
    int roundsKnown, filledAt;
    bool tellsCount;

    /// <summary>In this life of the gun.</summary>
    internal int RoundsFired => roundsFired;

    /// <summary>The trigger was let go: once the last round is out, the others hear how many are left.</summary>
    internal void TellCount() => tellsCount = true;

    /// <summary>
    /// Whether its bearer can have so many rounds left. A count that is always a little higher would make them endless. One that is much lower was told
    /// before the battle has given him more, unless he may have fired while his device was not heard.
    /// </summary>
    internal bool CanHold(int rounds, int silence)
    {
        int more = rounds - gunD.CurrentMagzine;
        return rounds >= 0 && -more <= MostRoundsOff + RoundsIn(silence) && more <= MostRoundsOff && (more <= 0 || roundsSpared + more <= MostRoundsOff + roundsFired / Spared);
    }

    /// <summary>What its bearer has fired on his device alone can still hit.</summary>
    internal void TakeCount(int rounds)
    {
        int more = rounds - gunD.CurrentMagzine;
        roundsSpared += more;
        if (more < 0)
            FlyOut(-more);
        gunD.CurrentMagzine = rounds;
    }

    /// <summary>Whether one more bullet can have hit somebody: each does so once. A device that was not heard for a while may have fired all the time.</summary>
    internal bool CanHit(int silence) => bulletsOut > -(MostEarly + RoundsIn(silence)) * gunD.BulletNum;

    int RoundsIn(int frames) => CanCount ? (int)(frames * Step / ShotPeriod) : 0;

    internal void CountHit() => bulletsOut--;

    /// <summary>Nobody's gun empties itself while his network stands still: he may have let go long ago.</summary>
    static bool IsBearerUnheard(Player owner) =>
        owner is { charData: { Is_AI: false, heardFrame: > 0 } data, IsAhead: false } && data.HoldsTrigger && ObjManager.CurrRenderFrameId - data.heardFrame > Unheard;

    /// <summary>He has got rounds since that frame. His device may have told its count before it heard of them.</summary>
    internal bool IsFilledSince(int frame) => filledAt > frame;

    void NoteFilling()
    {
        if (gunD.CurrentMagzine > roundsKnown)
            filledAt = ObjManager.CurrRenderFrameId;
        roundsKnown = gunD.CurrentMagzine;
    }

    void TellCount(Player owner)
    {
        if (!tellsCount || onFire || BurstFireKeep())
            return;
        tellsCount = false;
        // After a reload both counts are the same again.
        if (owner.charData.currentUpLayerAction != GameEnum.ActionLabel.Reloading)
            owner.GetCmdPart().On_Rounds(this);
    }

    /// <summary>Whoever puts it away with his finger on the trigger may have fired more or less there than here.</summary>
    void TellCountOnBack(Player owner)
    {
        if (InHand && owner.IsAhead)
            owner.GetCmdPart().On_Rounds(this);
    }

    void CountRound()
    {
        roundsFired++;
        FlyOut(1);
    }

    void FlyOut(int rounds) => bulletsOut = Math.Min(bulletsOut + rounds * gunD.BulletNum, MostLate * gunD.BulletNum);
}
