namespace LastCamp.Engine;

/// <summary>Loads and unloads scenes of the running program.</summary>
public static class Scenes
{
    /// <summary>Loads a scene by its name or path, beside those already loaded or in their place.</summary>
    public static AsyncOp Load(string name, bool additive)
    {
        var op = new AsyncOp();
        op.FinishSoon();
        return op;
    }

    public static AsyncOp Unload(string path)
    {
        var op = new AsyncOp();
        op.FinishSoon();
        return op;
    }

    /// <summary>A loaded scene by its name or path.</summary>
    public static Scene? Get(string name) => List.Loaded.Find(s => s.Name == name);

    /// <summary>The scene that new nodes go to.</summary>
    public static Scene Current
    {
        get => List.Current;
        set => List.Current = value;
    }

    public static IReadOnlyList<Scene> All => List.Loaded;

    static SceneList List => Peer.Current.Get<SceneList>();
}
