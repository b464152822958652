namespace LastCamp.Game.Core;

/// <summary>Small operations on nodes that may be gone.</summary>
[AutoRegistLua]
public static class SceneObjectExtension
{
    /// <summary>True while the node exists.</summary>
    public static bool IsNullToInit(this Node? node) => node;

    public static void SetName(this Node? node, string? name)
    {
        if (node)
            node.Name = name ?? "obj";
        else
            Log.Write(Level.Error, "Error:obj is null！");
    }

    /// <summary>Makes a new empty node.</summary>
    public static Node InitSelf(this Node? node) => new("obj");

    public static Node InitSelf(this Node? node, string? name)
    {
        Node made = node.InitSelf();
        made.SetName(name);
        return made;
    }

    /// <summary>Ends an object that may be gone already.</summary>
    public static void Destroy(this EngineObject? o)
    {
        if (o)
            o.Destroy();
    }

    /// <summary>Turns a node about an axis through a point of the world.</summary>
    public static void SpecificRotateAround(V3 center, V3 axis, float angle, Node node)
    {
        Q turn = SimMath.Turn(axis, angle);
        node.Position = center + SimMath.Rotate(turn, node.Position - center);
        node.Rotation = turn * node.Rotation;
    }

    public static void SetActiveEx(this Node? node, bool active)
    {
        if (node && node.Active != active)
            node.Active = active;
    }

    public static T AddMissingComponent<T>(this Node node) where T : Component, new() => node.Get<T>() ?? node.Add<T>();

    public static void RemoveComponents<T>(this Node node) where T : Component
    {
        List<T> found = ListPool<T>.Get();
        node.GetAll(found);
        foreach (T component in found)
            component.Destroy();
        ListPool<T>.Release(found);
    }
}
