using System.Numerics;

namespace Zipvale.Engine;

/// <summary>
/// Windows that can be dragged. Elements that are added before a window's `using` ends are placed in it, from top to
/// bottom.
/// </summary>
public static partial class Gui
{
    private const int PixelsPerNotch = 60;

    private static readonly GuiStyle s_window = new() { Background = new Color(0.07f, 0.08f, 0.13f, 0.97f) };
    private static readonly GuiStyle s_title = new() { Background = new Color(0.2f, 0.3f, 0.5f), Padding = 4 };
    private static readonly GuiStyle s_frame = new() { Background = new Color(1, 1, 1, 0.04f) };
    private static readonly GuiStyle s_bar = new() { Background = new Color(1, 1, 1, 0.4f) };
    private static readonly GuiStyle s_fill = new() { Background = new Color(0.2f, 0.4f, 0.9f) };

    private static readonly Stack<GuiPart> s_parts = new();
    private static readonly List<(string Id, Rect Area)> s_windows = [];
    private static readonly Dictionary<string, Vector2> s_ways = [];
    private static readonly Dictionary<string, (float Scrolled, float Height)> s_scrolls = [];
    private static readonly GuiLabels s_labels = new();
    private static readonly Action s_endWindow = EndWindow;
    private static readonly Action s_endGroup = EndGroup;
    private static readonly Action s_endScroll = EndScroll;
    private static readonly Action s_endDisabled = static () => s_disabledCount--;

    private static Vector2 s_pointerBefore;
    private static string s_pressedWindow = "";
    private static int s_disabledCount;

    /// <summary>Whether a control handles the press, which then does not drag the window.</summary>
    private static bool s_isPressTaken;

    private static Vector2 PointerWay => Pointer - s_pointerBefore;

    /// <summary>
    /// Opens a window, and moves `area` when the window is dragged. Later windows are on top of earlier ones.
    /// </summary>
    /// <param name="id">
    /// Identifies the window from frame to frame. The default is the title, which then must not change.
    /// </param>
    public static GuiScope Window(string title, ref Rect area, GuiStyle? titleStyle = null, string? id = null)
    {
        id ??= title;
        if (s_ways.Remove(id, out var way))
        {
            area = area with { X = area.X + way.X, Y = area.Y + way.Y };
        }

        s_windows.Add((id, area));
        s_covered.Add(area);
        s_items.Add(new GuiItem(area, "", s_window));
        var look = titleStyle is null ? s_title : titleStyle with { Background = s_title.Background };
        var bar = area with { Height = SizeOf(title, look).Y };
        s_items.Add(new GuiItem(bar, title, look, area));
        var room = area with { Y = bar.YMax, Height = MathF.Max(area.YMax - bar.YMax, 0) };
        s_parts.Push(new GuiPart(id, room, room, s_items.Count));
        return new GuiScope(s_endWindow);
    }

    /// <summary>A framed group that is as high as its content.</summary>
    public static GuiScope Group()
    {
        var around = s_parts.Peek();
        var area = new Rect(around.Next.X, around.Next.Y, around.RoomAcross, 1e5f);
        s_parts.Push(new GuiPart(around.Name, area, around.Clip, s_items.Count));
        s_items.Add(new GuiItem(default, "", s_frame));
        return new GuiScope(s_endGroup);
    }

    /// <summary>
    /// A framed list that scrolls by dragging or with the wheel. A size of 0 takes the remaining space, a negative one
    /// leaves that much of it free.
    /// </summary>
    /// <param name="staysAtEnd">Whether the list always shows its last lines, even when more are added.</param>
    public static GuiScope Scroll(string name, Vector2 size = default, bool staysAtEnd = false)
    {
        var around = s_parts.Peek();
        var (path, area) = ($"{around.Name}/{name}", around.Take(size));
        var (scrolled, height) = s_scrolls.GetValueOrDefault(path);
        if (IsPressedIn(area, around.Clip) && Input.IsMouseHeld())
        {
            s_isPressTaken = true;
            scrolled -= PointerWay.Y;
        }

        scrolled -= area.Contains(Pointer) ? Input.Wheel.Y * PixelsPerNotch : 0;
        scrolled = staysAtEnd ? height - area.Height : Math.Min(scrolled, height - area.Height);
        scrolled = MathF.Max(scrolled, 0);
        s_items.Add(new GuiItem(area, "", s_frame, around.Clip));
        s_parts.Push(new GuiPart(path, area, Overlap(area, around.Clip), s_items.Count, scrolled));
        return new GuiScope(s_endScroll);
    }

    /// <summary>If `isEnabled` is false, the elements in the scope are greyed out and cannot be pressed.</summary>
    public static GuiScope Enabled(bool isEnabled)
    {
        s_disabledCount += isEnabled ? 0 : 1;
        return new GuiScope(isEnabled ? static () => { } : s_endDisabled);
    }

    /// <summary>
    /// Places the next element on the same line as the last one: beside it or, if `fromRight` is given, with its left
    /// edge that far from the right edge of the window.
    /// </summary>
    public static void Beside(float fromRight = 0) => s_parts.Peek().PlaceBeside(fromRight);

    public static void Space(float height) => s_parts.Peek().Take(new Vector2(0, height));

    /// <summary>A text in the open window; long lines wrap.</summary>
    public static void Label(string text, GuiStyle? style = null)
    {
        var (part, look) = (s_parts.Peek(), style ?? LabelStyle);
        var (lines, size) = s_labels.Fit(text, look, part.RoomAcross);
        s_items.Add(new GuiItem(part.Take(size), lines, Greyed(look), part.Clip));
    }

    /// <summary>
    /// A button in the open window, by default as large as its text. If `size` is narrower, the text wraps.
    /// </summary>
    public static bool Button(string text, GuiStyle? style = null, Vector2 size = default)
    {
        var (part, look) = (s_parts.Peek(), style ?? ButtonStyle);
        var (lines, fitted) = s_labels.Fit(text, look, size.X > 0 ? size.X : float.PositiveInfinity);
        var needed = fitted + new Vector2(8, 0);
        var area = part.Take(new Vector2(size.X != 0 ? size.X : needed.X, size.Y != 0 ? size.Y : needed.Y));
        return Press(area, lines, look, part.Clip);
    }

    /// <summary>A progress bar, from 0 to 1.</summary>
    public static void Progress(
        float ratio,
        string text,
        Vector2? size = null,
        GuiStyle? style = null,
        Color? fill = null
    )
    {
        var (part, look) = (s_parts.Peek(), style ?? BoxStyle);
        var area = part.Take(size ?? new Vector2(0, SizeOf(text, look).Y));
        var filled = s_fill with { Background = fill ?? s_fill.Background };
        s_items.Add(new GuiItem(area, "", look, part.Clip));
        s_items.Add(new GuiItem(area with { Width = area.Width * Math.Clamp(ratio, 0, 1) }, "", filled, part.Clip));
        s_items.Add(new GuiItem(area, text, look with { Background = Color.Clear }, part.Clip));
    }

    private static void BeginWindows()
    {
        if (Input.MouseWentDown())
        {
            s_pressedWindow = s_windows.FindLast(static window => window.Area.Contains(Pointer)).Id ?? "";
        }

        s_windows.Clear();
        s_isPressTaken = false;
    }

    /// <summary>Ends the pass, and closes the parts that an exception left open.</summary>
    private static void EndWindows()
    {
        s_parts.Clear();
        s_labels.EndPass();
        s_disabledCount = 0;
        s_pointerBefore = Pointer;
    }

    private static void EndWindow()
    {
        var id = s_parts.Pop().Name;
        if (id == s_pressedWindow && Input.IsMouseHeld() && !s_isPressTaken && PointerWay != Vector2.Zero)
        {
            s_ways[id] = PointerWay;
        }
    }

    private static void EndGroup()
    {
        var group = s_parts.Pop();
        var area = s_parts.Peek().Take(new Vector2(group.Area.Width, group.Height));
        s_items[group.FrameItem] = new GuiItem(area, "", s_frame, group.Clip);
    }

    private static void EndScroll()
    {
        var list = s_parts.Pop();
        s_scrolls[list.Name] = (list.Scrolled, list.Height);
        if (list.Height > list.Area.Height)
        {
            var share = list.Area.Height / list.Height;
            var top = list.Area.Y + list.Scrolled * share;
            s_items.Add(
                new GuiItem(new Rect(list.Area.XMax - 4, top, 3, list.Area.Height * share), "", s_bar, list.Clip)
            );
        }
    }

    private static GuiStyle Greyed(GuiStyle style) =>
        s_disabledCount > 0 ? style with { Color = style.Color.WithAlpha(style.Color.A * 0.4f) } : style;

    /// <summary>Whether the press began in the area, and no other window lay above it.</summary>
    private static bool IsPressedIn(Rect area, Rect? clip) =>
        area.Contains(s_pressedAt)
        && clip?.Contains(s_pressedAt) != false
        && s_pressedWindow == (s_parts.Count > 0 ? s_windows[^1].Id : "");

    private static Rect Overlap(Rect a, Rect b)
    {
        var (x, y) = (MathF.Max(a.X, b.X), MathF.Max(a.Y, b.Y));
        return new Rect(x, y, MathF.Max(MathF.Min(a.XMax, b.XMax) - x, 0), MathF.Max(MathF.Min(a.YMax, b.YMax) - y, 0));
    }
}
