namespace LastCamp.Engine;

/// <summary>A peer's input of this frame and the last one.</summary>
public sealed class InputState
{
    readonly Touch[] mouseTouches = new Touch[2];
    InputFrame now = new(), before = new(), next = new();
    Key used;
    bool fed;
    int mouseTouchCount;

    public bool CursorLocked { get; set; }

    /// <summary>A text field has the focus: no key that it could use is reported to the game.</summary>
    public bool TextFocus { get; set; }

    /// <summary>Where that field's caret is on the screen: the system offers the letters of other scripts beside it.</summary>
    public V2 Caret { get; internal set; }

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
        used = Key.None;
        if (!now.ListsStrokes)
            StrikeNewKeys();
        TouchByMouse();
    }

    /// <summary>A widget has answered this key: the game does not hear it in this frame.</summary>
    internal void Use(Key key) => used = key;

    void StrikeNewKeys()
    {
        foreach (Key key in now.Keys)
        {
            if (!before.Keys.Contains(key))
                now.Strokes.Add(new Stroke(key, Either(Key.LeftShift, Key.RightShift), Either(Key.LeftCtrl, Key.RightCtrl), TextBefore: now.Text.Length));
        }
    }

    bool Either(Key left, Key right) => now.Keys.Contains(left) || now.Keys.Contains(right);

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
        if (AltHeld)
            mouseTouches[mouseTouchCount++] = new Touch(1, App.ScreenSize - now.MousePosition, was ? -move : default, phase);
    }

    internal static bool IsFunctionKey(Key k) => k is >= Key.F1 and <= Key.F12;

    internal bool Held(Key k) => !TextFocus && now.Keys.Contains(k);
    internal bool Pressed(Key k) => (!TextFocus || IsFunctionKey(k)) && k != used && now.Keys.Contains(k) && !before.Keys.Contains(k);

    internal bool AnyPressed
    {
        get
        {
            foreach (Key key in now.Keys)
            {
                if (Pressed(key))
                    return true;
            }
            foreach (MouseButton button in now.Buttons)
            {
                if (Pressed(button))
                    return true;
            }
            return false;
        }
    }

    internal bool Released(Key k) => !TextFocus && !now.Keys.Contains(k) && before.Keys.Contains(k);
    internal bool ShiftHeld => Either(Key.LeftShift, Key.RightShift);
    internal bool AltHeld => Either(Key.LeftAlt, Key.RightAlt);

    internal bool Held(MouseButton b) => now.Buttons.Contains(b);
    internal bool Pressed(MouseButton b) => now.Buttons.Contains(b) && !before.Buttons.Contains(b);
    internal bool Released(MouseButton b) => !now.Buttons.Contains(b) && before.Buttons.Contains(b);
}
