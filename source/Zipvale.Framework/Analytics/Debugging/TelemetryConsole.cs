/*
 * Collects what TavroTelemetry reports and draws it in a scaled window. Load copies the template
 * and registers the copy for four kinds of callbacks, each of which adds an entry to the static
 * list. OnImmediateDraw then shows the list beside a column of buttons. Entries are collected even
 * while the window is hidden. The list and display state are static, and emptying the world clears
 * the list.
 */
using System.Numerics;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A testers' window that lists events and user properties as they are logged, and mails the collected event names. It
/// shows only while the configuration "Telemetry" says so.
/// </summary>
public sealed class TelemetryConsole
    : Component,
        IEventHandler,
        ISavedEventHandler,
        ITimedEventHandler,
        IUserPropertyHandler
{
    private const string ShowParametersKey = "TelemetryConsole.ShowParameters";
    private const string ShowUserPropertiesKey = "TelemetryConsole.ShowUserProperties";

    // On a screen of 1024 x 768; other screens stretch the window.
    private const float WindowWidth = 900;
    private const float WindowHeight = 600;
    private const float CollapsedHeight = 120;
    private const float ButtonWidth = 100;
    private const int FontSize = 14;

    /// <summary>
    /// Grows with each callback and is cleared only when the world is emptied.
    /// </summary>
    private static readonly List<BaseEvent> s_entries = [];
    private static TelemetryConsole? s_loaded;
    private static bool s_isCollapsed;
    private static bool s_showsParameters;
    private static bool s_showsUserProperties = true;
    /// <summary>
    /// Set by each new entry; holding the mouse over the window clears it.
    /// </summary>
    private static bool s_scrollsToEnd;
    /// <summary>
    /// Screen size divided by 1024 x 768, computed once at creation.
    /// </summary>
    private static Vector2 s_scale;

    /// <summary>
    /// Distinct names logged in this run, so a repeated event raises the title's count only once.
    /// Events loaded from an earlier run are left out.
    /// </summary>
    private readonly HashSet<string> _eventNames = [];
    private GuiStyle _white = null!;
    private GuiStyle _red = null!;
    private GuiStyle _cyan = null!;
    private GuiStyle _button = null!;

    static TelemetryConsole() =>
        Application.WorldEmptied += static () =>
        {
            s_entries.Clear();
            (s_isCollapsed, s_showsUserProperties) = (false, true);
        };

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<BaseEvent> Entries => s_entries;

    /// <summary>The window's area on a screen of 1024 x 768, relative to the upper left corner.</summary>
    public static Rect WindowRect { get; set; }

    /// <summary>
    /// Creates the console from its template, once, and subscribes it to everything that is logged from now on.
    /// </summary>
    public static void Load(string templatePath)
    {
        // Later calls return here once the console exists. If the template is missing nothing is
        // stored, so the next call tries again.
        if (s_loaded != null || Resources.Load<TelemetryConsole>(templatePath).OrNull() is not { } template)
        {
            return;
        }

        s_loaded = SceneObject.Copy(template);
        // Each interface has its own registration; OnDestroyed withdraws them with one
        // RemoveHandler call.
        TavroTelemetry.AddEventHandler(s_loaded);
        TavroTelemetry.AddSavedEventHandler(s_loaded);
        TavroTelemetry.AddTimedEventHandler(s_loaded);
        TavroTelemetry.AddUserPropertyHandler(s_loaded);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        // A screen of 1920 x 1080 gives (1.875, 1.40625).
        s_scale = new Vector2(Screen.Width / 1024f, Screen.Height / 768f);
        WindowRect = new Rect(62, 84, WindowWidth, WindowHeight);
        // The font follows the height alone: at 1080 lines, 14 * 1.40625 = 19.6875 is rounded to
        // 20.
        _white = Gui.LabelStyle with { FontSize = (int)MathF.Round(FontSize * s_scale.Y) };
        (_red, _cyan) = (_white with { Color = new Color(1, 0, 0) }, _white with { Color = new Color(0, 1, 1) });
        _button = Gui.ButtonStyle with { FontSize = _white.FontSize };
        SceneObject.KeepAcrossScenes();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        TavroTelemetry.RemoveHandler(this);
    }

    protected override void OnImmediateDraw()
    {
        // Checked at each draw, because a later configuration can switch the console off after it
        // was loaded.
        if (!TavroTelemetry.IsConsoleEnabled)
        {
            return;
        }

        var title =
            $"Telemetry EventsTotal No Events: {TavroTelemetry.GetTotalEventCounts()}"
            + $" Event count for Current Session: {_eventNames.Count}";
        // WindowRect stays in units of the 1024 x 768 screen and is scaled only for drawing: at
        // scale 2 the corner (62, 84) is drawn at (124, 168).
        var (corner, size) = (WindowRect.Min * s_scale, WindowRect.Size * s_scale);
        var area = new Rect(corner.X, corner.Y, size.X, size.Y);
        using var window = Gui.Window(title, ref area, _button, nameof(TelemetryConsole));
        // Converts a drag back to those units: at scale 2, moving 20 pixels adds 10. Only the
        // position is taken over, so the height remains what "Collapse" has set.
        var moved = (area.Min - corner) / s_scale;
        WindowRect = WindowRect with { X = WindowRect.X + moved.X, Y = WindowRect.Y + moved.Y };
        // The saved value is authoritative and overwrites the field at each draw.
        s_showsParameters = Preferences.GetInt(ShowParametersKey) == 1;
        DrawEntries();
        Gui.Beside();
        DrawButtons();
    }

    public void OnEventLogged(string name, IDictionary<string, string>? parameters, bool isWhitelisted)
    {
        OnEventLoaded(name, parameters, isWhitelisted);
        _eventNames.Add(name);
    }

    /// <summary>
    /// Lists the event without counting its name; OnEventLogged adds the count.
    /// </summary>
    public void OnEventLoaded(string name, IDictionary<string, string>? parameters, bool isWhitelisted) =>
        Add(new TelemetryEvent(name, isWhitelisted, Copy(parameters)));

    /// <summary>
    /// Start and end of a timed event each get an entry, but their common name counts once.
    /// </summary>
    public void OnTimedEventStarted(string name, IDictionary<string, string>? parameters, bool isWhitelisted) =>
        OnEventLogged(name, parameters, isWhitelisted);

    public void OnTimedEventEnded(string name, IDictionary<string, string>? parameters, bool isWhitelisted) =>
        OnEventLogged(name, parameters, isWhitelisted);

    public void OnUserPropertyUpdated(string name, string? value) => Add(new UserPropertyEvent(name, value, null));

    /// <summary>
    /// The empty value makes DrawEntries show the name alone; the added values appear as
    /// parameters.
    /// </summary>
    public void OnUserPropertyUpdated(string name, IDictionary<string, string> parameters) =>
        Add(new UserPropertyEvent(name, "", Copy(parameters)));

    /// <param name="isQaEmail">Whether to flag each name: 1 if logged with `ignoreWhitelist`, else 0.</param>
    public static void SendEmail(bool isQaEmail)
    {
        var (appName, recipients) = (TavroTelemetry.AppName, TavroTelemetry.EmailRecipient);
        // In the editor the mail is only announced in the log.
        if (Application.IsEditor)
        {
            Zazoriv.Log($"Sending Telemetry Event Names e-mail to {recipients} for app: {appName}");
            return;
        }

        // A name "LEVEL_UP" with the value 1 becomes "LEVEL_UP(1)" for QA and "LEVEL_UP"
        // otherwise, one per line.
        var lines = TavroTelemetry.TelemetryEventNames.Select(pair =>
            isQaEmail ? $"{pair.Key}({pair.Value})\n" : $"{pair.Key}\n"
        );
        var subject = $"Telemetry Event Names - {appName} - GooglePlay";
        EmailManager.SendEmail(recipients, subject, string.Concat(lines), false, null, null, null, isHtml: false);
    }

    /// <summary>Copies the parameters, because callers may still change them.</summary>
    private static Dictionary<string, string>? Copy(IDictionary<string, string>? parameters) =>
        parameters?.ToDictionary();

    private static void Add(BaseEvent entry)
    {
        s_entries.Add(entry);
        s_scrollsToEnd = true;
    }

    private void DrawEntries()
    {
        const float Gaps = 12;
        // Stops following new entries while the tester holds the mouse over the window, so the
        // list can be read. The next entry turns it on again.
        s_scrollsToEnd &= !(Input.IsMouseHeld() && Gui.Covers(Input.MousePosition));
        // The negative width is that of the button column plus the gap: at a horizontal scale of
        // 2, -200 - 12 = -212.
        using var list = Gui.Scroll("Entries", new Vector2(-ButtonWidth * s_scale.X - Gaps, 0), s_scrollsToEnd);
        foreach (var entry in s_entries)
        {
            if (entry is TelemetryEvent logged)
            {
                // Red marks events that were reported as not whitelisted.
                Gui.Label(logged.EventName ?? "", logged.IsWhitelisted ? _white : _red);
            }
            else if (entry is UserPropertyEvent(var name, var value, _) && s_showsUserProperties)
            {
                // A property "LEVEL" with the value "3" reads "LEVEL=3"; without a value only the
                // name is shown.
                Gui.Label(string.IsNullOrEmpty(value) ? name : $"{name}={value}", _cyan);
            }

            if (s_showsParameters && entry.Parameters is { } parameters)
            {
                foreach (var (key, text) in parameters)
                {
                    Gui.Label($"   {key}={text}", _white);
                }
            }
        }
    }

    private void DrawButtons()
    {
        using var column = Gui.Scroll("Buttons");
        if (Button("Collapse"))
        {
            s_isCollapsed = !s_isCollapsed;
            // Changes the height alone, so the window keeps the place it was dragged to.
            WindowRect = WindowRect with { Height = s_isCollapsed ? CollapsedHeight : WindowHeight };
        }

        if (Button("E-Mail"))
        {
            SendEmail(isQaEmail: false);
        }

        if (Button($"Parameters: {s_showsParameters}"))
        {
            s_showsParameters = !s_showsParameters;
            // Must be saved, because the next draw reads the preference and would otherwise undo
            // the change.
            Preferences.SetInt(ShowParametersKey, s_showsParameters ? 1 : 0);
        }

        if (Button($"User Properties: {s_showsUserProperties}"))
        {
            s_showsUserProperties = !s_showsUserProperties;
            Preferences.SetInt(ShowUserPropertiesKey, s_showsUserProperties ? 1 : 0);
        }

        // The only button here that leaves the current touches alone.
        if (Button("E-Mail QA", cancelsTouches: false))
        {
            SendEmail(isQaEmail: true);
        }
    }

    /// <summary>
    /// Returns true in the draw in which the button is pressed, and by default cancels all touches
    /// then.
    /// </summary>
    private bool Button(string text, bool cancelsTouches = true)
    {
        var isPressed = Gui.Button(text, _button, new Vector2(ButtonWidth * s_scale.X, 0));
        if (isPressed && cancelsTouches)
        {
            TouchManager.Instance.CancelAllTouches();
        }

        return isPressed;
    }

    /// <summary>
    /// Holds the parameters for both kinds of entries, so DrawEntries can list them in one place.
    /// </summary>
    public abstract record BaseEvent(IDictionary<string, string>? Parameters);

    /// <summary>
    /// Inside this class the name means this record, not the TelemetryEvent that GuiTelemetryTest
    /// creates.
    /// </summary>
    public sealed record TelemetryEvent(string EventName, bool IsWhitelisted, IDictionary<string, string>? Parameters)
        : BaseEvent(Parameters);

    public sealed record UserPropertyEvent(
        string PropertyName,
        string? PropertyValue,
        IDictionary<string, string>? Parameters
    ) : BaseEvent(Parameters);
}
