namespace LastCamp.Engine;

/// <summary>Keys, mouse and touches, frozen for the whole frame. A headless program reads nothing pressed.</summary>
public static class Input
{
    static InputState State => Peer.Current.Get<InputState>();

    public static V2 MouseMove => State.Now.MouseMove;

    /// <summary>From the bottom left, in pixels.</summary>
    public static V2 MousePosition => State.Now.MousePosition;

    public static V2 Wheel => State.Now.Wheel;
    public static V3 GyroRate => State.Now.GyroRate;

    /// <summary>The mouse is hidden and held in the window.</summary>
    public static bool CursorLocked
    {
        get => State.CursorLocked;
        set => State.CursorLocked = value;
    }

    /// <summary>The mouse is the first touch; Alt adds a mirrored second.</summary>
    public static ReadOnlySpan<Touch> Touches => State.Touches;

    public static bool Held(Key key) => State.Held(key);
    public static bool Pressed(Key key) => State.Pressed(key);
    public static bool Released(Key key) => State.Released(key);
    public static bool Held(MouseButton button) => State.Held(button);
    public static bool Pressed(MouseButton button) => State.Pressed(button);
    public static bool Released(MouseButton button) => State.Released(button);

    /// <summary>A key or a button went down in this frame, whichever.</summary>
    public static bool AnyPressed => State.AnyPressed;

    /// <summary>The left button was let go in this frame. For scripts, to which keys and buttons are both numbers.</summary>
    public static bool Clicked => Released(MouseButton.Left);

    /// <summary>Sets what the next frame reads; for the window and for tests.</summary>
    public static void Feed(InputFrame frame) => State.Feed(frame);
}
