namespace LastCamp.Game.Battle;

/// <summary>
/// Prepares a map for a battle, picks the rules by the mode, and passes them every step of the simulation. What differs between the roles
/// is which rules they know and what they leave behind.
/// </summary>
[AutoRegistLua]
public abstract class BattleSceneBase : IBattleScene
{
    const int LadderArea = 5;

    public IBattleLogic? logic { get; protected set; }

    protected static GameSceneManager Map => GameSceneManager.Instance!;

    /// <summary>The rules for a type of battle; null for types this role doesn't know. These are the ones for several people.</summary>
    protected virtual IBattleLogic? LogicFor(GameEnum.BattleModeType mode) => mode switch
    {
        GameEnum.BattleModeType.TeamMode => new BattleLogic_TeamMode(),
        GameEnum.BattleModeType.SpecialTraining => new BattleLogic_SpecialTraining(),
        GameEnum.BattleModeType.BattleRoyale => new BattleLogic_BattleRoyale(),
        _ => null,
    };

    /// <summary>The rules for battles of no known mode.</summary>
    protected virtual IBattleLogic? Fallback => null;

    public virtual void Init()
    {
        PrepareMap();
        if (ExcelData.Match.Find(BattleData.Instance.ModeID) is { } row)
        {
            GameSettings.Instance.modeType = (GameEnum.BattleModeType)row.ModeType;
            logic = ChooseLogic();
        }
        logic ??= Fallback;
        logic?.Init();
    }

    public virtual void Start()
    {
        logic?.Start();
        GameLooper.AddLogicUpdate(Update);
    }

    public void Update(float dt) => logic?.Update(dt);

    public virtual void Stop()
    {
        logic?.Stop();
        GameLooper.RemoveLogicUpdate(Update);
    }

    public virtual void Destroy()
    {
        ReleaseLogic();
        GameSceneClear();
    }

    public void GameSceneClear() => Map.Clear();
    public void ClearPreviewPoints() => Map.ClearPreviewPoints();
    public void ClearPreviewCameraPath() => Map.ClearPreviewCameraAnimator();

    protected IBattleLogic? ChooseLogic()
    {
        IBattleLogic? chosen = LogicFor(GameSettings.Instance.modeType);
        if (chosen is null)
            DebugLog.LogError("There is no such mode:", BattleData.Instance.ModeID);
        return chosen;
    }

    protected void ReleaseLogic()
    {
        logic?.Release();
        logic = null;
    }

    /// <summary>Nobody plays here any more.</summary>
    protected static void LeavePlayer()
    {
        ObjManager.setMyPlayer(null);
        CameraManager.Instance?.FocusPlayer(null);
    }

    protected void PrepareMap()
    {
        GameSettings settings = GameSettings.Instance;
        settings.MatchModeId = BattleData.Instance.ModeID;
        InitPreviewPoints();
        InitPreviewCameraPath();
        if (!settings.isServer && ExcelData.Map.Find(settings.SceneId) is { BoundCenter: [float x, _, float z, ..] })
            Map.initSceneBuildQuadTree(x, z, LadderArea, LadderArea);
        else
            Map.CollectPortals();
        Map.LoadSceneWeaponInfo();
    }

    static BornType? SideOf(Node preview) => SpawnMarkers.SideOf(preview, BornType.Red, BornType.Blue);

    public void InitPreviewPoints()
    {
        List<Node> points = ListPool<Node>.Get();
        Node.WithTag(TagHelper.PreviewPoint, points);
        foreach (Node point in points)
        {
            if (SideOf(point) is { } side)
                Map.PreviewPoints(side).Add(point.World);
        }
        ListPool<Node>.Release(points);
    }

    public void InitPreviewCameraPath()
    {
        List<Node> nodes = ListPool<Node>.Get();
        Node.WithTag(TagHelper.PreviewCameraPath, nodes);
        List<CameraPath> red = [], blue = [], free = [];
        foreach (Node node in nodes)
        {
            if (node.Get<CameraPath>() is { } path)
                (SideOf(node) switch { BornType.Red => red, BornType.Blue => blue, BornType.Free => free, _ => null })?.Add(path);
        }
        if (nodes.Count > 0)
        {
            Map.SetPreviewCameraRedAnimator(GetFirstCameraAnimator(red));
            Map.SetPreviewCameraBlueAnimator(GetFirstCameraAnimator(blue));
            Map.SetPreviewCameraFreeAnimator(GetFirstCameraAnimator(free));
        }
        ListPool<Node>.Release(nodes);
    }

    /// <summary>The mover of the path that no other leads to.</summary>
    public PathMover? GetFirstCameraAnimator(List<CameraPath> paths)
    {
        Dictionary<CameraPath, CameraPath> before = [];
        foreach (CameraPath path in paths)
        {
            if (path.nextPath is { } next && !before.TryAdd(next, path))
                DebugLog.LogWarning("Two camera paths lead to the same one:", before[next].Node.Name, next.Node.Name, path.Node.Name);
        }
        CameraPath? first = null;
        foreach (CameraPath path in paths)
        {
            if (path.Animator is { } mover)
            {
                mover.PlayOnStart = false;
                mover.Stop();
            }
            if (before.ContainsKey(path))
                continue;
            if (first is null)
                first = path;
            else
                DebugLog.LogWarning($"Two camera flights are marked as the first: {first.Node.Name} is taken, not {path.Node.Name}");
        }
        if (first is null && paths.Count > 0)
        {
            DebugLog.LogWarning("No camera flight is marked as the first: any is taken");
            first = paths[0];
        }
        return first?.Animator;
    }
}
