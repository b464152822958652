namespace LastCamp.Game.Actions.Library;

/// <summary>
/// Filling the magazine: all at once, faster while cartridges are left, or shell by shell. With something loaded, a
/// press of fire or aim breaks it off, and what is loaded stays.
/// </summary>
public sealed class Reloading : PlayerAction
{
    // The clips of the two ends of a shell-by-shell reload.
    const float EndClip = 0.567f;

    // Shares of a reload at which the hand takes the magazine out, puts the new one in, and cocks a gun that was empty.
    const float OutAt = 0.18f, InAt = 0.55f, CockedAt = 0.74f;

    readonly Action loopSingle;
    readonly Action endSingle;
    bool singleReload;
    float realStartTime;
    float realLoopTime;
    float realEndTime;
    float curReloadTime;
    float reloadTime;
    int reloadCount;
    Gun? _Gun;

    public Reloading()
    {
        actionType = GameEnum.ActionType.Guning;
        loopSingle = PlayLoopSingleAnim;
        endSingle = PlayEndSingleAnim;
    }

    public override void GotoFrame(int frame, ActionParams args)
    {
        base.GotoFrame(frame, args);
        Weapons.resetReloadMsgTime();
        _Gun = Weapons.getActiveWeapon() as Gun;
        Data.Btn_Aim = false;
        singleReload = false;
        totalFrame = 0;
        reloadTime = 0;
        if (_Gun is null)
            return;

        if (_Gun.gunD.GunLinkType is GameEnum.GunNameLink.NOVA or GameEnum.GunNameLink.XM1014)
            SingleReload();
        else if (_Gun.gunD.CurrentMagzine < 1)
            WholeReload();
        else
            TacticalReload();

        if (player.isCamTarget())
        {
            SoundManager.PlayVoice(Data.charId, CharacterVoice.Bullet, null);
            EventCenter.sendForLua(SystemEvent.KEY_INPUT_ONRELOAD_STATE, reloadTime);
        }
    }

    /// <summary>Attachments and buffs make a hand quicker.</summary>
    float Rate(Gun gun) => gun.SlotSystem!.GetReloadTimeRate() * Data.GetGunProp(GameEnum.GunBuffPropType.ReloadSpeed, gun.getGunType());

    /// <summary>How long the clips of the arms are, for an empty gun and for one with rounds left.</summary>
    static (float Whole, float Tactical) Clips(Weapon_GunData gun) => gun.GunLinkType switch
    {
        GameEnum.GunNameLink.M4A4 => (2.4f, 2.067f),
        GameEnum.GunNameLink.AK47 => (2.6f, 2),
        GameEnum.GunNameLink.FAMAS => (2.9f, 2.3f),
        GameEnum.GunNameLink.SCAR_20 or GameEnum.GunNameLink.AWP or GameEnum.GunNameLink.SSG08 => (3.667f, 3.033f),
        GameEnum.GunNameLink.RPD => (6, 5.333f),
        GameEnum.GunNameLink.MP5 => (2.8f, 2.467f),
        _ => (gun.ReloadTime, gun.BattleReloadTime),
    };

    public void WholeReload()
    {
        Weapon_GunData data = _Gun!.gunD;
        ReloadAtOnce(data.ReloadTime, data.Gundata?.WholeReloadAnim, Clips(data).Whole);
        _Gun.PlayWholeReloadAnim(reloadTime);
    }

    public void TacticalReload()
    {
        Weapon_GunData data = _Gun!.gunD;
        ReloadAtOnce(data.BattleReloadTime, data.Gundata?.TacticalReloadAnim, Clips(data).Tactical);
        _Gun.PlayTacticalReloadAnim(reloadTime);
    }

    void ReloadAtOnce(float seconds, string? anim, float clip)
    {
        reloadTime = MathF.Max(0.2f, seconds * Rate(_Gun!));
        totalFrame = FramesNear(reloadTime);
        Arms.Play(anim ?? "", 0, clip, clip / reloadTime, 0.1f, 1, true, false);
    }

    public void SingleReload()
    {
        singleReload = true;
        curReloadTime = 0;
        reloadCount = _Gun!.gunD.GetReloadCount();
        float rate = Rate(_Gun);
        realStartTime = realEndTime = MathF.Max(0.1f, 0.57f * rate);
        realLoopTime = MathF.Max(0.1f, _Gun.gunD.SpecialReloadTime * rate);
        reloadTime = realEndTime + realStartTime + realLoopTime * reloadCount;
        totalFrame = FramesNear(reloadTime);
        PlayPart("_Start", EndClip, realStartTime, 1);
        TimerManager.Instance.Once(realStartTime, loopSingle, true);
    }

    public void PlayLoopSingleAnim()
    {
        if (isRecycleState || player is null || player.isDead)
            return;
        PlayPart("_Loop", 0.5f, realLoopTime, reloadCount);
        _Gun!.PlayShellAnim(realLoopTime);
        Arms.endAniAction = endSingle;
    }

    public void PlayEndSingleAnim()
    {
        if (isRecycleState)
            return;
        PlayPart("_End", EndClip, realEndTime, 1);
        _Gun!.StopAnim();
    }

    void PlayPart(string part, float clip, float seconds, int times)
    {
        player.setAniSpeed(clip / seconds, GameEnum.ActionLayer.UpLayer);
        Arms.Play(_Gun!.gunD.Gundata?.WholeReloadAnim + part, 0, seconds, 1, 0.1f, times, false, false);
    }

    public override void Update()
    {
        base.Update();
        if (_Gun is null || _Gun.isRecycleState)
        {
            Start(nameof(UpIdle));
            return;
        }

        Player who = player;
        if (_Gun.gunD.CurrentMagzine >= 1 && (Data.Btn_Fire || Data.Btn_LeftFire || Data.Btn_Aim))
        {
            cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
            Weapons.CheckforBlockedAim();
            bool scope = Data.Btn_Aim || Data.Btn_Fire && Data.GetFireMode(_Gun.getGunType()) == GameEnum.FireMode.ScopeFire;
            Start(scope ? nameof(ScopeAiming) : nameof(Aiming));
        }
        else if (isFinish())
        {
            if (!singleReload)
                _Gun.FillMagzin();
            Weapons.CheckforBlockedAim();
            cancelPriorityLimit = GameEnum.CancelPriority.Stand_Move_Null;
            who.checkAimFireBtn();
        }
        else if (singleReload && reloadCount > 0)
        {
            LoadShell();
        }
        else if (!singleReload)
        {
            SoundHands(_Gun);
        }
    }

    void SoundHands(Gun gun)
    {
        bool IsAt(float share) => currentFrameInt == (int)MathF.Ceiling(share * totalFrame);
        if (IsAt(OutAt))
            SoundManager.PlayWeaponSound(WeaponSoundType.ClipOut, gun, player.isCamTarget());
        if (IsAt(InAt))
            SoundManager.PlayWeaponSound(WeaponSoundType.ClipIn, gun, player.isCamTarget());
        if (IsAt(CockedAt) && gun.gunD.CurrentMagzine < 1)
            SoundManager.PlayBolt(gun);
    }

    void LoadShell()
    {
        curReloadTime += Step;
        float due = realStartTime + realLoopTime;
        if (curReloadTime <= due)
            return;
        curReloadTime -= due;
        realStartTime = 0;
        reloadCount--;
        _Gun!.FillSingleMagazine(1);
        SoundManager.PlayWeaponSound(WeaponSoundType.ClipIn, _Gun, player.isCamTarget());
    }

    public override void executeSwichAction()
    {
        _Gun?.EndReload(FramesLeft);
        if (Data.isMyPlayer)
            _Gun?.TellCount();
        if (!player.isCamTarget())
            return;
        EventCenter.sendForLua(SystemEvent.KEY_INPUT_ONRELOAD_STATE, 0);
        if (currentFrame < totalFrame)
            SoundManager.PlayVoice(Data.charId, CharacterVoice.Stop, null);
    }

    public override void onRecycle()
    {
        _Gun?.StopAnim();
        _Gun = null;
        if (singleReload)
            TimerManager.Instance.ClearTimer(loopSingle);
        singleReload = false;
        base.onRecycle();
    }
}
