namespace LastCamp.Game.Combat;

/// <summary>The area of a skill that hits whoever is in it.</summary>
public class BulletAreaBall : ActionObj
{
    public Player? _owner;
    public float hitRadius = 5;
    public int attackPvpID;
    public int skillActionId;

    public virtual void setOwner(Player? owner, float moveSpeed) => _owner = owner;

    public override void Update(bool isSyn)
    {
        base.Update(isSyn);
        // Its action hits like a character's, so it needs the late step too.
        if (isSyn && !isRecycleState)
            currentBaseAction?.LateUpdate(true);
    }
}
