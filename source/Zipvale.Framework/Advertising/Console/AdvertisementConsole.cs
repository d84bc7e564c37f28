using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Logs every decision of the ad code. Developers read them in a window; a release build drops them.</summary>
public sealed class AdvertisementConsole : GUIWindow
{
    public const string TemplatePath = "Debug/AdvertisementConsole";

    private const int MaxLines = 200;

    private static readonly Color[] s_colors = [new(0, 1, 0), new(1, 1, 1), new(1, 235 / 255f, 4 / 255f), new(1, 0, 0)];
    private static List<AdvertisementEvent>? s_consoleContents;
    private static AdvertisementConsole? s_instance;
    private static bool s_scrollsToBottom;

    internal ToggleAdvertisementConsoleButton? _toggleButton;

    private readonly (string Name, eLevel? Level)[] _toggles =
    [
        ("All", null),
        (nameof(eLevel.SUCCESS), eLevel.SUCCESS),
        (nameof(eLevel.INFO), eLevel.INFO),
        (nameof(eLevel.WARNING), eLevel.WARNING),
        (nameof(eLevel.ERROR), eLevel.ERROR),
    ];
    private GuiStyle[] _styles = [];
    private eLevel? _filter;

    static AdvertisementConsole() =>
        Application.WorldEmptied += static () =>
        {
            ClearConsole();
            ShowGUIConsole = false;
        };

    public enum eLevel
    {
        SUCCESS = 0,
        INFO = 1,
        WARNING = 2,
        ERROR = 3,
    }

    public static bool ShowGUIConsole { get; set; }

    /// <summary>The latest lines, oldest first.</summary>
    public static IReadOnlyList<AdvertisementEvent> Lines => Contents;

    protected override string Title => "Ads";

    /// <summary>The list of lines, which is created on first use: a release build has none.</summary>
    private static List<AdvertisementEvent> Contents => s_consoleContents ??= [];

    public static void Load()
    {
        if (!AdvertisingBuildInfo.IsDevelopmentBuild || s_instance != null)
        {
            return;
        }

        if (!Resources.Exists(TemplatePath))
        {
            Zazoriv.LogError(
                "Could not find the Resource AdvertisementConsole, please check the Resources folder in the AdvertisementHelper module"
            );
            return;
        }

        SceneObject.Copy(Resources.Load<SceneObject>(TemplatePath)!).KeepAcrossScenes();
    }

    public static void LogMessage(eLevel level, ref ConsoleLine text) => LogMessage(level, text.Take());

    public static void LogMessage(eLevel level, string text)
    {
        if (AdvertisingBuildInfo.IsDevelopmentBuild)
        {
            Contents.Add(new AdvertisementEvent(text, level));
            RefreshConsole();
        }
    }

    public static void LogServiceResponse(eLevel level, ref ConsoleLine text) => LogServiceResponse(level, text.Take());

    public static void LogServiceResponse(eLevel level, string text) => LogMessage(level, $"|-> SDK response: {text}");

    public static void ToggleGUIConsole(bool show) => ShowGUIConsole = show;

    public static void SetToggleButtonVisibility(bool visible) =>
        s_instance.OrNull()?._toggleButton.OrNull()?.SetVisible(visible);

    public static void RefreshConsole()
    {
        Contents.RemoveRange(0, Math.Max(Contents.Count - MaxLines, 0));
        ScrollToBottom();
    }

    public static void ClearConsole() => s_consoleContents?.Clear();

    public static void ScrollToBottom() => s_scrollsToBottom = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        s_instance = this;
        _styles = Array.ConvertAll(
            s_colors,
            static color => Gui.LabelStyle with { Color = color, FontSize = FontSize }
        );
        SetToggleButtonVisibility(false);
    }

    protected override void OnImmediateDraw()
    {
        if (ShowGUIConsole)
        {
            base.OnImmediateDraw();
        }
        else
        {
            EnableTouches();
        }
    }

    protected override void DrawConsoleWindow()
    {
        if (Gui.Button("Clear Console"))
        {
            ClearConsole();
        }

        foreach (var (name, level) in _toggles)
        {
            Gui.Beside();
            using var enabled = Gui.Enabled(_filter != level);
            if (Gui.Button(name))
            {
                _filter = level;
                RefreshConsole();
            }
        }

        // Follows new lines until the developer drags the list.
        s_scrollsToBottom &= !Input.IsMouseHeld();
        using var scroll = Gui.Scroll("Lines", staysAtEnd: s_scrollsToBottom);
        foreach (var (log, level) in Contents)
        {
            if (level == (_filter ?? level))
            {
                Gui.Label(log, _styles[(int)level]);
            }
        }
    }

    public readonly record struct AdvertisementEvent(string Log, eLevel Level);
}
