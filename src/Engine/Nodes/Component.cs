using System.Collections;

namespace LastCamp.Engine;

/// <summary>Marks a private field that templates may fill, or names that a field had in older content.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SettingAttribute(params string[] formerNames) : Attribute
{
    public string[] FormerNames { get; } = formerNames;
}

/// <summary>
/// A part of a node: behaviour, collider, renderer. Callbacks come in the order constructor, <see cref="OnCreate"/>,
/// <see cref="OnActivate"/>, <see cref="OnStart"/>, <see cref="Tick"/> and <see cref="LateTick"/> each frame,
/// <see cref="OnDeactivate"/>, <see cref="OnDispose"/>. An exception in one is logged, and the frame goes on.
/// </summary>
public abstract class Component : EngineObject
{
    bool enabled = true;
    bool created;
    Node? node;

    /// <summary>The node this component sits on; not known yet in the constructor.</summary>
    public Node Node => node!;

    public bool Enabled
    {
        get => enabled && Alive();
        set
        {
            if (enabled == value || !Alive())
                return;
            enabled = value;
            Refresh();
        }
    }

    /// <summary>Enabled, on a node that is active in the hierarchy.</summary>
    public bool Running { get; private set; }

    internal bool Started { get; set; }
    internal bool ListensToTriggers { get; set; }

    /// <summary>Counts all components of a peer in the order they came onto nodes.</summary>
    internal long Birth { get; private set; }

    protected virtual void OnCreate() { }
    protected virtual void OnActivate() { }
    protected internal virtual void OnStart() { }
    protected internal virtual void Tick() { }
    protected internal virtual void LateTick() { }
    protected virtual void OnDeactivate() { }
    protected virtual void OnDispose() { }

    /// <summary>A tool wrote authored fields.</summary>
    public virtual void OnSettingsChanged() { }

    /// <summary>A notifying collider came into a trigger collider of this node.</summary>
    protected internal virtual void OnTriggerEntered(Collider other) { }

    protected internal virtual void OnTriggerLeft(Collider other) { }

    /// <summary>The node or one above it moved. Called once until its world placement is read again; must be cheap.</summary>
    protected internal virtual void OnMoved() { }

    /// <summary>The node's layer or order changed.</summary>
    protected internal virtual void OnNodeChanged() { }

    /// <summary>True for components that want <see cref="OnMoved"/> and <see cref="OnNodeChanged"/>.</summary>
    protected internal virtual bool FollowsNode => false;

    public Routine StartRoutine(IEnumerator body) => Peer.Current.Frame.Routines.Start(this, body);

    /// <summary>Stops a routine of this component; others stay untouched.</summary>
    public void StopRoutine(Routine? routine)
    {
        if (routine is not null && ReferenceEquals(routine.Owner, this))
            routine.Stop();
    }

    /// <summary>Stops the routines of this component only.</summary>
    public void StopRoutines() => Peer.Current.Frame.Routines.Stop(this);

    public T? Get<T>() where T : class => Alive() ? Node.Get<T>() : null;

    /// <summary>All components of a type in all loaded scenes.</summary>
    public static void All<T>(List<T> into, bool inactive = false) where T : class
    {
        foreach (Scene scene in Peer.Current.Get<SceneList>().Loaded)
        {
            foreach (Node root in scene.RootList)
                root.AllBelow(into, inactive);
        }
    }

    internal void SetNode(Node owner, bool isEnabled)
    {
        node = owner;
        enabled = isEnabled;
        Birth = Peer.Current.Frame.Components.NextBirth();
    }

    internal void Create()
    {
        if (created)
            return;
        created = true;
        Guard(static c => c.OnCreate());
    }

    /// <summary>Brings <see cref="Running"/> in line with the node and tells the component.</summary>
    internal void Refresh()
    {
        bool runs = enabled && created && !Gone(this) && Node.ActiveInTree;
        if (runs == Running)
            return;
        Running = runs;
        if (runs)
        {
            Peer.Current.Frame.Components.Add(this);
            Guard(static c => c.OnActivate());
        }
        else
        {
            Guard(static c => c.OnDeactivate());
        }
    }

    /// <summary>First half of the end: the component stops running. The second half is <see cref="OnEnd"/>.</summary>
    internal void Deactivate()
    {
        if (!Running)
            return;
        Running = false;
        Guard(static c => c.OnDeactivate());
    }

    protected override void OnEnd()
    {
        Deactivate();
        if (created)
            Guard(static c => c.OnDispose());
        StopRoutines();
        node?.Forget(this);
        base.OnEnd();
    }

    internal void Guard(Action<Component> call)
    {
        try
        {
            call(this);
        }
        catch (Exception e)
        {
            Log.Caught(e, this);
        }
    }

    public override string ToString() => node is null ? GetType().Name : $"{GetType().Name} on {node.Name}";
}
