namespace LastCamp.Game.Objects;

/// <summary>
/// The fighter that a person or a bot controls: a character with a camera rig, weapons, a bag and an eye for what lies around.
/// Players are pooled; the registry makes and updates them.
/// </summary>
[AutoRegistLua]
public partial class Player : Character
{
    const int UsualGrapples = 5;

    /// <summary>The player's record in this battle; null while pooled.</summary>
    public PlayerBattleInfo? Info;

    public BagPart? bagPart;
    public CameraCtrl cameraCtrl = null!;
    public AvatarSystem avatar = null!;
    public WeaponSystem weaponSystem = null!;

    /// <summary>The logic frame in which a trigger of the map last acted on this player.</summary>
    public int TriggerRenderFrameId;

    Skeleton skeleton = null!;

    public Player()
    {
        charType = GameEnum.ObjType.Player;
        Nearby = new Nearby(this);
    }

    /// <summary>Finds ladders, walls and water on the way.</summary>
    public AssistComponet AssistComponet { get; private set; } = null!;

    public FootstepComponent? FootstepComponent { get; private set; }

    public BagPart GetBagPart()
    {
        if (bagPart is null)
        {
            bagPart = new BagPart();
            bagPart.Init(this);
        }
        return bagPart;
    }

    public override void init()
    {
        _name = poolname[(poolname.LastIndexOf('/') + 1)..];
        trans.Name = _name;
        trans.Tag = "Player";
        LayerHelper.SetObjLayer(trans, ELayer.Player, includeInactive: true);
        skeleton = trans.Add<Skeleton>();
        avatar = trans.Add<AvatarSystem>();
        weaponSystem = trans.Add<WeaponSystem>();
        weaponSystem.Init(this);
        ActionManager.instance.PrepareFighter();
        GetEvent().GetDynamicDelegate(CharEvent.Jump_Fall, create: true);
        GetEvent().GetDynamicDelegate(CharEvent.Jump_To_Ground, create: true);
    }

    public override void initData()
    {
        base.initData();
        initDamageableBox();
        initCameraCtrl();
        needRescueTeammate = lastNeedRescueTeammate = false;
        AssistComponet ??= new AssistComponet();
        AssistComponet.SetOwner(this);
    }

    /// <summary>Makes the rig, or binds the one of an earlier life again.</summary>
    public void initCameraCtrl()
    {
        if (cameraCtrl)
        {
            cameraCtrl.target = trans;
            cameraCtrl.Reset();
            cameraCtrl.init(this);
            SetCharacterCtrlHeight(charData.BodyHeight, false);
            return;
        }
        cameraCtrl = new Node(_name + "_Cam") { KeepOnLoad = true }.Add<CameraCtrl>();
        cameraCtrl.target = trans;
        SetCharacterCtrlHeight(charData.BodyHeight, false);
        cameraCtrl.init(this);
    }

    public void InitPlayerBattleInfo() => Info = BattleData.Instance.GetPlayerByPvpId(charData.PvpId);

    public override void BeBronOnGrond()
    {
        base.BeBronOnGrond();
        if (cameraCtrl)
        {
            cameraCtrl.InitBornState();
            charData.cameraAngleH = cameraCtrl.GetH();
            charData.cameraAngleV = cameraCtrl.GetV();
        }
        if (GameSettings.Instance.modeType != GameEnum.BattleModeType.BattleRoyale)
            charData.GrappleCount = UsualGrapples;
    }

    public override void onGet()
    {
        if (cameraCtrl)
            cameraCtrl.Node.Active = true;
        if (weaponSystem)
        {
            weaponSystem.UseActivePos = 1;
            weaponSystem.lastActivePos = 0;
            weaponSystem.needReChkAimBlocked = false;
            weaponSystem.setVBlockedAim(false);
            weaponSystem.resetReloadMsgTime();
        }
        latchkAimFrameID = 0;
        SetTransparent(1);
        base.onGet();
    }

    public override void onRecycle()
    {
        ClearEquipWeapon();
        RecycleAnim();
        DropSpringBones();
        ForgetVisitor();
        AssistComponet?.Dispose();
        if (ObjManager.MyPlayer == this)
            ObjManager.setMyPlayer(null);
        if (charData)
        {
            if (charData.PvpId != -1)
                ObjManager.Instance.PlayerDic.Remove(charData.PvpId);
            charData.hideAvatarPartIDList.Clear();
            charData.aimState = GameEnum.AimState.Null;
            MovePart move = GetMovePart();
            move.faceToRotation = true;
            move.rotateSpeed = charData.RotateSpeed;
        }
        if (cameraCtrl)
        {
            cameraCtrl.smooth = 10;
            cameraCtrl.ResetTargetOffsets();
        }
        Nearby.Forget();
        if (cameraCtrl)
        {
            cameraCtrl.setMainCamera(null);
            cameraCtrl.cameraFocusType = GameEnum.CameraFocusType.Null;
            cameraCtrl.Node.Active = false;
        }
        bagPart?.Reset();
        Info = null;
        base.onRecycle();
    }

    public override void onRelease()
    {
        // Buffs and actions undo themselves on a whole body: the frozen thaw, and whoever aims takes the gun from before the eye.
        GetBuffPart().Reset();
        GetSkillPart().Reset(true);
        ClearEquipWeapon();
        RecycleAnim();
        DropSpringBones();
        AssistComponet?.Dispose();
        AssistComponet = null!;
        FootstepComponent = null;
        if (cameraCtrl)
            cameraCtrl.Node.Destroy();
        cameraCtrl = null!;
        Nearby.Forget();
        // Parts may still be on their way to him.
        if (avatar)
            avatar.StopRoutines();
        avatar = null!;
        weaponSystem = null!;
        bagPart?.Release();
        bagPart = null;
        Info = null;
        base.onRelease();
    }
}
