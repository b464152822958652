namespace LastCamp.Game.Controls;

/// <summary>
/// Owns the main camera and the interface's, and knows whom the player watches: that character's rig carries the main camera.
/// A battle server has neither.
/// </summary>
[AutoRegistLua]
public sealed partial class CameraManager : ComponentSingleton<CameraManager>, IWorldObject
{
    const string MainCameraResource = "MainCamera_Battle", UIRootName = "UIRoot", UICameraName = "UICamera";
    const float FarthestClip = 2500;

    readonly List<Camera> cachedCamers = [];
    bool triedToMake;

    /// <summary>The main battle camera; none on a headless program.</summary>
    public Camera? cam;

    public Camera? uiCam;
    public Node? layerUIRoot, layerUIContent;

    /// <summary>The character the camera follows.</summary>
    public Player? target;

    /// <summary>
    /// Somebody only looks on: nobody's rig carries the camera, so that everybody fights as in a battle that nobody sees.
    /// </summary>
    public bool onlyWatches;

    /// <summary>Its battle id and camp; both stay when nobody is watched any more. Camp 0 is none.</summary>
    public int targetPvpId, targetCamp;

    public MotionData MotionData { get; set; } = new();

    public Node? mainCamera => mainCameraTrans;

    /// <summary>Made when first needed.</summary>
    public Node? mainCameraTrans
    {
        get
        {
            if (cam == null)
                CheckMainCamera();
            return cam ? cam.Node : null;
        }
    }

    /// <summary>What the drawing of the main camera may be told.</summary>
    public Camera? mainCameraData => cam;

    // Shakes take the manager for the main camera.
    Node IWorldObject.gameObj => mainCameraTrans ?? Node;
    Node IWorldObject.trans => mainCameraTrans ?? Node;
    bool IWorldObject.isDead => false;
    bool IWorldObject.isRecycleState => false;

    static bool OnServer => GameSettings.Instance.isServer || Peer.Current.Headless;

    protected override void OnActivate() =>
        EventCenter.eventDispatcher.addListener(SystemEvent.ON_QUALITY_CAMERA_TARGET_ORIGINAL_CHANGED, OnCameraTargetUseOriginalChanged);

    protected override void OnDeactivate() =>
        EventCenter.eventDispatcher.removeListener(SystemEvent.ON_QUALITY_CAMERA_TARGET_ORIGINAL_CHANGED, OnCameraTargetUseOriginalChanged);

    protected override void Tick()
    {
        if (OnServer || onlyWatches || target is not { isRecycleState: false } watched || cam == null)
            return;
        LookAhead(watched);
    }

    /// <summary>Takes the cameras that the first scene brought.</summary>
    public void Init()
    {
        if (Tagged("MainCamera") is { } main)
            cam = main.Get<Camera>();
        if (Tagged(UICameraName) is { } ui)
            uiCam = ui.Get<Camera>();
        FindUIRoot();
    }

    /// <summary>Makes the main camera when there is none.</summary>
    public void CheckMainCamera()
    {
        if (cam != null || OnServer || triedToMake)
            return;
        triedToMake = true;
        FindUICamera();
        if (Boost.LoadAndCreate(MainCameraResource) is not { } made || made.Get<Camera>() is not { } camera)
            return;
        cam = camera;
        made.KeepOnLoad = true;
        if (made.Get<Emitter>() is null)
            made.Add<Emitter>();
        if (made.Get<Listener>() is null)
            made.Add<Listener>();
        cam.VolumeMask |= LayerHelper.GetLayerMask(ELayer.PostProcessing);
        StackUICamera();
        cam.Shadows = GameQualitySettings.RealtimeShadow.RealValue;
        cam.Msaa = GameQualitySettings.MSAAEnabled.RealValue;
        GameQualitySettings.ApplyCameraLayerCullingDistance();
    }

    /// <summary>
    /// Takes the camera off any rig after a battle, and the grey of whoever left it dead. Who was watched means nothing to the next one, which has the
    /// same numbers for others.
    /// </summary>
    public void ResetMainCamera()
    {
        CameraEffectManager.CancelGray(0);
        Uncover();
        target = null;
        targetPvpId = targetCamp = WinnerId = 0;
        if (OnServer || cam == null)
            return;
        cam.Node.SetParent(null);
        cam.Enabled = true;
    }

    /// <summary>Brings the camera back to the middle of its rig.</summary>
    public void resetPos()
    {
        if (mainCameraTrans is { Parent: not null } node)
            node.LocalPosition = default;
    }

    /// <summary>Makes the camera follow a player, or nobody.</summary>
    public void FocusPlayer(Player? player)
    {
        if (player is not null && player != target)
            CameraEffectManager.CancelGray(0);
        // A shake ends by putting the camera back to its place in the rig, which without one is the corner of the map.
        ShockEffectSystem.stopShockbyNode(this);
        target?.CameraFocus(null);
        if (player != target)
            Uncover();
        target = player;
        if (player is not null)
        {
            targetPvpId = player.charData.PvpId;
            targetCamp = player.charData.camp;
            player.CameraFocus(onlyWatches || mainCameraTrans is null ? null : cam);
            EventCenter.sendForNativeLua(SystemEvent.UI_CAMERA_FOCUS_TARGET);
        }
        else
        {
            ShowHpBar(null);
            if (!OnServer && cam != null)
            {
                cam.Node.SetParent(null);
                cam.Node.KeepOnLoad = true;
            }
        }
        if (target is not null)
            TellServer(target);
        if (OnServer)
            return;
        // Friend and enemy are seen from the watched player's side.
        foreach (Player other in ObjManager.Instance.playerOnList)
        {
            other.RefreshOutline();
            other.RefreshHideBody();
        }
    }

    /// <summary>Whom somebody watches must not be moved away before his eyes.</summary>
    static void TellServer(Character watched)
    {
        if (GameSettings.isMultiplayer && !OnServer)
            SyncClientGameFrame.Instance?.SendChangeCameraTarget(watched.charData.PvpId);
    }

    public int getTargetPlayerCamp() => targetCamp;
    public int getTargetPlayerPvpId() => targetPvpId;
    public bool isTargetPlayerTeam(int campId) => targetCamp == 0 || targetCamp == campId;
    public bool getTargetPlayerIsDead() => target is null || target.GetCurStateID() == GameEnum.CharState.Char_Dead;

    /// <summary>The place on the interface that covers a point of the world.</summary>
    public V3 GetUIpos(V3 pos)
    {
        if (cam == null)
            return default;
        return uiCam != null ? uiCam.FromViewport(cam.ToViewport(pos)) : cam.ToScreen(pos);
    }

    /// <summary>Draws no farther than the ground in the corner of the view.</summary>
    public void UpdateCameraFarClip()
    {
        if (cam == null)
            return;
        V3 corner = SimMath.Normalize(cam.FromViewport(new V3(1, 1, 1)) - cam.Node.Position);
        float along = SimMath.Dot(corner, cam.Node.Forward);
        cam.Far = corner.Y < 0 ? MathF.Min(MathF.Abs(cam.Node.Position.Y / corner.Y * along), FarthestClip) : FarthestClip;
    }

    /// <summary>Gives each overlay camera to the nearest base camera below it.</summary>
    public void ReorderCamers()
    {
        List<Camera> all = ListPool<Camera>.Get();
        All(all);
        all.Sort(CameraDepthComparer.AcsendingComparer);
        Camera? current = null;
        cachedCamers.Clear();
        foreach (Camera c in all)
        {
            if (c.Kind == CameraKind.Overlay)
            {
                if (current is not null)
                    cachedCamers.Add(c);
                continue;
            }
            if (current is not null)
                current.Stack = [.. cachedCamers];
            cachedCamers.Clear();
            current = c;
        }
        if (current is not null && cachedCamers.Count > 0)
            current.Stack = [.. cachedCamers];
        cachedCamers.Clear();
        ListPool<Camera>.Release(all);
    }

    void OnCameraTargetUseOriginalChanged()
    {
        if (target?.avatar is { } avatar && avatar)
            avatar.UseOriginal = target.IsOriginalModel();
    }

    void FindUIRoot()
    {
        layerUIRoot ??= Node.Find(UIRootName);
        layerUIContent ??= layerUIRoot?.Child("content");
    }

    void FindUICamera()
    {
        if (uiCam != null)
            return;
        Node? root = Node.Find(UIRootName) ?? Boost.LoadAndCreate(UIRootName);
        if (root is null)
            return;
        root.KeepOnLoad = true;
        uiCam = root.Child(UICameraName)?.Get<Camera>();
        FindUIRoot();
    }

    void StackUICamera()
    {
        if (cam != null && uiCam is { Kind: CameraKind.Overlay } && !cam.Stack.Contains(uiCam))
            cam.Stack.Add(uiCam);
    }

    static Node? Tagged(string tag)
    {
        List<Node> found = ListPool<Node>.Get();
        Node.WithTag(tag, found);
        Node? first = found.Count > 0 ? found[0] : null;
        ListPool<Node>.Release(found);
        return first;
    }
}
