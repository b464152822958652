namespace LastCamp.Engine;

/// <summary>A set of root nodes that is loaded and unloaded together.</summary>
public sealed class Scene
{
    internal Scene(string path)
    {
        Path = path;
        Name = path[(path.LastIndexOf('/') + 1)..];
    }

    /// <summary>The last part of the path.</summary>
    public string Name { get; }

    public string Path { get; }
    public NodeList Roots => new(RootList);

    internal List<Node> RootList { get; } = [];

    /// <summary>Makes a node a root of this scene.</summary>
    public void Take(Node node)
    {
        if (!node)
            return;
        if (node.Parent is not null)
            node.SetParent(null);
        node.Scene?.RootList.Remove(node);
        node.SetScene(this);
        RootList.Add(node);
    }
}
