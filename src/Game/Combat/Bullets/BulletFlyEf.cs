namespace LastCamp.Game.Combat;

/// <summary>The bright line that a viewer sees of a bullet. It flies to the point the bullet was aimed at and hits nothing.</summary>
[AutoRegistLua]
public sealed class BulletFlyEf : ObjBase
{
    const float TracerSeeDic = 300;

    public float _maxDic = Bullet.UsualRange;
    public int skillActionId;

    public BulletFlyEf() => charType = GameEnum.ObjType.BulletFlyEf;

    public V3 TargetPoint { get; private set; }

    public override void initData()
    {
        base.initData();
        SeeDic = TracerSeeDic;
        MovePart move = GetMovePart();
        move.useYspeed = true;
        move.rotateSpeed = 0;
        move.faceToRotation = false;
        move.useGravityPower = false;
    }

    public override void onGet()
    {
        base.onGet();
        _maxDic = Bullet.UsualRange;
    }

    public void setMaxDic(float maxDic)
    {
        if (maxDic > 0)
            _maxDic = maxDic;
    }

    public void Fly(V3 from, V3 forward, V3 to)
    {
        nodeTrans.Position = from;
        nodeTrans.Forward = forward;
        ShownAt.SetOut(ObjManager.CurrRenderFrameId);
        TargetPoint = to;
        GetMovePart().StartMoveTo(to, true, false);
    }

    public override void Update()
    {
        base.Update();
        if (!isRecycleState && !GetMovePart().isMoving)
            recycleSelf();
    }
}
