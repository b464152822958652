namespace LastCamp.Game.Battle;

/// <summary>The latest kill of a battle or a round, which may have decided it and is shown again then.</summary>
struct LastKill
{
    int victim, killer, weapon, frame;

    /// <summary>Where its replay ends: with the slow motion that follows a deciding shot.</summary>
    public readonly int End => frame + BattleRound.SlowFrames;

    public void Take(in KillInfo kill) => (victim, killer, weapon, frame) = (kill.victimPvpId, kill.killerPvpId, kill.weaponId, ObjManager.CurrRenderFrameId);

    /// <summary>Shows it in place of whatever replay runs, unless time has decided, long after it.</summary>
    public readonly void Replay()
    {
        SyncDeadReplay replay = SyncDeadReplay.instance;
        replay.RelayUpdate(true);
        if (LaterWorld.Instance?.Frame > frame - GameSettings.Instance.FixFrameRate)
            return;
        replay.Remember(victim, killer, weapon, End);
        replay.BeginToPlay(ReplayType.LastKillReplay);
    }
}
