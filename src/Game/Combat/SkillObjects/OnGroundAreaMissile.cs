namespace LastCamp.Game.Combat;

/// <summary>A mark on the ground on which, after a moment, one shot of a skill falls from the sky.</summary>
public sealed class OnGroundAreaMissile : SpSyncObj
{
    const float SeenFrom = 300, RangeBeyondGround = 50;

    float waitTime;
    int SkillId = 35, buttleHeight = 180, _speed = 90;
    int bulletID, hitSoundId;
    bool isCreatBullet;

    public OnGroundAreaMissile() => charType = GameEnum.ObjType.OnGroundAreaMissile;

    public override void onGet()
    {
        isCreatBullet = false;
        base.onGet();
    }

    public override void initData()
    {
        base.initData();
        if (item is not { Value1: [var delay, var height, var speed, var effect, ..] values, Value2: [var skill, ..] })
            return;
        waitTime = delay / 1000f;
        (buttleHeight, _speed, bulletID, SkillId) = (height, speed, effect, skill);
        hitSoundId = values.Length > 4 ? values[4] : 0;
        isCreatBullet = true;
    }

    public override void Update(bool isSyn)
    {
        base.Update(isSyn);
        if (!isCreatBullet)
            return;
        waitTime -= ObjManager.CurrentTweenDeltaTime;
        if (waitTime > 0)
            return;
        isCreatBullet = false;
        CreatOneBullet();
    }

    public void CreatOneBullet()
    {
        if (SyncOwner is not { } owner
            || ObjManager.Instance.CreatObjBaseByEffectId(bulletID, null, GameEnum.ObjType.Bullet, false, false) is not Bullet bullet)
            return;
        bullet.skillActionId = SkillId;
        bullet.SeeDic = SeenFrom;
        bullet.attackPvpID = owner.charData.PvpId;
        bullet.setOwner(owner, _speed);
        bullet.setMaxDic(buttleHeight + RangeBeyondGround);
        bullet.ShowGameObj();
        bullet.specialHitSoundId = hitSoundId;
        bullet.HitLayerMask = LayerHelper.GetGroundLayerMask();
        V3 sky = nodeTrans.Position + new V3(0, buttleHeight, 0);
        bullet.nodeTrans.Position = sky;
        bullet.moveToFirePoint(sky, new V3(0, -1, 0));
    }
}
