namespace LastCamp.Game.Objects;

/// <summary>
/// The visible side of a world object: the model of its path, loaded while the camera is near and given back when it is far.
/// Rules never depend on it. A pooled body keeps its model, so the next object of the same path has it at once.
/// </summary>
[AutoRegistLua]
public sealed partial class ViewObj : PoolObj, IWorldObject
{
    // A body goes this much farther out than where it is loaded, or it would come and go at the border.
    const float Margin = 15;

    public ObjBase? logicObj;
    public bool isDestory;
    public bool initViewFin;
    public bool endAnim;
    public bool noViewBody;
    public bool serverUseViewBody;
    public float SeeDic = 50;
    public bool noChkCameraDic;
    public bool ChkCameraSetRanderVisibe;

    string _name = nameof(ViewObj);
    Renderer[] cachedRenderers = [];
    GameAssetRequest? request;
    bool beginInitView;
    bool isTrailObj;
    bool renderVisible = true;
    bool isVisible = true;
    float alpha = 1;
    DynamicCullingObject? cullingComponent;

    public ViewObj() => gameObj = new Node(_name);

    /// <summary>The model's root; an empty node until there is one.</summary>
    public Node gameObj { get; private set; }

    public Node trans => gameObj;
    public bool isDead { get; private set; }
    public DynamicCullingObject? CullingComponent => cullingComponent;

    public override void init()
    {
        _name = poolname[(poolname.LastIndexOf('/') + 1)..];
        gameObj.Name = _name;
        isTrailObj = Afterglow.IsTrail(_name);
    }

    /// <summary>Makes this the body of an object.</summary>
    public void SetLogicObj(ObjBase obj)
    {
        logicObj = obj;
        SeeDic = obj.SeeDic + Margin;
        serverUseViewBody = obj.serverUseViewBody;
        ChkCameraSetRanderVisibe = obj.ChkCameraSetRanderVisibe;
        noViewBody = obj.noViewBody;
        endAnim = obj.endAnim;
        noChkCameraDic = obj.noChkCameraDic;
        delayRecycleTime = obj.delayRecycleTime;
        ShowGameObj();
        gameObj.SetParent(obj.nodeTrans);
        gameObj.LocalScale = V3.One;
        gameObj.SetLocal(default, Q.Identity);
    }

    /// <summary>Loads the model of a path; without one, that of the body's own.</summary>
    public void initView(string path)
    {
        if (!serverUseViewBody && GameSettings.IsServerPort)
            noViewBody = true;
        if (noViewBody)
        {
            initViewFin = beginInitView = true;
            onViewLoadFin();
            return;
        }
        string wanted = path.Length > 0 ? path : poolname;
        if (wanted == poolname && beginInitView)
        {
            if (initViewFin)
                onViewLoadFin();
            return;
        }
        poolname = wanted;
        DropRequest();
        initViewFin = false;
        beginInitView = true;
        if (wanted.Length == 0)
            return;
        GameAssetRequest? started = GameAssetManager.Instance?.LoadAsset<Template>(wanted, onViewloaded, LoadPriority.Normal);
        // The answer may have come before the call returned.
        request = started;
    }

    /// <summary>Takes a node of the scene as the model.</summary>
    public void initView(Node model)
    {
        DropRequest();
        ChangeNodeObj(model, true);
        if (isRecycleState)
            gameObj.Active = false;
        initViewFin = beginInitView = true;
        onViewLoadFin();
    }

    public void onViewloaded(Asset?[] objects)
    {
        if (isDestory || objects.Length == 0)
            return;
        if (objects[0] is Template template)
            ChangeNodeObj(template.Copy(), true);
        if (isRecycleState)
            gameObj.Active = false;
        initViewFin = true;
        onViewLoadFin();
    }

    /// <summary>Puts another node in the place of the present one and ends that.</summary>
    public void ChangeNodeObj(Node obj, bool resetPos)
    {
        if (obj == gameObj)
            return;
        checkGameObj();
        RemoveBender();
        Node old = gameObj;
        gameObj = obj;
        obj.TakePlaceOf(old, resetPos);
        obj.Active = old.Active;
        renderVisible = true;
        ReName();
        SetRenderers(null);
        cullingComponent = CopyDynamicCulling(old, obj);
        old.DestroyNow();
        if (m_UseGrassBender)
            AddBender();
    }

    public void ReName()
    {
        int slash = poolname.LastIndexOf('/');
        ReadOnlySpan<char> last = slash == poolname.Length - 1 ? poolname : poolname.AsSpan(slash + 1);
        // Every bullet comes through here.
        if (!last.SequenceEqual(_name))
            _name = last.ToString();
        gameObj.Name = _name;
    }

    public void onViewLoadFin()
    {
        ReName();
        UpdateObjEffectRenderers();
        isTrailObj = Afterglow.IsTrail(_name);
        logicObj?.onViewLoadFin();
        UpdateMaterials();
    }

    public bool checkInView()
    {
        if (!GameSettings.IsServerPort && !initViewFin && !beginInitView)
        {
            checkGameObj();
            initView("");
        }
        return true;
    }

    /// <summary>Drops a body that is too far away, or hides its renderers; false when it has just been dropped.</summary>
    public bool checkedOutOfCamera()
    {
        if (GameSettings.IsServerPort || !initViewFin || !beginInitView || CameraManager.Instance?.mainCameraTrans is not { } eye)
            return true;
        bool beyond = SimMath.Distance(eye.Position, gameObj.Position) > SeeDic;
        if (noChkCameraDic)
        {
            if (ChkCameraSetRanderVisibe && renderVisible == beyond)
                chkVisible(!beyond);
            return true;
        }
        if (!beyond)
            return true;
        Dead();
        return false;
    }

    /// <summary>Makes a new empty node when the scene has destroyed the body's.</summary>
    public void checkGameObj()
    {
        if (gameObj != null)
            return;
        DebugLog.LogError("The scene has destroyed a body's node: it gets a new one");
        gameObj = new Node(_name);
        noViewBody = isTrailObj = endAnim = isDestory = isDead = initViewFin = beginInitView = false;
        if (m_UseGrassBender)
            AddBender();
    }

    public void ShowGameObj()
    {
        if (gameObj == null)
            return;
        if (GameSettings.IsServerPort)
        {
            gameObj.Active = true;
            return;
        }
        if (ChkCameraSetRanderVisibe && !renderVisible)
            chkVisible(true);
        if (isTrailObj)
            Afterglow.ShowBody(gameObj, true);
        gameObj.Active = true;
        SetVisible(isVisible);
        if (endAnim)
            Afterglow.PlayEnd(gameObj, ended: false);
    }

    public void HideGameObj()
    {
        if (gameObj == null)
            return;
        if (GameSettings.IsServerPort)
        {
            gameObj.Active = false;
            return;
        }
        if (!isTrailObj)
        {
            gameObj.SetLocal(default, Q.Identity);
            gameObj.Active = false;
        }
        else if (delayRecycleTime > 0 || endAnim)
        {
            Afterglow.ShowBody(gameObj, false);
        }
        else
        {
            gameObj.Active = false;
        }
        if (endAnim)
            Afterglow.PlayEnd(gameObj, ended: true);
    }

    /// <summary>Leaves the object and goes back to the pool with its model.</summary>
    public void Dead()
    {
        if (gameObj != null)
        {
            gameObj.SetParent(ObjManager.Instance.viewNode);
            // It goes back to the pool only in the next frame, and would lie in the middle of the map until then.
            gameObj.Active &= isTrailObj;
        }
        ObjBase? shown = logicObj;
        logicObj = null;
        if (shown?.viewNode is not null)
            shown.removeViewObj();
        else
            recycleSelf();
    }

    public override void onGet()
    {
        isRecycledInLaterUpdate = true;
        isDead = false;
        isVisible = true;
    }

    public override void onRecycle()
    {
        isDead = true;
        logicObj = null;
        forceLODLevel = -1;
        SetTransparent(1);
        RemoveDynamicCulling();
        ClearLODGroups();
        RevertRenderProperties();
        ReverseShaders();
        ClearOutline();
        DisableHighlight();
        RemoveBender();
        m_UseGrassBender = m_Dissolving = m_Riming = false;
        HideGameObj();
    }

    public override void onDelayRecycleToDo()
    {
        if (gameObj != null)
            gameObj.Active = false;
    }

    public override void onRelease()
    {
        logicObj = null;
        EndCopies();
        cachedRenderers = [];
        isDead = true;
        gameObj.Destroy();
        DropRequest();
        isDestory = true;
    }

    void DropRequest()
    {
        request?.Unload();
        request = null;
    }
}
