namespace LastCamp.Game.Platform;

public static partial class SoundManager
{
    /// <summary>The own heart beats loudly while life is low. Battle royale leaves it out.</summary>
    public static void SetHeartbeatState(bool isHealthy)
    {
        if (Silent || GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale || isHealthy == State.IsHealthy)
            return;
        State.IsHealthy = isHealthy;
        Play(SoundConst.Bank_UI, isHealthy ? SoundConst.Event_StopHeartbeat : SoundConst.Event_PlayHeartbeat, null);
    }

    public static void PlayBattleCommonSound(CommonSoundType type, Node? at)
    {
        (string? bank, string name, bool atNode) = type switch
        {
            CommonSoundType.CommonSoundType_AimIn => (SoundConst.Bank_GunCommon, SoundConst.Event_PlayAimIn, true),
            CommonSoundType.CommonSoundType_AimOut => (SoundConst.Bank_GunCommon, SoundConst.Event_PlayAimOut, true),
            CommonSoundType.CommonSoundType_Kill => (SoundConst.Bank_GunCommon, SoundConst.Event_PlayKillOne, false),
            CommonSoundType.CommonSoundType_KillHead => (SoundConst.Bank_GunCommon, SoundConst.Event_PlayKillOne_Head, false),
            CommonSoundType.CommonSoundType_Dead => (SoundConst.Bank_C1, SoundConst.Event_PlayDead, false),
            CommonSoundType.CommonSoundType_Breathe => (SoundConst.Bank_UI, SoundConst.Event_PlayBreathe, false),
            CommonSoundType.CommonSoundType_BulletFly => (SoundConst.Bank_Bullet, SoundConst.Event_PlayBulletFly, true),
            CommonSoundType.CommonSoundType_Jump => (SoundConst.Bank_FootStep, SoundConst.Event_PlayRoleJump, true),
            CommonSoundType.CommonSoundType_DoubleJump => (SoundConst.Bank_FootStep, SoundConst.Event_PlayRoleDoubleJump, true),
            CommonSoundType.CommonSoundType_Crouch => (SoundConst.Bank_FootStep, SoundConst.Event_PlayRoleSquat, true),
            CommonSoundType.CommonSoundType_Roll => (SoundConst.Bank_C1, SoundConst.Event_C1_Roll, true),
            _ => ((string?)null, "", false),
        };
        if (bank is not null)
            Play(bank, name, atNode ? at : null);
    }

    /// <summary>A line of a character. Cries come from the character, everything else is heard in the own ear.</summary>
    public static void PlayVoice(int charId, CharacterVoice voice, Node? at)
    {
        if (Silent || ExcelData.CharacterVoice.Find(charId) is not { } row)
            return;
        string? name = voice switch
        {
            CharacterVoice.Chosen => row.ChosenEventName,
            CharacterVoice.UltimateSkill_Ready => row.UltimateSkill_ReadyEventName,
            CharacterVoice.UltimateSkill_Kill => row.UltimateSkill_ReleaseEventName,
            CharacterVoice.RoleUpgrade => row.RoleUpgradeEventName,
            CharacterVoice.Drugs => row.DrugsEventName,
            CharacterVoice.Armor => row.ArmorEventName,
            CharacterVoice.Bullet => row.BulletEventName,
            CharacterVoice.Attacked => row.AttackedEventName,
            CharacterVoice.FightWith => row.FightWithEventName,
            CharacterVoice.Found => row.FoundEventName,
            CharacterVoice.Ace => row.AceEventName,
            CharacterVoice.GoodThings => row.GoodThingsEventName,
            CharacterVoice.Revive => row.ReviveEventName,
            CharacterVoice.Hit => row.HitEventName,
            CharacterVoice.Die => row.DieEventName,
            CharacterVoice.Stop => row.StopVoiceEventName,
            _ => null,
        };
        if (!string.IsNullOrEmpty(name))
            Play(row.BankName ?? "", name, voice is CharacterVoice.Hit or CharacterVoice.Die ? at : null);
    }

    public static void PlayUltimateSkillAvaliable(int charId)
    {
        if (!Silent && ExcelData.CharacterVoice.Find(charId) is { UltimateSkill_AvailableEventName: { Length: > 0 } name } row)
            Play(row.Sfx_BankName ?? "", name, null);
    }

    public static void PlayWeaponSound(WeaponSoundType type, Gun gun, bool isMe)
    {
        if (Silent || gun.gunD?.Gundata is not { Bank: { Length: > 0 } bank } row)
            return;
        LoadBank(bank, BankType.Battle);
        // This gun has a second sound for single shots, since its usual one holds a whole burst.
        bool oneOfBurst = type is WeaponSoundType.SingleFire or WeaponSoundType.SingleFire_Silencer
            && gun.gunD.GunLinkType == GameEnum.GunNameLink.FAMAS && gun.gunD.FireType == GameEnum.FireType.AUTO;
        string? name = type switch
        {
            WeaponSoundType.SingleFire => row.SingleFireSound,
            WeaponSoundType.SingleFire_Silencer => row.SingleFireSilencer,
            WeaponSoundType.BurstFire => row.BurstFireSound,
            WeaponSoundType.BurstFire_Silencer => row.BurstFireSilencer,
            WeaponSoundType.StopFire => row.FireEnd,
            WeaponSoundType.ClipOut => row.ClipOutSound,
            WeaponSoundType.ClipIn => row.ClipInSound,
            _ => null,
        };
        if (string.IsNullOrEmpty(name))
            return;
        bool alike = type is WeaponSoundType.ClipOut or WeaponSoundType.ClipIn;
        // The end of a burst is as silenced as its shots were.
        if (type < WeaponSoundType.StopFire)
            Audio.Switch(SoundConst.Switch_Muzzle, type is WeaponSoundType.SingleFire or WeaponSoundType.BurstFire ? "" : "Sil", gun.nodeTrans);
        Post(gun.nodeTrans, name, oneOfBurst ? "2" : "", Suffix(isMe || alike));
    }

    /// <summary>One more shot of the loop that a gun plays. The loop sounds no others, however the frames fall.</summary>
    internal static void PlayLoopShot(Gun gun)
    {
        if (!Silent)
            Audio.Shoot(gun.nodeTrans);
    }

    internal static void PlayBolt(Gun gun) => PlayOfGun(gun, "_Bolt");

    internal static void PlayDryFire(Gun gun) => PlayOfGun(gun, "_Empty");

    /// <summary>A shot on a surface, by its name.</summary>
    public static void PlayHitMaterialSound(string type, Node at, bool isMe) =>
        PlayHit(SoundConst.Switch_HitMaterialType, type, at, isMe, isMe ? SoundConst.Event_PlayHitMaterial_1P : SoundConst.Event_PlayHitMaterial_3P);

    /// <summary>A shot on a body, by the tag of its part.</summary>
    public static void PlayHitBodySound(string type, Node at, bool isMe) =>
        PlayHit(SoundConst.Switch_HitBodyType, type, at, isMe, isMe ? SoundConst.Event_PlayHitBody_1P : SoundConst.Event_PlayHitBody_3P);

    public static void PlayPickupSound(GameEnum.ItemType type) => Play(type switch
    {
        GameEnum.ItemType.Gun => 11,
        GameEnum.ItemType.Slot => 13,
        >= GameEnum.ItemType.Muzzle and <= GameEnum.ItemType.Reargrip => 13,
        GameEnum.ItemType.Grenade or GameEnum.ItemType.Smoke => 17,
        GameEnum.ItemType.Armor => 15,
        GameEnum.ItemType.Bag => 14,
        GameEnum.ItemType.Helmet => 16,
        _ => 12,
    });

    static void PlayOfGun(Gun gun, string ending)
    {
        if (Silent || gun.gunD.Gundata is not { Bank: { Length: > 0 } bank })
            return;
        LoadBank(bank, BankType.Battle);
        Post(gun.nodeTrans, "Play_", bank, ending);
    }

    static void PlayHit(string group, string state, Node at, bool isMe, string name)
    {
        if (Silent)
            return;
        LoadBank(isMe ? SoundConst.Bank_Hit_1P : SoundConst.Bank_Hit_3P, BankType.Battle);
        Audio.Switch(group, state, at);
        PostEvent(name, at);
    }
}
