namespace LastCamp.Game.Objects;

public partial class ObjBase
{
    public bool initViewFin; // the view body is ready, or none is wanted
    public bool endAnim; // the body plays an animation before it hides
    public bool noViewBody;
    public bool serverUseViewBody;
    public bool noChkCameraDic;
    public bool ChkCameraSetRanderVisibe;

    bool mShaderIsNoLOD;
    bool showWhenLoaded;
    Overrides? matBlock;

    /// <summary>Metres from the camera within which the body loads.</summary>
    public virtual float SeeDic { get; set; } = UsualSeeDic;

    /// <summary>The body shown for this object, while there is one.</summary>
    public ViewObj? viewNode { get; private set; }

    public ViewObj? ViewObj => viewNode;
    public Node? ViewGameObj => viewNode?.gameObj;

    /// <summary>Under which name the body rests while nobody uses it. Bodies of one name are alike.</summary>
    protected virtual string BodyName => poolname;

    /// <summary>How solid it is shown, from 0 to 1, also when its body loads later.</summary>
    protected float Alpha { get; private set; } = 1;

    /// <summary>The object stands in a menu scene.</summary>
    public virtual bool isUI_Show { get; set; }

    public bool ShaderIsNoLOD
    {
        get => mShaderIsNoLOD;
        set
        {
            if (mShaderIsNoLOD == value)
                return;
            mShaderIsNoLOD = value;
            viewNode?.UpdateMaterials();
        }
    }

    /// <summary>Loads the view body once the camera is near enough; false while it is too far away.</summary>
    public virtual bool checkInView()
    {
        if (GameSettings.Instance.isServer || viewNode is not null || noViewBody)
            return true;
        checkGameObj();
        if (CameraManager.Instance?.mainCameraTrans is not { } eye || SimMath.Distance(eye.Position, nodeTrans.Position) > SeeDic)
            return false;
        initView("");
        return true;
    }

    /// <summary>Loads the view body; a path given replaces the object's own.</summary>
    public virtual void initView(string path)
    {
        if (!serverUseViewBody && GameSettings.Instance.isServer)
            noViewBody = true;
        if (noViewBody)
        {
            onViewLoadFin();
            return;
        }
        BindView();
        if (path.Length > 0)
            poolname = path;
        viewNode!.initView(poolname);
    }

    /// <summary>Takes a node of the scene as the view body; with <paramref name="initPos"/> the object moves there.</summary>
    public virtual void initView(Node obj, bool initPos)
    {
        if (isRecycleState)
            return;
        if (viewNode is null)
            BindView();
        if (initPos)
        {
            nodeTrans.SetParent(obj.Parent);
            nodeTrans.Position = obj.Position;
            nodeTrans.Rotation = obj.Rotation;
            nodeTrans.LocalScale = obj.LocalScale;
        }
        viewNode!.initView(obj);
    }

    public virtual void removeViewObj()
    {
        ViewObj? view = viewNode;
        viewNode = null;
        view?.recycleSelf();
        aniBasePart?.removeCtrl();
    }

    public virtual void onViewLoadFin()
    {
        initViewFin = true;
        viewNode?.SetTransparent(Alpha);
        aniBasePart?.initCtrl();
        ReName();
        if (showWhenLoaded && viewNode is not null)
        {
            showWhenLoaded = false;
            viewNode.ShowGameObj();
        }
        if (isUI_Show)
            SetUILayer(true);
    }

    public virtual void ShowGameObj()
    {
        if (nodeTrans != null)
        {
            nodeTrans.SetParent(null);
            nodeTrans.Active = true;
        }
        if (viewNode is not null)
            viewNode.ShowGameObj();
        else
            showWhenLoaded = true;
    }

    public virtual void HideGameObj()
    {
        ViewObj? view = viewNode;
        view?.Dead();
        viewNode = null;
        if (nodeTrans != null)
        {
            nodeTrans.Active = false;
            nodeTrans.SetParent(ObjManager.Instance.poolNode);
        }
        showWhenLoaded = false;
    }

    public virtual void SetUILayer(bool isUI)
    {
        isUI_Show = isUI;
        LayerHelper.SetObjLayerWithOutDamageable(nodeTrans, isUI ? ELayer.UI_Player_Item : Elayer, true);
    }

    public virtual void SetRenderers(Renderer[]? renderers) => viewNode?.SetRenderers(renderers);
    public virtual void SetVisible(bool visible) => viewNode?.SetVisible(visible);
    public void BlockOutline() => viewNode?.BlockOutline();
    public void SetOutline(Outlines.OutlineMode mode) => viewNode?.SetOutine(mode);
    public void ClearOutline() => viewNode?.ClearOutline();
    public virtual void OnOcclusionChanged(ObjEffectManager effectMgr) { }

    public void UpdateObjEffectRenderers()
    {
        if (!GameSettings.Instance.isServer)
            viewNode?.UpdateObjEffectRenderers();
    }

    public virtual void SetTransparent(float alpha)
    {
        Alpha = alpha;
        viewNode?.SetTransparent(alpha);
    }

    /// <summary>Values that the view's materials take from this object.</summary>
    public virtual Overrides getMatBlock() => matBlock ??= new Overrides();

    public virtual void setMatBlock() => viewNode?.setMatBlock(getMatBlock());

    void BindView()
    {
        viewNode ??= ObjManager.Instance.ViewObjPool.get<ViewObj>(BodyName);
        viewNode.SetLogicObj(this);
    }
}
