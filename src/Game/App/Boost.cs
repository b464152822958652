namespace LastCamp.Game.App;

/// <summary>Makes sure that what every later step relies on is there: camera, interface root, picture effects.</summary>
public static class Boost
{
    /// <summary>Runs once, when the first scene's objects exist and none of them has started.</summary>
    public static void InitializeScene()
    {
        Log.Write(Level.Info, $"Player Version:{Engine.App.Version}");
        List<GameMain> boots = ListPool<GameMain>.Get();
        Component.All(boots, inactive: true);
        bool hasBoot = boots.Count > 0;
        ListPool<GameMain>.Release(boots);
        if (!hasBoot)
            return;

        Keep("ClothPhysicsManager");
        Keep("AudioGlobal");
        Node? camera = Camera.Main is { } main ? main.Node : LoadAndCreate("MainCamera_Battle");
        if (camera)
        {
            camera.KeepOnLoad = true;
            if (camera.Get<Camera>() is { } seen)
                seen.VolumeMask |= LayerHelper.GetLayerMask(ELayer.PostProcessing);
        }
        if (Keep("UIRoot")?.Child("top/Text")?.Get<Text>() is { } version)
            version.Value = $"Version: {Engine.App.Version}";
        Keep("LogViewer");
        if (Keep("PostEffectsVolume") is { } effects)
            effects.Layer = (int)ELayer.PostProcessing;
    }

    /// <summary>A copy of a packaged template, named like it.</summary>
    public static Node? LoadAndCreate(string resourcesPath) => Resources.Load<Template>(resourcesPath)?.Copy();

    static Node? Keep(string name)
    {
        Node? node = Node.Find(name) ?? LoadAndCreate(name);
        if (node)
            node.KeepOnLoad = true;
        return node;
    }
}
