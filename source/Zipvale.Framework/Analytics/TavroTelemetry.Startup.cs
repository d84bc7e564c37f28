/*
 * Starts analytics for a run, loads its configuration on first use, and keeps the names of logged
 * events in a JSON file. The first call of Initialize subscribes to the data server's events,
 * reads the saved names and sets the first user properties; later calls, including those caused by
 * a configuration update, go straight to the module versions. ForgetRun undoes this when the world
 * is emptied, so that the next Initialize runs in full again. The logging methods call
 * SaveEventNames, which does nothing until the configuration is loaded and collection is enabled.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <content>The start, the configuration, and the collected event names.</content>
public static partial class TavroTelemetry
{
    private static TavroTelemetryWrapperConfiguration? s_configuration;
    private static GooglePlayTelemetry? s_referrer;
    private static bool s_isInitialized;

    static TavroTelemetry() => Application.WorldEmptied += ForgetRun;

    /// <summary>The collected event names, each with 1 if it was logged with `ignoreWhitelist`, else 0.</summary>
    public static Dictionary<string, int> TelemetryEventNames { get; } = [];

    public static TavroTelemetryWrapperConfiguration Configuration
    {
        get
        {
            if (s_configuration == null)
            {
                // Assigned before Load, so that code which reads Configuration during loading gets
                // this object instead of creating a second one.
                s_configuration = DynamicConfiguration.Create<TavroTelemetryWrapperConfiguration>();
                s_configuration.Load();
            }

            return s_configuration;
        }
    }

    /// <summary>
    /// Null if no localization service is registered.
    /// </summary>
    public static string? AppName =>
        CoreServices.Get<ILocalizationService>()?.GetText(Configuration.AppNameLocalizationKey, null);

    public static string EmailRecipient => Configuration.EmailRecipient;

    public static bool IsConsoleEnabled => Configuration.IsConsoleEnabled;

    /// <summary>Seconds.</summary>
    public static int TimerCutoffThreshold => Configuration.TimerCutoff;

    private static string EventNamesPath => Path.Combine(Application.DataFolder, "TelemetryEvents.json");

    /// <summary>
    /// Counts distinct names, not logged events: a name that is logged 50 times counts once.
    /// </summary>
    public static int GetTotalEventCounts() => TelemetryEventNames.Count;

    /// <summary>Starts analytics. Later calls only report the modules' versions again.</summary>
    public static void Initialize()
    {
        if (!s_isInitialized)
        {
            // Set before the work below, so that a nested call, such as one from a configuration
            // update, cannot subscribe the handlers twice.
            s_isInitialized = true;
            CoreServices.Set<IEventService>(new EventService());
            DataServerClient.LocaleUpdated += OnServerLocale;
            DataServerClient.RsaVerificationSucceeded += OnVerified;
            DataServerClient.RsaVerificationFailed += OnNotVerified;
            // Applies the locale that is known already, since the event only reports later
            // updates.
            OnServerLocale(DataServerClient.Locale);
            if (CoreServices.TryGet<ILocalizationService>(out var localization))
            {
                localization.LocaleUpdated += static _ => UpdateUserProperties();
            }

            // An update may change the list of reported modules. As the flag is set by then, this
            // call only sets the version properties.
            Configuration.Updated += static _ => Initialize();
            LoadLoggedEvents();
            s_referrer = new GooglePlayTelemetry();
            s_referrer.LogInstallReferrerDetails();
            SetUserProperty("ICLOUD_ENABLED", SaveManager.Instance.IsCloudEnabled.ToString());
        }

        SetPackageVersionUserProperties();
    }

    /// <summary>
    /// Clears the collected names in memory only. Their file stays, and the next Initialize reads
    /// it again.
    /// </summary>
    private static void ForgetRun()
    {
        DataServerClient.LocaleUpdated -= OnServerLocale;
        DataServerClient.RsaVerificationSucceeded -= OnVerified;
        DataServerClient.RsaVerificationFailed -= OnNotVerified;
        DynamicConfiguration.UserProperties = null;
        s_referrer?.Dispose();
        (s_configuration, s_referrer, s_isInitialized) = (null, null, false);
        s_contexts.Clear();
        TelemetryEventNames.Clear();
    }

    private static void OnServerLocale(DataServerClientLocale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        SetUserProperty("DATA_SERVER_COUNTRY", locale.CountryCode);
        SetUserProperty("DATA_SERVER_REGION", locale.RegionCode);
    }

    private static void OnVerified() => SetUserProperty("DATA_SERVER_RSA_VERIFICATION", "succeeded");

    private static void OnNotVerified() => SetUserProperty("DATA_SERVER_RSA_VERIFICATION", "failed");

    private static void SetPackageVersionUserProperties()
    {
        foreach (var id in Configuration.PackagesUserProperties)
        {
            // Skips empty ids and modules without metadata, so the configuration may list modules
            // that this program does not contain.
            if (id.Length > 0 && ProjectMetadata.Instance.OrNull()?.GetModuleMetadata(id) is { } module)
            {
                var kit = module.SdkVersion.ToString();
                // With the SDK version "1.2" and the module version "3.4.0" the value is
                // "1.2_3.4.0"; without an SDK version it is "3.4.0".
                var value = (string.IsNullOrEmpty(kit) ? "" : kit + "_") + module.Version;
                if (value.Length > 0 && !string.IsNullOrEmpty(module.Name))
                {
                    SetUserProperty("PACKAGE_" + module.Name, value);
                }
            }
        }
    }

    /// <summary>
    /// Adds an event's name to the collected ones, if that is enabled. This must not load the configuration, because
    /// modules log events before the configuration server's client has started.
    /// </summary>
    private static void SaveEventNames(string eventName, bool ignoreWhitelist)
    {
        if (s_configuration != null && s_configuration.IsEventNameCollectionEnabled)
        {
            // The latest call decides the number: a name logged first with `ignoreWhitelist` and
            // then without it ends as 0. The whole file is then written again, even if nothing has
            // changed.
            TelemetryEventNames[eventName] = ignoreWhitelist ? 1 : 0;
            SafeFile.WriteText(EventNamesPath, TavroJson.JSONEncode(TelemetryEventNames, humanReadable: true)!);
        }
    }

    private static void LoadLoggedEvents()
    {
        // A missing file is normal, for example when names were never collected, so it causes no
        // warning.
        if (!File.Exists(EventNamesPath))
        {
            return;
        }

        try
        {
            var names = File.ReadAllText(EventNamesPath).DecodeOrNull() as Hashtable;
            // Text that is not a JSON object leaves `names` null. The exception thrown here is
            // caught below, so a damaged file costs the saved names but does not stop Initialize.
            foreach (var name in names?.Keys ?? throw new InvalidDataException("It holds no object."))
            {
                TelemetryEventNames[name] = names.GetValue(name, 0);
                foreach (var handler in s_savedEventHandlers.ToArray())
                {
                    // The parameters are null because the file holds only names. Handlers must be
                    // added before Initialize to get these calls.
                    handler.OnEventLoaded(name, null, isWhitelisted: true);
                }
            }
        }
        catch (Exception exception)
            when (exception is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            Zazoriv.LogWarning(nameof(TavroTelemetry), $"TelemetryEvents.json is ignored. {exception.Message}");
        }
    }
}
