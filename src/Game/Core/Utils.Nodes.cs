namespace LastCamp.Game.Core;

public static partial class Utils
{
    /// <summary>Puts everything that is drawn on a layer.</summary>
    public static void SetObjLayer(Node go, int layer) => LayerHelper.SetObjRenderLayer(go, (ELayer)layer, includeInactive: false);

    /// <summary>Puts a node with all below it on the layer of effects; scripts rely on the number being of no account.</summary>
    public static void SetLayer(Node node, int layer) => LayerHelper.SetObjLayer(node, ELayer.Effect, includeInactive: false);

    /// <summary>Puts all below a node on the layer of a name.</summary>
    public static void SetTransformChildLayer(Node node, string layer)
    {
        if (!Enum.TryParse(layer, out ELayer named))
        {
            DebugLog.LogError("There is no layer", layer);
            return;
        }
        foreach (Node child in node.Children)
            LayerHelper.SetObjLayer(child, named, includeInactive: true);
    }

    public static void ResetTransform(Node? node)
    {
        if (!node)
            return;
        node.LocalPosition = default;
        node.LocalRotation = Q.Identity;
        node.LocalScale = V3.One;
    }

    /// <summary>A new empty node in its parent's place and on its layer.</summary>
    public static Node AddChild(Node? parent) => PutBelow(new Node("obj"), parent);

    public static Node AddChild(Node? parent, bool undo) => AddChild(parent);

    /// <summary>A copy of a template.</summary>
    public static Node? AddChild(Node? parent, Template? template) => template?.Copy() is { } copy ? PutBelow(copy, parent) : null;

    public static void DestroyObjAllChild(Node node)
    {
        for (int i = node.Children.Count - 1; i >= 0; i--)
            node.Children[i].Destroy();
    }

    public static Node? FindChild(Node? parent, string path)
    {
        if (parent)
            return parent.Child(path);
        Log.Write(Level.Error, "The parent is missing: " + path);
        return null;
    }

    public static Component? GetChildComponent(Node? parent, string path, string type) => FindChild(parent, path) is { } found ? Find(found, type) : null;

    /// <summary>Adds a component by name, if scripts may use its class.</summary>
    public static Component? AddComponent(Node node, string type)
    {
        if (ComponentTypes.TryGet(type, out Type? found) && LuaExports.Own.Has(found))
            return node.Add(type);
        Log.Write(Level.Error, $"AddMissingComponent  {type}  can't find type");
        return null;
    }

    public static Component? AddMissingComponent(Node node, string type) => Find(node, type) ?? AddComponent(node, type);

    /// <summary>The first node of a name below another, depth first.</summary>
    public static Node? FindChildRecursion(Node? node, string name) => node?.Descendant(name);

    public static Node[] FindChildsRecursion(Node node, string name)
    {
        var found = new List<Node>();
        Collect(node);
        return [.. found];

        void Collect(Node at)
        {
            foreach (Node child in at.Children)
            {
                if (child.Name == name)
                    found.Add(child);
                Collect(child);
            }
        }
    }

    public static void LoadSceneTemp(string name) => Scenes.Load(name, additive: false);
    public static void UnLoadSceneTemp(string name) => Scenes.Unload(name);

    static Node PutBelow(Node node, Node? parent)
    {
        if (!parent)
            return node;
        node.SetParent(parent, keepWorld: false);
        ResetTransform(node);
        node.Layer = parent.Layer;
        return node;
    }

    static Component? Find(Node node, string type)
    {
        List<Component> all = ListPool<Component>.Get();
        node.GetAll(all);
        Component? found = all.Find(c => c.GetType().Name == type);
        ListPool<Component>.Release(all);
        return found;
    }
}
