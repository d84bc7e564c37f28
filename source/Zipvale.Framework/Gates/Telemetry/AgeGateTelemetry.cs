/*
 * Gathers key and value pairs in one static dictionary and sends selected ones as events when an
 * exit gate opens or closes, or an answer is attempted. Callers add properties beforehand; each
 * event fills in its defaults, works out whether the app is installed, and then sends its own list
 * of keys. As the dictionary is shared, values carry over from one event or gate to the next until
 * `ClearAgeGateTelemetry` is called.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Collects what callers and challenges know about a gate, and logs it. Properties stay until they are cleared.
/// </summary>
public static class AgeGateTelemetry
{
    public const string EntryPoint = "entry_point";
    public const string EntryPointDetails = "entry_point_details";
    public const string AppName = "app_name";
    public const string HubType = "hub_type";
    public const string CreativeName = "creative_name";
    public const string AppCurrentlyInstalled = "app_currently_installed";
    public const string CloseReason = "close_reason";
    public const string Duration = "duration";
    public const string Attempts = "attempts";
    public const string FirstAttemptCorrectAnswer = "attempt1_correct_answer";
    public const string SecondAttemptCorrectAnswer = "attempt2_correct_answer";
    public const string FirstAttemptImagesShown = "attempt1_images";
    public const string SecondAttemptImagesShown = "attempt2_images";
    public const string ImageAttempts = "attempt_images";
    public const string CorrectImage = "attempt_correct_answer";
    public const string GateType = "gate_type";
    public const string AttemptResult = "attempt_result";
    public const string ParentPositionNumber = "parent_position_number";
    public const string NotCrossPromo = "NotCrossPromo";
    public const string NotApplicable = "N/A";

    private const string Unknown = "Unknown";

    private static readonly Dictionary<string, string> s_ageGateTelemetry = [];
    private static string s_listOfInstalledApps = "";
    private static Action<string>? s_onAttemptGateEvent;

    /// <summary>
    /// The list of apps lives in a static field, so it has to be emptied explicitly when the world
    /// is.
    /// </summary>
    static AgeGateTelemetry() => Application.WorldEmptied += static () => s_listOfInstalledApps = "";

    /// <summary>
    /// Raised with the number of attempts so far, at each attempt except those of <see cref="MixedAudienceChallenge"/>.
    /// A handler added twice is called once.
    /// </summary>
    public static event Action<string>? OnAttemptGateEvent
    {
        // Removing the handler first leaves a single entry, and moves a handler that is added
        // again to the end of the call order.
        add => s_onAttemptGateEvent = s_onAttemptGateEvent - value + value;
        remove => s_onAttemptGateEvent -= value;
    }

    /// <param name="appIds">Separated by commas.</param>
    public static void SetListOfInstalledApps(string? appIds) => s_listOfInstalledApps = appIds ?? "";

    /// <summary>
    /// A later value for the same key replaces the earlier one.
    /// </summary>
    public static void AddProperty(string key, string value) => s_ageGateTelemetry[key] = value;

    public static void ClearAgeGateTelemetry() => s_ageGateTelemetry.Clear();

    /// <summary>
    /// Compares whole ids, with case and spaces: in "a,b" the id "b" is found, but in "a, b" it is
    /// not. A null or empty id gives "false".
    /// </summary>
    public static string IsAppInstalled(string? appId) =>
        !string.IsNullOrEmpty(appId) && s_listOfInstalledApps.Split(',').Contains(appId) ? "true" : "false";

    public static void OpenExitGate()
    {
        // Done before sending, so that the event reflects the current app and not an earlier
        // gate's.
        NoteWhetherInstalled();
        Send("OpenExitGate", EntryPoint, EntryPointDetails, AppName, HubType, CreativeName, AppCurrentlyInstalled);
    }

    public static void CloseExitGate()
    {
        // Without this, a gate closed before any attempt would report "Unknown" where a number is
        // expected.
        AddDefault("0", ParentPositionNumber, Attempts);
        NoteWhetherInstalled();
        Send(
            "CloseExitGate",
            EntryPoint,
            EntryPointDetails,
            AppName,
            HubType,
            CreativeName,
            Attempts,
            FirstAttemptCorrectAnswer,
            FirstAttemptImagesShown,
            SecondAttemptCorrectAnswer,
            SecondAttemptImagesShown,
            ParentPositionNumber,
            AppCurrentlyInstalled,
            Duration,
            CloseReason
        );
    }

    public static void AttemptAgeGate()
    {
        AddDefault("0", Attempts);
        AddDefault(Unknown, EntryPoint, GateType);
        AddDefault(NotApplicable, EntryPointDetails);
        AddDefault(NotCrossPromo, ImageAttempts, CorrectImage, HubType, CreativeName, AppName);
        // The default added above guarantees this key, so the indexer cannot throw; the same holds
        // for `Attempts` below.
        var app = s_ageGateTelemetry[AppName];
        // "Settings" and "Store" are not looked up in the list of apps and are reported as not
        // applicable.
        AddProperty(AppCurrentlyInstalled, app is "Settings" or "Store" ? NotApplicable : IsAppInstalled(app));
        Send(
            "AttemptGate",
            EntryPoint,
            EntryPointDetails,
            GateType,
            AppName,
            Attempts,
            ImageAttempts,
            CorrectImage,
            HubType,
            CreativeName,
            AppCurrentlyInstalled,
            Duration,
            AttemptResult
        );
        // Handlers run after the event is logged, so what they change does not affect it.
        Listeners.Notify(s_onAttemptGateEvent, s_ageGateTelemetry[Attempts]);
    }

    private static void NoteWhetherInstalled() =>
        AddProperty(AppCurrentlyInstalled, IsAppInstalled(s_ageGateTelemetry.GetValueOrDefault(AppName)));

    /// <summary>
    /// Only fills gaps, so a caller's value wins. The defaults are stored, and later events see
    /// them too: after an attempt without a hub type, `CloseExitGate` sends "NotCrossPromo" for it.
    /// </summary>
    private static void AddDefault(string value, params ReadOnlySpan<string> keys)
    {
        foreach (var key in keys)
        {
            s_ageGateTelemetry.TryAdd(key, value);
        }
    }

    /// <summary>
    /// A key without a value is sent as "Unknown", which is not stored. The keys must differ,
    /// because `ToDictionary` throws on a duplicate.
    /// </summary>
    private static void Send(string eventName, params string[] keys) =>
        TavroTelemetry.LogEvent(
            eventName,
            keys.ToDictionary(static key => key, static key => s_ageGateTelemetry.GetValueOrDefault(key, Unknown))
        );
}
