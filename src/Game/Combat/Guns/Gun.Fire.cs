namespace LastCamp.Game.Combat;

public sealed partial class Gun
{
    const int MostBurstCalls = 4;

    /// <summary>The trigger is held.</summary>
    public bool onFire;

    /// <summary>A press of the trigger has had its shot, and the bolt is back: the aim may go.</summary>
    public bool canStopFire = true;

    /// <summary>Shots of this sequence, by which the recoil pattern goes; they fade while aiming without firing.</summary>
    public float shotFire;

    // Seconds since the last shot that the accuracy has not got back yet; seconds gathered for the next shot or burst, and for the next
    // round of a burst.
    float _curTweenTime, _curFireRate, _curFireInterval;
    int _curFireCount;
    bool _burstFire;
    float m_SingleRecoilTime;
    bool fireCheck, firstFireRate;

    public bool OnFire => onFire;
    public int curFireCount => _curFireCount;

    static float Step => GameSettings.Instance.fixDeltaTime;

    bool CanCount => gunD is not null && ownerPlayer is { } owner && owner.charData != null && SlotSystem is not null;
    float RateFactor => SlotSystem!.GetFireRateFactor() * Prop(GameEnum.GunBuffPropType.FireRate);
    float ShotPeriod => gunD.FireRate * RateFactor;
    float BurstInterval => gunD.FireInterval * RateFactor;

    float Prop(GameEnum.GunBuffPropType prop) => ownerPlayer!.charData.GetGunProp(prop, gunD.Weapon_GunType);

    public override void Fire()
    {
        onFire = true;
        canStopFire = false;
    }

    public override void StopFire()
    {
        StopAudio();
        onFire = false;
        canStopFire = true;
        fireCheck = false;
        firstFireRate = true;
        _burstFire = false;
        if (ownerPlayer is not { } owner || !owner.cameraCtrl)
            return;
        owner.cameraCtrl.FireEnd(gunD.FireType == GameEnum.FireType.SEMI || gunD is { FireType: GameEnum.FireType.BURST, FireCount: 1 });
        EventCenter.sendForLua(SystemEvent.CHARACTER_GUN_STOP_FIRE, owner.charData.PvpId, owner.charData.camp);
    }

    public void resetFireGun()
    {
        fireCheck = firstFireRate = _burstFire = false;
        shotFire = _curTweenTime = _curFireRate = _curFireInterval = 0;
        _curFireCount = 0;
    }

    /// <summary>As if nobody had ever fired it. Else it would go off, or draw its bolt, in the hands of whoever gets it in another life.</summary>
    void ForgetShots()
    {
        resetFireGun();
        onFire = ShownAhead = tellsCount = isNearlyLoaded = false;
        canStopFire = true;
        m_SingleRecoilTime = m_Accuracy = m_MotionSpread = 0;
        roundsFired = roundsSpared = roundsKnown = filledAt = toldAt = 0;
        freeAt = 0;
        _CurRecoil = default;
    }

    /// <summary>Ready for the next pull of the trigger.</summary>
    public bool FireReady() => gunD is not null && (gunD.FireType == GameEnum.FireType.BURST ? FireIntervalReady() : FireRateReady());

    public bool FireRateReady() => CanCount && _curFireRate >= ShotPeriod;
    public bool FireIntervalReady() => CanCount && _curFireInterval >= BurstInterval;

    /// <summary>It shoots when the trigger is let go, and lowers itself with the scope.</summary>
    internal bool FiresWhenLetGo => ownerPlayer is { charData: { } data } && gunD.Weapon_GunType switch
    {
        GameEnum.Weapon_GunType.SR => !data.SR_DownFire,
        GameEnum.Weapon_GunType.ShotGun => gunD.FireType == GameEnum.FireType.SEMI && !data.ShotGun_DownFire,
        _ => false,
    };

    /// <summary>How many shots the gathered time is good for.</summary>
    public int GetFrameFireCount() => CanCount && ShotPeriod is > 0 and var period ? (int)MathF.Floor(_curFireRate / period) : 0;

    public bool CheckCanFire() => gunD.CurrentMagzine >= 1 && !(gunD.FireRate > 0.6f && _curFireRate > 0.3f && _curFireRate < gunD.FireRate);
    public bool isCanStopFire() => canStopFire;

    /// <summary>From here on the gun no longer climbs.</summary>
    public bool MaxPitch() => shotFire >= gunD.MaxPitchShotFire;

    /// <summary>A burst still has rounds to fire, and the magazine holds them.</summary>
    public bool BurstFireKeep() => _burstFire && _curFireCount > 0 && gunD.CurrentMagzine >= _curFireCount;

    public void BurstFireSet(bool isBool, int count)
    {
        _curFireCount = count;
        _burstFire = isBool;
    }

    public void UpdateFireCheck() => fireCheck = FireCheck();

    public override void Update()
    {
        base.Update();
        if (isRecycleState || gunD is null || ownerPlayer is not { } owner || !InHand || IsBearerUnheard(owner))
            return;
        _curFireRate += Step;
        _curFireInterval += Step;
        UpdateCurrentMotionSpread();
        if (!InHand || ownerPlayer != owner)
            return;
        fireCheck = FireCheck();
        if (fireCheck)
        {
            if (shotFire == 0)
                SetFirstAccuracy();
            switch (gunD.FireType)
            {
                case GameEnum.FireType.SEMI:
                    onSingleFire();
                    break;
                case GameEnum.FireType.BURST:
                    onBurstFire();
                    break;
                case GameEnum.FireType.AUTO:
                    onAutoFire();
                    break;
            }
        }
        else if (BurstFireKeep())
        {
            onBurstFire();
        }
        else
        {
            RecoverShootFire();
            UpdateFireAccuracy(false);
        }
        ShownAhead = false;
        TellCount(owner);
        NoteFilling();
    }

    bool FireCheck()
    {
        if (!onFire)
            return false;
        if (gunD.CurrentMagzine < 1)
        {
            StopFire();
            SoundManager.PlayDryFire(this);
            ownerPlayer!.weaponSystem.checkNeedReload();
            return false;
        }
        if (!canStopFire || WantsShot(ownerPlayer!.charData))
            return true;
        if (!BurstFireKeep())
            StopFire();
        return false;
    }

    bool WantsShot(CharData data)
    {
        if (data.aimState is not (GameEnum.AimState.Aiming or GameEnum.AimState.AimingFinish))
            return false;
        if (data.HoldsTrigger)
            return true;
        return !data.Btn_Aim && gunD.Weapon_GunType switch
        {
            GameEnum.Weapon_GunType.SR => ShootsOnRelease(data.SR_FireMode, data.SR_DownFire),
            GameEnum.Weapon_GunType.ShotGun => gunD.FireType == GameEnum.FireType.SEMI && ShootsOnRelease(data.ShotGun_FireMode, data.ShotGun_DownFire),
            _ => false,
        };
    }

    static bool ShootsOnRelease(GameEnum.FireMode mode, bool onPress) =>
        mode == GameEnum.FireMode.ScopeFire || (mode == GameEnum.FireMode.DirectFire && !onPress);

    void onSingleFire()
    {
        if (FireRateReady() && FireModeCanFire(gunD.Weapon_GunType))
            doSingleFire();
    }

    void doSingleFire()
    {
        FireProcessing(ShotPeriod);
        StopFire();
        if (!gunD.hasPlug || gunD.CurrentMagzine < 1)
            return;
        canStopFire = false;
        m_SingleRecoilTime = gunD.RecoilRecoverTime.Min + gunD.RecoilRecoverTime.Max;
    }

    bool FireModeCanFire(GameEnum.Weapon_GunType gunType)
    {
        CharData data = ownerPlayer!.charData;
        return gunType switch
        {
            GameEnum.Weapon_GunType.SR => Lets(data.SR_FireMode, data.SR_DownFire),
            GameEnum.Weapon_GunType.ShotGun => Lets(data.ShotGun_FireMode, data.ShotGun_DownFire),
            _ => false,
        };

        bool Lets(GameEnum.FireMode mode, bool onPress) => mode switch
        {
            GameEnum.FireMode.ScopeFire => !data.Btn_Fire,
            GameEnum.FireMode.DirectFire => onPress || !data.Btn_Fire,
            GameEnum.FireMode.AutoFire => true,
            _ => false,
        };
    }

    void onAutoFire()
    {
        do
            doAutoFire();
        while (GetFrameFireCount() > 0 && gunD.CurrentMagzine >= 1);
    }

    void doAutoFire()
    {
        if (!FireRateReady())
        {
            _curTweenTime += Step;
            RecoverAccuracy(Step);
            return;
        }
        float period = ShotPeriod;
        if (!firstFireRate)
            RecoverAccuracy(period - _curTweenTime);
        FireProcessing(period);
        canStopFire = true;
    }

    void onBurstFire()
    {
        for (int call = 0; call < MostBurstCalls; call++)
        {
            doBurstFire();
            // A burst is due only when its period is exceeded, not when it is just reached.
            if (GetFrameFireCount() < 1 || _curFireRate <= ShotPeriod || gunD.CurrentMagzine < 1)
                return;
        }
        DebugLog.LogError("A burst didn't come to its end: the round is fired at once");
        if (shotFire == 0 && !firstFireRate)
            StartPeriod();
        FireRound();
    }

    void doBurstFire()
    {
        float interval = _curFireInterval;
        bool periodOver = _curFireRate > ShotPeriod;
        if (periodOver && interval <= BurstInterval)
        {
            DebugLog.LogError("The pause in a burst was longer than the burst:", _curFireInterval, _curFireRate, _curFireCount);
            _curFireInterval = _curFireRate;
        }
        if (periodOver && !_burstFire)
        {
            _burstFire = true;
            shotFire = 0;
            _curFireCount = Math.Max(1, Math.Min(gunD.CurrentMagzine, gunD.FireCount));
        }
        if (!_burstFire)
        {
            PassWithoutShot();
            return;
        }
        if (_curFireCount < 1)
        {
            EndBurst();
            return;
        }

        if (shotFire != 0 || gunD.FireCount == 0)
        {
            if (interval > BurstInterval)
                RecoverSinceShot(gunD.FireInterval);
            else
                PassWithoutShot();
        }
        else if (!firstFireRate)
        {
            RecoverSinceShot(gunD.FireRate - gunD.FireInterval * (gunD.FireCount - 1));
        }
        if (_curFireInterval <= BurstInterval)
            return;
        if (shotFire == 0 && !firstFireRate)
            StartPeriod();
        FireRound();
    }

    // The period of a burst counts from its first round.
    void StartPeriod() => _curFireRate = _curFireInterval = _curFireRate - ShotPeriod;

    void FireRound()
    {
        FireProcessing(BurstInterval);
        canStopFire = true;
        _curFireCount--;
    }

    void EndBurst()
    {
        if (!fireCheck)
        {
            StopFire();
            return;
        }
        _burstFire = false;
        audioPlaying = false;
        ownerPlayer!.cameraCtrl.FireEnd(gunD.FireCount == 1);
        PassWithoutShot();
        _curFireRate = _curFireInterval = _curFireRate + gunD.FireInterval * (gunD.FireCount - 1);
    }

    void PassWithoutShot()
    {
        _curTweenTime += Step;
        RecoverAccuracy(Step);
    }

    void RecoverSinceShot(float span)
    {
        RecoverAccuracy(span - _curTweenTime);
        _curTweenTime = 0;
    }
}
