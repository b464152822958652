namespace LastCamp.Engine;

// How nodes are found.
public sealed partial class Node
{
    /// <summary>A node by its path "a/b" below this one, inactive ones too.</summary>
    public Node? Child(string path)
    {
        if (!Alive())
            return null;
        Node at = this;
        ReadOnlySpan<char> rest = path;
        while (true)
        {
            int slash = rest.IndexOf('/');
            ReadOnlySpan<char> step = slash < 0 ? rest : rest[..slash];
            Node? next = null;
            foreach (Node c in at.children)
            {
                if (step.SequenceEqual(c.name))
                {
                    next = c;
                    break;
                }
            }
            if (next is null || slash < 0)
                return next;
            at = next;
            rest = rest[(slash + 1)..];
        }
    }

    /// <summary>The first node of a name anywhere below, depth first, inactive ones too.</summary>
    public Node? Descendant(string wanted)
    {
        foreach (Node c in children)
        {
            if (c.name == wanted)
                return c;
            if (c.Descendant(wanted) is { } deeper)
                return deeper;
        }
        return null;
    }

    /// <summary>The first active node of a name in all scenes.</summary>
    public static Node? Find(string name)
    {
        foreach (Scene s in Peer.Current.Get<SceneList>().Loaded)
        {
            foreach (Node root in s.RootList)
            {
                if (root.FindActive(name) is { } found)
                    return found;
            }
        }
        return null;
    }

    /// <summary>All active nodes with a tag, in loading order of the scenes, then in hierarchy order.</summary>
    public static void WithTag(string tag, List<Node> into)
    {
        foreach (Scene s in Peer.Current.Get<SceneList>().Loaded)
        {
            foreach (Node root in s.RootList)
                root.AddTagged(tag, into);
        }
    }

    Node? FindActive(string wanted)
    {
        if (!active)
            return null;
        if (name == wanted)
            return this;
        foreach (Node c in children)
        {
            if (c.FindActive(wanted) is { } found)
                return found;
        }
        return null;
    }

    void AddTagged(string tag, List<Node> into)
    {
        if (!active)
            return;
        if (Tag == tag)
            into.Add(this);
        foreach (Node c in children)
            c.AddTagged(tag, into);
    }
}
