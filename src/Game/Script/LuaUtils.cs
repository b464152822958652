namespace LastCamp.Game.Script;

/// <summary>What scripts do with nodes, in one call each; a component stands for its node. A missing one answers with nothing and is left alone.</summary>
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

    public static bool IsActive(EngineObject? at) => Of(at)?.Active ?? false;
    public static void SetObjActive(EngineObject? at, bool active) => Of(at)?.Active = active;

    /// <summary>Without a parent, the node becomes a root of its scene.</summary>
    public static void SetParent(EngineObject? at, EngineObject? parent, bool keepWorld) => Of(at)?.SetParent(Of(parent), keepWorld);

    /// <summary>A child's component by the name of its class; without a name, the child itself.</summary>
    public static EngineObject? GetChild(EngineObject? at, string path, string? type) =>
        Of(at) is not { } parent ? null : string.IsNullOrEmpty(type) ? parent.Child(path) : Utils.GetChildComponent(parent, path, type);

    public static V3 GetPosition(EngineObject? at) => Of(at)?.Position ?? default;
    public static void SetPosition(EngineObject? at, V3 v) => Of(at)?.Position = v;
    public static void SetPosition(EngineObject? at, float x, float y, float z) => SetPosition(at, new V3(x, y, z));

    public static V3 GetLocalPosition(EngineObject? at) => Of(at)?.LocalPosition ?? default;
    public static void SetLocalPosition(EngineObject? at, V3 v) => Of(at)?.LocalPosition = v;
    public static void SetLocalPosition(EngineObject? at, float x, float y, float z) => SetLocalPosition(at, new V3(x, y, z));

    public static V3 GetEulerAngles(EngineObject? at) => Of(at)?.Euler ?? default;
    public static void SetEulerAngles(EngineObject? at, V3 v) => Of(at)?.Euler = v;
    public static void SetEulerAngles(EngineObject? at, float x, float y, float z) => SetEulerAngles(at, new V3(x, y, z));

    public static V3 GetLocalEulerAngles(EngineObject? at) => Of(at)?.LocalEuler ?? default;
    public static void SetLocalEulerAngles(EngineObject? at, V3 v) => Of(at)?.LocalEuler = v;
    public static void SetLocalEulerAngles(EngineObject? at, float x, float y, float z) => SetLocalEulerAngles(at, new V3(x, y, z));

    public static V3 GetLocalScale(EngineObject? at) => Of(at)?.LocalScale ?? default;
    public static void SetLocalScale(EngineObject? at, V3 v) => Of(at)?.LocalScale = v;
    public static void SetLocalScale(EngineObject? at, float x, float y, float z) => SetLocalScale(at, new V3(x, y, z));

    public static Q GetRotation(EngineObject? at) => Of(at)?.Rotation ?? Q.Identity;
    public static void SetRotation(EngineObject? at, Q q) => Of(at)?.Rotation = q;
    public static void SetRotation(EngineObject? at, float x, float y, float z, float w) => SetRotation(at, new Q(x, y, z, w));

    public static Q GetLocalRotation(EngineObject? at) => Of(at)?.LocalRotation ?? Q.Identity;
    public static void SetLocalRotation(EngineObject? at, Q q) => Of(at)?.LocalRotation = q;
    public static void SetLocalRotation(EngineObject? at, float x, float y, float z, float w) => SetLocalRotation(at, new Q(x, y, z, w));

    public static V3 TransformPoint(EngineObject? at, V3 point) => Of(at)?.ToWorld(point) ?? default;
    public static V3 InverseTransformPoint(EngineObject? at, V3 point) => Of(at)?.ToLocal(point) ?? default;

    static Node? Of(EngineObject? at) => at ? at as Node ?? (at as Component)?.Node : null;
}
