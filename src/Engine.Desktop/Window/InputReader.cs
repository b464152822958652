using SDL;
using static SDL.SDL3;

namespace LastCamp.Engine.Desktop;

/// <summary>Turns the window's events into the input of one frame.</summary>
public sealed unsafe class InputReader
{
    /// <summary>A pixel of mouse way in the game's own measure.</summary>
    internal const float MouseUnit = 0.05f;

    readonly GameWindow window;
    readonly InputFrame frame = new() { ListsStrokes = true };
    readonly Switches<Key> keys;
    readonly Switches<MouseButton> buttons;
    V2 moved, wheel;
    bool locked, typing;

    /// <summary>A button's change that waits for the next frame, and with it all that came later.</summary>
    SDL_Event? late;

    /// <summary>Where the pointer was when a button changed in this frame.</summary>
    V2? clicked;

    public InputReader(GameWindow window)
    {
        this.window = window;
        keys = new Switches<Key>(frame.Keys);
        buttons = new Switches<MouseButton>(frame.Buttons);
    }

    /// <summary>Hands this frame's input to the running peer, and follows its wish to hold the cursor.</summary>
    public void Read()
    {
        AppState app = Peer.Current.Get<AppState>();
        moved = wheel = default;
        frame.Text = "";
        frame.Strokes.Clear();
        // First, so that a field hears all that was typed since it got the focus.
        Follow(Peer.Current.Get<InputState>());
        TakeInOrder(app);
        keys.NextFrame();
        buttons.NextFrame();

        (int width, int height) = window.Size;
        app.ScreenSize = new V2(width, height);
        float x, y;
        SDL_GetMouseState(&x, &y);
        float scale = SDL_GetWindowPixelDensity(window.Handle);
        SDL_Rect safe;
        if (SDL_GetWindowSafeArea(window.Handle, &safe))
            app.UnsafeEdges = new V2(safe.x * scale, MathF.Max(width - (safe.x + safe.w) * scale, 0));
        (x, y) = clicked is { } place ? (place.X, place.Y) : (x, y);
        frame.MousePosition = new V2(x * scale, height - y * scale);
        frame.MouseMove = new V2(moved.X, -moved.Y) * MouseUnit;
        frame.Wheel = wheel;
        Input.Feed(frame);
    }

    // Menus hear a frame's clicks before its keys, so a click after keys begins a new frame. Never twice in a row: a slow game must not fall behind its player.
    void TakeInOrder(AppState app)
    {
        // A button let go in the frame in which it was pressed is still to be told of, at the same place.
        if (!buttons.AreWaiting)
            clicked = null;
        bool mayWait = !locked && late is null;
        if (late is { } waiting)
            Take(waiting, app);
        late = null;
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            if (mayWait && IsClick(e) && (frame.Strokes.Count > 0 || frame.Text != ""))
            {
                late = e;
                return;
            }
            Take(e, app);
        }
    }

    static bool IsClick(in SDL_Event e) => e.Type is SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP;

    void Take(in SDL_Event e, AppState app)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
            case SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                app.IsQuitting = true;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                app.TellFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // Nobody tells of keys let go elsewhere.
                keys.LetAllGo();
                buttons.LetAllGo();
                app.TellFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                app.TellPause(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                app.TellPause(false);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP when Keys.Of(e.key) is not Key.None and var key:
                keys.Add(key, e.key.down);
                if (e.key.down)
                    frame.Strokes.Add(StrokeOf(e.key, key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                frame.Text += e.text.GetText();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                buttons.Add(Button(e.button.button), e.button.down);
                clicked = new V2(e.button.x, e.button.y);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                moved += new V2(e.motion.xrel, e.motion.yrel);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                wheel += new V2(e.wheel.x, e.wheel.y);
                break;
        }
    }

    void Follow(InputState input)
    {
        if (input.CursorLocked != locked && !SDL_SetWindowRelativeMouseMode(window.Handle, locked = input.CursorLocked))
            Log.Write(Level.Warning, $"The mouse can't be held in the window; on Linux, libxi6 may be missing ({SDL_GetError()}).");
        if (input.TextFocus)
            ShowCaret(input.Caret);
        if (input.TextFocus == typing)
            return;
        typing = input.TextFocus;
        if (typing)
            SDL_StartTextInput(window.Handle);
        else
            SDL_StopTextInput(window.Handle);
    }

    void ShowCaret(V2 caret)
    {
        V2 point = new V2(caret.X, window.Size.Height - caret.Y) / SDL_GetWindowPixelDensity(window.Handle);
        var area = new SDL_Rect { x = (int)point.X, y = (int)point.Y, w = 1, h = 1 };
        SDL_SetTextInputArea(window.Handle, &area, 0);
    }

    Stroke StrokeOf(in SDL_KeyboardEvent e, Key place)
    {
        Key key = e.key is >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z ? Key.A + (int)(e.key - SDL_Keycode.SDLK_A) : place;
        // Ctrl with Alt is how some keyboards reach their third letters.
        bool command = (e.mod & (SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_GUI)) != 0 && (e.mod & SDL_Keymod.SDL_KMOD_ALT) == 0;
        return new Stroke(key, (e.mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0, command, e.repeat, frame.Text.Length);
    }

    static MouseButton Button(byte number) => number switch
    {
        2 => MouseButton.Middle,
        3 => MouseButton.Right,
        4 => MouseButton.Back,
        5 => MouseButton.Forward,
        _ => MouseButton.Left,
    };
}
