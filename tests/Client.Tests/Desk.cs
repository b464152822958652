using System.Diagnostics;
using static LastCamp.Client.Tests.X11;

namespace LastCamp.Client.Tests;

/// <summary>A virtual screen with keyboard and mouse, just as large as the game's window.</summary>
sealed unsafe class Desk : IDisposable
{
    public const int Width = 960, Height = 540;
    public const uint LeftButton = 1, RightButton = 3;

    readonly Process server;
    readonly nint display, root;

    public Desk()
    {
        server = Process.Start(new ProcessStartInfo("Xvfb", $"-displayfd 1 -screen 0 {Width}x{Height}x24 -nolisten tcp") { RedirectStandardOutput = true })!;
        Name = ":" + server.StandardOutput.ReadLine();
        display = XOpenDisplay(Name);
        Assert.True(display != 0, $"The virtual screen {Name} did not open.");
        root = XDefaultRootWindow(display);
    }

    /// <summary>What a program needs in DISPLAY.</summary>
    public string Name { get; }

    /// <summary>The window under the pointer; 0 for none.</summary>
    nint Window => XQueryPointer(display, root, out _, out nint child, out _, out _, out _, out _, out _) != 0 ? child : 0;

    public bool ShowsWindow => Window != 0;

    /// <summary>A program keeps the mouse to itself.</summary>
    public bool MouseIsHeld
    {
        get
        {
            const int Async = 1, Granted = 0;
            bool free = XGrabPointer(display, root, 0, 0, Async, Async, 0, 0, 0) == Granted;
            Send(XUngrabPointer(display, 0));
            return !free;
        }
    }

    /// <summary>How many colours a coarse grid over the screen meets: a picture of a world has hundreds.</summary>
    public int CountColors()
    {
        const int Pixels = 2, Step = 20;
        nint image = XGetImage(display, root, 0, 0, Width, Height, -1, Pixels);
        HashSet<nint> colors = [];
        for (int y = 0; y < Height; y += Step)
        {
            for (int x = 0; x < Width; x += Step)
                colors.Add(XGetPixel(image, x, y));
        }
        _ = XDestroyImage(image);
        return colors.Count;
    }

    /// <summary>There is no window manager here that would do it.</summary>
    public void FocusWindow() => Send(XSetInputFocus(display, Window, 0, 0));

    /// <summary>Presses the window's close button.</summary>
    public void CloseWindow()
    {
        nint window = Window;
        Assert.True(window != 0, "There is no window to close.");
        var message = new ClientMessage
        {
            Type = ClientMessage.Kind,
            Window = window,
            Subject = XInternAtom(display, "WM_PROTOCOLS", 0),
            Bits = 32,
            Value = XInternAtom(display, "WM_DELETE_WINDOW", 0),
        };
        Send(XSendEvent(display, message.Window, 0, 0, &message));
    }

    /// <summary>Keys go by the window system's names: "w", "Return", "Shift_L".</summary>
    public void Hold(string key, bool down = true) => Send(XTestFakeKeyEvent(display, XKeysymToKeycode(display, XStringToKeysym(key)), down ? 1 : 0, 0));

    public void Hold(uint button, bool down = true) => Send(XTestFakeButtonEvent(display, button, down ? 1 : 0, 0));

    public void Press(string key)
    {
        Hold(key);
        Hold(key, down: false);
    }

    /// <summary>Small letters, digits, dots and colons.</summary>
    public void Type(string text)
    {
        foreach (char c in text)
        {
            Hold("Shift_L", down: c == ':');
            Press(c switch { ':' => "semicolon", '.' => "period", _ => $"{c}" });
        }
        Hold("Shift_L", down: false);
    }

    /// <summary>Clicks at a share of the screen's width and height, from the top left.</summary>
    public void Click(double x, double y)
    {
        Send(XTestFakeMotionEvent(display, 0, (int)(x * Width), (int)(y * Height), 0));
        Hold(LeftButton);
        Hold(LeftButton, down: false);
    }

    public void MoveMouse(int right) => Send(XTestFakeRelativeMotionEvent(display, right, 0, 0));

    public void Dispose()
    {
        _ = XCloseDisplay(display);
        server.Kill();
        server.Dispose();
    }

    // Requests wait in a buffer; what they answer at once means nothing.
    void Send(int request) => _ = XSync(display, 0);
}
