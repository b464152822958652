using SDL;
using static SDL.SDL3;

namespace LastCamp.Engine.Desktop;

/// <summary>Turns the window's events into the input of one frame.</summary>
public sealed unsafe class InputReader(GameWindow window)
{
    /// <summary>A pixel of mouse way in the game's own measure.</summary>
    const float MouseUnit = 0.05f;

    readonly InputFrame frame = new();
    readonly List<Key> tapped = [];
    readonly List<MouseButton> clicked = [];
    V2 moved, wheel;
    bool locked, typing;

    /// <summary>Hands this frame's input to the running peer, and follows its wish to hold the cursor.</summary>
    public void Read(Peer peer)
    {
        AppState app = peer.Get<AppState>();
        InputState input = peer.Get<InputState>();
        moved = wheel = default;
        frame.Text = "";
        // What was pressed and let go within one frame counts as pressed for that frame.
        foreach (Key k in tapped)
            frame.Keys.Remove(k);
        foreach (MouseButton b in clicked)
            frame.Buttons.Remove(b);
        tapped.Clear();
        clicked.Clear();

        HashSet<Key>? pressed = null;
        HashSet<MouseButton>? down = null;
        SDL_Event e;
        while (SDL_PollEvent(&e))
            Take(e, app, ref pressed, ref down);

        (int width, int height) = window.Size;
        app.ScreenSize = new V2(width, height);
        float x, y;
        SDL_GetMouseState(&x, &y);
        float scale = SDL_GetWindowPixelDensity(window.Handle);
        frame.MousePosition = new V2(x * scale, height - y * scale);
        frame.MouseMove = new V2(moved.X, -moved.Y) * MouseUnit;
        frame.Wheel = wheel;
        Follow(input);
        using (peer.Enter())
            Input.Feed(frame);
    }

    void Take(in SDL_Event e, AppState app, ref HashSet<Key>? pressed, ref HashSet<MouseButton>? down)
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
                frame.Keys.Clear();
                frame.Buttons.Clear();
                app.TellFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                app.TellPause(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
                app.TellPause(false);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when Keys.Of(e.key.scancode) is not Key.None and var key:
                frame.Keys.Add(key);
                (pressed ??= []).Add(key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP when Keys.Of(e.key.scancode) is not Key.None and var key:
                if (pressed?.Contains(key) == true)
                    tapped.Add(key);
                else
                    frame.Keys.Remove(key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                frame.Text += e.text.GetText();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                frame.Buttons.Add(Button(e.button.button));
                (down ??= []).Add(Button(e.button.button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                if (down?.Contains(Button(e.button.button)) == true)
                    clicked.Add(Button(e.button.button));
                else
                    frame.Buttons.Remove(Button(e.button.button));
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
        if (input.CursorLocked != locked)
            SDL_SetWindowRelativeMouseMode(window.Handle, locked = input.CursorLocked);
        if (input.TextFocus == typing)
            return;
        typing = input.TextFocus;
        if (typing)
            SDL_StartTextInput(window.Handle);
        else
            SDL_StopTextInput(window.Handle);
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
