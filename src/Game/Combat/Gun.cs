namespace LastCamp.Game.Combat;

/// <summary>A gun with its magazine, its attachments and its own fire cycle.</summary>
public class Gun : Weapon
{
    public Weapon_GunData gunD = null!;
    public SlotSystem? SlotSystem_;
    public bool onFire;
    public bool canStopFire = true;
    public bool isSpecicalWeapon;

    public GameEnum.Weapon_GunType getGunType() => gunD.Weapon_GunType;
    public virtual bool FireReady() => true;
    public virtual bool BurstFireKeep() => false;
    public virtual void FillMagzine() => FillSingleMagazine(gunD.GetReloadCount());

    public virtual void FillSingleMagazine(int count)
    {
        gunD.CurrentMagzine += count;
        gunD.CurrentBackMagzine -= count;
    }

    public V3 GetAimPosOffset() => default;
    public V3 GetAimRotOffset() => default;
    public float GetScale() => 1;
    public float GetSensitity(bool isFire) => 1;
    public virtual bool IsScreenScopeGun() => false;
    public virtual void OnJumpGroundHandler() { }
    public virtual void PlayScopeAimAnim(float time, Player player) { }
    public virtual void StopScopeAimAnim() { }
    public virtual void PlayWholeReloadAnim(float reloadTime) { }
    public virtual void PlayTacticalReloadAnim(float reloadTime) { }
    public virtual void StopAnim() { }
    public virtual void SetAim(bool isOn) { }
    public void RefreshAudio() { }
    public void StopAudio() { }
    public void initEquipSlots(List<int> slots) { }

    public override void Fire()
    {
        onFire = true;
        canStopFire = false;
    }

    public override void StopFire()
    {
        onFire = false;
        canStopFire = true;
    }
}
