using SDL;
using static SDL.SDL3;

namespace Zipvale.Engine;

/// <summary>
/// The native window with its drawing context. Its content keeps the shape that it was opened with; a window or
/// monitor of another shape shows bands.
/// </summary>
internal sealed unsafe class Window : IDisposable
{
    private readonly float _aspect;
    private readonly bool _isOffscreen;
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;

    public Window(Options options)
    {
        _aspect = (float)options.Width / options.Height;
        _isOffscreen = options.IsOffscreen;

        // Hints do not outlive SDL_Quit, so they are set before every start.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        if (_isOffscreen)
        {
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        }

        SDL_SetAppMetadata(Application.ProductName, Application.Version, Application.Identifier);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO))
        {
            throw new StartFailure(
                $"There is no screen to open a window on ({SDL_GetError()}); --offscreen runs without one."
            );
        }

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 0);
        _window = SDL_CreateWindow(
            Application.ProductName,
            options.Width,
            options.Height,
            SDL_WindowFlags.SDL_WINDOW_OPENGL
                | SDL_WindowFlags.SDL_WINDOW_RESIZABLE
                | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY
        );
        _context = _window is null ? null : SDL_GL_CreateContext(_window);
        if (_context is null)
        {
            var reason = SDL_GetError();
            Dispose();
            throw new StartFailure($"This machine cannot draw: OpenGL 3.3 is missing ({reason}).");
        }

        Graphics.Start(static name => SDL_GL_GetProcAddress(name));
        SDL_GL_SetSwapInterval(_isOffscreen ? 0 : 1);
        FitContent();
    }

    public bool IsMinimised { get; private set; }

    /// <summary>Where the picture goes within the window, in pixels from the lower left.</summary>
    public (int X, int Y, int Width, int Height) Content { get; private set; }

    /// <summary>Takes in what the system tells.</summary>
    public void TakeEvents()
    {
        SDL_Event told;
        while (SDL_PollEvent(&told))
        {
            Take(told);
        }
    }

    /// <summary>Sleeps until the system tells something.</summary>
    public static void WaitForEvents() => SDL_WaitEventTimeout(null, 250);

    /// <summary>Shows the picture that was drawn.</summary>
    public void Show()
    {
        Graphics.Present(Content.X, Content.Y);
        SDL_GL_SwapWindow(_window);
    }

    public void Dispose()
    {
        Graphics.Stop();
        if (_context is not null)
        {
            SDL_GL_DestroyContext(_context);
        }

        if (_window is not null)
        {
            SDL_DestroyWindow(_window);
        }

        SDL_Quit();
    }

    private void Take(in SDL_Event told)
    {
        switch (told.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                Application.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                FitContent();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                IsMinimised = true;
                Application.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                IsMinimised = false;
                Application.SetPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                Application.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Application.SetFocus(false);
                break;
        }
    }

    private void FitContent()
    {
        int width,
            height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        var (contentWidth, contentHeight) =
            width > height * _aspect
                ? ((int)MathF.Round(height * _aspect), height)
                : (width, (int)MathF.Round(width / _aspect));
        Content = ((width - contentWidth) / 2, (height - contentHeight) / 2, contentWidth, contentHeight);
        Screen.Resize(contentWidth, contentHeight);
    }
}
