namespace LastCamp.Game.Buffs;

/// <summary>The behaviours that take a skill's weapon away when their buff ends; one of them ends with the skill itself.</summary>
sealed class BuffSkillWeapon : BuffBehaviour
{
    public override void onUpdate()
    {
        if (Kind == GameEnum.BuffPropType.BuffOnAtiveSkillFinish && Player?.GetSkillPart().ActiveSkill is { isCDing: true })
            buff.Finish();
    }

    public override void onClearBuff(bool reSetLiftTimeClear)
    {
        if (Player is { weaponSystem: { } weapons })
            weapons.UnEquipSkillWeapon();
    }
}
