namespace LastCamp.Engine;

/// <summary>A peer's input of this frame and the last one.</summary>
public sealed class InputState
{
    readonly Touch[] mouseTouches = new Touch[2];
    InputFrame now = new(), before = new(), next = new();
    bool fed;
    int mouseTouchCount;

    public bool CursorLocked { get; set; }

    /// <summary>A text field has the focus: no key is reported to the game.</summary>
    public bool TextFocus { get; set; }

    internal InputFrame Now => now;

    internal ReadOnlySpan<Touch> Touches => now.Touches.Length > 0 ? now.Touches : mouseTouches.AsSpan(0, mouseTouchCount);

    internal void Feed(InputFrame frame)
    {
        next.CopyFrom(frame);
        fed = true;
    }

    /// <summary>Takes over what was fed. Without news, what is held stays held and what moved stands still.</summary>
    internal void Advance()
    {
        (before, now, next) = (now, next, before);
        if (!fed)
        {
            now.CopyFrom(before);
            now.Rest();
        }
        fed = false;
        TouchByMouse();
    }

    // The mouse is the first finger; with Alt, a second one mirrors it at the middle of the screen.
    void TouchByMouse()
    {
        bool held = now.Buttons.Contains(MouseButton.Left), was = before.Buttons.Contains(MouseButton.Left);
        mouseTouchCount = 0;
        if (!held && !was)
            return;
        V2 move = now.MousePosition - before.MousePosition;
        TouchPhase phase = !held ? TouchPhase.Ended : !was ? TouchPhase.Began : move == default ? TouchPhase.Still : TouchPhase.Moved;
        mouseTouches[mouseTouchCount++] = new Touch(0, now.MousePosition, was ? move : default, phase);
        if (now.Keys.Contains(Key.LeftAlt) || now.Keys.Contains(Key.RightAlt))
            mouseTouches[mouseTouchCount++] = new Touch(1, App.ScreenSize - now.MousePosition, was ? -move : default, phase);
    }

    internal bool Held(Key k) => !TextFocus && now.Keys.Contains(k);
    internal bool Pressed(Key k) => !TextFocus && now.Keys.Contains(k) && !before.Keys.Contains(k);
    internal bool Released(Key k) => !TextFocus && !now.Keys.Contains(k) && before.Keys.Contains(k);
    /// <summary>For text fields, which hear keys while the game does not.</summary>
    internal bool Typed(Key k) => now.Keys.Contains(k) && !before.Keys.Contains(k);
    internal bool Down(Key k) => now.Keys.Contains(k);

    internal bool Held(MouseButton b) => now.Buttons.Contains(b);
    internal bool Pressed(MouseButton b) => now.Buttons.Contains(b) && !before.Buttons.Contains(b);
    internal bool Released(MouseButton b) => !now.Buttons.Contains(b) && before.Buttons.Contains(b);
}
