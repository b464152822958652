namespace LastCamp.Game.Objects;

/// <summary>The points of a shield that a player has set up.</summary>
[AutoRegistLua]
public sealed class ShieldData : ObjData, IDamageable, IProjectileDamageable
{
    public int MaxShield = 1000;
    public int curShield;

    Shield? shield;

    public bool IsDead => curShield < 1;

    public override void init(ObjBase obj)
    {
        base.init(obj);
        shield = obj as Shield;
        if (shield?.item?.Value1 is { Length: > 0 } points)
            MaxShield = curShield = (int)points[0];
    }

    public override void reSet()
    {
        base.reSet();
        curShield = MaxShield;
    }

    /// <summary>Takes points off, but leaves the shield standing.</summary>
    public void Damage(int damage) => curShield -= damage;

    public void ProjectileDamage(int damage, V3 hitPosition) => DamageAndBreak(damage);
    public void ExplosionDamage(int damage, V3 hitPosition) => DamageAndBreak(damage);

    public Shield? GetShield() => shield;
    public Node? GetTransform() => shield?.nodeTrans;
    public void SetHp(int value) => curShield = value;

    void DamageAndBreak(int damage)
    {
        curShield -= damage;
        if (IsDead)
            shield?.Dead();
    }
}
