using System.Reflection;

namespace LastCamp.Engine;

public sealed partial class Node
{
    public T Add<T>() where T : Component, new() => (T)Add(new T());

    /// <summary>Adds a component by its class name; only registered classes can be made this way.</summary>
    public Component? Add(string type) => ComponentTypes.Make(type) is { } made ? Add(made) : null;

    Component Add(Component component)
    {
        if (!Alive())
            return component;
        Attach(component, enabled: true);
        component.Create();
        component.Refresh();
        return component;
    }

    /// <summary>Puts a component on the node without any callback yet.</summary>
    internal void Attach(Component component, bool enabled)
    {
        component.SetNode(this, enabled);
        components.Add(component);
        hasFollowers |= component.FollowsNode;
    }

    internal void Forget(Component component)
    {
        components.Remove(component);
        hasFollowers = components.Exists(static c => c.FollowsNode);
    }

    /// <summary>The first component of a type; it may be an interface.</summary>
    public T? Get<T>() where T : class
    {
        foreach (Component c in components)
        {
            if (c is T t)
                return t;
        }
        return null;
    }

    public void GetAll<T>(List<T> into) where T : class
    {
        foreach (Component c in components)
        {
            if (c is T t)
                into.Add(t);
        }
    }

    /// <summary>The nearest component of a type on this node or above it.</summary>
    public T? GetInParents<T>() where T : class
    {
        for (Node? n = this; n is not null; n = n.parent)
        {
            if (n.Get<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>The first component of a type on this node or below it, on active nodes only.</summary>
    public T? GetBelow<T>() where T : class
    {
        if (!ActiveInTree)
            return null;
        if (Get<T>() is { } own)
            return own;
        foreach (Node c in children)
        {
            if (c.GetBelow<T>() is { } found)
                return found;
        }
        return null;
    }

    /// <summary>All components of a type on this node and below it, in hierarchy order.</summary>
    public void AllBelow<T>(List<T> into, bool inactive) where T : class
    {
        if (!inactive && !ActiveInTree)
            return;
        GetAll(into);
        foreach (Node c in children)
            c.AllBelow(into, inactive);
    }

    /// <summary>Calls a method by name on every component that has it, with one argument or none: for clip events and outside shells.</summary>
    public void Send(string method, object? arg = null)
    {
        if (!Alive())
            return;
        MethodTable methods = Peer.Current.Get<MethodTable>();
        for (int i = 0; i < components.Count; i++)
        {
            Component c = components[i];
            if (methods.Find(c.GetType(), method) is not { } found)
                continue;
            try
            {
                _ = found.TakesValue ? found.Call.Invoke(c, arg) : found.Call.Invoke(c);
            }
            catch (Exception e)
            {
                Log.Caught(e, c);
            }
        }
    }
}

/// <summary>Remembers which method a component class has under a name.</summary>
sealed class MethodTable
{
    readonly Dictionary<(Type, string), (MethodInvoker, bool)?> known = [];

    internal (MethodInvoker Call, bool TakesValue)? Find(Type type, string name)
    {
        if (known.TryGetValue((type, name), out (MethodInvoker, bool)? method))
            return method;
        foreach (MethodInfo m in type.GetMethods(BindingFlags.Instance | BindingFlags.Public))
        {
            if (m.Name == name && m.GetParameters().Length <= 1)
                method = (MethodInvoker.Create(m), m.GetParameters().Length == 1);
        }
        return known[(type, name)] = method;
    }
}
