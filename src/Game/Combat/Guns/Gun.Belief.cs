namespace LastCamp.Game.Combat;

// A person's own device is ahead, so it counts his rounds and reports his hits. All others fire along, and believe it within these limits.
public sealed partial class Gun
{
    /// <summary>Rounds by which a device may differ at a time: so many are fired here until the word to stop comes.</summary>
    const int MostRoundsOff = 10;

    /// <summary>One in so many rounds fired here may never have been fired there, as the word to stop comes late.</summary>
    const int Spared = 5;

    /// <summary>Logic frames by which he may fire sooner there than here, and rounds that may still be under way.</summary>
    const int MostEarly = 2, MostLate = 10;

    /// <summary>Logic frames; a device whose player holds the trigger says something in each.</summary>
    const int Unheard = 6;

    /// <summary>Logic frames; who is ahead on his device may be through with a reload there that is broken off here.</summary>
    const int MostAhead = 12;

    /// <summary>Logic frames for which somebody can fire unheard; then his own device lets go of the trigger.</summary>
    const int LongestHold = 30;

    /// <summary>Logic frames after which a count is told once more: a shot that never fell on his device may fall here after the first.</summary>
    const int Again = 15;

    int roundsFired, roundsSpared, roundsKnown, filledAt, toldAt;
    float freeAt; // the logic frame in which it could fire again
    bool tellsCount, isNearlyLoaded;

    /// <summary>In this life of the gun.</summary>
    internal int RoundsFired => roundsFired;

    /// <summary>The trigger was let go, or the gun loaded: once the last round is out, the others hear how many he has.</summary>
    internal void TellCount() => tellsCount = true;

    /// <summary>
    /// Whether its bearer can have so many rounds left, after having fired so many. One that always fires a little less than here, or loads without a
    /// reload, would have endless rounds.
    /// </summary>
    /// <param name="told">The frame in which his device had so many.</param>
    /// <param name="silence">Logic frames in which he may have fired unheard.</param>
    internal bool CanHold(int rounds, int fired, int told, int silence)
    {
        (int spared, int loaded, int gained) = Compare(rounds, fired);
        // Nobody fires faster by telling it more often.
        bool canHaveFired = spared >= 0
            || SyncServerGameFrame.Instance!.Refusals.Within("shots ahead", FramesUntilFree - (spared + 1) * FramesForRound, MostAhead + Math.Min(silence, LongestHold));
        bool gainsLittle = gained <= 0 || (gained <= MostRoundsOff && roundsSpared + gained <= MostRoundsOff + roundsFired / Spared);
        // A count from before the gun was filled here says nothing of it.
        bool canHaveLoaded = loaded > 0 ? HasRoundsFor(rounds, loaded) : loaded == 0 || Weapon_GunData.LoadsFromBag || filledAt <= told;
        return rounds >= 0 && canHaveFired && gainsLittle && canHaveLoaded;
    }

    /// <summary>
    /// Rounds that were fired only here, rounds that were loaded only on his device, and how many he wins by both. Below 0 it is the other way round.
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
    /// Takes over how many rounds he has, and has fired, on his device. What he has loaded there alone comes out of his bag; what he has loaded only here
    /// goes back.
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

    /// <summary>His count of rounds is not believed. From now on both go on from here.</summary>
    internal void TakeFired(int fired) => roundsFired = fired;

    /// <summary>The battle has other numbers than this device had when it had fired so many rounds.</summary>
    internal void Correct(int rounds, int fired) => gunD.CurrentMagzine = Math.Max(0, rounds - (roundsFired - fired));

    /// <summary>Bullets whose hits may be told before they are fired here. Whoever reels from a blow here fires on until he feels it on his device.</summary>
    internal int EarlyBullets => (1 + RoundsIn(ownerPlayer?.GetCurStateID() == GameEnum.CharState.Char_Hurt ? MostAhead : MostEarly)) * gunD.BulletNum;

    /// <summary>Logic frames that the rounds which have left it take.</summary>
    float FramesUntilFree => Math.Max(0, freeAt - ObjManager.CurrRenderFrameId);

    float FramesForRound => CanCount ? ShotPeriod / Step / (gunD.FireType == GameEnum.FireType.BURST ? Math.Max(1, gunD.FireCount) : 1) : 0;

    int RoundsIn(int frames) => CanCount ? (int)(frames * Step / ShotPeriod) : 0;

    /// <summary>Nobody's gun empties itself while his network stands still: he may have let go long ago.</summary>
    static bool IsBearerUnheard(Player owner) =>
        owner.charData is { Is_AI: false, heardFrame: > 0, HoldsTrigger: true } data && ObjManager.CurrRenderFrameId - data.heardFrame > Unheard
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

    /// <summary>Whoever takes it in hand may do so earlier here, and fire.</summary>
    internal void TellCountSoon(Player owner) => toldAt = owner.charData.isMyPlayer && SyncGameFrame.Instance is { RunsOldFrame: false } ? ObjManager.CurrRenderFrameId : 0;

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
