namespace Zipvale.Engine;

/// <summary>How the device is held.</summary>
public enum ScreenOrientation
{
    Unknown = 0,
    Portrait = 1,
    PortraitUpsideDown = 2,
    LandscapeLeft = 3,
    LandscapeRight = 4,
}

/// <summary>
/// The part of the window that the game fills. Its shape never changes during a run: what is left of a window or
/// monitor of another shape stays black.
/// </summary>
public static class Screen
{
    /// <summary>Dots per inch at which a picture point of the layout is one pixel, and the height that this belongs to.</summary>
    private const float LayoutDpi = 132;
    private const float LayoutHeight = 768;

    /// <summary>In pixels.</summary>
    public static int Width { get; private set; } = 1280;

    /// <summary>In pixels.</summary>
    public static int Height { get; private set; } = 720;

    /// <summary>
    /// Not the monitor's: chosen so that whoever sizes things by density gets the same picture in every window.
    /// </summary>
    public static float Dpi => LayoutDpi * Height / LayoutHeight;

    public static ScreenOrientation Orientation =>
        Width >= Height ? ScreenOrientation.LandscapeLeft : ScreenOrientation.Portrait;

    /// <summary>No notch and no rounded corner: all of it.</summary>
    public static Rect SafeArea => new(0, 0, Width, Height);

    public static bool IsFullScreen { get; internal set; }

    internal static void Resize(int width, int height) => (Width, Height) = (width, height);
}
