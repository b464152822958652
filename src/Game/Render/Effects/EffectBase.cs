namespace LastCamp.Game.Render;

/// <summary>
/// A visual effect of the battle: a muzzle flash, a bullet's mark, a halo. It lives in a pool and keeps the look it once loaded,
/// which happens when a viewer comes near. On a battle server it is an empty node that lives exactly as long.
/// </summary>
[AutoRegistLua]
public class EffectBase : PoolObj, IWorldObject
{
    public int EffectId;

    /// <summary>How near the camera must be for the look to load.</summary>
    public float SeeDic = 40;

    /// <summary>For scripts.</summary>
    public float radius;

    /// <summary>Shown on the interface, wherever it is.</summary>
    public bool UIEffect;

    /// <summary>Its animator has a way to come and to go.</summary>
    public bool endAinm;

    public float autoDeadTime;

    string _name = nameof(EffectBase);
    GameAssetRequest? request;
    Action? dead;
    bool isDestory, beginInitView, isTrailObj;

    public EffectBase() => node = new Node(_name);

    public Node node { get; private set; }
    public Node nodeTrans => node;
    public Node gameObj => node;
    public Node trans => node;
    public bool isDead { get; private set; }

    /// <summary>The look is there.</summary>
    public bool initViewFin { get; private set; }

    static bool OnServer => GameSettings.Instance.isServer || Peer.Current.Headless;

    public override void init()
    {
        _name = poolname[(poolname.LastIndexOf('/') + 1)..];
        node.Name = _name;
        isTrailObj = Afterglow.IsTrail(_name);
    }

    public override void onGet()
    {
        isDead = false;
        // Or a use without an end would be cut short by the time of the one before.
        autoDeadTime = 0;
    }

    public override void onRecycle()
    {
        StopTimer();
        isDead = true;
        HideEffect();
    }

    public override void onDelayRecycleToDo()
    {
        if (node != null)
            node.Active = false;
    }

    public override void onRelease()
    {
        StopTimer();
        isDead = isDestory = true;
        if (node != null)
            node.Destroy();
        request?.Unload();
        request = null;
    }

    /// <summary>Makes a new empty node when the old one ended with what it hung on.</summary>
    public void checkGameObj()
    {
        if (node != null)
            return;
        node = new Node(_name);
        isDestory = isDead = initViewFin = beginInitView = false;
    }

    /// <summary>Loads the look once the camera is near enough; false while it is too far away.</summary>
    public virtual bool checkInView()
    {
        if (OnServer || initViewFin || beginInitView)
            return true;
        if (!UIEffect)
        {
            checkGameObj();
            if (CameraManager.Instance?.mainCameraTrans is not { } eye || SimMath.Distance(eye.Position, node.Position) > SeeDic)
                return false;
        }
        initView("");
        return true;
    }

    /// <summary>Loads a look; without a path, that of its pool.</summary>
    public virtual void initView(string path)
    {
        if (!OnServer)
        {
            string wanted = path.Length > 0 ? path : poolname;
            if (wanted == poolname && beginInitView)
                return;
            poolname = wanted;
            request?.Unload();
            request = null;
            // The answer may come before the call returns.
            beginInitView = true;
            GameAssetRequest? started = wanted.Length > 0 ? GameAssetManager.Instance?.LoadAsset<Template>(wanted, onViewloaded, LoadPriority.Normal) : null;
            request = started;
        }
        beginInitView = true;
    }

    /// <summary>Takes a node of the scene as the look.</summary>
    public virtual void initView(Node obj)
    {
        request?.Unload();
        request = null;
        ChangeNodeObj(obj, false);
        if (isRecycleState)
            node.Active = false;
        initViewFin = beginInitView = true;
        onViewLoadFin();
    }

    public virtual void ChangeNodeObj(Node obj, bool resetPos)
    {
        checkGameObj();
        Node old = node;
        node = obj;
        obj.TakePlaceOf(old, resetPos);
        obj.Name = _name;
        if (old.Parent is not null)
            obj.Index = old.Index;
        bool shown = old.Active;
        old.DestroyNow();
        obj.Active = shown;
    }

    public virtual void onViewLoadFin() { }

    /// <summary>Starts it again from its beginning.</summary>
    public virtual void RePlay() { }

    public virtual void ShowEffect()
    {
        if (node == null)
            return;
        if (isTrailObj && !OnServer)
            Afterglow.ShowBody(node, true);
        node.Active = true;
        if (endAinm)
            Afterglow.PlayEnd(node, ended: false);
    }

    public virtual void HideEffect()
    {
        if (node == null)
            return;
        // A trail fades out behind what is gone.
        if (isTrailObj && !OnServer && (delayRecycleTime > 0 || endAinm))
            Afterglow.ShowBody(node, false);
        else
            node.Active = false;
        if (endAinm)
            Afterglow.PlayEnd(node, ended: true);
    }

    /// <summary>Hangs it below a node in its own size.</summary>
    public void SetParent(Node? parent, bool resetPos)
    {
        checkGameObj();
        node.SetParent(null);
        node.LocalScale = V3.One;
        node.SetParent(parent);
        if (resetPos)
            node.SetLocal(default, Q.Identity);
    }

    public void setDir(V3 forward) => node.Forward = forward;

    /// <summary>Lets an effect that hangs on the interface cover all of it.</summary>
    public void ScaleFullUIScreen()
    {
        node.LocalScale = V3.One;
        if (node.GetInParents<Canvas>()?.Get<UIRect>() is not { } screen)
            return;
        List<Renderer> parts = ListPool<Renderer>.Get();
        node.AllBelow(parts, inactive: true);
        foreach (Renderer part in parts)
            part.Node.LocalScale = new V3(screen.Extent, 1);
        ListPool<Renderer>.Release(parts);
    }

    /// <summary>Ends it after some seconds of the battle's time.</summary>
    public void autoDestroy(float time)
    {
        if (time <= 0)
            return;
        autoDeadTime = time;
        TimerManager.Instance.Once(time, dead ??= Dead, coverBefore: true);
    }

    public bool hasAutoDeadTime() => autoDeadTime > 0;

    public void Dead() => recycleSelf();

    void onViewloaded(Asset?[] loaded)
    {
        if (isDestory || loaded.Length == 0)
            return;
        if (loaded[0] is Template template)
            ChangeNodeObj(template.Copy(), true);
        if (isRecycleState)
            node.Active = false;
        initViewFin = true;
        onViewLoadFin();
    }

    void StopTimer()
    {
        if (autoDeadTime > 0 && dead is not null)
            TimerManager.Instance.ClearTimer(dead);
    }
}
