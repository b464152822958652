namespace LastCamp.Game.World;

/// <summary>The plane of an air drop: flies over the drop point, lets the crate go and leaves.</summary>
public sealed class AirShipAirDrop : ObjBase
{
    const float Speed = 25, SeenFrom = 500;

    readonly DynamicDelegate.Callback moveEnd;
    readonly DynamicDelegate.Callback<bool> moveStepEnd;
    EffectBase? backEffect;
    V3 boxPoint;

    public AirShipAirDrop()
    {
        charType = GameEnum.ObjType.AirShipAirDrop;
        moveEnd = onMoveEnd;
        moveStepEnd = onMoveStepEnd;
    }

    public override void initData()
    {
        base.initData();
        noChkCameraDic = true;
        SeeDic = SeenFrom;
        moveSpeed = Speed;
        StopListening();
        GetEvent().addListener(CharEvent.Move_End, moveEnd);
        GetEvent().addListener(CharEvent.Move_Step_End, moveStepEnd);
    }

    public void StartToMove(V3 boxPoint, V3 endPoint)
    {
        this.boxPoint = boxPoint;
        GetMovePart().StartMoveToByList([boxPoint, endPoint]);
    }

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        DropTrail();
        backEffect = AirShip.MakeTrail(nodeTrans);
        SoundManager.Play("AirShip", "Play_Plane", nodeTrans);
    }

    void onMoveStepEnd(bool _) => AirDropManager.Instance?.CreatAirBox(boxPoint);

    void onMoveEnd()
    {
        EventCenter.sendForLua(SystemEvent.ON_AIR_DROP_SHIP__DESTROY);
        if (AirDropManager.Instance is { } drops)
            drops.CurrentAirShip = null;
        Dead();
    }

    public override void onRecycle()
    {
        Leave();
        base.onRecycle();
    }

    public override void onRelease()
    {
        Leave();
        base.onRelease();
    }

    void Leave()
    {
        DropTrail();
        StopListening();
    }

    void DropTrail()
    {
        backEffect?.SetParent(null, false);
        backEffect?.recycleSelfImm();
        backEffect = null;
    }

    void StopListening()
    {
        GetEvent().removeListener(CharEvent.Move_End, moveEnd);
        GetEvent().removeListener(CharEvent.Move_Step_End, moveStepEnd);
    }
}
