namespace LastCamp.Game.Animation;

/// <summary>
/// Corrects the pose after the animator: the gun points where its owner aims, the other hand holds it, and whoever is watched looks where the
/// camera looks. It also hears the steps of the clips. Nothing of it reaches the rules.
/// </summary>
[AutoRegistLua]
public partial class AnimatorIK : Component, IPlayerIKController
{
    const float Far = 100, NearestAim = 3, AimRay = 60, HandsSeenWithin = 40, HandsLetGo = 25, LookSeconds = 0.1f;

    /// <summary>The part of a shot's turn that the upper arm takes over from the hand.</summary>
    const float ArmShare = 0.2f;

    /// <summary>The arm is turned only while the body nearly faces where its owner looks.</summary>
    const float ArmTurnsWithin = 15;

    public bool updateIK;
    public bool updateArmIK;
    public bool headIK;

    /// <summary>Further from the gaze than this the arm does not follow the aim.</summary>
    public float maxAimAngle = 90;

    /// <summary>How fast it follows, in shares a second.</summary>
    public float smoothArmIKRotation = 30;

    Player? player;
    Animator? animator;
    HeadTrack? headTrack;
    float supportIKWeight, armAlignmentWeight;
    Q upperArmRotationAlignment = Q.Identity, handRotationAlignment = Q.Identity, upperArmRotation = Q.Identity, handRotation = Q.Identity;

    public BonePos? bonePos { get; private set; }
    public Gun? CurrentActiveWeapon { get; private set; }
    public IKSolver? LeftIK { get; private set; }
    public IKSolver? RightIK { get; private set; }
    public V3 AimPosition { get; set; }
    public bool IsAiming => player?.charData is { aimState: not GameEnum.AimState.Null };

    CharData Data => player!.charData;
    bool IsShown => Data.m_IsUIchar;
    Node? Rig => player?.cameraCtrl is { } rig && rig ? rig.Node : null;

    public void init(Character character, Action<int>? onIK = null)
    {
        player = character as Player;
        if (player is null)
            return;
        animator = Node.Get<Animator>();
        bonePos = Node.Get<BonePos>();
        updateIK = updateArmIK = true;
        headIK = player.InitIK;
        if (!player.InitIK)
            Data.openUIHandIK = true;
        // A program that shows nothing turns no heads.
        if (Peer.Current.Headless)
            return;
        headTrack ??= new HeadTrack();
        headTrack.Init(player, animator);
    }

    public void SetIKEnable(bool on) => updateIK = on;
    public bool GetIKEnable() => updateIK;
    public void SetArmIKEnable(bool on) => updateArmIK = on;

    /// <summary>The hands are free to follow the gun.</summary>
    public bool IKUpAction() =>
        Data.currentUpLayerAction is GameEnum.ActionLabel.UpIdle or GameEnum.ActionLabel.Aiming or GameEnum.ActionLabel.ScopeAiming;

    protected override void OnDispose()
    {
        player = null;
        bonePos = null;
        animator = null;
        headTrack?.Dispose();
        headTrack = null;
    }

    /// <summary>Once a picture, after the animators.</summary>
    public void DoLateUpdate()
    {
        if (!animator || player?.charData is null)
            return;
        RaiseGun();
        FeelGround();
        bool watched = player.isCamTarget();
        if (!animator!.IsFresh || Data.serverDead != GameEnum.CharDeadState.Live || (!IsShown && !watched && Data.culled))
            return;
        if (player.isUI_Show)
            LookAtViewer();
        if (!updateIK)
            return;
        if (IsShown || watched || IsAiming)
            Aim(watched);
        else
            Rest();
    }

    void FeelGround()
    {
        bool stands = player!.GetCurStateID() is not (GameEnum.CharState.Char_Ladder or GameEnum.CharState.Char_WallRun or GameEnum.CharState.Char_Swimming or GameEnum.CharState.Char_AirShip)
            && !player.GetMovePart().jumping;
        animator!.Ground = stands ? LayerHelper.GetGroundLayerMask() : 0;
    }

    /// <summary>Who is turned round on a stage keeps an eye on the camera as long as the neck allows.</summary>
    void LookAtViewer()
    {
        if (headTrack is null || Camera.Main is not { } viewer)
            return;
        headTrack.SetTemporaryLookPoint(viewer.Node.Position, LookSeconds);
        headTrack.LateUpdate(upIK: false, headIK: true);
    }

    void Aim(bool watched)
    {
        if (Rig is not { } rig)
            return;
        bool throws = watched && Data.currentUpLayerAction is GameEnum.ActionLabel.UseGrapple or GameEnum.ActionLabel.UseGrenade;
        AimPosition = throws ? AimedPoint(rig) : rig.Position + rig.Forward * Far;
        if (watched && headIK && (!Data.LockedForwardMove || Data.currentUpLayerAction is GameEnum.ActionLabel.Aiming or GameEnum.ActionLabel.ScopeAiming))
            Look();
        if (Data.currentUpLayerAction == GameEnum.ActionLabel.UseGrapple)
        {
            if (!player!.GetMovePart().jumping)
                RotateArmAndHandWithoutWeapon(rig);
            return;
        }
        CurrentActiveWeapon = player!.weaponSystem.GetGunOnHand();
        if (updateArmIK && IKUpAction() && CurrentActiveWeapon?.gunD is { } gun)
        {
            RotateArmAndHand(gun);
            UpdateArmsIK();
        }
        UpdatePlayerAnimParam();
    }

    /// <summary>Others who do not aim only keep their hands on the gun.</summary>
    void Rest()
    {
        if (GameSettings.Instance.modeType == GameEnum.BattleModeType.BattleRoyale || Data.currentUpLayerAction == GameEnum.ActionLabel.UseGrapple)
            return;
        CurrentActiveWeapon = player!.weaponSystem.GetGunOnHand();
        if (!updateArmIK || !IKUpAction() || CurrentActiveWeapon?.gunD is null)
            return;
        UpdateArmsIK();
        UpdatePlayerAnimParam();
    }

    void Look()
    {
        if (headTrack is null)
            return;
        headTrack.ignoreSmooth = IsAiming;
        if (IsAiming)
            headTrack.SetTemporaryLookPoint(AimPosition, LookSeconds);
        headTrack.LateUpdate(true, !Data.isMoving);
    }

    /// <summary>What lies in the middle of the screen; never so near that the arm would turn back.</summary>
    V3 AimedPoint(Node rig)
    {
        V3 far = rig.Position + rig.Forward * Far;
        if (CameraManager.Instance?.mainCameraTrans is { } eye && SimMath.Distance(eye.Position, player!.nodeTrans.Position) > Far)
            return far;
        if (!PhysicsHelper.Raycast(new Ray(rig.Position, rig.Forward), out Hit hit, AimRay, LayerHelper.GetIKCameraLayerMask()))
            return far;
        return hit.Distance < NearestAim ? rig.Position + rig.Forward * NearestAim : hit.Point;
    }

    /// <summary>Models in menus tell the animator themselves what they hold.</summary>
    void UpdatePlayerAnimParam()
    {
        if (IsShown)
            AnimHelper.SetGunType(player!, CurrentActiveWeapon);
    }
}
