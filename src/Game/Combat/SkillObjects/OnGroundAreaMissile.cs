namespace LastCamp.Game.Combat;

/// <summary>A mark on the ground on which, after a moment, one shot of a skill falls from the sky.</summary>
public sealed class OnGroundAreaMissile : SpSyncObj
{
    const float SeenFrom = 300, RangeBeyondGround = 50;

    float waitTime;
    int skill, height, speed;
    int effectId, hitSound;
    bool pending;

    public OnGroundAreaMissile() => charType = GameEnum.ObjType.OnGroundAreaMissile;

    public override void onGet()
    {
        pending = false;
        base.onGet();
    }

    public override void initData()
    {
        base.initData();
        if (item is not { Value1: { Length: > 3 } how, Value2: { Length: > 0 } what })
            return;
        waitTime = how[0] / 1000f;
        (height, speed, effectId) = (how[1], how[2], how[3]);
        hitSound = how.Length > 4 ? how[4] : 0;
        skill = what[0];
        pending = true;
    }

    public override void Update()
    {
        base.Update();
        if (!pending)
            return;
        waitTime -= ObjManager.CurrentTweenDeltaTime;
        if (waitTime > 0)
            return;
        pending = false;
        CreatOneBullet();
    }

    public void CreatOneBullet()
    {
        if (SyncOwner is not { } owner
            || ObjManager.Instance.CreatObjBaseByEffectId(effectId, null, GameEnum.ObjType.Bullet, false, false) is not Bullet bullet)
            return;
        bullet.skillActionId = skill;
        bullet.SeeDic = SeenFrom;
        bullet.attackPvpID = owner.charData.PvpId;
        bullet.setOwner(owner, speed);
        bullet.setMaxDic(height + RangeBeyondGround);
        bullet.ShowGameObj();
        bullet.specialHitSoundId = hitSound;
        bullet.HitLayerMask = LayerHelper.GetGroundLayerMask();
        V3 sky = nodeTrans.Position + new V3(0, height, 0);
        bullet.nodeTrans.Position = sky;
        bullet.moveToFirePoint(sky, new V3(0, -1, 0));
    }
}
