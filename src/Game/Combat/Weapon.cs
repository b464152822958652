namespace LastCamp.Game.Combat;

/// <summary>A gun, a melee weapon or a grenade: what a player can hold and attack with.</summary>
public class Weapon : Item
{
    public bool isSkillWeapon;

    public virtual void ShowOrHideWeapon(bool active) => SetVisible(active);
    public virtual void EquipWeaponRightHand(Player player) { }
    public virtual void EquipWeaponBackChest(Player player) { }
    public virtual void Fire() { }
    public virtual void StopFire() { }
    public virtual void OnInputMove(V2 delta) { }
    public virtual void SetSkinByOwner() { }
    public void SetSkinToOrigin() { }
    public virtual void AddSpecialWeaponEffectCheck(Player player) { }
    protected void LeaveBox() => ownerBox = null;
}
