using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>
/// Mediates between the screens that request an ad and the registered services. This file has the initialisation and
/// the registry of services.
/// </summary>
public static partial class AdvertisementHelper
{
    public const string AdvertisementIndexSaveKey = "ADVERTISEMENT_INDEX";
    public const string LastSuccessfulServiceKey = "LAST_SUCCESSFUL_SERVICE";
    public const string LastCountryInitialized = "_LastCountryInitialized";
    public const string UnderageSaveKey = "UNDERAGE";
    public const string BirthYearSaveKey = "BIRTHYEAR";

    private static readonly List<AdService> s_advertisements = [];
    private static AdvertisementHelperConfiguration? s_configuration;
    private static PlayTimeTracker? s_playTimeTracker;
    private static bool s_initializeStarted;
    private static bool s_onServerResponseReceived;

    /// <summary>Whether a service completed its set-up while another was not initialized yet.</summary>
    private static bool s_isServiceWaiting;
    private static bool s_isAllowedByParent = true;
    private static Action? s_advertisementsReady;
    private static Action? s_serverResponseReceived;

    static AdvertisementHelper() => Application.WorldEmptied += ForgetRun;

    /// <summary>Raised when every configured service that has registered is ready.</summary>
    public static event Action? AdvertisementsReady
    {
        add => s_advertisementsReady = s_advertisementsReady - value + value;
        remove => s_advertisementsReady -= value;
    }

    public static event Action? OnServerResponseReceivedCallback
    {
        add => s_serverResponseReceived = s_serverResponseReceived - value + value;
        remove => s_serverResponseReceived -= value;
    }

    /// <summary>Whether the mediator has started and the server has answered.</summary>
    public static bool Initialized { get; set; }

    public static AdvertisementHelperConfiguration Configuration
    {
        get
        {
            InitConfiguration();
            return s_configuration!;
        }
    }

    /// <summary>
    /// Whether both the parent and the configuration allow ads. Setting this stores the parent's decision.
    /// </summary>
    public static bool AreAdvertisementsEnabled
    {
        get => s_isAllowedByParent && Configuration.Enabled;
        set => s_isAllowedByParent = value;
    }

    /// <summary>In the order of their registration.</summary>
    public static IReadOnlyList<AdService> RegisteredServices => s_advertisements;

    public static AdService? LastSuccessfulAdService =>
        s_advertisements.Find(static service => service.Listener.DidSucceedLastAttempt);

    private static List<AdService> ListedServices =>
        s_advertisements.FindAll(static service => Configuration.AdServices.Contains(service.ServiceName));

    private static List<AdService> EnabledServices =>
        ListedServices.FindAll(static service => service.Advertisement.Configuration.Enabled);

    public static void Initialize()
    {
        if (s_initializeStarted)
        {
            LogMessage(eLevel.ERROR, "Initialization request already made");
            return;
        }

        s_initializeStarted = true;
        AdvertisementConsole.Load();
        var store = SaveManager.Instance;
        s_lastCountryInitialized = store.Load(LastCountryInitialized, DataServerClient.ClientCountryCode);
        s_adServiceIndex = store.Load(AdvertisementIndexSaveKey, 0);
        LastServedService = store.Load(LastSuccessfulServiceKey, "");
        AdvertisementTelemetry.LoadAdWatchedCount();
        UpdateConfiguration();
    }

    public static void UpdateConfiguration()
    {
        if (s_configuration == null)
        {
            InitConfiguration();
        }
        else
        {
            s_configuration.Load();
        }
    }

    public static void InitConfiguration()
    {
        if (s_configuration == null)
        {
            s_configuration = DynamicConfiguration.Create<AdvertisementHelperConfiguration>();
            s_configuration.ServerResponseReceived += OnResponseReceivedFromServer;
            s_configuration.Load();
        }
    }

    public static void InitializeServices()
    {
        if (!s_onServerResponseReceived)
        {
            return;
        }

        foreach (var name in Configuration.AdServices.ToArray())
        {
            if (GetAdServiceFromName(name)?.Advertisement is { Initialized: false } wrapper)
            {
                wrapper.Initialize();
            }
        }
    }

    public static void UpdateReadyStatus()
    {
        if (ListedServices.Find(static service => !service.Advertisement.Initialized) is { } late)
        {
            s_isServiceWaiting = true;
            LogMessage(eLevel.ERROR, $"{late.ServiceName} : is not ready to be used");
            return;
        }

        s_isServiceWaiting = false;

        LogMessage(eLevel.SUCCESS, "All services initialized");
        Listeners.Notify(s_advertisementsReady);
        TimedAdService.Init();
    }

    /// <summary>
    /// Called when a service is initialized that is switched off: it will not report, but others may have waited for
    /// it.
    /// </summary>
    internal static void OnServiceSwitchedOff()
    {
        if (s_isServiceWaiting)
        {
            UpdateReadyStatus();
        }
    }

    public static void StartPlaytimeTracker()
    {
        s_playTimeTracker?.Dispose();
        s_playTimeTracker = new PlayTimeTracker(60);
        s_playTimeTracker.StartTimer();
    }

    public static void RegisterAdvertisement(AdWrapper advertisement, string serviceName)
    {
        LogMessage(eLevel.SUCCESS, $"Register AdService {serviceName}");
        s_advertisements.RemoveAll(service => service.ServiceName == serviceName);
        s_advertisements.Add(new AdService(serviceName, advertisement, new AdStatusListener(serviceName), 0));
    }

    public static bool CanRegisterService(string serviceName) => GetAdServiceFromName(serviceName) is null;

    public static AdService? GetAdServiceFromName(string serviceName) =>
        s_advertisements.Find(service => service.ServiceName == serviceName);

    public static T? GetAdWrapper<T>()
        where T : AdWrapper
    {
        var wrapper = s_advertisements.Find(static service => service.Advertisement is T)?.Advertisement;
        if (wrapper is null)
        {
            LogMessage(eLevel.ERROR, $"The AdWrapper {typeof(T).FullName} attempting to be obtainned is null");
        }

        return (T?)wrapper;
    }

    public static bool HasAdServicesInRegistry() => s_advertisements.Count > 0;

    public static bool IsUsing3rdPartySDK() =>
        s_advertisements.Exists(static service => service.Advertisement.IsAdsSDK());

    public static bool IsUsingAdsSDKs(bool includeEnabled) => IsUsing3rdPartySDK();

    public static void PreloadAllServices() =>
        s_advertisements.ForEach(static service => PreloadService(service, null));

    public static void PreloadService(AdService? service, Action<bool>? callback) =>
        service?.Advertisement.PreloadService(callback);

    public static void PreloadService(string? serviceName, Action<bool>? callback) =>
        PreloadService(GetAdServiceFromName(serviceName?.ToUpperInvariant() ?? ""), callback);

    public static void RefreshCache()
    {
        if (CurrentProcessingAdService is not null)
        {
            return;
        }

        foreach (var service in EnabledServices.FindAll(static service => !service.Listener.RefreshRequested))
        {
            service.Advertisement.RefreshCache();
        }
    }

    public static bool IsCacheRefreshing() =>
        EnabledServices.Exists(static service => service.Listener.RefreshRequested);

    public static int GetRewardCurrencyValue(string location) =>
        s_lastCachedRewardAd.Location == location && s_lastCachedRewardAd.CurrencyValue > 0
            ? s_lastCachedRewardAd.CurrencyValue
            : FirstEntryAt(location).CurrencyValue;

    public static string? GetRewardCurrencyType(string location) =>
        s_lastCachedRewardAd.Location == location
        && s_lastCachedRewardAd.CurrencyType != nameof(AdConfig.eCurrencyType.None)
            ? s_lastCachedRewardAd.CurrencyType
            : FirstEntryAt(location).CurrencyType;

    public static void OnAdPromptShown(string? location)
    {
        if (!string.IsNullOrEmpty(location))
        {
            var entry = AdConfig.AdEntry.Empty with { Location = location.ToUpperInvariant() };
            AdvertisementTelemetry.LogEvent(
                AdvertisementTelemetry.GetTelemetryEvent(
                    new AdTelemetryData(AdvertisementTelemetry.AD_PROMPT, entry, null)
                )
            );
        }
    }

    public static void ResetAll()
    {
        s_initializeStarted = Initialized = false;
        s_locationPrefix = SecondaryAdService = "";
        ShowAdvertisementFinished();
        s_advertisementsReady = null;
        EngineObject.Destroy(s_configuration);
        s_configuration = null;
    }

    private static AdConfig.AdEntry FirstEntryAt(string location) =>
        s_advertisements
            .SelectMany(static service => service.Advertisement.Configuration.Locations)
            .FirstOrDefault(entry => entry.Location == location, AdConfig.AdEntry.Empty);

    private static void OnResponseReceivedFromServer(DynamicConfiguration configuration)
    {
        s_onServerResponseReceived = true;
        if (!s_initializeStarted)
        {
            // The country of the last run has not been read yet, and is about to be replaced.
            s_lastCountryInitialized = SaveManager.Instance.Load(LastCountryInitialized, "");
        }

        CheckCountryChange(DataServerClient.ClientCountryCode);
        if (s_initializeStarted && !Initialized)
        {
            Initialized = true;
            LogMessage(eLevel.INFO, "Did Initialize AdvertisementHelper");
        }

        TavroTelemetry.SetUserProperty("AD_PRIORITY_TYPE", Configuration.AdPriorityType.ToString());
        UpdateUnderageStatus();
        Listeners.Notify(s_serverResponseReceived);

        // Services whose own server response came earlier could not be initialized until now.
        if (Initialized)
        {
            InitializeServices();
        }
    }

    private static void ForgetRun()
    {
        AdvertisementStatusHandler.StopAdvertisementTimerForAllServices();
        AdRequestQueue.Clear();
        s_advertisements.Clear();
        s_locationAttemptCount.Clear();
        s_playTimeTracker?.Dispose();
        s_playTimeTracker = null;
        s_adSuccess = s_adFailure = s_adResult = s_serverResponseReceived = null;
        s_preloadResult = s_rewardPreloadResult = null;
        s_adRewardResult = null;
        ResetAll();
        (s_onServerResponseReceived, s_isServiceWaiting, s_isAllowedByParent) = (false, false, true);
        (s_adServiceIndex, LastShownTime) = (0, 0);
        s_lastCountryInitialized = LastServedService = "";
        CurrentAdType = AdConfig.AdType.Interstitial;
        s_lastCachedRewardAd = AdConfig.AdEntry.Empty;
        CanShowAdvertisements = static () => true;
    }
}
