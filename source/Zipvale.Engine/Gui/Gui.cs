using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Immediate-mode GUI for developers, drawn in every frame from <see cref="Component.OnImmediateDraw"/>. Elements
/// with an area are placed there, in pixels from the upper left; the others in the open window, below the previous one.
/// </summary>
public static partial class Gui
{
    private static readonly List<GuiItem> s_items = [];
    private static readonly List<Rect> s_covered = [];
    private static readonly GuiPicture s_picture = new();
    private static readonly GuiStyle s_usualButton = new()
    {
        Background = new Color(0.27f, 0.32f, 0.44f, 0.95f),
        Alignment = new Vector2(0.5f),
        Padding = 4,
    };
    private static Vector2 s_pressedAt;

    static Gui() =>
        Application.WorldEmptied += static () =>
        {
            ButtonStyle = s_usualButton;
            s_covered.Clear();
            s_scrolls.Clear();
            s_ways.Clear();
        };

    /// <summary>The default style of labels.</summary>
    public static GuiStyle LabelStyle { get; set; } = new();

    public static GuiStyle BoxStyle { get; set; } =
        new()
        {
            Background = new Color(0, 0, 0, 0.6f),
            Alignment = new Vector2(0.5f, 0),
            Padding = 4,
        };

    public static GuiStyle ButtonStyle { get; set; } = s_usualButton;

    /// <summary>The elements of the last pass, in drawing order.</summary>
    internal static IReadOnlyList<GuiItem> Items => s_items;

    /// <summary>The pointer, in pixels from the upper left.</summary>
    private static Vector2 Pointer => new(Input.MousePosition.X, Screen.Height - Input.MousePosition.Y);

    public static void Label(Rect area, string text, GuiStyle? style = null) =>
        s_items.Add(new GuiItem(area, text, style ?? LabelStyle));

    public static void Box(Rect area, string text, GuiStyle? style = null) =>
        s_items.Add(new GuiItem(area, text, style ?? BoxStyle));

    /// <summary>True in the frame in which a press that began on the button ends on it.</summary>
    public static bool Button(Rect area, string text, GuiStyle? style = null)
    {
        s_covered.Add(area);
        return Press(area, text, style ?? ButtonStyle, null);
    }

    /// <summary>
    /// Whether a window or a button lies over a point, in pixels from the lower left: a press there is not passed to
    /// the game.
    /// </summary>
    public static bool Covers(Vector2 point)
    {
        foreach (var area in s_covered)
        {
            if (area.Contains(new Vector2(point.X, Screen.Height - point.Y)))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>The room that a text needs, with its padding.</summary>
    public static Vector2 SizeOf(string text, GuiStyle style) => GuiPicture.SizeOf(text, style);

    internal static void RunFrame()
    {
        if (Input.MouseWentDown())
        {
            s_pressedAt = Pointer;
        }

        s_items.Clear();
        s_covered.Clear();
        BeginWindows();
        ComponentSchedule.RunImmediateDraws();
        EndWindows();
        s_picture.Show(s_items);
    }

    private static bool Press(Rect area, string text, GuiStyle look, Rect? clip)
    {
        var isPressed = s_disabledCount == 0 && IsPressedIn(area, clip);
        var isOn = isPressed && area.Contains(Pointer);
        s_isPressTaken |= isPressed;
        if (isOn && Input.IsMouseHeld())
        {
            look = look with { Background = Color.Lerp(look.Background, Color.White, 0.3f) };
        }

        s_items.Add(new GuiItem(area, text, Greyed(look), clip));
        return isOn && Input.MouseWentUp() && !Input.WasMouseCancelled;
    }
}

/// <summary>A text and the background behind it.</summary>
/// <param name="Clip">The area outside of which nothing is drawn.</param>
internal readonly record struct GuiItem(Rect Area, string Text, GuiStyle Style, Rect? Clip = null);
