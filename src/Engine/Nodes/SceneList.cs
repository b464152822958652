/*
 * Keeps a peer's scenes and the one that takes new roots. Load reads the file first, ends the old
 * nodes unless it is additive, and then fills the new scene; Unload ends a single scene. Where
 * nodes end, roots marked KeepOnLoad move to the first scene, which has an empty path, so Get
 * doesn't find it and it outlives both.
 */
namespace LastCamp.Engine;

/// <summary>The scenes of a peer, in loading order. The first one is always there and holds what no file brought.</summary>
sealed class SceneList
{
    Scene current;

    public SceneList() => Loaded.Add(current = new Scene(""));

    internal List<Scene> Loaded { get; } = [];

    internal Scene Current
    {
        get => current;
        set
        {
            if (Loaded.Contains(value))
                current = value;
            else
                Log.Write(Level.Error, $"The scene '{value.Name}' is not loaded");
        }
    }

    /// <summary>
    /// A full path wins over a last part: "camp" finds the scene with that path before "maps/camp".
    /// </summary>
    internal Scene? Get(string name) => name == "" ? null : Loaded.Find(s => s.Path == name) ?? Loaded.Find(s => s.Name == name);

    internal void Load(string name, bool additive)
    {
        // Nothing has ended yet, so a failed load leaves the old scenes as they were.
        if (Peer.Current.Get<AssetFinder>().LoadScene(name) is not { } file)
        {
            Log.Write(Level.Error, $"No scene '{name}' can be loaded");
            return;
        }
        if (!additive)
            EndOthers();
        var scene = new Scene(file.AssetPath);
        Loaded.Add(scene);
        // Set before Fill, so that a root made meanwhile without a given scene lands in the new
        // one.
        if (!additive)
            current = scene;
        file.Fill(scene);
        Peer.Current.Get<AppState>().RunFirstScene();
    }

    internal void Unload(string path)
    {
        if (Get(path) is not { } scene)
        {
            Log.Write(Level.Warning, $"The scene '{path}' is not loaded");
            return;
        }
        End(scene, keep: Loaded.Find(other => !ReferenceEquals(other, scene)));
        Forget(scene);
    }

    void EndOthers()
    {
        for (int i = Loaded.Count - 1; i >= 0; i--)
        {
            End(Loaded[i], keep: Loaded[0]);
            if (i > 0)
                Forget(Loaded[i]);
        }
    }

    void Forget(Scene scene)
    {
        Loaded.Remove(scene);
        if (ReferenceEquals(current, scene))
            current = Loaded[^1];
    }

    /// <summary>Ends a scene's nodes; those that stay on loading move to another one.</summary>
    static void End(Scene scene, Scene? keep)
    {
        // A copy, since ending or moving a root takes it out of RootList.
        foreach (Node root in scene.RootList.ToArray())
        {
            if (keep is null || !root.KeepOnLoad)
                root.DestroyNow();
            else if (!ReferenceEquals(scene, keep))
                keep.Take(root);
        }
    }

    internal void EndAll()
    {
        // With nothing to keep them, marked roots end too.
        foreach (Scene scene in Loaded)
            End(scene, keep: null);
    }
}
