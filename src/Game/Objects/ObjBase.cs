namespace LastCamp.Game.Objects;

/// <summary>
/// The logic half of everything placed in a battle: characters, items, bullets, boxes. It is pooled, keeps a scene node of its own, and
/// shows a <see cref="Objects.ViewObj"/> only while the camera is near. The registry updates it on every pass.
/// </summary>
public partial class ObjBase : PoolObj, IWorldObject
{
    const float UsualSeeDic = 50;
    const float UsualMoveSpeed = 5;

    public GameEnum.ObjType charType;
    public ObjBase? Target;
    public float radius; // of the body, metres
    public float moveSpeed = UsualMoveSpeed;
    public float weight = 1;
    public bool isDestory; // released for good
    public ELayer Elayer;
    public Rect rect = new(0, 0, 2, 2); // footprint on the ground

    protected string _name = nameof(ObjBase);
    string? namedAfter; // the pool that the name was taken from
    protected Node dataNode = null!;
    float autoDeadTime;
    MovePart? move, spareMove;
    AniPart? aniBasePart, spareAni;
    EventDispatcher? events;
    Action? dead;

    public ObjBase() => MakeNode();

    /// <summary>The node of this object. It stays with the object from pool to pool.</summary>
    public Node nodeTrans { get; private set; } = null!;

    public Node gameObj => nodeTrans;
    public Node trans => nodeTrans;

    /// <summary>Where pictures show the object.</summary>
    internal ShownPlace ShownAt { get; private set; } = null!;

    /// <summary>Metres. Whoever gets farther in one logic frame was put there, and does not glide.</summary>
    protected virtual float Leap => float.MaxValue;

    public virtual ObjData objData { get; set; } = null!;
    public virtual bool isDead { get; set; }

    protected MovePart? MoveIfAny => move;
    protected AniPart? BaseAniIfAny => aniBasePart;

    /// <summary>For whoever has news: where nobody has ever listened, there is no bus.</summary>
    internal EventDispatcher? EventsIfAny => events;

    public override void init()
    {
        _name = poolname[(poolname.LastIndexOf('/') + 1)..];
        nodeTrans.Name = _name;
    }

    public virtual void initData()
    {
        if (objData == null)
            objData = dataNode.Add<ObjData>();
        objData.init(this);
    }

    /// <summary>Gives the object a new node when the scene has destroyed the old one.</summary>
    public void checkGameObj()
    {
        if (nodeTrans != null)
            return;
        DebugLog.LogError("The scene has destroyed an object's node: it gets a new one");
        MakeNode();
    }

    public virtual void ReName()
    {
        if (!ReferenceEquals(namedAfter, poolname))
        {
            int slash = poolname.LastIndexOf('/');
            _name = slash < 0 || slash == poolname.Length - 1 ? poolname : poolname[(slash + 1)..];
            namedAfter = poolname;
        }
        nodeTrans.Name = _name;
    }

    /// <summary>The object's own event bus, made on first use.</summary>
    public EventDispatcher GetEvent() => events ??= new EventDispatcher();

    public MovePart GetMovePart()
    {
        if (move is null)
        {
            move = spareMove ?? new MovePart(this);
            move.rotateSpeed = objData != null ? objData.RotateSpeed : 18;
            move.Init();
        }
        return move;
    }

    public AniPart GetAniBasePart()
    {
        if (aniBasePart is null)
        {
            aniBasePart = spareAni ?? new AniPart();
            aniBasePart.Init(this, 0);
        }
        return aniBasePart;
    }

    /// <summary>Starts an action; a plain object has none.</summary>
    public virtual bool doActionSkillByLabel(string actionLabel, int frame, bool chkCancelLv, ActionParams param, int skillID) => true;

    /// <summary>Starts an action when the running one lets it.</summary>
    internal bool Act(string label, ActionParams param = default) => doActionSkillByLabel(label, 0, true, param, 0);

    /// <summary>Starts an action whatever runs.</summary>
    internal bool ActAnyway(string label, ActionParams param = default) => doActionSkillByLabel(label, 0, false, param, 0);

    public virtual bool hasAni(int layer) => aniBasePart is not null;
    public virtual void pauseAni(int layer) => GetAniBasePart().pause();
    public virtual void resumeAni(int layer) => GetAniBasePart().resume();
    public virtual AniPart? getAniPartByLayer(int layer) => layer == 0 ? GetAniBasePart() : null;

    public virtual void setAniSpeed(float speed, int layer)
    {
        if (layer == 0)
            GetAniBasePart().GetAnimator()?.Set(Animator.Id("AniBaseSpeed"), speed);
    }

    /// <summary>One logic frame.</summary>
    public virtual void Update()
    {
        if (isRecycleState)
            return;
        ForgetGround();
        move?.Update();
        aniBasePart?.Update();
    }

    /// <summary><see cref="Dead"/> for those who call it later.</summary>
    protected Action Ending => dead ??= Dead;

    /// <summary>Ends the object by itself after some seconds.</summary>
    public void autoDestroy(float time)
    {
        if (time <= 0)
            return;
        autoDeadTime = time;
        TimerManager.Instance.Once(time, Ending, coverBefore: true);
    }

    /// <summary>Seconds until the object ends by itself; 0 for one that doesn't.</summary>
    internal float TimeLeft => dead is null ? 0 : TimerManager.Instance.GetRemainingTime(dead);

    public void cancelAutoDestroy()
    {
        if (autoDeadTime > 0 && dead is not null)
            TimerManager.Instance.ClearTimer(dead);
    }

    public virtual void Dead() => recycleSelf();

    public override void onGet()
    {
        isRecycledInLaterUpdate = true;
        isDead = false;
        ShownAt.Forget();
        if (nodeTrans != null)
        {
            nodeTrans.SetParent(null);
            nodeTrans.SetLocal(default, Q.Identity);
            nodeTrans.LocalScale = V3.One;
        }
        grounded = needFall = false;
        ForgetGround();
        Alpha = 1;
        moveSpeed = UsualMoveSpeed;
        events?.ClearAllEvent();
    }

    public override void onRecycle()
    {
        cancelAutoDestroy();
        Target = null;
        mShaderIsNoLOD = false;
        isDead = true;
        SeeDic = UsualSeeDic;
        viewNode?.ClearOutline();
        aniBasePart?.stop();
        aniBasePart?.removeCtrl();
        // The next use starts without parts, like a new object; made again, they are these.
        (spareAni, aniBasePart) = (aniBasePart ?? spareAni, null);
        (spareMove, move) = (move ?? spareMove, null);
        events?.ClearAllEvent();
        HideGameObj();
        if (isUI_Show)
            SetUILayer(false);
    }

    public override void onDelayRecycleToDo()
    {
        if (nodeTrans != null)
            nodeTrans.Active = false;
    }

    public override void onRelease()
    {
        cancelAutoDestroy();
        matBlock = null;
        Target = null;
        isDead = true;
        (aniBasePart ?? spareAni)?.Release();
        aniBasePart = spareAni = null;
        (move ?? spareMove)?.Dispose();
        move = spareMove = null;
        removeViewObj();
        if (nodeTrans != null)
            nodeTrans.Destroy();
        events?.ClearAllEvent();
        events = null;
        isDestory = true;
    }

    /// <summary>Hangs the node of the data component below this object's own.</summary>
    protected virtual void setDataParent()
    {
        if (dataNode == null)
            dataNode = new Node("Data");
        dataNode.SetParent(nodeTrans);
        dataNode.LocalPosition = default;
    }

    void MakeNode()
    {
        nodeTrans = new Node(_name);
        ShownAt = new ShownPlace(nodeTrans, Leap);
        initViewFin = false;
        isDestory = false;
        isDead = false;
        noViewBody = false;
        setDataParent();
    }
}
