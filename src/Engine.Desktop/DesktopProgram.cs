using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace LastCamp.Engine.Desktop;

/// <summary>What the person who starts the game may choose.</summary>
public sealed class DesktopOptions
{
    public string Title { get; init; } = "Last Camp";
    public int Width { get; init; } = 1280;
    public int Height { get; init; } = 720;

    /// <summary>Each frame lasts this part of a second, whatever the clock says; 0 measures.</summary>
    public int FixedRate { get; init; }

    /// <summary>A wave file that takes the sound in place of the speakers.</summary>
    public string SoundFile { get; init; } = "";
}

/// <summary>The outermost loop of a program with a window: reads the clock and the input, and lets the peer run its frames.</summary>
public sealed class DesktopProgram : IDisposable
{
    readonly Peer peer;
    readonly GameWindow window;
    readonly InputReader input;
    readonly IGpu gpu;
    readonly FrameClock clock = new();
    readonly double? fixedLength;
    readonly PosixSignalRegistration[] signals;
    readonly IDisposable? sound;
    readonly Intercom? intercom;

    DesktopProgram(Peer peer, GameWindow window, DesktopOptions options)
    {
        this.peer = peer;
        this.window = window;
        fixedLength = options.FixedRate > 0 ? 1.0 / options.FixedRate : null;
        input = new InputReader(window);
        gpu = window.CreateGpu();
        window.Sync(fixedLength is null);
        signals = [QuitOn(PosixSignal.SIGINT), QuitOn(PosixSignal.SIGTERM)];
        Connect();
        using Peer.Scope _ = peer.Enter();
        // Where frames have a fixed length, speakers would not keep up with them.
        sound = options.SoundFile != "" ? new SoundTape(peer, options.SoundFile) : fixedLength is null ? Speakers.Open(peer) : null;
        if (peer.Get<AudioFront>().Device is SoundStage stage)
            peer.Set<IIntercom>(intercom = new Intercom(stage.Mixer));
    }

    public IGpu Gpu => gpu;

    /// <summary>Null, with a message for players, when there is nothing to draw on.</summary>
    public static DesktopProgram? Open(Peer peer, DesktopOptions options, out string problem) =>
        GameWindow.Open(options.Title, options.Width, options.Height, out problem) is { } window ? new DesktopProgram(peer, window, options) : null;

    /// <summary>Runs frames until the game or the player ends the program.</summary>
    public void Run()
    {
        while (!peer.Get<AppState>().IsQuitting)
            Step();
    }

    /// <summary>Runs one frame.</summary>
    public void Step()
    {
        using Peer.Scope _ = peer.Enter();
        // Waiting comes first, so that the frame answers to the newest input.
        double length = fixedLength ?? clock.Next(ShortestFrame());
        window.FullScreen = App.FullScreen;
        input.Read();
        peer.RunFrame(length);
        window.Show();
    }

    double ShortestFrame()
    {
        double wanted = 1.0 / Math.Max(Time.TargetFrameRate, 1);
        // Where the screen's beat is about as slow, it leads: a second wait of the same length would miss a beat now and then.
        return window.Beat > 0.95 * wanted ? 0.75 * wanted : wanted;
    }

    /// <summary>Ctrl+C ends the game like its window's close button, with everything stored. A second one does not wait.</summary>
    PosixSignalRegistration QuitOn(PosixSignal signal)
    {
        AppState app = peer.Get<AppState>();
        return PosixSignalRegistration.Create(signal, heard => (heard.Cancel, app.IsQuitting) = (!app.IsQuitting, true));
    }

    unsafe void Connect()
    {
        using var _ = peer.Enter();
        peer.Get<Drawing>().Gpu = gpu;
        peer.Set<Glyphs>(new DesktopGlyphs());
        peer.Get<Films>().Open = WebpFilm.Open;
        AppState app = peer.Get<AppState>();
        app.ReadClipboard = () => SDL_GetClipboardText() ?? "";
        app.WriteClipboard = text => SDL_SetClipboardText(text);
        app.OpenUrl = url => SDL_OpenURL(url);
        (int width, int height) = window.Size;
        app.ScreenSize = new V2(width, height);
    }

    public void Dispose()
    {
        using (peer.Enter())
        {
            peer.Get<Drawing>().Gpu = null;
            peer.Get<AudioFront>().Device = null;
        }
        foreach (PosixSignalRegistration signal in signals)
            signal.Dispose();
        intercom?.Dispose();
        sound?.Dispose();
        gpu.Dispose();
        window.Dispose();
    }
}
