/*
 * Names the keys that input frames, strokes and the game's queries share; code compares them by
 * value and, for function keys, by range.
 */
namespace LastCamp.Engine;

/// <summary>Keyboard keys by their place on the keyboard.</summary>
public enum Key
{
    /// <summary>
    /// InputState takes this as "no key used" in a frame.
    /// </summary>
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    D0, D1, D2, D3, D4, D5, D6, D7, D8, D9,
    /// <summary>
    /// Keep these twelve together and in order: IsFunctionKey tests the range F1 to F12.
    /// </summary>
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    Escape, Enter, Tab, Space, Backspace, Insert, Delete, Home, End, PageUp, PageDown,
    Up, Down, Left, Right,
    LeftShift, RightShift, LeftCtrl, RightCtrl, LeftAlt, RightAlt, LeftMeta, RightMeta, CapsLock,
    Minus, Equals, LeftBracket, RightBracket, Backslash, Semicolon, Quote, Backquote, Comma, Period, Slash,
    Pad0, Pad1, Pad2, Pad3, Pad4, Pad5, Pad6, Pad7, Pad8, Pad9,
    PadPlus, PadMinus, PadMultiply, PadDivide, PadPeriod, PadEnter,
    PrintScreen, ScrollLock, Pause, NumLock, Menu,
}
