using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Zipvale.Engine;

/// <summary>
/// The native window with its drawing context. Its content keeps the shape that it was opened with; a window or
/// monitor of another shape shows bands.
/// </summary>
internal sealed unsafe partial class Window : IDisposable
{
    private readonly float _aspect;
    private readonly bool _isOffscreen;
    private readonly SDL_Window* _window;
    private readonly SDL_GLContextState* _context;
    private readonly double _framePeriod;
    private readonly Gamepads _gamepads = new();
    private readonly Pen _pen = new();
    private int _pixelWidth;
    private int _pixelHeight;

    /// <summary>How many of the window's pixels one drawn pixel is wide and high: 2 for a halved picture.</summary>
    private int _enlargement = 1;

    public Window(Options options)
    {
        _aspect = (float)options.Width / options.Height;
        _isOffscreen = options.IsOffscreen;

        // Hints do not outlive SDL_Quit, so they are set before every start.
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0"u8);
        SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0"u8);
        // A pen counts as a finger; otherwise each of its taps would arrive a second time as a click.
        SDL_SetHint(SDL_HINT_PEN_MOUSE_EVENTS, "0"u8);
        if (_isOffscreen)
        {
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
            MoveSoftwareDrawingAside();
        }
        else if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null)
        {
            // Wayland is not available then, and its library would print errors on the terminal.
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "x11"u8);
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
        if (_window is not null && !_isOffscreen && !options.HasSize)
        {
            SuitMonitor(options);
        }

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
        _framePeriod = 1 / RefreshRate();
        Application.SetFocus(HasFocus());
        Current = this;
    }

    /// <summary>The one window of the program, once it is open.</summary>
    public static Window? Current { get; private set; }

    public bool IsOffscreen => _isOffscreen;

    public bool IsFullScreen
    {
        get => (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0;
        set => SDL_SetWindowFullscreen(_window, value);
    }

    /// <summary>The picture's position in the window, in pixels from the lower left.</summary>
    public (int X, int Y, int Width, int Height) Content { get; private set; }

    /// <summary>
    /// If the program was started on Windows without a terminal, shows a sentence in a message box instead, and waits
    /// until the box is closed.
    /// </summary>
    public static void ShowWithoutTerminal(string sentence)
    {
        if (OperatingSystem.IsWindows() && GetConsoleWindow() == 0)
        {
            var kind = SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR;
            SDL_ShowSimpleMessageBox(kind, Application.ProductName, sentence, null);
        }
    }

    /// <summary>Handles the system's events.</summary>
    public void TakeEvents()
    {
        SDL_Event sdlEvent;
        while (SDL_PollEvent(&sdlEvent))
        {
            Take(sdlEvent);
        }
    }

    /// <summary>
    /// Sets the window's icon, except on Windows, where that of the executable is sharper because it has several sizes.
    /// </summary>
    public void SetIcon(string path)
    {
        if (
            _isOffscreen
            || OperatingSystem.IsWindows()
            || Resources.FindFile(path, [".png"]) is not { } file
            || PixelData.Decode(File.ReadAllBytes(file)) is not { } icon
        )
        {
            return;
        }

        fixed (Color32* pixels = icon.Pixels)
        {
            var format = SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888;
            var surface = SDL_CreateSurfaceFrom(icon.Width, icon.Height, format, (nint)pixels, icon.Width * 4);
            SDL_FlipSurface(surface, SDL_FlipMode.SDL_FLIP_VERTICAL);
            SDL_SetWindowIcon(_window, surface);
            SDL_DestroySurface(surface);
        }
    }

    public void Minimise() => SDL_MinimizeWindow(_window);

    /// <summary>Asks for a size in pixels; the system answers with an event.</summary>
    public void Resize(int width, int height)
    {
        var density = SDL_GetWindowPixelDensity(_window);
        SDL_SetWindowSize(_window, (int)MathF.Round(width / density), (int)MathF.Round(height / density));
    }

    /// <summary>Fits the picture into the window, after a change of the window's size or the quality.</summary>
    public void FitContent()
    {
        int width,
            height;
        SDL_GetWindowSizeInPixels(_window, &width, &height);
        var (contentWidth, contentHeight) =
            width > height * _aspect
                ? ((int)MathF.Round(height * _aspect), height)
                : (width, (int)MathF.Round(width / _aspect));
        (_pixelWidth, _pixelHeight) = (width, height);
        Content = ((width - contentWidth) / 2, (height - contentHeight) / 2, contentWidth, contentHeight);
        // A new window on a monitor at 200 % has fewer pixels than a 4K monitor, but four times those of the benchmark.
        var largest = SDL_GetWindowDisplayScale(_window) >= 2 ? 3_000_000 : 4_000_000;
        _enlargement = Quality.HalvesLargePictures && contentWidth * contentHeight > largest ? 2 : 1;
        Screen.Resize(contentWidth / _enlargement, contentHeight / _enlargement);
    }

    public static string LabelOf(Key key) =>
        SDL_GetKeyName(SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, true))
            is { Length: > 0 } label
            ? label
            : key.ToString();

    /// <summary>
    /// Turns text input, with the input methods of each language, on or off. It is on only while a control needs it.
    /// </summary>
    private void TakeText(bool isWanted)
    {
        if (isWanted == (bool)SDL_TextInputActive(_window))
        {
            return;
        }

        if (isWanted)
        {
            SDL_StartTextInput(_window);
        }
        else
        {
            SDL_StopTextInput(_window);
        }
    }

    /// <summary>Shows what was drawn, and waits for the monitor if the driver synchronises with it.</summary>
    public void Present()
    {
        TakeText(Input.WantsText);
        Graphics.Present(Content);
        SDL_GL_SwapWindow(_window);
        if (!_isOffscreen)
        {
            // Gamepads are started only after the first picture, which the search for devices must not delay.
            _gamepads.Start();
        }
    }

    /// <summary>
    /// Sleeps while the window is minimised, and most of the time while another window has the focus, because the game
    /// then stands still. If showing the frame did not wait for the monitor, also sleeps until the frame's time is over.
    /// </summary>
    public void WaitForNextFrame(long frameStart)
    {
        while (Application.IsPaused && !Application.IsQuitRequested)
        {
            SDL_WaitEventTimeout(null, 250);
            Time.AdvanceUnscaled(Stopwatch.GetElapsedTime(frameStart).TotalSeconds);
            TakeEvents();
        }

        if (!Application.HasFocus && !Scenes.IsLoading)
        {
            SDL_WaitEventTimeout(null, 200);
        }

        var left = _framePeriod - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (left > _framePeriod * 0.2)
        {
            SDL_DelayPrecise((ulong)(left * 1e9));
        }
    }

    public void Dispose()
    {
        Current = null;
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

    private void Take(in SDL_Event sdlEvent)
    {
        switch (sdlEvent.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                Application.Quit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED:
                FitContent();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED:
                Application.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED:
            case SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                Application.SetPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                Application.SetFocus(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Input.Post(new InputEvent(InputKind.ReleaseAll));
                Application.SetFocus(false);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                Input.Post(new InputEvent(InputKind.MouseMove, 0, MousePoint(sdlEvent.motion.x, sdlEvent.motion.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN:
                // Without a window manager, a click does not bring back the focus.
                Application.SetFocus(true);
                TakeMouseButton(InputKind.MouseDown, sdlEvent.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                TakeMouseButton(InputKind.MouseUp, sdlEvent.button);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                Input.Post(new InputEvent(InputKind.Wheel, Position: new Vector2(sdlEvent.wheel.x, sdlEvent.wheel.y)));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Application.SetFocus(true);
                TakeFinger(InputKind.FingerDown, sdlEvent.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                TakeFinger(InputKind.FingerMove, sdlEvent.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                TakeFinger(InputKind.FingerUp, sdlEvent.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TakeFinger(InputKind.FingerCancel, sdlEvent.tfinger);
                Java.Player.currentActivity.ReportCancelledTouch();
                break;
            case SDL_EventType.SDL_EVENT_PEN_AXIS:
                _pen.Change(sdlEvent.paxis.axis, sdlEvent.paxis.value);
                _pen.Report(MousePoint(sdlEvent.paxis.x, sdlEvent.paxis.y));
                break;
            case SDL_EventType.SDL_EVENT_PEN_MOTION:
                _pen.Report(MousePoint(sdlEvent.pmotion.x, sdlEvent.pmotion.y));
                break;
            case SDL_EventType.SDL_EVENT_PEN_UP:
                // Some systems report no pressure of 0.
                _pen.Change(SDL_PenAxis.SDL_PEN_AXIS_PRESSURE, 0);
                _pen.Report(MousePoint(sdlEvent.ptouch.x, sdlEvent.ptouch.y));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                TakeKeyDown(sdlEvent.key);
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                Input.Post(new InputEvent(InputKind.KeyUp, (long)sdlEvent.key.scancode));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Input.Post(new InputEvent(InputKind.Text, Text: sdlEvent.text.GetText()));
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED when !sdlEvent.adevice.recording:
                Speakers.OnDeviceAdded();
                break;
            default:
                _gamepads.Take(sdlEvent);
                break;
        }
    }

    private void TakeKeyDown(in SDL_KeyboardEvent key)
    {
        var withAlt = (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;
        if (
            key.scancode == SDL_Scancode.SDL_SCANCODE_F11
            || key.scancode == SDL_Scancode.SDL_SCANCODE_RETURN && withAlt
        )
        {
            if (!key.repeat)
            {
                IsFullScreen = !IsFullScreen;
            }

            return;
        }

        Input.Post(new InputEvent(InputKind.KeyDown, (long)key.scancode));
    }

    private void TakeMouseButton(InputKind kind, in SDL_MouseButtonEvent sdlEvent)
    {
        // The system counts left, middle, right; the game primary, secondary, middle.
        var button = sdlEvent.Button switch
        {
            SDLButton.SDL_BUTTON_LEFT => 0,
            SDLButton.SDL_BUTTON_RIGHT => 1,
            SDLButton.SDL_BUTTON_MIDDLE => 2,
            _ => (int)sdlEvent.Button - 1,
        };
        Input.Post(new InputEvent(kind, button, MousePoint(sdlEvent.x, sdlEvent.y)));
    }

    /// <summary>
    /// Finger positions are normalised to the window. A finger's number is unique only on its own device: under Wayland,
    /// the pen and the first finger share one.
    /// </summary>
    private void TakeFinger(InputKind kind, in SDL_TouchFingerEvent sdlEvent) =>
        Input.Post(
            new InputEvent(
                kind,
                HashCode.Combine(sdlEvent.touchID, sdlEvent.fingerID),
                ContentPoint(sdlEvent.x * _pixelWidth, sdlEvent.y * _pixelHeight)
            )
        );

    /// <summary>Mouse positions are in the window's own units, which may be larger than pixels.</summary>
    private Vector2 MousePoint(float x, float y)
    {
        var density = SDL_GetWindowPixelDensity(_window);
        return ContentPoint(x * density, y * density);
    }

    /// <summary>
    /// Converts a point from the window's upper left to one from the content's lower left, in drawn pixels.
    /// </summary>
    private Vector2 ContentPoint(float x, float y) =>
        new Vector2(x - Content.X, _pixelHeight - y - Content.Y) / _enlargement;

    /// <summary>
    /// Moves software rendering to separate threads, where it neither slows the game down nor counts as the game's
    /// work. The drawing library reads these variables from the native environment when it starts.
    /// </summary>
    private static void MoveSoftwareDrawingAside()
    {
        _ = SDL_setenv_unsafe("mesa_glthread"u8, "true"u8, 0);
        _ = SDL_setenv_unsafe("MESA_DEBUG"u8, "silent"u8, 0);
    }

    /// <summary>
    /// Whether the window has opened in front; there is no event if it has not. Wayland gives no window the focus if
    /// there is no keyboard.
    /// </summary>
    private bool HasFocus() =>
        _isOffscreen
        || !SDL_HasKeyboard()
        || (SDL_GetWindowFlags(_window) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;

    private double RefreshRate()
    {
        var mode = _isOffscreen ? null : SDL_GetCurrentDisplayMode(SDL_GetDisplayForWindow(_window));
        return mode is not null && mode->refresh_rate >= 24 ? mode->refresh_rate : 60;
    }

    /// <summary>
    /// Enlarges the new window by the monitor's scale if the system does not, and keeps it off the taskbar.
    /// </summary>
    private void SuitMonitor(Options options)
    {
        SDL_Rect space;
        var display = SDL_GetDisplayForWindow(_window);
        if (!SDL_GetDisplayUsableBounds(display, &space))
        {
            return;
        }

        var scale = SDL_GetWindowDisplayScale(_window) / SDL_GetWindowPixelDensity(_window);
        var (width, height) = SizeOn(space, scale, options);
        SDL_SetWindowSize(_window, width, height);
        var centre = (int)SDL_WINDOWPOS_CENTERED_DISPLAY(display);
        SDL_SetWindowPosition(_window, centre, centre);
    }

    /// <summary>The size of a new window: enlarged by the scale, but at most nine tenths of the space.</summary>
    internal static (int Width, int Height) SizeOn(SDL_Rect space, float scale, Options options)
    {
        scale = MathF.Min(scale, 0.9f * MathF.Min((float)space.w / options.Width, (float)space.h / options.Height));
        // The width follows from the rounded height, so that no band of a pixel is left beside the picture.
        var height = (int)(options.Height * scale);
        return ((int)MathF.Round((float)height * options.Width / options.Height), height);
    }

    [LibraryImport("kernel32")]
    private static partial nint GetConsoleWindow();
}
