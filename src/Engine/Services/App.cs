namespace LastCamp.Engine;

/// <summary>The program as the system sees it: version, focus, clipboard, network, screen.</summary>
public static class App
{
    public static string Version => State.Version;

    /// <summary>0 none, 1 carrier, 2 local.</summary>
    public static int Network
    {
        get => State.Network;
        set => State.Network = value;
    }

    /// <summary>The device's language and region, such as "de-AT"; empty when unknown.</summary>
    public static string Locale => State.Locale;

    public static string Clipboard
    {
        get => State.ReadClipboard?.Invoke() ?? State.Clipboard;
        set
        {
            State.Clipboard = value;
            State.WriteClipboard?.Invoke(value);
        }
    }

    public static V2 ScreenSize
    {
        get => State.ScreenSize;
        set => State.ScreenSize = value;
    }

    /// <summary>The window covers its whole screen.</summary>
    public static bool FullScreen
    {
        get => State.FullScreen;
        set => State.FullScreen = value;
    }

    /// <summary>Pixels at the left and at the right that a notch or round corners hide.</summary>
    public static V2 UnsafeEdges => State.UnsafeEdges;

    /// <summary>0 to 1, or -1 where there is no battery.</summary>
    public static float Battery
    {
        get => State.Battery;
        set => State.Battery = value;
    }

    /// <summary>The screen stays on without input.</summary>
    public static bool NeverSleeps
    {
        get => State.NeverSleeps;
        set => State.NeverSleeps = value;
    }

    /// <summary>The screen turns with the device.</summary>
    public static bool Rotates
    {
        get => State.Rotates;
        set => State.Rotates = value;
    }

    public static bool IsQuitting => State.IsQuitting;

    public static event Action<bool>? FocusChanged
    {
        add => State.FocusChanged += value;
        remove => State.FocusChanged -= value;
    }

    public static event Action<bool>? PauseChanged
    {
        add => State.PauseChanged += value;
        remove => State.PauseChanged -= value;
    }

    public static event Action? Quitting
    {
        add => State.Quitting += value;
        remove => State.Quitting -= value;
    }

    static AppState State => Peer.Current.Get<AppState>();

    /// <summary>Runs at the beginning of the first frame.</summary>
    public static void AtStart(Action action) => State.AtStart.Add(action);

    /// <summary>Runs when the first scene's objects exist, before any of them starts.</summary>
    public static void AtFirstScene(Action action) => State.AtFirstScene.Add(action);

    /// <summary>Ends the program after this frame.</summary>
    public static void Quit() => State.IsQuitting = true;

    /// <summary>Shows a folder in the system's file browser.</summary>
    public static void OpenFolder(string folder)
    {
        if (Directory.Exists(folder))
            State.OpenUrl?.Invoke(new Uri(Path.GetFullPath(folder)).AbsoluteUri);
    }

    /// <summary>Opens a web address in the system's browser; nothing but http and https.</summary>
    public static void OpenUrl(string url)
    {
        if (Uri.TryCreate(url, UriKind.Absolute, out Uri? address) && address.Scheme is "http" or "https")
            State.OpenUrl?.Invoke(address.AbsoluteUri);
        else
            Log.Write(Level.Error, $"Not a web address: {url}");
    }
}

/// <summary>What the window tells about the program, and what it takes from it.</summary>
public sealed class AppState
{
    bool started, sceneSeen, quitTold;

    internal List<Action> AtStart { get; } = [];
    internal List<Action> AtFirstScene { get; } = [];

    public string Version { get; set; } = "1";
    public int Network { get; set; } = 2;
    public string Locale { get; set; } = Environment.GetEnvironmentVariable("LANG") ?? "";
    public string Clipboard { get; set; } = "";
    public V2 ScreenSize { get; set; } = new(1920, 1080);
    public bool FullScreen { get; set; }
    public V2 UnsafeEdges { get; set; }
    public float Battery { get; set; } = -1;
    public bool NeverSleeps { get; set; }
    public bool Rotates { get; set; }
    public bool IsQuitting { get; set; }
    public Func<string>? ReadClipboard { get; set; }
    public Action<string>? WriteClipboard { get; set; }
    public Action<string>? OpenUrl { get; set; }

    internal event Action<bool>? FocusChanged;
    internal event Action<bool>? PauseChanged;
    internal event Action? Quitting;

    public void TellFocus(bool focused) => FocusChanged?.Invoke(focused);
    public void TellPause(bool paused) => PauseChanged?.Invoke(paused);

    /// <summary>Tells the game once that the program ends.</summary>
    internal void TellQuitting()
    {
        if (quitTold)
            return;
        quitTold = true;
        IsQuitting = true;
        try
        {
            Quitting?.Invoke();
        }
        catch (Exception e)
        {
            Log.Caught(e);
        }
        Peer.Current.Find<PrefsFile>()?.Save();
    }

    internal void RunAtStart()
    {
        if (started)
            return;
        started = true;
        FrameLoop.RunAll(AtStart);
    }

    internal void RunFirstScene()
    {
        if (sceneSeen)
            return;
        sceneSeen = true;
        FrameLoop.RunAll(AtFirstScene);
    }
}
