namespace LastCamp.Game.Combat;

/// <summary>A grenade that a skill puts into the hand. Throwing it pays for the skill; putting it away costs nothing.</summary>
[AutoRegistLua]
public sealed class GrenadeSkill : Grenade
{
    public GrenadeSkill() => charType = GameEnum.ObjType.GrenadeSkill;

    Skill? RunningSkill => ownerPlayer?.GetSkillPart().ActiveSkill is { isActiving: true } skill ? skill : null;

    public override void Fire(V3 pos, V3 vec, float radius)
    {
        Launch(pos, vec, radius);
        if (ownerPlayer is not { } owner)
            return;
        RunningSkill?.Type2UseSkillFInish();
        // Putting it away ends it.
        owner.weaponSystem.UnEquipGrenade();
        owner.weaponSystem.EquipWeapon();
    }

    public override void UnEquip()
    {
        base.UnEquip();
        Dead();
    }

    public override void Dead()
    {
        if (isRecycleState)
            return;
        RunningSkill?.Type2CancelUseSkill();
        base.Dead();
    }
}
