namespace LastCamp.Game.Render;

/// <summary>Tells a moving object whether the camera can see it. What to hide then is its own choice.</summary>
public sealed class DynamicCullingObject : Component
{
    public UpdateMode updateMode;
    public float updateInterval = 0.2f; // seconds
    public Action<RenderMode>? onRenderModeChanged;

    /// <summary>It hears its answer a frame later, in metres.</summary>
    const float Ahead = 1;

    V3 offset;
    float timer;

    public RenderMode CurrentRenderMode { get; private set; } = RenderMode.Normal;
    public Box bounds { get; private set; }

    /// <summary>Where it may be when it hears whether it is seen.</summary>
    internal Box Soon => new(bounds.Center, bounds.Half + new V3(Ahead));

    static Watched All => Peer.Current.Get<Watched>();

    public void SetBounds(Box now)
    {
        bounds = now;
        offset = now.Center - Node.Position;
    }

    /// <summary>The camera sees it differently now; the object hears of it early in the next frame.</summary>
    public void OnRenderModeChanged(RenderMode mode)
    {
        if (this == null || !Enabled || mode == CurrentRenderMode)
            return;
        CurrentRenderMode = mode;
        All.Changed.Add(this);
    }

    /// <summary>Passes on what has changed since the last picture.</summary>
    public static void OnEarlyUpdate()
    {
        List<DynamicCullingObject> changed = All.Changed;
        for (int i = changed.Count - 1; i >= 0; i--)
        {
            if (changed[i] != null)
                changed[i].onRenderModeChanged?.Invoke(changed[i].CurrentRenderMode);
        }
        changed.Clear();
    }

    /// <summary>Lets all bounds follow their objects, before anything is drawn.</summary>
    public static void BeforeRenderer()
    {
        foreach (DynamicCullingObject obj in All.Running)
            obj.Follow(Time.Delta);
    }

    protected override void OnActivate()
    {
        All.Running.Add(this);
        CameraCulling.AddDynamicCullingObject(this);
        // Whoever comes anew counts as seen until somebody has looked.
        OnRenderModeChanged(RenderMode.Normal);
    }

    protected override void OnDeactivate()
    {
        All.Running.Remove(this);
        CameraCulling.RemoveDynamicCullingObject(this);
    }

    void Follow(float seconds)
    {
        if (updateMode == UpdateMode.ViaScript)
            return;
        timer += seconds;
        if (updateMode == UpdateMode.Interval && timer <= updateInterval)
            return;
        timer = 0;
        bounds = new Box(Node.Position + offset, bounds.Half);
    }

    sealed class Watched
    {
        internal List<DynamicCullingObject> Running { get; } = [];
        internal List<DynamicCullingObject> Changed { get; } = [];
    }
}
