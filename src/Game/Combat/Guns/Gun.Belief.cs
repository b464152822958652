namespace LastCamp.Game.Combat;

// A device is ahead with its own player, so it counts his rounds and tells his hits. The server fires along, and believes it within these limits.
public sealed partial class Gun
{
    /// <summary>Rounds by which device and server may differ at a time: so many does the server fire until the word to stop comes.</summary>
    const int MostRoundsOff = 10;

    /// <summary>One in so many rounds that the server fires may never have left the gun on the device, as the word to stop comes late.</summary>
    const int Spared = 5;

    /// <summary>Logic frames by which the device may fire sooner than the server, and rounds that may still be under way.</summary>
    const int MostEarly = 2, MostLate = 10;

    /// <summary>Logic frames; a device whose player holds the trigger says something in each.</summary>
    const int Unheard = 6;

    /// <summary>Logic frames; a device may be through with a reload that is broken off on the server.</summary>
    const int MostAhead = 12;

    /// <summary>Logic frames for which a device can fire unheard; then it lets go of the trigger.</summary>
    const int LongestHold = 30;

    /// <summary>Logic frames after which a count is told once more: a shot that never fell on the device may fall on the server after the first.</summary>
    const int Again = 15;

    int roundsFired, roundsSpared, roundsKnown, filledAt, toldAt;
    float freeAt; // the logic frame in which it could fire again
    bool tellsCount, isNearlyLoaded;

    /// <summary>In this life of the gun.</summary>
    internal int RoundsFired => roundsFired;

    /// <summary>The trigger was let go, or the gun loaded: once the last round is out, the server hears how many he has.</summary>
    internal void TellCount() => tellsCount = true;

    /// <summary>
    /// Whether the gun can have so many rounds left on its bearer's device, after having fired so many. If it always fired a little less there than on the
    /// server, or was loaded without a reload, it would have endless rounds.
    /// </summary>
    /// <param name="told">The frame in which the device had so many.</param>
    /// <param name="silence">Logic frames in which he may have fired unheard.</param>
    internal bool CanHold(int rounds, int fired, int told, int silence)
    {
        (int spared, int loaded, int gained) = Compare(rounds, fired);
        // Nobody fires faster by telling it more often.
        bool canHaveFired = spared >= 0
            || SyncServerGameFrame.Instance!.Refusals.Within("shots ahead", FramesUntilFree - (spared + 1) * FramesForRound, MostSooner(silence));
        bool gainsLittle = gained <= 0 || (gained <= MostRoundsOff && roundsSpared + gained <= MostRoundsOff + roundsFired / Spared);
        // A count from before the server filled the gun says nothing of it.
        bool canHaveLoaded = loaded > 0 ? HasRoundsFor(rounds, loaded) : loaded == 0 || Weapon_GunData.LoadsFromBag || filledAt <= told;
        return rounds >= 0 && canHaveFired && gainsLittle && canHaveLoaded;
    }

    /// <summary>
    /// Rounds that the server alone has fired, rounds that the device alone has loaded, and how many the bearer wins by both. Below 0 it is the other way
    /// round.
    /// </summary>
    (int Spared, int Loaded, int Gained) Compare(int rounds, int fired)
    {
        int spared = roundsFired - fired, loaded = rounds - gunD.CurrentMagzine - spared;
        return (spared, loaded, spared + (isNearlyLoaded ? 0 : Math.Max(0, loaded)));
    }

    bool HasRoundsFor(int rounds, int loaded) =>
        rounds <= gunD.GetRealFullMagazine() && (!Weapon_GunData.LoadsFromBag || loaded <= gunD.CurrentBackMagzine);

    /// <summary>A reload has ended so many logic frames too early.</summary>
    internal void EndReload(int framesLeft) => isNearlyLoaded = framesLeft is > 0 and <= MostAhead;

    /// <summary>
    /// Takes over how many rounds the device has, and has fired. What it alone has loaded comes out of the bag; what the server alone has loaded goes back.
    /// </summary>
    internal void TakeCount(int rounds, int fired)
    {
        (int spared, int loaded, int gained) = Compare(rounds, fired);
        roundsSpared += gained;
        roundsFired = fired;
        isNearlyLoaded = false;
        if (spared < 0)
            FlyOut(-spared);
        else if (spared > 0)
            TakeBack(spared);
        gunD.CurrentMagzine += spared;
        if (loaded != 0)
            gunD.FillSingleMagazine(loaded);
    }

    /// <summary>The device's count of rounds is not believed. Later ones are compared with what the server has now.</summary>
    internal void TakeFired(int fired) => roundsFired = fired;

    /// <summary>The server has other numbers than this device had when it had fired so many rounds.</summary>
    internal void Correct(int rounds, int fired) => gunD.CurrentMagzine = Math.Max(0, rounds - (roundsFired - fired));

    /// <summary>Bullets whose hits may be told before the server fires them. Whoever reels there from a blow fires on until his device feels it.</summary>
    internal int EarlyBullets(int silence) => FramesUntilFree > MostSooner(silence) ? 0
        : (1 + RoundsIn(ownerPlayer?.GetCurStateID() == GameEnum.CharState.Char_Hurt ? MostAhead : MostEarly)) * gunD.BulletNum;

    static int MostSooner(int silence) => MostAhead + Math.Min(silence, LongestHold);

    /// <summary>Logic frames that the rounds which have left it take.</summary>
    float FramesUntilFree => Math.Max(0, freeAt - ObjManager.CurrRenderFrameId);

    float FramesForRound => CanCount ? ShotPeriod / Step / (gunD.FireType == GameEnum.FireType.BURST ? Math.Max(1, gunD.FireCount) : 1) : 0;

    int RoundsIn(int frames) => CanCount ? (int)(frames * Step / ShotPeriod) : 0;

    /// <summary>Nobody's gun empties itself while his network stands still: he may have let go long ago.</summary>
    static bool IsBearerUnheard(Player owner) =>
        owner.charData is { Is_AI: false, heardAt: > 0, HoldsTrigger: true } data && ObjManager.CurrRenderFrameId - data.heardAt > Unheard
        && (!owner.IsAhead || SyncGameFrame.Instance is { RunsOldFrame: true });

    void NoteFilling()
    {
        if (gunD.CurrentMagzine > roundsKnown)
            filledAt = ObjManager.CurrRenderFrameId;
        roundsKnown = gunD.CurrentMagzine;
    }

    void TellCount(Player owner)
    {
        bool tellsAgain = toldAt != 0 && ObjManager.CurrRenderFrameId - toldAt >= Again;
        if (!(tellsCount || tellsAgain) || onFire || BurstFireKeep() || owner.charData.currentUpLayerAction == GameEnum.ActionLabel.Reloading)
            return;
        toldAt = 0;
        if (tellsCount)
            TellCountSoon(owner);
        tellsCount = false;
        owner.GetCmdPart().On_Rounds(this);
    }

    /// <summary>Whoever takes it in hand may do so earlier on the server, and fire.</summary>
    internal void TellCountSoon(Player owner) => toldAt = owner.charData.isMyPlayer && SyncGameFrame.Instance is { RunsOldFrame: false } ? ObjManager.CurrRenderFrameId : 0;

    /// <summary>Whoever puts it away with his finger on the trigger may have fired more or less on his device than on the server.</summary>
    void TellCountOnBack(Player owner)
    {
        if (InHand && owner.IsAhead)
            owner.GetCmdPart().On_Rounds(this);
    }

    void CountRound()
    {
        roundsFired++;
        FlyOut(1);
        // Whoever only taps the trigger has let go of it before the gun is up and fires.
        tellsCount |= ownerPlayer!.charData.isMyPlayer;
    }

    void FlyOut(int rounds)
    {
        freeAt = ObjManager.CurrRenderFrameId + FramesUntilFree + rounds * FramesForRound;
        SyncServerGameFrame.Instance?.Claims.Add(ownerPlayer!, SynCmdType.BulletHit, getItemPvpId(), rounds * gunD.BulletNum, MostLate * gunD.BulletNum, getMaxDic());
    }

    /// <summary>The server alone has fired these rounds, so the device's next ones needn't wait for them, and they have hit nobody.</summary>
    void TakeBack(int rounds)
    {
        freeAt -= rounds * FramesForRound;
        SyncServerGameFrame.Instance?.Claims.Waste(ownerPlayer!, SynCmdType.BulletHit, getItemPvpId(), rounds * gunD.BulletNum);
    }
}
