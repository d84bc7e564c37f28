using SDL;

namespace Zipvale.Engine;

/// <summary>The orientation of the device.</summary>
public enum ScreenOrientation
{
    Unknown = 0,
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4,

    /// <summary>For settings only: any allowed orientation.</summary>
    AutoRotation = 5,
}

public enum FullScreenMode
{
    Windowed,
    FullScreenWindow,
}

/// <summary>Whether the screen dims without touches.</summary>
public enum SleepTimeout
{
    SystemSetting,
    NeverSleep,
}

/// <summary>
/// The part of the window that the game fills. Its shape never changes during a run: what is left of a window or
/// monitor of another shape stays black.
/// </summary>
public static class Screen
{
    /// <summary>The height of the screen in units of the layout.</summary>
    private const float LayoutHeight = 768;

    /// <summary>The value of <see cref="Dpi"/> when one unit is one pixel.</summary>
    private const float LayoutDpi = 132;

    private static readonly HashSet<ScreenOrientation> s_barredOrientations = [];

    /// <summary>Raised when <see cref="Width"/> or <see cref="Height"/> has changed.</summary>
    public static event Action? Resized;

    /// <summary>In pixels.</summary>
    public static int Width { get; private set; } = 1280;

    /// <summary>In pixels.</summary>
    public static int Height { get; private set; } = 720;

    /// <summary>Pixels per unit of the layout.</summary>
    public static float Scale => Height / LayoutHeight;

    /// <summary>
    /// A nominal density instead of the monitor's, so that sizes derived from it are the same in every window.
    /// </summary>
    public static float Dpi => LayoutDpi * Scale;

    /// <summary>A window is never rotated: its shape decides.</summary>
    public static ScreenOrientation Orientation =>
        Width >= Height ? ScreenOrientation.LandscapeLeft : ScreenOrientation.Portrait;

    /// <summary>This is only recorded, like the allowed orientations, and has no effect.</summary>
    public static ScreenOrientation RequestedOrientation { get; set; } = ScreenOrientation.AutoRotation;

    /// <summary>From 0 to 1. Only recorded: a monitor has its own control.</summary>
    public static float Brightness { get; set; } = 1;

    public static Rect[] Cutouts => [];

    /// <summary>The whole screen, because it has no notch and no rounded corners.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);

    public static bool IsFullScreen
    {
        get => Window.Current?.IsFullScreen ?? false;
        set => Window.Current?.IsFullScreen = value;
    }

    /// <summary>While true, the system does not dim the screen without touches.</summary>
    public static bool StaysAwake
    {
        get;
        set
        {
            field = value;
            if (Window.Current is not null)
            {
                _ = value ? SDL3.SDL_DisableScreenSaver() : SDL3.SDL_EnableScreenSaver();
            }
        }
    }

    public static void AllowRotation(ScreenOrientation orientation, bool isAllowed) =>
        _ = isAllowed ? s_barredOrientations.Remove(orientation) : s_barredOrientations.Add(orientation);

    internal static void Resize(int width, int height)
    {
        if ((Width, Height) != (width, height))
        {
            (Width, Height) = (width, height);
            Listeners.Notify(Resized);
        }
    }
}
