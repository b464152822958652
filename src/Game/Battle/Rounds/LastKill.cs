namespace LastCamp.Game.Battle;

/// <summary>The latest kill of a battle or a round, which may have decided it and is shown again then.</summary>
struct LastKill
{
    int victim, killer, weapon;

    /// <summary>The frame of the hit, and once the body lies there, that one.</summary>
    public int Frame { get; private set; }

    public void Take(in KillInfo kill) => (victim, killer, weapon, Frame) = (kill.victimPvpId, kill.killerPvpId, kill.weaponId, ObjManager.CurrRenderFrameId);

    /// <summary>Somebody's body lies there now; true when it is that of this kill.</summary>
    public bool Falls(int pvpId)
    {
        if (pvpId != victim || ObjManager.Instance.GetCharacterByPvpId(pvpId) is not { } dead || dead.KillMeAttackerPvpId != killer || dead.KillMeAttackerWeaponId != weapon)
            return false;
        Frame = ObjManager.CurrRenderFrameId;
        return true;
    }

    /// <summary>Shows it in place of whatever replay runs.</summary>
    public readonly void Replay()
    {
        SyncDeadReplay replay = SyncDeadReplay.instance;
        replay.RelayUpdate(true);
        replay.Remember(victim, killer, weapon, Frame);
        replay.BeginToPlay(ReplayType.LastKillReplay);
    }
}
