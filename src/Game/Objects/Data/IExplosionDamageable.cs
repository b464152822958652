namespace LastCamp.Game.Objects;

/// <summary>Something other than a character that blasts harm.</summary>
public interface IExplosionDamageable
{
    void ExplosionDamage(int damage, V3 hitPosition);
}
