namespace LastCamp.Game.Script;

/// <summary>What scripts do with nodes, in one call each. A missing node answers with nothing and is left alone.</summary>
[AutoRegistLua]
public static class LuaUtils
{
    /// <summary>Missing, ended, or back in its pool.</summary>
    public static bool NativeIsNil(object? o) => o switch
    {
        null => true,
        PoolObj pooled => pooled.isRecycled || pooled.isRecycleState,
        EngineObject made => EngineObject.Gone(made),
        _ => false,
    };

    public static bool IsActive(Node? at) => at && at.Active;
    public static bool IsActive(Component? at) => IsActive(Of(at));

    public static void SetObjActive(Node? at, bool active)
    {
        if (at)
            at.Active = active;
    }

    public static void SetObjActive(Component? at, bool active) => SetObjActive(Of(at), active);

    /// <summary>Without a parent, the node becomes a root of its scene.</summary>
    public static void SetParent(Node? at, Node? parent, bool keepWorld)
    {
        if (at)
            at.SetParent(parent, keepWorld);
    }

    public static void SetParent(Node? at, Component? parent, bool keepWorld) => SetParent(at, Of(parent), keepWorld);
    public static void SetParent(Component? at, Node? parent, bool keepWorld) => SetParent(Of(at), parent, keepWorld);
    public static void SetParent(Component? at, Component? parent, bool keepWorld) => SetParent(Of(at), Of(parent), keepWorld);

    /// <summary>A child's component by the name of its class; without a name, the child itself.</summary>
    public static EngineObject? GetChild(Node? at, string path, string? type) =>
        !at ? null : string.IsNullOrEmpty(type) ? at.Child(path) : Utils.GetChildComponent(at, path, type);

    public static EngineObject? GetChild(Component? at, string path, string? type) => GetChild(Of(at), path, type);

    public static void SetPosition(Node? at, V3 v)
    {
        if (at)
            at.Position = v;
    }

    public static void SetPosition(Component? at, V3 v) => SetPosition(Of(at), v);
    public static void SetPosition(Node? at, float x, float y, float z) => SetPosition(at, new V3(x, y, z));
    public static void SetPosition(Component? at, float x, float y, float z) => SetPosition(Of(at), new V3(x, y, z));
    public static V3 GetPosition(Node? at) => at ? at.Position : default;
    public static V3 GetPosition(Component? at) => GetPosition(Of(at));

    public static void SetLocalPosition(Node? at, V3 v)
    {
        if (at)
            at.LocalPosition = v;
    }

    public static void SetLocalPosition(Component? at, V3 v) => SetLocalPosition(Of(at), v);
    public static void SetLocalPosition(Node? at, float x, float y, float z) => SetLocalPosition(at, new V3(x, y, z));
    public static void SetLocalPosition(Component? at, float x, float y, float z) => SetLocalPosition(Of(at), new V3(x, y, z));
    public static V3 GetLocalPosition(Node? at) => at ? at.LocalPosition : default;
    public static V3 GetLocalPosition(Component? at) => GetLocalPosition(Of(at));

    public static void SetEulerAngles(Node? at, V3 v)
    {
        if (at)
            at.Euler = v;
    }

    public static void SetEulerAngles(Component? at, V3 v) => SetEulerAngles(Of(at), v);
    public static void SetEulerAngles(Node? at, float x, float y, float z) => SetEulerAngles(at, new V3(x, y, z));
    public static void SetEulerAngles(Component? at, float x, float y, float z) => SetEulerAngles(Of(at), new V3(x, y, z));
    public static V3 GetEulerAngles(Node? at) => at ? at.Euler : default;
    public static V3 GetEulerAngles(Component? at) => GetEulerAngles(Of(at));

    public static void SetLocalEulerAngles(Node? at, V3 v)
    {
        if (at)
            at.LocalEuler = v;
    }

    public static void SetLocalEulerAngles(Component? at, V3 v) => SetLocalEulerAngles(Of(at), v);
    public static void SetLocalEulerAngles(Node? at, float x, float y, float z) => SetLocalEulerAngles(at, new V3(x, y, z));
    public static void SetLocalEulerAngles(Component? at, float x, float y, float z) => SetLocalEulerAngles(Of(at), new V3(x, y, z));
    public static V3 GetLocalEulerAngles(Node? at) => at ? at.LocalEuler : default;
    public static V3 GetLocalEulerAngles(Component? at) => GetLocalEulerAngles(Of(at));

    public static void SetRotation(Node? at, Q q)
    {
        if (at)
            at.Rotation = q;
    }

    public static void SetRotation(Component? at, Q q) => SetRotation(Of(at), q);
    public static void SetRotation(Node? at, float x, float y, float z, float w) => SetRotation(at, new Q(x, y, z, w));
    public static void SetRotation(Component? at, float x, float y, float z, float w) => SetRotation(Of(at), new Q(x, y, z, w));
    public static Q GetRotation(Node? at) => at ? at.Rotation : Q.Identity;
    public static Q GetRotation(Component? at) => GetRotation(Of(at));

    public static void SetLocalRotation(Node? at, Q q)
    {
        if (at)
            at.LocalRotation = q;
    }

    public static void SetLocalRotation(Component? at, Q q) => SetLocalRotation(Of(at), q);
    public static void SetLocalRotation(Node? at, float x, float y, float z, float w) => SetLocalRotation(at, new Q(x, y, z, w));
    public static void SetLocalRotation(Component? at, float x, float y, float z, float w) => SetLocalRotation(Of(at), new Q(x, y, z, w));
    public static Q GetLocalRotation(Node? at) => at ? at.LocalRotation : Q.Identity;
    public static Q GetLocalRotation(Component? at) => GetLocalRotation(Of(at));

    public static void SetLocalScale(Node? at, V3 v)
    {
        if (at)
            at.LocalScale = v;
    }

    public static void SetLocalScale(Component? at, V3 v) => SetLocalScale(Of(at), v);
    public static void SetLocalScale(Node? at, float x, float y, float z) => SetLocalScale(at, new V3(x, y, z));
    public static void SetLocalScale(Component? at, float x, float y, float z) => SetLocalScale(Of(at), new V3(x, y, z));
    public static V3 GetLocalScale(Node? at) => at ? at.LocalScale : default;
    public static V3 GetLocalScale(Component? at) => GetLocalScale(Of(at));

    public static V3 TransformPoint(Node? at, V3 point) => at ? at.ToWorld(point) : default;
    public static V3 TransformPoint(Component? at, V3 point) => TransformPoint(Of(at), point);
    public static V3 InverseTransformPoint(Node? at, V3 point) => at ? at.ToLocal(point) : default;
    public static V3 InverseTransformPoint(Component? at, V3 point) => InverseTransformPoint(Of(at), point);

    static Node? Of(Component? c) => c ? c.Node : null;
}
