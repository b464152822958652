namespace LastCamp.Game.Core;

public static partial class Utils
{
    const int FirstOverlayMode = 3;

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

    /// <summary>Adds a component by name; one whose class scripts may not use is their error.</summary>
    public static Component? AddComponent(Node node, string type) =>
        ComponentClass(type) is not null ? node.Add(type) : throw new LuaArgumentException($"Scripts know no component {type}");

    public static Component? AddMissingComponent(Node node, string type)
    {
        Component? found = Find(node, type) ?? (ComponentClass(type) is not null ? node.Add(type) : null);
        if (found is null)
            Log.Write(Level.Error, $"AddMissingComponent  {type}  can't find type");
        return found;
    }

    /// <summary>Scripts never hold a class, only its name: these answer the name of a component that they may add, or none.</summary>
    public static string? GetTypeFromAssembly(string type) => ComponentClass(type)?.Name;

    public static string? GetTypeFromProgramAssembly(string type) => ComponentClass(type)?.Assembly == typeof(Utils).Assembly ? type : null;
    public static string? GetTypeFromEngineAssembly(string type) => ComponentClass(type)?.Assembly == typeof(Node).Assembly ? type : null;
    public static string? GetTypeFromUiAssembly(string type) => ComponentClass(type)?.IsSubclassOf(typeof(UIComponent)) == true ? GetTypeFromEngineAssembly(type) : null;

    /// <summary>A camera that begins a picture (1 and 2) or draws over another's (3 and 4).</summary>
    public static Camera GetNewCamera(int clearMode)
    {
        Camera camera = new Node("Camera").Add<Camera>();
        camera.Kind = clearMode < FirstOverlayMode ? CameraKind.Base : CameraKind.Overlay;
        return camera;
    }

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

    static Type? ComponentClass(string name) => ComponentTypes.TryGet(name, out Type? found) && LuaExports.Own.Has(found) ? found : null;

    /// <summary>The first component of a class, or of one derived from it.</summary>
    static Component? Find(Node node, string type)
    {
        List<Component> all = ListPool<Component>.Get();
        node.GetAll(all);
        Component? found = null;
        for (int i = 0; i < all.Count && found is null; i++)
            found = IsA(all[i].GetType(), type) ? all[i] : null;
        ListPool<Component>.Release(all);
        return found;
    }

    static bool IsA(Type? type, string name) => type is not null && (type.Name == name || IsA(type.BaseType, name));
}
