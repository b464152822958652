namespace LastCamp.Game.Platform;

/// <summary>Tells by ear how a battle royale stands: the doors of the air ship, each ring, when only two camps are left, and that the own one has won.</summary>
sealed class RoyaleSounds
{
    const string Ship = "AirShip";

    bool open, closing, last, won;
    int ring;

    internal void Follow()
    {
        var logic = BattleManager.Instance?.BattleScene?.logic as BattleLogic_BattleRoyale;
        if (Changes(ref won, logic?.Phase == BattlePhase.Finished && RoundSounds.OwnCamp == BattleData.Instance.VictoryCampId) && won)
            RoundSounds.PlayMusic("Play_Music_RoundWon");
        if (logic is not { Phase: BattlePhase.Battle })
        {
            (open, closing, last, ring) = (false, false, false, 0);
            return;
        }
        if (SyncClientGameFrame.CatchesUp)
            return;
        if (Changes(ref open, ParachutingManager.Instance?.Parachutable == true) && open)
            SoundManager.Play(Ship, "Play_Doors", null);
        FollowRing(PoisonCircleManager.Instance?.FirstCircle);
        HudRoyale seen = Peer.Current.Get<HudValues>().Royale;
        if (Changes(ref last, last || (seen.Running && seen.Flight.OnGround && seen.Camps == 2)))
            SoundManager.Play(SoundConst.Bank_Music, "Play_Music_Last", null);
    }

    void FollowRing(PoisonCircle? zone)
    {
        if (zone is null or { Status: PoisonCircleStatus.None })
            return;
        if (Changes(ref ring, zone.CurrentIndex))
            SoundManager.Play(SoundConst.Bank_C1, "Play_Zone_Known", null);
        if (Changes(ref closing, zone.Status == PoisonCircleStatus.Shrink) && closing)
            SoundManager.Play(SoundConst.Bank_C1, "Play_Zone_Closes", null);
    }

    static bool Changes<T>(ref T known, T now) where T : IEquatable<T>
    {
        bool differs = !known.Equals(now);
        known = now;
        return differs;
    }
}
