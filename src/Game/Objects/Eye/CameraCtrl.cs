namespace LastCamp.Game.Objects;

/// <summary>
/// The orbit camera rig of one character. It turns with the player's input and follows the character, with or without a camera in it:
/// its place and direction are the character's eye and aim on every peer.
/// </summary>
[AutoRegistLua]
public sealed partial class CameraCtrl : Component
{
    const float CollisionRadius = 0.2f;

    /// <summary>What is thinner than this, however long, hides little.</summary>
    const float Thin = 0.35f;

    /// <summary>How fast the rig changes its shoulder: from one to the other are 2.</summary>
    const float ShoulderPace = 5;

    /// <summary>Moves with the rig; first-person arms hang here.</summary>
    public Node? m_ArmsRoot;

    /// <summary>The node the rig follows.</summary>
    public Node? target;

    public Character? targetCharacter;

    /// <summary>Height of the point on the character that the camera looks past.</summary>
    public float targetFocusHeight = 1.8f;

    public V3 pivotOffset = new(0, 1, 0);
    public V3 camOffset = new(0.46f, 0.75f, -2.8f);

    /// <summary>How fast offsets and field of view ease to their targets, per second.</summary>
    public float smooth = 10;

    /// <summary>The colours of this rig's view.</summary>
    public CameraColorAdjuments colorAdjustments = new();

    Camera? _camera;

    public float CurrentRollAngle => currentRollAngle;

    static float Step => GameSettings.Instance.fixDeltaTime;
    static int Frame => ObjManager.CurrRenderFrameId;

    /// <summary>True while the engine's camera sits in this rig.</summary>
    public bool isCamTarget() => _camera;

    protected override void OnCreate()
    {
        ShownAt = new ShownPlace(Node, ObjManager.Leap);
        _camera = Get<Camera>();
        if (target)
            init((Node?)null);
        InitMoveMotionVariables();
        InitBreathMotionVariables();
    }

    protected override void OnDispose()
    {
        targetCharacter = null;
        target = null;
        _camera = null;
    }

    /// <summary>Binds the rig to a character and takes its offsets.</summary>
    public void init(Character player)
    {
        targetCharacter = player;
        camOffset = player.charData.standCamOffset;
        pivotOffset = player.charData.standPivotOffset;
        targetAlpha = 1;
        init(player.trans);
    }

    /// <summary>Puts the rig behind a node; without one, behind the node it follows already.</summary>
    public void init(Node? targetP)
    {
        if (targetP)
            target = targetP;
        if (!m_ArmsRoot)
            m_ArmsRoot = new Node("ArmsRoot", Node);
        m_ArmsRoot.SetLocal(default, Q.Identity);
        m_ArmsRoot.LocalScale = V3.One;

        Node.Position = (target?.Position ?? default) + pivotOffset + camOffset;
        Node.Rotation = Q.Identity;
        smoothPivotOffset = pivotOffset;
        smoothCamOffset = camOffset;
        if (_camera)
        {
            defaultFOV = _camera.Fov;
            defaultNearClipPlane = _camera.Near;
            defaultFarClipPlane = _camera.Far;
        }

        targetAlpha = 1;
        angleH = target?.Euler.Y ?? 0;
        ResetTargetCamOffset();
        ResetTargetPivotOffset();
        ResetFOV();
        ResetClipPlane();
        ResetVerticalAngle();
    }

    /// <summary>Takes the engine's camera in, or lets it go with null.</summary>
    public void setMainCamera(Camera? camera)
    {
        if (_camera)
        {
            _camera.Node.SetParent(null);
            CameraColorAdjuments.ApplyCameraColorAdjustmentsType(_camera, GameEnum.CameraColorAdjustmentsType.Normal, false, 1);
        }
        _camera = camera;
        if (_camera)
        {
            _camera.Node.SetParent(Node);
            _camera.Node.SetLocal(default, Q.Identity);
            colorAdjustments.ApplyToCamera(_camera, false);
        }
        if (targetCharacter?.isCamTarget() == true)
            SoundManager.StopAllWeapon();
    }

    /// <summary>At spawn the rig looks where the character does.</summary>
    public void InitBornState()
    {
        if (!target)
            return;
        angleH = target.Euler.Y;
        before = after = Now;
    }

    public void setPosition(V3 position) => Node.Position = position;
    public void setForward(V3 forward) => Node.Forward = forward;

    /// <summary>The camera's place within the rig; zero without a camera.</summary>
    public V3 GetMainCamPosition() => _camera ? _camera.Node.LocalPosition : default;

    public V3 GetMainCamRotation() => _camera ? _camera.Node.LocalEuler : default;

    /// <summary>Forgets pitch, recoil, kicks, motion, free look and the colours of poison, before a character out of the pool takes the rig again.</summary>
    public void Reset()
    {
        angleV = freeAngleH = freeAngleV = freeSpeedH = freeSpeedV = 0;
        side = 1;
        ResetRecoil();
        ResetLookAtPoint(false);
        touchDelta = default;
        placed = default;
        ResetMotion();
        colorAdjustments.type = GameEnum.CameraColorAdjustmentsType.Normal;
        targetCharacter?.SetTransparent(1);
    }
}
