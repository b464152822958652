/*
 * Translates a keyboard event into the game's key in two steps. The overload for events looks at
 * place and letter together, but only to catch Y and Z when they are swapped; everything else goes
 * by place alone through the table below. So the place of Q gives Key.Q even where it types an A,
 * and InputReader's StrokeOf then puts the typed letter into the stroke. A place missing from the
 * table gives Key.None, which InputReader passes over, so it makes neither a held key nor a
 * stroke.
 */
using SDL;
using static SDL.SDL_Scancode;

namespace LastCamp.Engine.Desktop;

/// <summary>The system's key places in the game's own names.</summary>
static class Keys
{
    /// <summary>
    /// Keys count by their place, so that those for walking lie together everywhere. Y and Z have changed places on many keyboards,
    /// and there the one counts that bears the letter which the game shows.
    /// </summary>
    internal static Key Of(in SDL_KeyboardEvent e) => (e.scancode, e.key) switch
    {
        (SDL_SCANCODE_Y, SDL_Keycode.SDLK_Z) => Key.Z,
        (SDL_SCANCODE_Z, SDL_Keycode.SDLK_Y) => Key.Y,
        _ => Of(e.scancode),
    };

    /// <summary>
    /// Runs of keys are mapped by their distance from the first, so Key must keep A to Z, D1 to D9,
    /// F1 to F12 and Pad1 to Pad9 without gaps and in this order: the place of C lies 2 after A and
    /// gives Key.A + 2. Zero has its own line in both number rows because SDL counts it after 9,
    /// not before 1. Two places give Backslash, so the game can't tell them apart.
    /// </summary>
    static Key Of(SDL_Scancode code) => code switch
    {
        >= SDL_SCANCODE_A and <= SDL_SCANCODE_Z => Key.A + (code - SDL_SCANCODE_A),
        >= SDL_SCANCODE_1 and <= SDL_SCANCODE_9 => Key.D1 + (code - SDL_SCANCODE_1),
        SDL_SCANCODE_0 => Key.D0,
        >= SDL_SCANCODE_F1 and <= SDL_SCANCODE_F12 => Key.F1 + (code - SDL_SCANCODE_F1),
        >= SDL_SCANCODE_KP_1 and <= SDL_SCANCODE_KP_9 => Key.Pad1 + (code - SDL_SCANCODE_KP_1),
        SDL_SCANCODE_KP_0 => Key.Pad0,
        SDL_SCANCODE_KP_PLUS => Key.PadPlus,
        SDL_SCANCODE_KP_MINUS => Key.PadMinus,
        SDL_SCANCODE_KP_MULTIPLY => Key.PadMultiply,
        SDL_SCANCODE_KP_DIVIDE => Key.PadDivide,
        SDL_SCANCODE_KP_PERIOD => Key.PadPeriod,
        SDL_SCANCODE_KP_ENTER => Key.PadEnter,
        SDL_SCANCODE_ESCAPE => Key.Escape,
        SDL_SCANCODE_RETURN => Key.Enter,
        SDL_SCANCODE_TAB => Key.Tab,
        SDL_SCANCODE_SPACE => Key.Space,
        SDL_SCANCODE_BACKSPACE => Key.Backspace,
        SDL_SCANCODE_INSERT => Key.Insert,
        SDL_SCANCODE_DELETE => Key.Delete,
        SDL_SCANCODE_HOME => Key.Home,
        SDL_SCANCODE_END => Key.End,
        SDL_SCANCODE_PAGEUP => Key.PageUp,
        SDL_SCANCODE_PAGEDOWN => Key.PageDown,
        SDL_SCANCODE_UP => Key.Up,
        SDL_SCANCODE_DOWN => Key.Down,
        SDL_SCANCODE_LEFT => Key.Left,
        SDL_SCANCODE_RIGHT => Key.Right,
        SDL_SCANCODE_LSHIFT => Key.LeftShift,
        SDL_SCANCODE_RSHIFT => Key.RightShift,
        SDL_SCANCODE_LCTRL => Key.LeftCtrl,
        SDL_SCANCODE_RCTRL => Key.RightCtrl,
        SDL_SCANCODE_LALT => Key.LeftAlt,
        SDL_SCANCODE_RALT => Key.RightAlt,
        SDL_SCANCODE_LGUI => Key.LeftMeta,
        SDL_SCANCODE_RGUI => Key.RightMeta,
        SDL_SCANCODE_CAPSLOCK => Key.CapsLock,
        SDL_SCANCODE_MINUS => Key.Minus,
        SDL_SCANCODE_EQUALS => Key.Equals,
        SDL_SCANCODE_LEFTBRACKET => Key.LeftBracket,
        SDL_SCANCODE_RIGHTBRACKET => Key.RightBracket,
        SDL_SCANCODE_BACKSLASH or SDL_SCANCODE_NONUSHASH => Key.Backslash,
        SDL_SCANCODE_SEMICOLON => Key.Semicolon,
        SDL_SCANCODE_APOSTROPHE => Key.Quote,
        SDL_SCANCODE_GRAVE => Key.Backquote,
        SDL_SCANCODE_COMMA => Key.Comma,
        SDL_SCANCODE_PERIOD => Key.Period,
        SDL_SCANCODE_SLASH => Key.Slash,
        SDL_SCANCODE_PRINTSCREEN => Key.PrintScreen,
        SDL_SCANCODE_SCROLLLOCK => Key.ScrollLock,
        SDL_SCANCODE_PAUSE => Key.Pause,
        SDL_SCANCODE_NUMLOCKCLEAR => Key.NumLock,
        SDL_SCANCODE_APPLICATION => Key.Menu,
        _ => Key.None,
    };
}
