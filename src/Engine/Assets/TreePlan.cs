/*
 * Turns authored node trees into a flat list of node plans once, then makes live copies from that
 * list without reading the source again. The constructor resolves each root through SourceMerge,
 * adds its nodes parents first and sets aside the "set" object of each component. Only when the
 * list is complete does a ValueCompiler turn those objects into settings, because a reference may
 * point at a node added later. References are kept as places in the node list and in one running
 * count of components. Copy and Fill walk both in that same order, so it must not change after
 * construction.
 */
using System.Buffers;

namespace LastCamp.Engine;

/// <summary>An authored node, ready to be made.</summary>
sealed class NodePlan
{
    internal required string Name { get; init; }
    /// <summary>
    /// The place of the parent in TreePlan.Nodes, or -1 for a root. It is lower than the node's own
    /// place, which lets one forward pass make or name the whole tree.
    /// </summary>
    internal required int Parent { get; init; }
    internal string Tag = "";
    internal int Layer;
    internal bool Active = true, Static;
    internal V3 Position, Scale = V3.One;
    internal Q Rotation = Q.Identity;

    /// <summary>0 for nodes that get the next free number.</summary>
    internal int Id;

    /// <summary>
    /// How many components the nodes before this one have together. With 5 here, the node's second
    /// component has place 6 in the whole tree.
    /// </summary>
    internal int FirstComponent;
    internal readonly List<ComponentPlan> Components = [];
}

/// <summary>An authored component, ready to be made.</summary>
sealed class ComponentPlan(Type type, SourceValue at)
{
    internal readonly Type Type = type;
    internal bool Enabled = true;
    internal Setting[] Settings = [];

    /// <summary>
    /// Non-public constructors count too. An exception thrown inside a constructor arrives wrapped,
    /// so the inner one is logged; the null then keeps one broken component from stopping the rest
    /// of the copy.
    /// </summary>
    internal Component? Make()
    {
        try
        {
            return (Component)Activator.CreateInstance(Type, nonPublic: true)!;
        }
        catch (Exception e)
        {
            at.Complain((e.InnerException ?? e).ToString());
            return null;
        }
    }
}

/// <summary>
/// A template or scene understood once: nodes parents first, settings with their references found. Copying it reads no text.
/// </summary>
sealed class TreePlan
{
    /// <summary>
    /// Filled by AddComponent and emptied once the settings are compiled, so that the plan does not
    /// hold on to this list's entries.
    /// </summary>
    readonly List<(ComponentPlan Component, SourceValue Set, int Node)> unset = [];
    readonly string? scene;
    int components;

    /// <param name="roots">The authored roots.</param>
    /// <param name="name">What a root is called that gives no name.</param>
    /// <param name="near">Where "@path" is looked for first.</param>
    /// <param name="scene">For scenes, whose nodes have the same numbers on every peer.</param>
    internal TreePlan(IEnumerable<SourceValue> roots, string name, AssetStore? near, string? scene = null)
    {
        this.scene = scene;
        SourceFiles? files = null;
        foreach (SourceValue root in roots)
        {
            files ??= new SourceFiles(near, root.File);
            AddNode(SourceMerge.Resolve(root, files.Node), name, parent: -1);
        }
        var compiler = new ValueCompiler(near, this);
        foreach ((ComponentPlan component, SourceValue set, int node) in unset)
            component.Settings = compiler.Settings(component.Type, set, node);
        unset.Clear();
        if (scene is not null)
            NumberNodes();
    }

    internal List<NodePlan> Nodes { get; } = [];

    /// <summary>
    /// Goes depth first and adds the node before its children. A root with children A and C, where
    /// A has a child B, gives root 0, A 1, B 2, C 3.
    /// </summary>
    void AddNode(SourceValue source, string fallback, int parent)
    {
        if (source.Members is not { } members)
        {
            source.Complain($"a node is an object, not a {source.Kind}");
            return;
        }
        int index = Nodes.Count;
        var node = new NodePlan { Name = source["name"]?.Text ?? fallback, Parent = parent, FirstComponent = components };
        Nodes.Add(node);
        foreach ((string key, SourceValue value) in members)
        {
            if (!Read(node, key, value))
                value.Complain($"a {value.Kind} does not fit '{key}' of a node");
        }
        // A node's own components come before its children, so that they lie side by side from
        // FirstComponent on. ComponentAt relies on this.
        foreach (SourceValue c in source["components"]?.Items ?? [])
            AddComponent(c, index);
        foreach (SourceValue c in source["children"]?.Items ?? [])
            AddNode(c, "Node", index);
    }

    /// <summary>False when the value does not fit; unknown keys are reported here.</summary>
    static bool Read(NodePlan node, string key, SourceValue v)
    {
        switch (key)
        {
            // Only checked here, as are "components" and "children"; AddNode takes these three
            // from the source itself.
            case "name":
                return v.Text is not null;
            case "tag":
                node.Tag = v.Text ?? "";
                return v.Text is not null;
            case "layer":
                node.Layer = (int)(v.Number ?? 0);
                return v.Number is >= 0 and <= 31;
            case "active":
                node.Active = v.Truth ?? true;
                return v.Truth is not null;
            case "static":
                node.Static = v.Truth ?? false;
                return v.Truth is not null;
            case "pos":
                return ReadVector(v, ref node.Position);
            case "scale":
                return ReadVector(v, ref node.Scale);
            case "euler":
                V3 angles = default;
                bool fits = ReadVector(v, ref angles);
                node.Rotation = SimMath.Euler(angles);
                return fits;
            case "components" or "children":
                return v.Items is not null;
            case "v":
                return v.Number == 1;
            default:
                // Has its own message, and true keeps AddNode from adding a second one.
                v.Complain($"a node has no '{key}'");
                return true;
        }
    }

    /// <summary>
    /// Leaves the vector as it was unless the value is a list of exactly three numbers, so a bad
    /// "scale" stays at one.
    /// </summary>
    static bool ReadVector(SourceValue v, ref V3 vector)
    {
        if (ValueCompiler.Floats(v, 3) is not { } f)
            return false;
        vector = new V3(f[0], f[1], f[2]);
        return true;
    }

    /// <summary>
    /// A component without a known type gets no plan and no place in the count, so the places of
    /// those after it have no gap.
    /// </summary>
    void AddComponent(SourceValue source, int node)
    {
        if (source["type"] is not { Text: { } name } type)
        {
            source.Complain("a component needs a type");
            return;
        }
        if (!ComponentTypes.TryGet(name, out Type? found))
        {
            type.Complain($"no component class is called '{name}'");
            return;
        }
        // Members cannot be null here, since the indexer found a "type" and only an object has
        // members.
        foreach ((string key, SourceValue value) in source.Members!)
        {
            if (key is not ("type" or "enabled" or "set"))
                value.Complain($"a component has no '{key}'; its settings stand in 'set'");
        }
        var component = new ComponentPlan(found, source) { Enabled = source["enabled"]?.Truth ?? true };
        Nodes[node].Components.Add(component);
        components++;
        if (source["set"] is { } set)
            unset.Add((component, set, node));
    }

    /// <summary>The node at a path below another one, "" being that node itself; -1 when there is none.</summary>
    internal int Below(int node, string path)
    {
        if (path == "")
            return node;
        foreach (string step in path.Split('/'))
        {
            int parent = node;
            // Children lie behind their parent, so the search can start there. Of siblings with
            // the same name the first is found.
            node = Nodes.FindIndex(parent + 1, n => n.Parent == parent && n.Name == step);
            if (node < 0)
                return -1;
        }
        return node;
    }

    /// <summary>The place of a node's first component of a type among all of the tree, or -1.</summary>
    internal int ComponentAt(int node, Type type)
    {
        // A base class or an interface finds a derived component as well; the first that fits is
        // taken.
        int i = Nodes[node].Components.FindIndex(c => c.Type.IsAssignableTo(type));
        return i < 0 ? -1 : Nodes[node].FirstComponent + i;
    }

    /// <summary>
    /// Gives scene nodes their numbers from their paths, such as "Camp/Tent/Door". The result hangs
    /// on the order of the list when two paths clash, because the later node has to move on to a
    /// free number.
    /// </summary>
    void NumberNodes()
    {
        var paths = new string[Nodes.Count];
        var taken = new Dictionary<int, string>();
        for (int i = 0; i < paths.Length; i++)
        {
            NodePlan n = Nodes[i];
            // The parent's path is already there, as parents come first.
            paths[i] = n.Parent < 0 ? n.Name : $"{paths[n.Parent]}/{n.Name}";
            int id = Scenes.NodeId(scene!, paths[i]);
            if (taken.TryGetValue(id, out string? other))
                Log.Write(Level.Error, $"{scene}: '{paths[i]}' and '{other}' get the same number; rename one");
            // Counts up to the next free number. From -1 it jumps to int.MinValue instead of
            // reaching 0, which stands for a node without a fixed number.
            while (!taken.TryAdd(id, paths[i]))
                id = id == -1 ? int.MinValue : id + 1;
            n.Id = id;
        }
    }

    /// <summary>
    /// Makes the tree. Everything stands and is filled before the first OnCreate, and everything is created before the first OnActivate.
    /// </summary>
    internal Node? Copy(Node? parent, Scene? home, string? rootName = null)
    {
        // A rented array may be longer than asked for, so the loops and spans below go by the
        // counts of the plan, not by the arrays' lengths.
        Node[] nodes = ArrayPool<Node>.Shared.Rent(Nodes.Count);
        Component?[] made = ArrayPool<Component?>.Shared.Rent(components);
        try
        {
            int next = 0;
            for (int i = 0; i < Nodes.Count; i++)
            {
                NodePlan plan = Nodes[i];
                Node node = nodes[i] = new Node(plan, plan.Parent < 0 ? parent : nodes[plan.Parent], home);
                if (rootName is not null && i == 0)
                    node.Name = rootName;
                foreach (ComponentPlan c in plan.Components)
                {
                    Component? component = c.Make();
                    if (component is not null)
                        node.Attach(component, c.Enabled);
                    // A component that could not be made still takes its place as null; otherwise
                    // each later reference would hit the wrong component.
                    made[next++] = component;
                }
            }
            // Waits until all nodes and components exist, since a setting may refer to one that is
            // made after its owner.
            Fill(new CopyParts(nodes.AsSpan(0, Nodes.Count), made.AsSpan(0, components)));
            for (int i = 0; i < components; i++)
                made[i]?.Create();
            for (int i = 0; i < components; i++)
                made[i]?.Refresh();
            return Nodes.Count > 0 ? nodes[0] : null;
        }
        finally
        {
            // Cleared so that the shared pool does not keep nodes and components of this copy
            // alive, also when a step above throws.
            ArrayPool<Node>.Shared.Return(nodes, clearArray: true);
            ArrayPool<Component?>.Shared.Return(made, clearArray: true);
        }
    }

    /// <summary>
    /// Must walk nodes and components just as Copy does, because the counter alone tells which made
    /// component belongs to which plan. It moves on before the null check for that reason.
    /// </summary>
    void Fill(CopyParts parts)
    {
        int next = 0;
        foreach (NodePlan node in Nodes)
        {
            foreach (ComponentPlan c in node.Components)
            {
                if (parts.Components[next++] is not { } component)
                    continue;
                foreach (Setting s in c.Settings)
                    s.Apply(component, parts);
            }
        }
    }
}
