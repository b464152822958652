namespace LastCamp.Engine;

/// <summary>
/// A named thing in a scene with a place, children and components. Node and transform are one:
/// the place is kept relative to the parent, and the world place is worked out when somebody asks.
/// </summary>
public sealed partial class Node : EngineObject
{
    /// <summary>Trees are walked by recursion: one without a limit could end the program.</summary>
    const int Deepest = 200;

    readonly List<Node> children = [];
    readonly List<Component> components = [];
    Node? parent;
    Scene? scene;
    string name;
    int layer;
    bool active = true;
    long? order;

    public Node(string name, Node? parent = null) : this(name, parent, Peer.Current.Get<NodeIds>().Next()) { }

    internal Node(string name, Node? parent, int id)
    {
        this.name = name;
        Id = id;
        ActiveInTree = true;
        if (parent)
        {
            parent.CheckRoomBelow(1);
            this.parent = parent;
            parent.children.Add(this);
            ActiveInTree = parent.ActiveInTree;
        }
        else
        {
            Peer.Current.Get<SceneList>().Current.Take(this);
        }
    }

    /// <summary>Makes an authored node, still without components.</summary>
    internal Node(NodePlan plan, Node? parent, Scene? home)
    {
        name = plan.Name;
        Id = plan.Id != 0 ? plan.Id : Peer.Current.Get<NodeIds>().Next();
        Tag = plan.Tag;
        layer = plan.Layer;
        active = plan.Active;
        Static = plan.Static;
        localPosition = plan.Position;
        localRotation = plan.Rotation;
        localScale = plan.Scale;
        ActiveInTree = active;
        if (parent)
        {
            parent.CheckRoomBelow(1);
            this.parent = parent;
            parent.children.Add(this);
            ActiveInTree &= parent.ActiveInTree;
        }
        else
        {
            (home ?? Peer.Current.Get<SceneList>().Current).Take(this);
        }
    }

    /// <summary>Never 0. Nodes of a scene file have a negative id that is the same on every peer.</summary>
    public int Id { get; }

    public string Name
    {
        get => name;
        set
        {
            if (Alive())
                name = value;
        }
    }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31.</summary>
    public int Layer
    {
        get => layer;
        set
        {
            if (layer == value || !Alive())
                return;
            layer = value;
            foreach (Component c in components)
            {
                if (c.FollowsNode)
                    c.OnNodeChanged();
            }
        }
    }

    /// <summary>Never moves after its start, so that drawing and physics may join it with others.</summary>
    public bool Static { get; set; }

    /// <summary>Stays when its scene ends; holds for a root with everything below.</summary>
    public bool KeepOnLoad { get; set; }

    public bool Active
    {
        get => active && Alive();
        set
        {
            if (active == value || !Alive())
                return;
            active = value;
            RefreshActive(parent is null || parent.ActiveInTree);
        }
    }

    public bool ActiveInTree { get; private set; }

    /// <summary>Sorts equal results of queries, for this node and all below; starts as <see cref="Id"/>.</summary>
    public long Order
    {
        get
        {
            for (Node? n = this; n is not null; n = n.parent)
            {
                if (n.order is { } set)
                    return set;
            }
            return Id;
        }
        set
        {
            if (!Alive())
                return;
            order = value;
            TellOrder();
        }
    }

    public Node? Parent => parent;
    public NodeList Children => new(children);
    internal List<Component> Components => components;

    public Scene? Scene => Root.scene;

    public Node Root
    {
        get
        {
            Node n = this;
            while (n.parent is not null)
                n = n.parent;
            return n;
        }
    }

    /// <summary>The names from the root to here, for messages.</summary>
    public string Path => parent is null ? name : $"{parent.Path}/{name}";

    /// <summary>The place among its siblings.</summary>
    public int Index
    {
        get => Siblings.IndexOf(this);
        set
        {
            if (!Alive())
                return;
            List<Node> all = Siblings;
            all.Remove(this);
            all.Insert(Math.Clamp(value, 0, all.Count), this);
        }
    }

    List<Node> Siblings => parent?.children ?? scene?.RootList ?? [this];

    /// <summary>Hangs the node under another one; null makes it a root of its scene.</summary>
    public void SetParent(Node? newParent, bool keepWorld = true)
    {
        if (!Alive() || ReferenceEquals(parent, newParent))
            return;
        if (newParent && newParent.IsBelow(this))
        {
            Log.Write(Level.Error, $"{Path} can't hang below itself", newParent);
            return;
        }

        newParent?.CheckRoomBelow(Levels());
        V3 position = Position, scale = WorldScale;
        Q rotation = Rotation;
        Scene? home = Scene;
        parent?.children.Remove(this);
        scene?.RootList.Remove(this);
        scene = null;
        if (newParent)
        {
            parent = newParent;
            newParent.children.Add(this);
        }
        else
        {
            parent = null;
            (home ?? Peer.Current.Get<SceneList>().Current).Take(this);
        }

        if (keepWorld)
        {
            Q turnBack = parent is null ? Q.Identity : parent.Rotation.Inverse;
            V3 outer = parent?.WorldScale ?? V3.One;
            localRotation = turnBack * rotation;
            localScale = new V3(Divide(scale.X, outer.X), Divide(scale.Y, outer.Y), Divide(scale.Z, outer.Z));
            localPosition = parent is null ? position : parent.ToLocal(position);
        }
        MarkMoved();
        RefreshActive(parent is null || parent.ActiveInTree);
        TellOrder();
    }

    public bool IsBelow(Node other)
    {
        for (Node? n = this; n is not null; n = n.parent)
        {
            if (ReferenceEquals(n, other))
                return true;
        }
        return false;
    }

    void CheckRoomBelow(int levels)
    {
        for (Node? n = this; n is not null; n = n.parent)
            levels++;
        if (levels > Deepest)
            throw new InvalidOperationException($"Nodes can't hang more than {Deepest} deep");
    }

    int Levels()
    {
        int most = 0;
        foreach (Node c in children)
            most = Math.Max(most, c.Levels());
        return most + 1;
    }

    internal void SetScene(Scene? home) => scene = home;

    internal void RefreshActive(bool above)
    {
        bool now = active && above;
        if (now == ActiveInTree)
            return;
        ActiveInTree = now;
        // By index: a callback may add components and children, which then find the right state by themselves.
        for (int i = 0; i < components.Count; i++)
            components[i].Refresh();
        // They may also have switched this node again, which then holds for what is left to do.
        for (int i = 0; i < children.Count; i++)
            children[i].RefreshActive(ActiveInTree);
    }

    void TellOrder()
    {
        foreach (Component c in components)
        {
            if (c.FollowsNode)
                c.OnNodeChanged();
        }
        foreach (Node c in children)
            c.TellOrder();
    }

    protected override void OnEnd()
    {
        DeactivateTree();
        List<Node>? siblings = parent?.children ?? scene?.RootList;
        EndTree();
        siblings?.Remove(this);
    }

    void DeactivateTree()
    {
        ActiveInTree = false;
        for (int i = 0; i < components.Count; i++)
            components[i].Deactivate();
        for (int i = 0; i < children.Count; i++)
            children[i].DeactivateTree();
    }

    void EndTree()
    {
        while (components.Count > 0)
        {
            Component first = components[0];
            first.DestroyNow();
            // One that is just ending, further up in the calls, is still in the list.
            if (components.Count > 0 && ReferenceEquals(components[0], first))
                components.RemoveAt(0);
        }
        for (int i = 0; i < children.Count;)
        {
            Node child = children[i];
            if (child.BeginEnd())
                child.EndTree();
            // Callbacks may have taken nodes out of the ending tree to save them.
            if (i < children.Count && ReferenceEquals(children[i], child))
                i++;
        }
        children.Clear();
        parent = null;
        scene = null;
        base.OnEnd();
    }

    public override string ToString() => name;
}

/// <summary>Gives nodes their numbers, far from the negative ones of scene files and the small ones of battle objects.</summary>
sealed class NodeIds
{
    int last = 1 << 30;

    internal int Next() => last++;
}
