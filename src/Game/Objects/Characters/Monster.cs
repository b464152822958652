namespace LastCamp.Game.Objects;

/// <summary>A fighter that is no player. Steered by stick or keyboard it brings a camera rig of its own.</summary>
[AutoRegistLua]
public sealed class Monster : Character
{
    Node? cameraNode;

    public CameraCtrl? cameraCtrl { get; private set; }

    public Monster() => charType = GameEnum.ObjType.Monster;

    public override GameEnum.CtrlType ctrlType
    {
        get => base.ctrlType;
        set
        {
            if (value is GameEnum.CtrlType.JoyCtrl or GameEnum.CtrlType.keyBordCtrl)
                initCameraCtrl();
            base.ctrlType = value;
        }
    }

    public void initCameraCtrl()
    {
        if (cameraCtrl != null)
            return;
        cameraNode = new Node(_name + "_Cam");
        cameraCtrl = cameraNode.Add<CameraCtrl>();
        cameraCtrl.target = nodeTrans;
        cameraCtrl.init(this);
    }

    public override void SetCharacterCtrlHeight(float height, bool isJump)
    {
        base.SetCharacterCtrlHeight(height, isJump);
        if (cameraCtrl != null)
            cameraCtrl.targetFocusHeight = height;
    }

    public override void onViewLoadFin()
    {
        base.onViewLoadFin();
        cameraCtrl?.init(this);
    }

    public override void onGet()
    {
        if (cameraNode != null)
            cameraNode.Active = true;
        base.onGet();
    }

    public override void onRecycle()
    {
        if (cameraNode != null)
            cameraNode.Active = false;
        base.onRecycle();
    }

    public override void onRelease()
    {
        cameraNode?.Destroy();
        cameraNode = null;
        cameraCtrl = null;
        base.onRelease();
    }
}
