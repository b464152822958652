namespace LastCamp.Game.Objects;

/// <summary>A shield or a practice target: no character, but bullets harm it.</summary>
public interface IProjectileDamageable
{
    void ProjectileDamage(int damage, V3 hitPosition);
}
