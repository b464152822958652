namespace LastCamp.Game.Objects;

/// <summary>Something other than a character that shots and blows can destroy.</summary>
public interface IDamageable
{
    bool IsDead { get; }
    void Damage(int damage);
    Node? GetTransform();
}
