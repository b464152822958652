namespace LastCamp.Game.App;

/// <summary>Makes sure that what every later step relies on is there: camera, interface root, picture effects.</summary>
public static class Boost
{
    const string UIRoot = "UIRoot";
    const int VersionText = 13001;

    /// <summary>Prepares a program with a window and gives it its boot object; none, with a line in the log, when it has no content.</summary>
    public static T? Launch<T>() where T : Component, new()
    {
        ComponentTypes.Register(typeof(Boost).Assembly);
        if (Resources.Load<Template>(UIRoot) is null)
        {
            Log.Write(Level.Error, $"The game's content is missing or damaged in {Paths.Packaged}. Start the game with ./play, which builds it, or install the game anew.");
            return null;
        }
        RenderFeatures.Install();
        Engine.App.AtStart(GameLooper.InstallFrameHooks);
        T boot = new Node(typeof(T).Name).Add<T>();
        boot.Node.Add<ShowGameFPS>();
        InitializeScene();
        return boot;
    }

    /// <summary>Runs once, when the first scene's objects exist and none of them has started.</summary>
    public static void InitializeScene()
    {
        Log.Write(Level.Info, $"Version {Engine.App.Version}");
        SDKManager services = CreateSDKManager();
        services.BeforeBoost();
        if (!GameMain.Instance && !TestGameMain.Instance)
            return;

        if ((Camera.Main ?? LoadAndCreate("MainCamera_Battle")?.Get<Camera>()) is { } camera)
        {
            camera.Node.KeepOnLoad = true;
            camera.VolumeMask |= LayerHelper.GetLayerMask(ELayer.PostProcessing);
            (camera.Shadows, camera.Msaa) = (GameQualitySettings.RealtimeShadow.RealValue, GameQualitySettings.MSAAEnabled.RealValue);
        }
        Keep(UIRoot)?.Child("top/Text")?.Get<Text>()?.Value = Localization.Instance.GetFormatText(VersionText, Engine.App.Version);
        if (!LogViewer.Instance)
            CreateInUI(nameof(LogViewer), "tips");
        KeepPictureEffects();
        services.AfterBoost();
    }

    /// <summary>What colours and blurs the whole picture, such as poison.</summary>
    public static void KeepPictureEffects() => Keep("PostEffectsVolume")?.Layer = (int)ELayer.PostProcessing;

    public static SDKManager CreateSDKManager() => new Node("SDK Manager") { KeepOnLoad = true }.Add<SDKManager>();

    /// <summary>A copy of a packaged template, named like it.</summary>
    public static Node? LoadAndCreate(string resourcesPath) => Resources.Load<Template>(resourcesPath)?.Copy();

    /// <summary>The same on a layer of the interface.</summary>
    public static Node? CreateInUI(string resourcesPath, string layer) => Resources.Load<Template>(resourcesPath)?.Copy(Node.Find(UIRoot)?.Child(layer));

    static Node? Keep(string name)
    {
        Node? node = Node.Find(name) ?? LoadAndCreate(name);
        node?.KeepOnLoad = true;
        return node;
    }
}
