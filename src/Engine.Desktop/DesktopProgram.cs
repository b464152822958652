using System.Diagnostics;
using SDL;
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
}

/// <summary>The outermost loop of a program with a window: reads the clock and the input, and lets the peer run its frames.</summary>
public sealed class DesktopProgram : IDisposable
{
    readonly Peer peer;
    readonly GameWindow window;
    readonly InputReader input;
    readonly IGpu gpu;
    SoundOutput? sound;
    long last;

    DesktopProgram(Peer peer, GameWindow window, DesktopOptions options)
    {
        this.peer = peer;
        this.window = window;
        FixedLength = options.FixedRate > 0 ? 1.0 / options.FixedRate : 0;
        input = new InputReader(window);
        gpu = window.CreateGpu();
        window.Synced = FixedLength == 0;
        Connect();
    }

    public IGpu Gpu => gpu;

    /// <summary>How long each frame lasts, whatever the clock says; 0 measures.</summary>
    public double FixedLength { get; set; }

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
        input.Read(peer);
        peer.RunFrame(NextLength());
        window.Show();
    }

    double NextLength()
    {
        if (FixedLength > 0)
            return FixedLength;
        // The clock of the program's loop is the one thing that measures real time.
        long now = Stopwatch.GetTimestamp();
        double length = last == 0 ? 0 : Stopwatch.GetElapsedTime(last, now).TotalSeconds;
        double shortest = 1.0 / Math.Max(peer.Clock.TargetFrameRate, 1);
        if (last != 0 && length < shortest)
        {
            Thread.Sleep(TimeSpan.FromSeconds(shortest - length));
            now = Stopwatch.GetTimestamp();
            length = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
        }
        last = now;
        return length;
    }

    unsafe void Connect()
    {
        using var _ = peer.Enter();
        peer.Get<Drawing>().Gpu = gpu;
        peer.Set<Glyphs>(new DesktopGlyphs());
        AppState app = peer.Get<AppState>();
        app.ReadClipboard = () => SDL_GetClipboardText() ?? "";
        app.WriteClipboard = text => SDL_SetClipboardText(text);
        app.OpenUrl = url => SDL_OpenURL(url);
        (int width, int height) = window.Size;
        app.ScreenSize = new V2(width, height);
        // Where frames have a fixed length, sounds would not keep up with them.
        if (FixedLength == 0)
            peer.Get<AudioFront>().Device = sound = SoundOutput.Open(peer);
    }

    public void Dispose()
    {
        using (peer.Enter())
        {
            peer.Get<Drawing>().Gpu = null;
            peer.Get<AudioFront>().Device = null;
        }
        sound?.Dispose();
        gpu.Dispose();
        window.Dispose();
    }
}
