namespace LastCamp.Engine;

/// <summary>Loads and unloads scenes of the running program.</summary>
public static class Scenes
{
    static SceneList List => Peer.Current.Get<SceneList>();

    /// <summary>The scene that new nodes go to.</summary>
    public static Scene Current
    {
        get => List.Current;
        set => List.Current = value;
    }

    /// <summary>In loading order; the first one holds what no file brought.</summary>
    public static IReadOnlyList<Scene> All => List.Loaded;

    /// <summary>Loads a scene by its name or path in the next frame, beside those already loaded or in their place.</summary>
    public static AsyncOp Load(string name, bool additive) => new SceneLoad(name, additive);

    /// <summary>Ends a scene with all its nodes in the next frame.</summary>
    public static AsyncOp Unload(string path) => new SceneUnload(path);

    /// <summary>A loaded scene by its name or path.</summary>
    public static Scene? Get(string name) => List.Get(name);

    /// <summary>The number of a scene's node: below 0, and the same on every peer and in the server's copy of the scene.</summary>
    public static int NodeId(string scene, string path) => TextId.Of(scene, ":", path) | int.MinValue;

    sealed class SceneLoad : AsyncOp
    {
        readonly string name;
        readonly bool additive;

        internal SceneLoad(string name, bool additive)
        {
            this.name = name;
            this.additive = additive;
            FinishSoon();
        }

        protected override void BeforeEnd() => List.Load(name, additive);
    }

    sealed class SceneUnload : AsyncOp
    {
        readonly string path;

        internal SceneUnload(string path)
        {
            this.path = path;
            FinishSoon();
        }

        protected override void BeforeEnd() => List.Unload(path);
    }
}
