namespace LastCamp.Game.App;

/// <summary>
/// Ties the game into the engine's frame: the network receives before the game's code runs and sends after it.
/// Also calls whoever follows the simulation, once in each logic frame.
/// </summary>
public sealed class GameLooper
{
    readonly List<Action<float>?> onLogicUpdate = [];
    readonly SortedList<LinkKind, (Action Receive, Action Send)> links = [];
    bool installed;

    // Called at the end of each phase, when set.
    public Action? onTimeUpdate, onInitialization, onEarlyUpdate, onFixedUpdate, onPreUpdate, onUpdate, onPreLateUpdate, onPostLateUpdate;

    public static GameLooper Own => Peer.Current.Get<GameLooper>();

    /// <summary>Lets a kind of network link receive before each frame's game code and send after it; the kinds keep their order.</summary>
    public static void AddLink(LinkKind kind, Action receive, Action send) => Own.links[kind] = (receive, send);

    public static void RemoveLink(LinkKind kind) => Own.links.Remove(kind);

    /// <summary>Called once when a program starts.</summary>
    public static void InstallFrameHooks() => Own.Install();

    /// <summary>Calls back in every logic frame with its length.</summary>
    public static void AddLogicUpdate(Action<float> callback)
    {
        List<Action<float>?> callbacks = Own.onLogicUpdate;
        if (!callbacks.Contains(callback))
            callbacks.Add(callback);
    }

    public static void RemoveLogicUpdate(Action<float> callback)
    {
        // Only empties the slot, so that a running pass keeps its place.
        List<Action<float>?> callbacks = Own.onLogicUpdate;
        int at = callbacks.IndexOf(callback);
        if (at >= 0)
            callbacks[at] = null;
    }

    public static void DoLogicUpdate(float dt)
    {
        List<Action<float>?> callbacks = Own.onLogicUpdate;
        bool gaps = false;
        for (int i = 0; i < callbacks.Count; i++)
        {
            if (callbacks[i] is { } callback)
                callback(dt);
            else
                gaps = true;
        }
        if (gaps)
            callbacks.RemoveAll(static c => c is null);
    }

    void Install()
    {
        if (installed)
            return;
        installed = true;
        Frame.Append(Phase.TimeUpdate, () => onTimeUpdate?.Invoke());
        Frame.Append(Phase.Initialization, () => onInitialization?.Invoke());
        Frame.Append(Phase.EarlyUpdate, () =>
        {
            for (int i = 0; i < links.Count; i++)
                links.GetValueAtIndex(i).Receive();
            DynamicCullingObject.OnEarlyUpdate();
            onEarlyUpdate?.Invoke();
        });
        Frame.Append(Phase.FixedUpdate, () => onFixedUpdate?.Invoke());
        Frame.Append(Phase.PreUpdate, () => onPreUpdate?.Invoke());
        Frame.Append(Phase.Update, () => onUpdate?.Invoke());
        Frame.Append(Phase.PreLateUpdate, () =>
        {
            for (int i = 0; i < links.Count; i++)
                links.GetValueAtIndex(i).Send();
            onPreLateUpdate?.Invoke();
        });
        Frame.Append(Phase.PostLateUpdate, () => onPostLateUpdate?.Invoke());
        if (!Peer.Current.Headless)
            Peer.Current.Get<Drawing>().FrameBegins += DynamicCullingObject.BeforeRenderer;
    }
}
