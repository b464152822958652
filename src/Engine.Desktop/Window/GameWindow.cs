using SDL;
using static SDL.SDL3;

namespace LastCamp.Engine.Desktop;

/// <summary>The game's window with a drawing context. Opening fails with a message for players, never with a crash.</summary>
public sealed unsafe class GameWindow : IDisposable
{
    const int LeastWidth = 640, LeastHeight = 360;

    readonly SDL_Window* window;
    readonly SDL_GLContextState* context;
    bool synced;

    GameWindow(SDL_Window* window, SDL_GLContextState* context)
    {
        this.window = window;
        this.context = context;
    }

    internal SDL_Window* Handle => window;

    /// <summary>In real pixels.</summary>
    public (int Width, int Height) Size
    {
        get
        {
            int w, h;
            SDL_GetWindowSizeInPixels(window, &w, &h);
            return (Math.Max(w, 1), Math.Max(h, 1));
        }
    }

    /// <summary>The seconds from one picture of the screen to the next, where showing waits for them; else 0.</summary>
    public double Beat
    {
        get
        {
            SDL_DisplayMode* mode = synced ? SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(window)) : null;
            return mode is not null && mode->refresh_rate > 0 ? 1.0 / mode->refresh_rate : 0;
        }
    }

    public bool FullScreen
    {
        get;
        set
        {
            if (value != field)
                SDL_SetWindowFullscreen(window, field = value);
        }
    }

    /// <summary>Null, with the reason, when there is no display or the graphics driver is too old.</summary>
    public static GameWindow? Open(string title, int width, int height, out string problem)
    {
        problem = "";
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            problem = $"No display was found, so the game can't open its window ({SDL_GetError()}).";
            return null;
        }
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 4);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 1);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        SDL_Window* window = SDL_CreateWindow(title, width, height, flags);
        SDL_GLContextState* context = window is null ? null : SDL_GL_CreateContext(window);
        if (context is null)
        {
            problem = $"The graphics driver can't draw the game: it needs OpenGL 4.1 or newer ({SDL_GetError()}).";
            if (window is not null)
                SDL_DestroyWindow(window);
            SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
            return null;
        }
        SDL_SetWindowMinimumSize(window, Math.Min(LeastWidth, width), Math.Min(LeastHeight, height));
        return new GameWindow(window, context);
    }

    /// <summary>Whether showing waits for the screen's beat, if the driver can.</summary>
    public void Sync(bool wanted) => synced = SDL_GL_SetSwapInterval(wanted ? 1 : 0) && wanted;

    /// <summary>Starts OpenGL for this window.</summary>
    public IGpu CreateGpu() => new GlGpu(name => SDL_GL_GetProcAddress(name));

    /// <summary>Shows what was drawn.</summary>
    public void Show() => SDL_GL_SwapWindow(window);

    public void Dispose()
    {
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }
}
