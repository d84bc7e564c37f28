/*
 * Reads the analytics settings from a JSON file and holds them for the rest of the framework, with
 * defaults for what the file leaves out. Loading also has an effect outside this object: it passes
 * the list of back ends to TelemetryServiceManager, which changes the active ones at once.
 */
namespace Zipvale.Framework;

/// <summary>Which back ends get events, and the settings of the console and of timed events.</summary>
public sealed class TavroTelemetryWrapperConfiguration : FilterableConfiguration
{
    private const string DefaultNameKey = "APP_TITLE";
    private const string DefaultRecipient = "qa@tavro.example";
    /// <summary>
    /// 60 days: 60 × 86,400 seconds.
    /// </summary>
    private const int DefaultCutoff = 5184000;

    private static readonly string[] s_defaultPackages =
    [
        "com.tavro.age-gates",
        "com.tavro.analytics.amplitude",
        "com.amplitude.sdk",
        "com.tavro.settings",
        "com.tavro.analytics",
        "com.tavro.ab-testing",
        "com.tavro.tavronetwork",
        "com.tavro.configurations",
        "com.tavro.ratings",
    ];

    public override string Key => "Telemetry";

    public bool IsConsoleEnabled { get; internal set; }

    /// <summary>
    /// Whether event names are collected in a file. A loaded configuration cannot enable this, because each event would
    /// write the file.
    /// </summary>
    public bool IsEventNameCollectionEnabled { get; internal set; }

    public bool IsServiceDebuggingEnabled { get; private set; }
    public bool IsServiceLoggingEnabled { get; private set; }
    public string AppNameLocalizationKey { get; private set; } = DefaultNameKey;
    public string EmailRecipient { get; private set; } = DefaultRecipient;

    /// <summary>Seconds.</summary>
    public int TimerCutoff { get; private set; } = DefaultCutoff;

    /// <summary>
    /// Empty both when the file has no such list and when its list is empty. Only loading tells the
    /// two apart.
    /// </summary>
    public IReadOnlyList<string> ListOfServices { get; private set; } = [];

    /// <summary>The modules whose versions are reported.</summary>
    public IReadOnlyList<string> PackagesUserProperties { get; private set; } = s_defaultPackages;

    public override void LoadFromJsonFile(JsonFile file)
    {
        var values = file.Values;
        IsConsoleEnabled = values.GetValue("ShowConsoleWindow", false);
        IsServiceDebuggingEnabled = values.GetValue("EnableServiceDebug", false);
        IsServiceLoggingEnabled = values.GetValue("EnableServiceLogging", false);
        AppNameLocalizationKey = values.GetValue("AppTitleLocalizationKey", DefaultNameKey);
        EmailRecipient = values.GetValue("EmailRecipient", DefaultRecipient);
        // Read as a double, so that a fraction is accepted, and then cut to whole seconds: 90.7
        // becomes 90.
        TimerCutoff = (int)values.GetValue<double>("TimerCutoff", DefaultCutoff);
        ListOfServices = values.GetArray<string>("ListOfServices", []);
        // Without the key all back ends are active; with an empty list none is. The key's presence
        // decides, not the length of the list.
        TelemetryServiceManager.UpdateActiveServices(ListOfServices, !values.ContainsKey("ListOfServices"));
        if (values.ContainsKey("ModulesUserProperties"))
        {
            // Built from the defaults, not from the current value, so that repeated loading does
            // not pile up entries. If the key is missing, the list from an earlier load stays.
            PackagesUserProperties = [.. s_defaultPackages, .. values.GetArray<string>("ModulesUserProperties", [])];
        }

        // This also undoes a value set in code, so collection must be enabled after loading, and
        // again after each reload.
        IsEventNameCollectionEnabled = false;
    }
}
