namespace LastCamp.Game.Render;

/// <summary>
/// Decides how the battle's camera leaves out what it can't see, and keeps what takes part in that through every change of the back end.
/// It is there for the eyes alone: rules never ask whether somebody is seen.
/// </summary>
public sealed class CameraCulling : ComponentSingleton<CameraCulling>
{
    [Setting] EnumCullingSystemType mobileCullingType;

    ICullingSystem? system;

    public EnumCullingSystemType cullingType
    {
        get => mobileCullingType;
        set => mobileCullingType = value;
    }

    /// <summary>What is at work now.</summary>
    public EnumCullingSystemType CurrentCullingType =>
        cullingType != EnumCullingSystemType.Auto ? cullingType
        : system is HZCulling ? EnumCullingSystemType.HierarchicalZBuffering
        : system is BiltinCulling ? EnumCullingSystemType.Builtin
        : EnumCullingSystemType.Auto;

    static Culled All => Peer.Current.Get<Culled>();

    public void AddCullingObject(Node obj)
    {
        if (All.Still.Add(obj) && cullingType != EnumCullingSystemType.None)
            system?.AddCullingObject(obj);
    }

    public void RemoveCullingObject(Node obj)
    {
        if (All.Still.Remove(obj))
            system?.RemoveCullingObject(obj);
    }

    public static void AddDynamicCullingObject(DynamicCullingObject obj)
    {
        if (All.Moving.Add(obj))
            Instance?.system?.AddDynamicCullingObject(obj);
    }

    public static void RemoveDynamicCullingObject(DynamicCullingObject obj)
    {
        if (All.Moving.Remove(obj))
            Instance?.system?.RemoveDynamicCullingObject(obj);
    }

    protected override void OnCreate() => Check();
    protected override void LateTick() => Check();
    protected override void OnDispose() => SwitchCullingSystem(null);

    void Check()
    {
        bool isBuiltin = cullingType is EnumCullingSystemType.None or EnumCullingSystemType.Builtin;
        if (Node.Get<Camera>() is not { } camera || (system?.CullingType == cullingType && system is BiltinCulling == isBuiltin))
            return;
        SwitchCullingSystem(isBuiltin ? new BiltinCulling(camera) : new HZCulling(camera));
    }

    void SwitchCullingSystem(ICullingSystem? next)
    {
        system?.Destroy();
        system = next;
        if (next is null)
            return;
        next.Init(cullingType);
        foreach (Node obj in All.Still)
        {
            if (obj != null)
                next.AddCullingObject(obj);
        }
        foreach (DynamicCullingObject obj in All.Moving)
            next.AddDynamicCullingObject(obj);
    }

    /// <summary>All that takes part, whichever camera looks.</summary>
    sealed class Culled
    {
        internal HashSet<Node> Still { get; } = [];
        internal HashSet<DynamicCullingObject> Moving { get; } = [];
    }
}
