namespace LastCamp.Game.Objects;

public partial class Player
{
    /// <summary>Makes the effects of the character once, so that none has to load in the middle of a fight.</summary>
    public void preloadEffect() => ExcelHelper.instance.PreloadEffectByCharID(charData.charId, isUI_Show);

    /// <summary>Takes the selected weapon in hand.</summary>
    public Weapon? ChangeWeapon()
    {
        weaponSystem.UnEquipSkillWeapon();
        weaponSystem.UnEquipGrenade();
        // What was put away for a grenade or a bandage comes out first, or the arms would hold the new weapon as if there were none.
        if (charData.unEquipWeapon)
            weaponSystem.EquipWeapon();
        weaponSystem.UseWeaponPos(charData.selectWp);
        Weapon? weapon = charData.selectWp == 0 ? weaponSystem.getActiveWeapon() : weaponSystem.getWeaponByPos(charData.selectWp);
        (weapon as Gun)?.TellCountSoon(this);
        charData.Btn_CGwp = charData.Btn_Fire = charData.Btn_LeftFire = charData.Btn_Aim = false;
        DropArmIK();
        if (weapon?.itemType is GameEnum.ItemType.Melee or GameEnum.ItemType.Gun)
            charData.hideAimBtn = charData.hideReloadBtn = weapon.itemType == GameEnum.ItemType.Melee;
        return weapon;
    }

    /// <summary>The slot for a selection; 0 asks for the sensible next one.</summary>
    public int getWeaponOnSelect(int select)
    {
        if (select != 0)
            return select;
        int active = weaponSystem.UseActivePos, before = weaponSystem.lastActivePos;
        if (active == 0)
            return 0;
        if (before != 0 && before != active)
            return before;
        return active switch
        {
            3 => FirstFilled(1, 2, active),
            2 => FirstFilled(1, 3, active),
            _ => FirstFilled(2, 3, active),
        };
    }

    int FirstFilled(int first, int second, int otherwise) =>
        weaponSystem.hasWeaponByPos(first) ? first : weaponSystem.hasWeaponByPos(second) ? second : otherwise;

    public void ClearEquipWeapon()
    {
        if (weaponSystem)
        {
            for (int pos = 1; pos <= WeaponSystem.MeleePos; pos++)
                recycleWeapon(pos, true);
            weaponSystem.ClearAllWeapon();
        }
        DropArmIK();
    }

    void DropArmIK()
    {
        if (AnimatorIKPart)
            AnimatorIKPart.updateArmIK = false;
    }

    public void recycleWeapon(int pos, bool imm)
    {
        if (weaponSystem.getWeaponByPos(pos) is not { } weapon)
            return;
        weaponSystem.DropWeapon(pos);
        if (imm)
            weapon.recycleSelfImm();
        else
            weapon.recycleSelf();
    }

    /// <summary>A dead player's guns stay on the ground for a while.</summary>
    public void DropEquipWeaponGiveDeadTime()
    {
        for (int pos = 1; pos < WeaponSystem.MeleePos; pos++)
        {
            if (weaponSystem.getWeaponByPos(pos) is not { } weapon)
                continue;
            weapon.SetVisible(true);
            weaponSystem.DropWeapon(pos);
        }
    }

    public void showOrHideWp(bool isShow, int pos)
    {
        if (!IsDeadState() && weaponSystem)
            weaponSystem.getWeaponByPos(pos)?.SetVisible(isShow);
    }

    public bool isHideActiveWeapon() => weaponSystem.UseActivePos is >= 1 and <= WeaponSystem.MeleePos && charData.hideWeapon1;

    public int GetExclusiveHp() => GetRavlenPart().GetAddHpMax();

    /// <summary>What the character's own kind of gun adds to its damage; grows while the battle lasts.</summary>
    public float GetExclusiveDamageRate()
    {
        float own = weaponSystem.hasGun(charData.ExclusiveWeaponId) ? BattleConst(41, 0) / 100 : 0;
        int steps = ExcelData.BattleConfig.TryGetValue(32, out ExcelData.BattleConfigItem? row) ? row.Para.Length : 0;
        float stepSeconds = BattleConst(18, 0);
        int step = stepSeconds > 0 ? Math.Clamp((int)(GameSettings.Instance.fixDeltaTime * Now / stepSeconds), 0, steps) : 0;
        return own + 1 + (step == 0 ? 0 : row!.Para[step - 1] / 100);
    }

    static float BattleConst(int id, int at) =>
        ExcelData.BattleConfig.TryGetValue(id, out ExcelData.BattleConfigItem? row) && at < row.Para.Length ? row.Para[at] : 0;
}
