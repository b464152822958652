namespace LastCamp.Game.Combat;

public sealed partial class Gun
{
    const int UnknownScopeEffect = 1;

    EffectBase? scopeEf;
    string currentAnim = "";

    /// <summary>Aiming with it fills the screen with the scope's picture instead of showing the gun.</summary>
    public bool IsScreenScopeGun() =>
        gunD.Weapon_GunType is GameEnum.Weapon_GunType.SR or GameEnum.Weapon_GunType.DMR || SlotSystem?.HasMultiScope() == true;

    public override void SetAim(bool isOn)
    {
        ShowArm(isOn && Watched && !IsScreenScopeGun());
        if (!Watched)
            return;
        bool throughScope = isOn && IsScreenScopeGun();
        CameraManager.Instance!.ShowScope(throughScope);
        EventCenter.sendForLua(SystemEvent.ON_AIM_STATE_CHANGED, isOn, throughScope);
    }

    GameEnum.GunSlotType ScopeType => SlotSystem?.GetScopeType() ?? GameEnum.GunSlotType.Null;

    public override string GetCrossHairName() => ScopeType switch
    {
        GameEnum.GunSlotType.Null or GameEnum.GunSlotType.Scope5_5x => gunD.CrossHairName,
        GameEnum.GunSlotType.ScopeRed => WeaponConst.RedDotCrossHair,
        GameEnum.GunSlotType.ScopeHolo => WeaponConst.HoloCrossHair,
        _ => WeaponConst.CommonCrossHair,
    };

    public string GetScopeName() => SlotSystem?.GetScopeName() ?? "";
    public int GetScopeEffectID() => SlotSystem?.GetScopeEffect() ?? UnknownScopeEffect;

    /// <summary>Where the arms are before the eye; a sight without a place of its own takes the usual one.</summary>
    public V3 GetAimPosOffset() => ScopeType switch
    {
        GameEnum.GunSlotType.ScopeRed when gunD.redDotArmFPSPosOffsetAim != default => gunD.redDotArmFPSPosOffsetAim,
        GameEnum.GunSlotType.ScopeHolo when gunD.holoArmFPSPosOffsetAim != default => gunD.holoArmFPSPosOffsetAim,
        _ => gunD.scopeArmFPSPosOffsetAim,
    };

    public V3 GetAimRotOffset() => ScopeType switch
    {
        GameEnum.GunSlotType.ScopeRed when gunD.redDotArmFPSRotOffsetAim != default => gunD.redDotArmFPSRotOffsetAim,
        GameEnum.GunSlotType.ScopeHolo when gunD.holoArmFPSRotOffsetAim != default => gunD.holoArmFPSRotOffsetAim,
        _ => gunD.scopeArmFPSRotOffsetAim,
    };

    public V3 GetScopePosOffset() => ScopeType switch
    {
        GameEnum.GunSlotType.ScopeRed => gunD.scopeRedDotAimPos,
        GameEnum.GunSlotType.ScopeHolo => gunD.scopeHoloLensAimPos,
        GameEnum.GunSlotType.Scope2x => gunD.scope2xAimPos,
        GameEnum.GunSlotType.Scope3x => gunD.scope3xAimPos,
        GameEnum.GunSlotType.Scope4x => gunD.scope4xAimPos,
        _ => gunD.scopeAimPos,
    };

    /// <summary>How far the view turns while aiming through the fitted scope.</summary>
    public float GetSensitity(bool fire)
    {
        InputSetting own = InputSetting.Instance;
        int chosen = ScopeType switch
        {
            GameEnum.GunSlotType.Scope2x => fire ? own.fireSensitivity2 : own.sensitivity2,
            GameEnum.GunSlotType.Scope3x => fire ? own.fireSensitivity3 : own.sensitivity3,
            GameEnum.GunSlotType.Scope4x => fire ? own.fireSensitivity4 : own.sensitivity4,
            GameEnum.GunSlotType.Scope5_5x => fire ? own.fireSensitivity5_5 : own.sensitivity5_5,
            GameEnum.GunSlotType.Scope6x => fire ? own.fireSensitivity6 : own.sensitivity6,
            GameEnum.GunSlotType.Scope8x => fire ? own.fireSensitivity8 : own.sensitivity8,
            _ => fire ? own.fireSensitivityAimming : own.sensitivityAimming,
        };
        return (fire ? own.aimingFireSensitity : own.aimingSensitity) * chosen / own.defaultAimSensitity;
    }

    public override float GetScale() =>
        gunD.Weapon_GunType == GameEnum.Weapon_GunType.HMG || ownerPlayer is not { } owner ? 1 : owner.charData.gunScale;

    public override Node? GetSlotViewObj(GameEnum.ItemType type) => SlotSystem?.GetSlotByType(type)?.nodeTrans;

    /// <summary>The viewer raises the gun to the eye: shows the sight's glass and plays the model's own clip.</summary>
    public void PlayScopeAimAnim(float time, Player player)
    {
        if (player != ownerPlayer)
        {
            DebugLog.LogError("Somebody aims with another's gun:", ownerPlayer?.charData.PvpId, player.charData.PvpId);
            ownerPlayer = player;
        }
        if (!player.isCamTarget())
            return;
        scopeEf?.recycleSelfImm();
        scopeEf = null;
        lowered = Lowered;
        if (!IsScreenScopeGun())
            ShowScope();
        if (gunD.Gundata is { AimOnAnim.Length: > 0 } row)
            PlayAnim(row.AimOnAnim, time, keepsSpeed: true);
    }

    void ShowScope()
    {
        int effect = GetScopeEffectID();
        if (effect != UnknownScopeEffect)
        {
            DebugLog.Log("The gun's own scope picture is shown for", gunD.Name);
        }
        else if (gunD.Gundata is { EffectScopeAim: not 0 } row)
        {
            effect = row.EffectScopeAim;
            DebugLog.Log("The gun has no scope picture: the usual one is shown");
        }
        else
        {
            DebugLog.Log("The gun has no scope picture");
        }
        if (ViewGameObj is null)
            checkInView();
        if (ViewGameObj is not { } model)
            return;
        scopeEf = Effect(effect);
        scopeEf.SetParent(model, true);
        scopeEf.nodeTrans.LocalPosition = GetScopePosOffset();
    }

    public void StopScopeAimAnim()
    {
        scopeEf?.recycleSelfImm();
        scopeEf = null;
        StopAnim();
    }

    public void PlayWholeReloadAnim(float reloadTime) => PlayAnim(gunD.Gundata?.WholeReloadAnim, reloadTime, keepsSpeed: false);
    public void PlayTacticalReloadAnim(float reloadTime) => PlayAnim(gunD.Gundata?.TacticalReloadAnim, reloadTime, keepsSpeed: false);

    public void PlayShellAnim(float seconds) => PlayAnim(gunD.Gundata?.WholeReloadAnim + "_Loop", seconds, keepsSpeed: false);

    /// <summary>Plays a clip of the gun's model in the given time. The aiming clip keeps the speed of its first use.</summary>
    void PlayAnim(string? clip, float time, bool keepsSpeed)
    {
        if (animation == null || string.IsNullOrEmpty(clip))
            return;
        bool known = animation!.Has(clip);
        if (!known)
        {
            if (DataManager.Instance?.WpAnimationClipDic.GetValueOrDefault(clip) is not { } found)
                return;
            animation.Add(clip, found);
        }
        if ((!known || !keepsSpeed) && animation.Of(clip) is { } state)
            state.Speed = state.Length / time;
        currentAnim = clip;
        animation.Fade(clip, 0);
    }

    /// <summary>Brings the model back to rest, with the running clip at its end.</summary>
    public void StopAnim()
    {
        if (animation == null)
            return;
        if (animation!.Playing && animation.Of(currentAnim) is { } state)
        {
            state.Time = state.Length;
            animation.Sample();
            animation.Stop();
        }
        currentAnim = "";
        ViewGameObj?.SetLocal(default, Q.Identity);
    }
}
