namespace LastCamp.Game.Combat;

/// <summary>The area of a skill that hits whoever is in it.</summary>
public class BulletAreaBall : ActionObj
{
    public Player? _owner;
    public float hitRadius = 5;
    public int attackPvpID;
    public int skillActionId;

    public virtual void setOwner(Player? owner, float moveSpeed) => _owner = owner;
}
