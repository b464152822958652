namespace LastCamp.Engine;

/// <summary>A set of root nodes that is loaded and unloaded together.</summary>
public sealed class Scene(string name)
{
    internal List<Node> RootList { get; } = [];

    public string Name { get; } = name;
    public IReadOnlyList<Node> Roots => RootList;

    /// <summary>Makes a node a root of this scene.</summary>
    public void Take(Node node)
    {
        if (node.Parent is not null)
            node.SetParent(null);
        node.Scene?.RootList.Remove(node);
        node.SetScene(this);
        RootList.Add(node);
    }
}

/// <summary>The scenes of a peer, in loading order. The first one is always there and holds what no file brought.</summary>
sealed class SceneList
{
    public SceneList() => Loaded.Add(Current = new Scene(""));

    internal List<Scene> Loaded { get; } = [];
    internal Scene Current { get; set; }

    internal void EndAll()
    {
        foreach (Scene scene in Loaded)
        {
            while (scene.RootList.Count > 0)
            {
                Node last = scene.RootList[^1];
                last.DestroyNow();
                scene.RootList.Remove(last);
            }
        }
    }
}
