namespace LastCamp.Game.Combat;

// Rules fire in logic frames. Whoever pulls the trigger hears, sees and feels his shot at once, and the bullet follows in the next frame.
public sealed partial class Gun
{
    /// <summary>The next shot has been shown already.</summary>
    public bool ShownAhead { get; private set; }

    /// <summary>Shows the player's own shot in the picture in which it is due, when the next logic frame is going to fire it.</summary>
    void ShowAhead(Player owner)
    {
        if (ShownAhead || !owner.charData.IsPlayedHere || !FiresNext(owner))
            return;
        ShownAhead = true;
        ShowShot(owner);
    }

    /// <summary>What everybody notices of a shot but its bullet.</summary>
    void ShowShot(Player owner)
    {
        PlayAudio();
        AnimHelper.PlayFireAnim(owner);
        OnFireAnimHandler();
        shootEffect();
    }

    bool FiresNext(Player owner)
    {
        if (!CanCount || gunD.CurrentMagzine < 1)
            return false;
        bool triggered = onFire ? !canStopFire || WantsShot(owner.charData)
            : owner.GetSkillPart().currentUpAction is AimAction { ShootsNext: true } aim && !aim.isPaused();
        // A gun that fires on is shown when its time has come, not when the frame does.
        float since = Step * ObjManager.Instance.Between;
        return triggered && gunD.FireType switch
        {
            GameEnum.FireType.SEMI => _curFireRate + since >= ShotPeriod && FireModeCanFire(gunD.Weapon_GunType),
            GameEnum.FireType.BURST => _burstFire ? _curFireCount > 0 && _curFireInterval + since > BurstInterval : _curFireRate + since > ShotPeriod,
            _ => _curFireRate + since >= ShotPeriod,
        };
    }
}
