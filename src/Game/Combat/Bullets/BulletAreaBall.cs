namespace LastCamp.Game.Combat;

/// <summary>A ball that carries the action of a skill along; the hits of that action reach around it and count as its owner's.</summary>
[AutoRegistLua]
public sealed class BulletAreaBall : ActionObj
{
    public Player? _owner;
    public float hitRadius = 5;
    public int attackPvpID;
    public int skillActionId;

    public BulletAreaBall() => charType = GameEnum.ObjType.BulletAreaBall;

    public Player? getOwner() => _owner;

    /// <summary>Makes it the ball of the skill in <see cref="skillActionId"/>.</summary>
    public void setOwner(Player? player, float moveSpeed)
    {
        if (player is null)
            return;
        _owner = player;
        objData.ownerPvpID = player.charData.PvpId;
        objData.ownerskillActionId = skillActionId;
        this.moveSpeed = moveSpeed;
    }

    public override void Update()
    {
        base.Update();
        // Its action hits like a character's, so it needs the late step too.
        if (!isRecycleState)
            currentBaseAction?.LateUpdate();
    }

    public override void onRecycle()
    {
        _owner = null;
        base.onRecycle();
    }

    public override void onRelease()
    {
        _owner = null;
        base.onRelease();
    }
}
