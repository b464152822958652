namespace LastCamp.Engine;

/// <summary>A peer's input of this frame and the last one.</summary>
public sealed class InputState
{
    static InputFrame Nothing => new();

    InputFrame? next;
    InputFrame before = Nothing;

    internal InputFrame Now { get; private set; } = Nothing;

    public bool CursorLocked { get; set; }

    /// <summary>A text field has the focus: no key is reported to the game.</summary>
    public bool TextFocus { get; set; }

    internal void Feed(InputFrame frame) => next = frame;

    internal void Advance()
    {
        before = Now;
        Now = next ?? Now;
        next = null;
    }

    internal bool Held(Key k) => !TextFocus && Now.Keys.Contains(k);
    internal bool Pressed(Key k) => !TextFocus && Now.Keys.Contains(k) && !before.Keys.Contains(k);
    internal bool Released(Key k) => !TextFocus && !Now.Keys.Contains(k) && before.Keys.Contains(k);
    internal bool Held(MouseButton b) => Now.Buttons.Contains(b);
    internal bool Pressed(MouseButton b) => Now.Buttons.Contains(b) && !before.Buttons.Contains(b);
    internal bool Released(MouseButton b) => !Now.Buttons.Contains(b) && before.Buttons.Contains(b);
}
