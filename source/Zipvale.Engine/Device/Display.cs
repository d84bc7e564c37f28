namespace Zipvale.Engine;

/// <summary>
/// A screen that the game draws on. Its size is that of the game's picture, not the monitor's, so that a small window
/// is not taken for a split screen.
/// </summary>
public class Display
{
    /// <summary>Raised when <see cref="All"/> is set.</summary>
    public static event Action? Updated;

    public static Display Main { get; } = new();

    /// <summary>All displays, the main one first.</summary>
    public static IReadOnlyList<Display?> All
    {
        get;
        internal set
        {
            field = value;
            Listeners.Notify(Updated);
        }
    } = [Main];

    /// <summary>In pixels. Setting it requests a window of that size.</summary>
    public virtual (int Width, int Height) RenderingSize
    {
        get => (Screen.Width, Screen.Height);
        set => Window.Current?.Resize(value.Width, value.Height);
    }

    public virtual (int Width, int Height) SystemSize => (Screen.Width, Screen.Height);

    public bool IsActive => All.Contains(this);

    /// <summary>The render texture of the screen's cameras. It keeps its content between frames.</summary>
    public RenderTexture Picture => Graphics.Picture;
}
