namespace LastCamp.Game.Combat;

public sealed partial class Gun
{
    bool audioPlaying, audioIsMine;

    /// <summary>The sound of a shot: one by one at first, then a loop that <see cref="StopAudio"/> ends.</summary>
    public void PlayAudio()
    {
        if (audioPlaying)
            SoundManager.PlayLoopShot(this);
        if (audioPlaying || GameSettings.IsServerPort || ownerPlayer is not { } owner)
            return;
        bool silenced = SlotSystem?.HasSliencer() == true || owner.charData.GetGunSilencer(gunD.Weapon_GunType);
        bool own = owner.isCamTarget();
        bool single = gunD.FireType == GameEnum.FireType.SEMI || (gunD.FireType == GameEnum.FireType.AUTO && shotFire < 1)
            || gunD.GunLinkType == GameEnum.GunNameLink.XM1014;
        if (!single)
        {
            audioPlaying = true;
            audioIsMine = own;
        }
        bool loop = !single && gunD.FireType == GameEnum.FireType.AUTO;
        SoundManager.PlayWeaponSound((loop, silenced) switch
        {
            (false, false) => WeaponSoundType.SingleFire,
            (false, true) => WeaponSoundType.SingleFire_Silencer,
            (true, false) => WeaponSoundType.BurstFire,
            (true, true) => WeaponSoundType.BurstFire_Silencer,
        }, this, own);
    }

    /// <summary>Ends the loop; false when none played.</summary>
    public bool StopAudio()
    {
        if (!audioPlaying)
            return false;
        audioPlaying = false;
        SoundManager.PlayWeaponSound(WeaponSoundType.StopFire, this, audioIsMine);
        return true;
    }

    /// <summary>The view has changed to another character, from whom the gun sounds different.</summary>
    public void RefreshAudio()
    {
        if (!StopAudio() || ownerPlayer is not { } owner || owner.IsDeadState())
            return;
        DebugLog.Log("The sounds of a gun follow the camera");
        PlayAudio();
    }
}
