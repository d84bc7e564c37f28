/*
 * Takes an ad service from registration to loading and showing ads. RegisterService creates the
 * wrapper and loads its configuration; the server's response then allows Initialize to run, and
 * the derived class calls SetInitComplete, which fills the cache map and may preload. Show and
 * preload requests pick the location's entries, sort them by priority and hand them to a handler.
 * Loads and displays each start with a new handler in _currentAdHandler, so code that needs the
 * handler of a request must read CurrentInstance after starting it. Where ads need not be
 * preloaded, HandleAd loads first and displays when the load succeeds.
 */
using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>
/// An ad service: decides whether an ad may show at a location, and passes each request to a new handler.
/// </summary>
public abstract partial class AdWrapper
{
    public const string FIRST_SHOWN_DAILY_AD = "FirstShownDailyAd";
    public const string ADS_SHOWN_TODAY_COUNT = "AdsShownTodayCount";
    /// <summary>
    /// In hours, to match the division by 3600 in UpdateMaxAdsTimeStamp.
    /// </summary>
    public const int FULL_DAY = 24;

    protected AdHandler? _currentAdHandler;
    protected string _moduleKey = nameof(AdWrapper);
    protected MasterKey? _masterKey;

    /// <summary>
    /// Time of the last request at each location, written by HandleAd and read by TimerCheck. It is
    /// held only in memory, so a restart clears these waits.
    /// </summary>
    private readonly Dictionary<string, double> _locationTimer = [];
    private AdWrapperConfiguration? _configuration;
    /// <summary>
    /// Set at the end of SetInitComplete; the wait before a session's first ad is measured from it.
    /// </summary>
    private double _initializationTime;
    private bool _isFirstLaunch = true;
    /// <summary>
    /// Initialize does nothing until this is true, and only OnResponseReceivedFromServer sets it.
    /// </summary>
    private bool _isUpdatedFromServer;

    public enum eCacheStatus
    {
        UNKNOWN = 0,
        SUCCESS = 1,
        FAILED = 2,
    }

    public enum eSDKType
    {
        CrossPromo = 0,
        ThirdParty = 1,
    }

    /// <summary>Set on registration.</summary>
    public AdWrapperConfiguration Configuration => _configuration!;
    /// <summary>
    /// Also becomes true for a service that is switched off, so it does not by itself mean that ads
    /// can be shown.
    /// </summary>
    public bool Initialized { get; private set; }

    /// <summary>The entry whose ad was cached last.</summary>
    public AdConfig.AdEntry CachedAd { get; private set; } = AdConfig.AdEntry.Empty;
    public AdRewardInfo? AdRewardInfo { get; private set; }
    public bool IsSdkKeyValid => IsValidSDKKey();

    /// <summary>
    /// Reading this creates a handler if there is none. Use _currentAdHandler to look without
    /// creating one, as TriggerTimedCleanUp does.
    /// </summary>
    public AdHandler CurrentInstance
    {
        get
        {
            CreateInstance();
            return _currentAdHandler!;
        }
    }

    protected bool IsAdFeaturesIntialized { get; set; }

    /// <summary>The salt of the digest in the service's key file.</summary>
    protected virtual string MasterKeySalt => "";

    /// <summary>Made on first use: a service that is switched off has none.</summary>
    private Dictionary<AdConfig.AdEntry, eCacheStatus> CacheMap => field ??= [];

    /// <summary>
    /// Holds the module key, so each service remembers its own first launch.
    /// </summary>
    private string FIRST_LAUNCH_KEY => _moduleKey + "_FirstLaunch";

    /// <param name="moduleKey">The service's name, in capitals: requests find no other.</param>
    public static void RegisterService<T>(string moduleKey)
        where T : AdWrapper, new()
    {
        if (!AdvertisementHelper.CanRegisterService(moduleKey))
        {
            LogMessage(eLevel.ERROR, $"{moduleKey} is Attempting the register twice");
            return;
        }

        // The key is set after T's constructor has run, so a constructor still sees the default
        // name. It must be in place before OnWrapperLoaded, which builds the name of the saved
        // first-launch flag from it.
        AdWrapper wrapper = new T { _moduleKey = moduleKey };
        AdvertisementHelper.RegisterAdvertisement(wrapper, moduleKey);
        wrapper.OnWrapperLoaded();
        wrapper.CreateConfiguration();
    }

    /// <summary>
    /// False as well when no service of this type is found.
    /// </summary>
    public static bool IsInitialized<T>()
        where T : AdWrapper => AdvertisementHelper.GetAdWrapper<T>() is { Initialized: true };

    /// <summary>
    /// Starts the service, but does nothing until the server has answered. A derived class calls
    /// <see cref="SetInitComplete"/> when it is ready.
    /// </summary>
    public virtual void Initialize()
    {
        // Safe to repeat: the Initialized test keeps a second call from subscribing to
        // ReachabilityChanged again.
        if (!Initialized && _isUpdatedFromServer)
        {
            TavroInternetReachability.Instance.ReachabilityChanged += OnInternetStatusChanged;
            Initialized = true;
            if (!Configuration.Enabled)
            {
                AdvertisementHelper.OnServiceSwitchedOff();
            }
        }
    }

    public void SetInitComplete()
    {
        LogMessage(eLevel.SUCCESS, $"{_moduleKey} : Initialization Complete");
        // A switched-off service stops here, so it is not reported ready, fills no cache map and
        // preloads nothing.
        if (!Configuration.Enabled)
        {
            return;
        }

        AdvertisementHelper.UpdateReadyStatus();
        // Must come before the preload, so that its results are not overwritten with UNKNOWN.
        LoadAdIdsForCache();
        if (Configuration.PreloadOnInitialize)
        {
            PreloadService(null);
        }

        _initializationTime = AdUtils.GetUnixTimestamp();
    }

    public virtual bool IsAdsSDK() => true;

    public virtual eSDKType GetSDKType() => IsAdsSDK() ? eSDKType.ThirdParty : eSDKType.CrossPromo;

    // These methods return null if the service cannot know.
    public virtual bool? IsRewardAdLoaded(AdConfig.AdEntry entry) => false;

    public virtual bool? IsInterstitialLoaded(AdConfig.AdEntry entry) => false;

    public virtual bool? IsVideoAdLoaded(AdConfig.AdEntry entry) => false;

    public virtual bool? IsHubButtonAdLoaded(AdConfig.AdEntry entry) => false;

    public virtual bool? IsRewardAdLoaded(string adUnit) => null;

    public virtual bool? IsInterstitialLoaded(string adUnit) => null;

    /// <summary>Returns false if any entry is known not to be loaded, otherwise the status of the last entry.</summary>
    public bool? CheckAdLoadStatus(List<AdConfig.AdEntry> sortedAds)
    {
        // An empty list gives null, and an entry of another type keeps the status so far. Statuses
        // true then null give null, while null then true give true; callers that compare with true
        // load the ads in the first case and skip loading in the second.
        bool? isLoaded = null;
        foreach (var entry in sortedAds)
        {
            isLoaded = entry.AdType() switch
            {
                AdConfig.AdType.Interstitial => IsInterstitialLoaded(entry),
                AdConfig.AdType.Video => IsVideoAdLoaded(entry),
                AdConfig.AdType.Reward => IsRewardAdLoaded(entry),
                AdConfig.AdType.HubButton => IsHubButtonAdLoaded(entry),
                _ => isLoaded,
            };
            // One entry known to be missing settles the answer, and a later loaded entry must not
            // hide it.
            if (isLoaded == false)
            {
                break;
            }
        }

        return isLoaded;
    }

    /// <summary>Preloads the ads of all locations.</summary>
    public void PreloadService(Action<bool>? callback)
    {
        if (!MayPreload())
        {
            callback?.Invoke(false);
            return;
        }

        LogMessage(eLevel.INFO, $"Preload ad service : {_moduleKey}");
        // An ad id used at several locations is loaded once for each type: two Reward entries and
        // one Video entry with the same id leave one of each. The first entry in configuration
        // order stands for the rest.
        var ads = Configuration
            .Locations.Where(static entry => entry.Enabled)
            .DistinctBy(static entry => (entry.Id, entry.Type))
            .ToList();
        foreach (var entry in ads)
        {
            LogMessage(eLevel.INFO, $"{_moduleKey} : is adding location : {entry.Location} for preloading");
        }

        ads = ByPriority(ads);
        if (ads.Count == 0)
        {
            LogMessage(eLevel.WARNING, $"{_moduleKey} : No locations found");
            callback?.Invoke(false);
        }
        else if (CheckAdLoadStatus(ads) == true)
        {
            LogMessage(eLevel.INFO, $"{_moduleKey} : All ads in service already cached/loaded");
            callback?.Invoke(true);
        }
        else
        {
            HandlePreloadAdvertisement(ads, callback);
        }
    }

    public void PreLoadAdvertisement(string location, string locationPrefix, int frequency, Action<bool>? callback) =>
        PreloadAdvertisement(location, locationPrefix, frequency, callback);

    public void PreloadAdvertisement(string location, string locationPrefix, int frequency, Action<bool>? callback)
    {
        // ByPriority returns a new list, so ResultWithoutLoading can remove entries from it
        // without changing the configuration.
        var ads = ByPriority(EntriesAt(location));
        if (ResultWithoutLoading(location, ads, frequency) is { } result)
        {
            callback?.Invoke(result);
        }
        else
        {
            HandlePreloadAdvertisement(ads, callback);
        }
    }

    /// <summary>Shows an ad without checking any rule.</summary>
    public virtual void ShowAd(string location, float reward, Action<bool>? callback) =>
        Show(EntriesAt(location), reward, callback);

    /// <summary>
    /// Checks the rules, then shows what they leave over. On a refusal the callback receives false
    /// at once and no handler is created.
    /// </summary>
    public virtual void ShowInterstitial(
        string location,
        string locationPrefix,
        float reward,
        int frequency,
        Action<bool>? callback,
        bool ignoreTimers
    )
    {
        LogMessage(eLevel.INFO, $"{_moduleKey} : Show Location : {location}");
        List<AdConfig.AdEntry> ads = [];
        var result = CanShowInterstitial(location, locationPrefix, ads, frequency, ignoreTimers);
        // Only the flags in Ineligible count here: a result of 2, no internet, still reports True,
        // while 256, a failed frequency check, reports False.
        TavroTelemetry.SetUserProperty("AD_INTERSTITIAL_ELIGIBLE", ((result & Ineligible) == 0).ToString());
        if (result == eShowInterstitialResult.SUCCESS)
        {
            Show(ads, reward, callback);
            return;
        }

        LogMessage(eLevel.WARNING, $"{_moduleKey} : {Reasons(result, location, locationPrefix)}");
        callback?.Invoke(false);
    }

    /// <summary>
    /// Puts every configured entry in the map, disabled ones included, and sets the status of known
    /// entries back to UNKNOWN.
    /// </summary>
    public virtual void LoadAdIdsForCache()
    {
        foreach (var entry in Configuration.Locations)
        {
            CacheMap[entry] = eCacheStatus.UNKNOWN;
        }
    }

    public virtual void RefreshCache()
    {
        // Keeps one entry for each id among those that share the type of the group's first entry.
        // With types Reward, Reward and Video under one id, the second Reward is removed and the
        // Video stays.
        foreach (var sameId in CacheMap.Keys.GroupBy(static entry => entry.Id).ToList())
        {
            foreach (var repeated in sameId.Skip(1).Where(entry => entry.Type == sameId.First().Type))
            {
                CacheMap.Remove(repeated);
            }
        }

        HandlePreloadAdvertisement(ByPriority(CacheMap.Keys), null);
        // Has to follow the preload call, which replaces the handler; set earlier, the flag and
        // the subscription would land on the handler that is dropped.
        CurrentInstance.IsRefresh = true;
        CurrentInstance.CacheRefreshed += OnCacheRefreshCompleted;
    }

    /// <summary>
    /// Drops only the reference. The handler's scene object is not destroyed here, so a request
    /// that is under way is not ended by it.
    /// </summary>
    public void CleanHandlerInstance() => _currentAdHandler = null;

    public void TriggerTimedCleanUp() => _currentAdHandler.OrNull()?.StartTimedCleanUp();

    /// <summary>
    /// Creates the service's handler in <see cref="_currentAdHandler"/>, with <see cref="GetHandlerInstance"/>.
    /// </summary>
    protected abstract void CreateInstance();

    protected abstract DynamicConfiguration GetWrapperConfiguration();

    /// <summary>
    /// For use by CreateInstance. It reuses the current handler, so a new one is made only after
    /// CleanHandlerInstance. The holder object is kept across scenes so that a scene change does
    /// not end a load or a display.
    /// </summary>
    protected AdHandler GetHandlerInstance<T>()
        where T : AdHandler, new()
    {
        if (_currentAdHandler == null)
        {
            var holder = new SceneObject(_moduleKey.ToUpperInvariant() + AdHandler.HANDLER_PREFIX);
            holder.KeepAcrossScenes();
            _currentAdHandler = holder.AddComponent<T>();
        }

        return _currentAdHandler;
    }

    protected virtual bool IsValidSDKKey() => false;

    /// <summary>
    /// Reads the key file once and computes its digest straight away, since SecuritySignMatch needs
    /// it. A module key of ABC reads MasterKeys/abc.
    /// </summary>
    protected virtual void LoadMasterKey()
    {
        if (_masterKey is null)
        {
            _masterKey = new MasterKey("MasterKeys/" + _moduleKey.ToLowerInvariant());
            _masterKey.Load(MasterKeySalt);
        }
    }

    protected virtual void OnWrapperLoaded()
    {
        // A second or later install is not treated as a first launch although its saved flag is
        // gone. This is known only when the network service is ready; until then a reinstall
        // counts as a first launch.
        var isReinstall = TavroNetworkService.IsReady && TavroNetworkService.UserTelemetry.TotalNbInstall >= 2;
        _isFirstLaunch = SaveManager.Instance.Load(FIRST_LAUNCH_KEY, true) && !isReinstall;
        // Saved at once, so the next launch reads false, while the field keeps its value for the
        // rest of this session.
        SaveManager.Instance.Save(FIRST_LAUNCH_KEY, false);
    }

    /// <summary>
    /// Does nothing once a configuration is held, so it can be called again, as it is when the
    /// internet comes back.
    /// </summary>
    protected virtual void CreateConfiguration()
    {
        if (_configuration == null && GetWrapperConfiguration() is AdWrapperConfiguration configuration)
        {
            _configuration = configuration;
            // Removing the handler before adding it keeps a single subscription if the same
            // configuration object is returned again. The field is set and the event subscribed
            // before Load, so a response that arrives during Load is handled and finds
            // Configuration filled.
            configuration.ServerResponseReceived -= OnResponseReceivedFromServer;
            configuration.ServerResponseReceived += OnResponseReceivedFromServer;
            configuration.Load();
        }
    }

    protected virtual void OnResponseReceivedFromServer(DynamicConfiguration configuration)
    {
        LogMessage(eLevel.SUCCESS, $"Server response received for: {_moduleKey}");
        // Must be set before InitializeServices, because Initialize returns without effect while
        // it is false. If AdvertisementHelper is not initialized yet, only the flag is kept.
        _isUpdatedFromServer = true;
        if (AdvertisementHelper.Initialized)
        {
            AdvertisementHelper.InitializeServices();
        }
    }

    protected virtual void HandlePreloadAdvertisement(List<AdConfig.AdEntry> sortedAds, Action<bool>? callback) =>
        // A handler without a callback would ignore the hub's reports, and never end.
        FreshHandler().ManagePreloadAd(sortedAds, callback ?? (static _ => { }), OnCacheSuccess);

    /// <summary>
    /// Displays at once if ads have to be preloaded, otherwise loads first and displays from
    /// OnCached. In the second case two handlers are used, one for the load and one for the
    /// display.
    /// </summary>
    protected virtual void HandleAd(List<AdConfig.AdEntry> sortedAds, Action<bool>? callback)
    {
        if (Configuration.PreloadRequired)
        {
            Display();
        }
        else
        {
            FreshHandler().ManagePreloadAd(sortedAds, OnCached, null);
        }

        // Records the time of the request, whatever its result.
        foreach (var entry in sortedAds)
        {
            // TimerCheck passes exempt locations without looking at the map, so no time is kept
            // for them.
            if (entry.Location is { } location && !Configuration.IgnoreTimeLocations.Contains(location))
            {
                _locationTimer[location] = AdUtils.GetUnixTimestamp();
            }
        }

        LogMessage(eLevel.INFO, $"{_moduleKey} :  AdWrapper Handle Ad");

        void Display() => FreshHandler().ManageAd(sortedAds, callback, Configuration.TestModeEnabled);

        void OnCached(bool success)
        {
            LogMessage(eLevel.INFO, $"Ad Cache result: {success}");
            // The player may have left the requesting view while the ad was loading; the ad is
            // then not displayed and the callback receives false.
            if (success && AdvertisementHelper.IsRequestingViewCurrent)
            {
                Display();
            }
            else
            {
                callback?.Invoke(false);
            }
        }
    }

    /// <summary>
    /// Lower numbers come first. The sort is stable, so entries of equal priority keep their
    /// configured order.
    /// </summary>
    private static List<AdConfig.AdEntry> ByPriority(IEnumerable<AdConfig.AdEntry> ads) =>
        [.. ads.OrderBy(static entry => entry.Priority)];

    private List<AdConfig.AdEntry> EntriesAt(string location) =>
        Configuration.Locations.FindAll(entry => entry.Enabled && entry.Location == location);

    /// <summary>
    /// Each load or display gets a handler of its own, so a new request does not take over the
    /// state or callbacks of the last one.
    /// </summary>
    private AdHandler FreshHandler()
    {
        CleanHandlerInstance();
        return CurrentInstance;
    }

    private bool MayPreload()
    {
        if (!Configuration.Enabled)
        {
            LogMessage(eLevel.WARNING, $"{_moduleKey} Modules disabled, Cannot Preload");
            return false;
        }

        if (!TavroInternetReachability.Instance.IsInternetReachable)
        {
            LogMessage(eLevel.WARNING, $"{_moduleKey} : Internet not Reachable");
            return false;
        }

        return true;
    }

    /// <summary>
    /// Returns the result of a preload that has nothing to load, or null if the ads have to be loaded.
    /// </summary>
    /// <param name="ads">The location's entries. Those that may not be shown at the coming attempt are removed.</param>
    private bool? ResultWithoutLoading(string location, List<AdConfig.AdEntry> ads, int frequency)
    {
        // The steps are ordered: entries that fail a rule go first, so that CheckAdLoadStatus
        // judges only ads that could be shown. For example, at attempt 4 an entry with a paid
        // frequency of 3 is removed, and its loaded ad does not count.
        if (!MayPreload())
        {
            return false;
        }

        LogMessage(eLevel.INFO, $"Preload ad for location : {location} service : {_moduleKey}");
        if (ads.Count == 0)
        {
            LogMessage(eLevel.WARNING, $"{_moduleKey} : No locations found");
            return false;
        }

        // An ad that the show would reject must not be loaded in place of another.
        ads.RemoveAll(entry =>
            !FrequencyCheck(entry, frequency, location) || !TimerCheck(entry) || !entry.CheckRequiredKeys()
        );
        if (ads.Count == 0)
        {
            LogMessage(eLevel.ERROR, $"{_moduleKey}: Failed to cache due to Frequency Check: {location}");
            return false;
        }

        // Comes before the daily limit, so an ad that is already loaded gives true even when the
        // limit has been reached.
        if (CheckAdLoadStatus(ads) == true)
        {
            LogMessage(eLevel.INFO, $"{_moduleKey} : Ad already loaded call show interstitial : {location}");
            return true;
        }

        // Renews the count before it is compared; otherwise an earlier day's total would keep
        // refusing the load.
        ads.ForEach(entry => UpdateMaxAdsTimeStamp(entry.AdType()));
        if (MaxAdsPerDayShown(ads))
        {
            LogMessage(eLevel.ERROR, $"{_moduleKey} : Maximum amount of ads per day has been passed: {location}");
            return false;
        }

        return null;
    }

    /// <summary>
    /// Common end of ShowAd and ShowInterstitial. It sets the reward amount and moves on to the
    /// next service before it knows whether an ad is loaded, so both happen even when the callback
    /// receives false.
    /// </summary>
    private void Show(List<AdConfig.AdEntry> candidates, float reward, Action<bool>? callback)
    {
        var ads = ByPriority(candidates);
        (AdRewardInfo ??= new AdRewardInfo()).Amount = reward;
        AdvertisementHelper.MoveToNextService();
        // A service may hold only one of the location's ads at a time.
        var loaded = Configuration.PreloadRequired ? ads.FindAll(entry => CheckAdLoadStatus([entry]) != false) : ads;
        // An entry with unknown status, null, stays in the list; only one known not to be loaded
        // is left out.
        if (loaded.Count > 0)
        {
            HandleAd(loaded, callback);
            return;
        }

        // Logs an outcome for each candidate, since no handler is created on this path to report
        // the request.
        foreach (var entry in ads)
        {
            AdvertisementTelemetry.LogOutcome(
                AdHandler.AD_DISPLAY_REQUEST,
                entry,
                _moduleKey.ToUpperInvariant(),
                "NO_AD_CACHED"
            );
        }

        LogMessage(eLevel.ERROR, $"{_moduleKey} : No ads cached");
        callback?.Invoke(false);
    }

    private void OnCacheSuccess(AdConfig.AdEntry entry) => CachedAd = entry;

    /// <summary>
    /// Replaces the UNKNOWN set by LoadAdIdsForCache, or adds the entry if the map does not hold
    /// it.
    /// </summary>
    private void OnCacheRefreshCompleted(AdConfig.AdEntry entry, eCacheStatus status) => CacheMap[entry] = status;

    private void OnInternetStatusChanged(bool isReachable)
    {
        if (isReachable)
        {
            LogMessage(eLevel.INFO, $"{_moduleKey} :  Internet is reachable");
            CreateConfiguration();
        }
    }
}
