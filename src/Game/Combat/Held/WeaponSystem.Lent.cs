namespace LastCamp.Game.Combat;

public sealed partial class WeaponSystem
{
    /// <summary>Puts a weapon of a skill into the hand.</summary>
    public void EquipSkillWeapon(Weapon? weapon)
    {
        if (weapon is null)
        {
            DebugLog.LogError("No such weapon to lend");
            return;
        }
        RestArms();
        UnEquipSkillWeapon();
        UnEquipWeapon();
        HoldInRightHand(weapon);
        skillWeapon = weapon;
        ArmIK(true);
        _player.checkContinueAimFireBtn();
        if (Watched)
            EventCenter.sendForLua(SystemEvent.ON_EQUIP_SKILL_WEAPON, true);
    }

    public void EquipSkillWeaponByPvpId(int pvpId)
    {
        if (pvpId != 0)
            EquipSkillWeapon(ObjManager.Instance.GetItemByPvpId(pvpId) as Weapon);
    }

    /// <summary>Takes the weapon of a skill away; what was in the hand before comes back.</summary>
    public void UnEquipSkillWeapon()
    {
        if (skillWeapon is not { } lent)
            return;
        skillWeapon = null;
        lent.recycleSelfImm();
        if (_player.GetSkillPart().ActiveSkill is { isActiving: true } skill)
            skill.UseSkillFInish();
        if (Watched)
            EventCenter.sendForLua(SystemEvent.ON_ACTIVEWEAPON_CHANGED);
        EquipWeapon();
        _player.checkContinueAimFireBtn();
        if (Watched)
            EventCenter.sendForLua(SystemEvent.ON_EQUIP_SKILL_WEAPON, false);
    }

    /// <summary>Holds a grenade ready to throw.</summary>
    public void EquipGrenade(Grenade? grenade)
    {
        if (grenade is null)
        {
            DebugLog.LogError("The grenade to take in hand is no longer there");
            return;
        }
        RestArms();
        if (ActiveGrenade is { } before)
            PutAway(before);
        else
            UnEquipWeapon();
        ActiveGrenade = grenade;
        if (!grenade.Equip(_player))
        {
            ActiveGrenade = null;
            EquipWeapon();
            return;
        }
        if (Watched)
            EventCenter.sendForLua(SystemEvent.ON_CHANGE_GRENADE, true);
    }

    public void EquipGrenadeByPvpId(int pvpId)
    {
        if (pvpId != 0)
            EquipGrenade(ObjManager.Instance.GetItemByPvpId(pvpId) as Grenade);
    }

    public void UnEquipGrenade()
    {
        if (ActiveGrenade is not { } grenade)
            return;
        // What ends with it would put it away once more.
        ActiveGrenade = null;
        PutAway(grenade);
        AnimHelper.SetWeaponType(_player, null);
        if (Watched)
            EventCenter.sendForLua(SystemEvent.ON_CHANGE_GRENADE, false);
    }

    /// <summary>Takes a grenade that its player no longer has out of his hand; the weapon from before comes back, unless his hands are busy.</summary>
    internal void LoseGrenade(Item item)
    {
        if (ActiveGrenade != item)
            return;
        bool wasShown = item.itemData.ItemOnHand;
        UnEquipGrenade();
        if (wasShown)
            EquipWeapon();
    }

    void PutAway(Grenade grenade)
    {
        if (grenade is GrenadeSkill)
            _player.GetSkillPart().currentSkillGrendadeId = 0;
        grenade.UnEquip();
    }

    void RestArms()
    {
        if (_player.charData.currentUpLayerAction != GameEnum.ActionLabel.UpIdle)
            _player.ActAnyway(GameEnum.ActionLabel.UpIdle);
    }
}
