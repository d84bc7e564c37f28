/*
 * Connects the configuration, the telemetry service and the client through static state. Load
 * registers the service and subscribes InitializeSDK to the configuration, which starts the client
 * at the first enabled configuration. Later configurations only switch the service on or off. When
 * the world is emptied the state is cleared, so the next Load builds everything anew.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Starts the analytics client, once per run, when a configuration enables it.</summary>
public static class AmplitudeWrapper
{
    private static AmplitudeConfiguration? s_configuration;
    private static AmplitudeTelemetryService? s_service;

    static AmplitudeWrapper() =>
        Application.WorldEmptied += static () => (s_configuration, s_service, Initialized) = (null, null, false);

    public static bool Initialized { get; private set; }

    public static AmplitudeConfiguration Configuration
    {
        get
        {
            // Load assigns s_configuration whenever it is null, hence the null-forgiving return.
            Load();
            return s_configuration!;
        }
    }

    public static bool IsSearchAdAttributesEnabled => Configuration.SearchAdAttributesEnabled;

    /// <summary>Null before the start, and once the program is ending.</summary>
    internal static AmplitudeClient? Client =>
        Initialized && !AmplitudeClient.IsInstanceNull ? AmplitudeClient.Instance : null;

    public static void Load()
    {
        if (s_configuration != null)
        {
            return;
        }

        s_service = new AmplitudeTelemetryService();
        TelemetryServiceManager.Add(s_service);
        s_configuration = DynamicConfiguration.Create<AmplitudeConfiguration>();
        // Subscribed before Load, so that an update raised during loading is not missed. The
        // service already exists by then, as InitializeSDK returns without it.
        s_configuration.Updated += InitializeSDK;
        s_configuration.ServerResponseReceived += InitializeSDK;
        s_configuration.Load();
    }

    public static void LogEvent(string eventName, IDictionary<string, string>? eventProperties) =>
        Client.OrNull()?.LogEvent(eventName, eventProperties);

    private static void InitializeSDK(DynamicConfiguration updated)
    {
        if (updated is not AmplitudeConfiguration { Enabled: true } configuration || s_service is null)
        {
            return;
        }

        // Set before the check for Initialized, so a later enabled configuration can still change
        // it.
        s_service.IsEnabled = configuration.TelemetryEnabled;
        if (Initialized)
        {
            return;
        }

        // Must come before the last two calls: Client is null until this is true, and they would
        // reach no client.
        Initialized = true;
        var key = DynamicConfiguration.IsDeviceAuthenticated() ? configuration.InternalDevApiKey : configuration.ApiKey;
        var client = AmplitudeClient.Instance;
        client.TracksSessionEvents = configuration.TrackSessionEvents;
        client.Init(key, configuration.UseId ? TavroUserData.Instance.PrivateId : null);
        client.ServerUrl = configuration.ServerUrlOverride;
        client.IsLogging = configuration.DebugLogging;
        // The invariant culture keeps the slashes, which other cultures may replace with their own
        // separator.
        client.SetOnceUserProperty("INSTALL_DATE", Time.UtcNow.ToString("dd/MM/yyyy", CultureInfo.InvariantCulture));
        client.AddUserProperty("TOTAL_NB_SESSIONS", 1);
        s_service.UpdateUserProperties();
        // Comes last, so queued events are sent after the key and user properties are set.
        s_service.LogInitEvents();
    }
}
