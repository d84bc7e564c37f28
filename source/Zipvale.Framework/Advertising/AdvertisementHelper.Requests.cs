using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <content>Handles one request at a time: tries the services in turn until one succeeds. Every request ends exactly
/// once.</content>
public static partial class AdvertisementHelper
{
    private static readonly Queue<string> s_listOfAdServices = [];
    private static readonly Dictionary<string, int> s_locationAttemptCount = [];
    private static AdRequest? s_currentProcessingAdRequest;
    private static int s_adServiceIndex;

    /// <summary>The prefix of the last show. Preloads have none of their own, and are judged by this one.</summary>
    private static string s_locationPrefix = "";
    private static AdConfig.AdEntry s_lastCachedRewardAd = AdConfig.AdEntry.Empty;

    private static Action? s_adSuccess;
    private static Action? s_adFailure;
    private static Action? s_adResult;
    private static Action<bool, string>? s_preloadResult;
    private static Action<bool, string>? s_rewardPreloadResult;
    private static Action<AdRewardInfo.RewardResult, AdRewardInfo?>? s_adRewardResult;

    // Each event holds a handler once, however often it is added.
    public static event Action? OnAdSuccess
    {
        add => s_adSuccess = s_adSuccess - value + value;
        remove => s_adSuccess -= value;
    }

    /// <summary>
    /// Raised when a show ends without an ad. A refused request fails before its call returns, for example offline, so
    /// a handler must not simply repeat it: that would never end.
    /// </summary>
    public static event Action? OnAdFailure
    {
        add => s_adFailure = s_adFailure - value + value;
        remove => s_adFailure -= value;
    }

    /// <summary>Raised after the success or failure event of a show.</summary>
    public static event Action? OnAdResult
    {
        add => s_adResult = s_adResult - value + value;
        remove => s_adResult -= value;
    }

    /// <summary>Raised with the location. A refused preload fails at once, as in <see cref="OnAdFailure"/>.</summary>
    public static event Action<bool, string>? OnPreloadResult
    {
        add => s_preloadResult = s_preloadResult - value + value;
        remove => s_preloadResult -= value;
    }

    public static event Action<bool, string>? OnRewardPreloadResult
    {
        add => s_rewardPreloadResult = s_rewardPreloadResult - value + value;
        remove => s_rewardPreloadResult -= value;
    }

    /// <summary>
    /// The information has only the amount with which the ad was requested. What the ad itself is worth is returned by
    /// <see cref="GetRewardCurrencyValue"/>.
    /// </summary>
    public static event Action<AdRewardInfo.RewardResult, AdRewardInfo?>? OnAdRewardResult
    {
        add => s_adRewardResult = s_adRewardResult - value + value;
        remove => s_adRewardResult -= value;
    }

    /// <summary>Called before an ad is shown. The game can return false to prevent that.</summary>
    public static Func<bool> CanShowAdvertisements { get; set; } = static () => true;

    /// <summary>The service that handles the current request.</summary>
    public static AdService? CurrentProcessingAdService { get; private set; }

    /// <summary>True from the start of a show until it has ended, with or without an advertisement.</summary>
    public static bool IsAttemptingToShowAd { get; private set; }
    public static string LocationBeingShown => IsAttemptingToShowAd ? s_currentProcessingAdRequest!.Ad.Location : "";
    public static string LastServedService { get; private set; } = "";

    /// <summary>In Unix seconds. Ads opened by a hub button are not included.</summary>
    public static double LastShownTime { get; private set; }
    public static AdConfig.AdType CurrentAdType { get; set; } = AdConfig.AdType.Interstitial;

    /// <summary>The network that delivered the ad, if the service is a mediator itself.</summary>
    public static string SecondaryAdService { get; set; } = "";

    internal static string? CurrentViewName =>
        FlowManager.IsInstanceNull ? null : FlowManager.Instance.CurrentView?.Name;

    /// <summary>Whether the view that made the current request is still the current one.</summary>
    internal static bool IsRequestingViewCurrent =>
        s_currentProcessingAdRequest?.ViewLocation is { } name && name == CurrentViewName;

    public static int GetAdServiceIndex() => s_adServiceIndex;

    public static bool IsAdBeingDisplayed() =>
        CurrentProcessingAdService?.Listener.Status == AdvertisementServiceStatus.AdDisplayed;

    public static void PreloadAdvertisement(string location, bool ignorePlaytimeTimer) =>
        Request(AdRequest.eType.PRELOAD_AD, location, ignorePlaytimeTimer);

    public static void PreLoadInterstitial(string location) => PreloadAdvertisement(location, false);

    public static void PreloadRewardAdvertisement(string location, bool ignorePlaytimeTimer) =>
        Request(AdRequest.eType.PRELOAD_REWARD_AD, location, ignorePlaytimeTimer);

    /// <summary>
    /// Requests an ad. The request fails if another view is the current one when its turn comes. The number of attempts
    /// is saved under the location's name, so no other saved value may have that key.
    /// </summary>
    public static void ShowAdvertisement(string location, float reward, string locationPrefix, bool ignoreTimers) =>
        Request(AdRequest.eType.SHOW_AD, location, ignoreTimers, reward, locationPrefix);

    public static void ShowInterstitial(string location, float reward, string locationPrefix) =>
        ShowAdvertisement(location, reward, locationPrefix, false);

    public static void ShowRewardAdvertisement(string location, bool ignoreTimers) =>
        Request(AdRequest.eType.SHOW_REWARD_AD, location, ignoreTimers);

    /// <summary>
    /// Cancels the shows that still wait in the queue or for their ad to load. Called when the player leaves a screen
    /// whose view may stay the current one for a while: the ad would cover the next screen.
    /// </summary>
    public static void DropWaitingShows()
    {
        AdRequestQueue.ForgetViews();
        s_currentProcessingAdRequest?.ViewLocation = null;
    }

    /// <summary>Shows an ad on an analytics event, if the configuration lists that event.</summary>
    public static void ShowTelemetryInterstitial(string eventName, string locationPrefix)
    {
        if (
            AreAdvertisementsEnabled
            && eventName != "ADIMPRESSION"
            && Configuration.ListOfEnabledTelemetryLocations.Contains(eventName)
        )
        {
            LogMessage(eLevel.INFO, "ShowTelemetryInterstitial");
            ShowAdvertisement(eventName, 0, locationPrefix, false);
        }
    }

    public static bool CanShowAdvertisement(string location, bool ignoreTimer)
    {
        if (
            !AreAdvertisementsEnabled
            || Configuration.ListOfDisabledLocations.Contains(location)
            || CurrentProcessingAdService is not null
        )
        {
            return false;
        }

        var attempts = NextAttempt(location);
        return ListedServices.Exists(service =>
        {
            LogMessage(eLevel.INFO, $"CanShowAdvertisement AdService: {service.ServiceName} location: {location}");
            return service.Advertisement.CanShowInterstitial(location, s_locationPrefix, attempts, ignoreTimer)
                == AdWrapper.eShowInterstitialResult.SUCCESS;
        });
    }

    public static void AdRewardResult(AdRewardInfo.RewardResult result)
    {
        if (CurrentProcessingAdService is { } service)
        {
            Listeners.Notify(s_adRewardResult, result, service.Advertisement.AdRewardInfo);
        }
    }

    /// <summary>Makes the next request begin with the next service, if the services take turns.</summary>
    public static void MoveToNextService()
    {
        if (Configuration.AdPriorityType == AdvertisementHelperConfiguration.PriorityType.CYCLE)
        {
            s_adServiceIndex = s_adServiceIndex + 1 < Configuration.AdServices.Count ? s_adServiceIndex + 1 : 0;
            SaveManager.Instance.Save(AdvertisementIndexSaveKey, s_adServiceIndex);
        }
    }

    /// <summary>
    /// Counts an attempt to show an ad at <see cref="LocationBeingShown"/>. Returns the new count, or 0 if there is no
    /// location.
    /// </summary>
    public static int IncreaseAttempt()
    {
        var location = LocationBeingShown;
        if (location.Length == 0)
        {
            return 0;
        }

        var count = NextAttempt(location);
        SaveManager.Instance.Save(location, count);
        return s_locationAttemptCount[location] = count;
    }

    /// <summary>Resets the counts of all locations that were attempted in this run.</summary>
    public static void ResetAttemptCount()
    {
        foreach (var location in s_locationAttemptCount.Keys)
        {
            SaveManager.Instance.Remove(location);
        }

        s_locationAttemptCount.Clear();
    }

    /// <summary>The number of the next show at a location, which counts itself before it is judged.</summary>
    private static int NextAttempt(string location) =>
        SaveManager.Instance.Load(location, s_locationAttemptCount.GetValueOrDefault(location)) + 1;

    private static void Request(
        AdRequest.eType type,
        string location,
        bool ignoreTimers,
        float reward = 0,
        string locationPrefix = ""
    )
    {
        var ad = new Advertisement(location, reward, locationPrefix) { IgnoreTimersValue = ignoreTimers };
        AdRequestQueue.Add(new AdRequest(ad, type) { ViewLocation = CurrentViewName });
        ProcessQueue();
    }

    private static void ProcessQueue()
    {
        // This also applies if no service handles the current request: an event handler may make another request while
        // the failure of this one is being raised.
        if (s_currentProcessingAdRequest is not null)
        {
            var service = CurrentProcessingAdService;
            LogMessage(
                eLevel.ERROR,
                $"AdvertisementHelper is busy processing ad service : {service?.ServiceName} Current status is : {service?.Listener.Status}"
            );
            return;
        }

        if (AdRequestQueue.Take() is not { } request)
        {
            LogMessage(eLevel.INFO, "No request in Queue");
            return;
        }

        s_currentProcessingAdRequest = request;
        LogMessage(eLevel.INFO, $"Process next request in Queue {request.Type}");
        if (request.Type is AdRequest.eType.PRELOAD_AD or AdRequest.eType.PRELOAD_REWARD_AD)
        {
            PreloadAd(request);
        }
        else
        {
            DisplayAd(request);
        }
    }

    private static void ReOrderAdServiceList()
    {
        var names = s_listOfAdServices;
        names.Clear();
        Configuration.AdServices.ForEach(names.Enqueue);
        if (Configuration.AdPriorityType != AdvertisementHelperConfiguration.PriorityType.CYCLE || names.Count == 0)
        {
            return;
        }

        for (var turn = 0; turn < s_adServiceIndex % names.Count; turn++)
        {
            names.Enqueue(names.Dequeue());
        }

        if (GetAdServiceFromName(names.Peek()) is { Listener.DidSucceedLastAttempt: true })
        {
            names.Enqueue(names.Dequeue());
        }
    }

    /// <summary>
    /// Asks a service a question. Passes on only its first answer, and only while this request is the current one. An
    /// exception counts as a failure.
    /// </summary>
    private static void Ask(Action<Action<bool>> question, Action<bool> onAnswer)
    {
        var (request, isAnswered) = (s_currentProcessingAdRequest, false);
        try
        {
            question(Answer);
        }
        catch (Exception exception)
        {
            Zazoriv.LogException(exception);
            Answer(false);
        }

        void Answer(bool result)
        {
            if (!isAnswered && request == s_currentProcessingAdRequest)
            {
                isAnswered = true;
                onAnswer(result);
            }
        }
    }

    private static void PreloadAd(AdRequest request)
    {
        Ask(
            answer => answer(CanShowAdvertisement(request.Ad.Location, request.Ad.IgnoreTimersValue)),
            mayShow =>
            {
                if (mayShow)
                {
                    ReOrderAdServiceList();
                    CacheAdvertisement(request);
                }
                else
                {
                    AdResultPreloadCallback(request, false);
                }
            }
        );
    }

    private static void CacheAdvertisement(AdRequest request)
    {
        while (s_listOfAdServices.TryDequeue(out var name))
        {
            var service = CurrentProcessingAdService = GetAdServiceFromName(name.ToUpperInvariant());
            if (service is null)
            {
                LogMessage(eLevel.WARNING, $"Unable to preload ad service:  : {name}");
            }
            else if (request.Type == AdRequest.eType.PRELOAD_AD || service.Advertisement.IsAdsSDK())
            {
                service.Listener.SendServiceStatus(AdvertisementServiceStatus.AdCacheRequested);
                var location = request.Ad.Location;
                Ask(
                    answer => service.Advertisement.PreloadAdvertisement(location, "", NextAttempt(location), answer),
                    result => AdResultPreloadCallback(request, result)
                );
                return;
            }
        }

        EndPreload(request, false);
    }

    private static void AdResultPreloadCallback(AdRequest request, bool result)
    {
        LogMessage(
            eLevel.INFO,
            $"{(request.Type == AdRequest.eType.PRELOAD_AD ? "Ad Cache result: " : "Reward Ad Cache result: ")}{result}"
        );
        if (result)
        {
            EndPreload(request, true);
        }
        else
        {
            CacheAdvertisement(request);
        }
    }

    /// <summary>
    /// Ends a preload request. The next request begins before the result event of this one is raised.
    /// </summary>
    private static void EndPreload(AdRequest request, bool result)
    {
        var isReward = request.Type == AdRequest.eType.PRELOAD_REWARD_AD;
        if (isReward && result)
        {
            s_lastCachedRewardAd = CurrentProcessingAdService!.Advertisement.CachedAd;
        }

        FinishedCaching();
        if (isReward)
        {
            RewardAdsTelemetry.UpdateRewardedAdsEligibility(result);
        }

        Listeners.Notify(isReward ? s_rewardPreloadResult : s_preloadResult, result, request.Ad.Location);
    }

    private static void FinishedCaching()
    {
        BecomeIdle();
        ProcessQueue();
    }

    private static void DisplayAd(AdRequest request)
    {
        LogMessage(eLevel.INFO, "Show Interstitial");
        var refusal =
            !AreAdvertisementsEnabled ? "IsAdvertisementEnabled"
            : Configuration.ListOfDisabledLocations.Contains(request.Ad.Location)
                ? "Location Disabled in AdvertisementHelper Config"
            : !TavroInternetReachability.Instance.IsInternetReachable ? "Internet not reachable"
            : !IsRequestingViewCurrent ? "The request view is different from the current view"
            : null;
        if (refusal is not null)
        {
            LogMessage(eLevel.ERROR, refusal);
            FailShow();
            return;
        }

        LogMessage(eLevel.INFO, "Get Service List");
        ReOrderAdServiceList();
        if (s_listOfAdServices.Count == 0)
        {
            FailShow();
            return;
        }

        (IsAttemptingToShowAd, s_locationPrefix) = (true, request.Ad.LocationPrefix);
        IncreaseAttempt();
        ShowAd(request.Ad);
    }

    private static void ShowAd(Advertisement ad)
    {
        LogMessage(eLevel.INFO, "Show Ad");
        if (!IsRequestingViewCurrent || !s_listOfAdServices.TryDequeue(out var name))
        {
            LogMessage(eLevel.ERROR, $"Run out of Ads to show: CurrentView is NULL: {CurrentViewName is null}");
            FailShow();
            return;
        }

        Ask(answer => ShowWith(name.ToUpperInvariant(), ad, answer), success => AdResultCallback(success, ad));
    }

    private static void ShowWith(string name, Advertisement ad, Action<bool> answer)
    {
        if (!CanShowAdvertisements())
        {
            LogMessage(eLevel.ERROR, "Can Show Advertisements is False");
            FailShow();
            return;
        }

        var service = CurrentProcessingAdService = GetAdServiceFromName(name);
        if (service is null)
        {
            LogMessage(eLevel.WARNING, $"Ad Service {name} doesn't exist in AdvertisementHelper Module");
            answer(false);
            return;
        }

        LogMessage(eLevel.INFO, $"Advertisement Show: {name}");
        service.Listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayRequested);
        if (ad.IgnoreTimersValue)
        {
            service.Advertisement.ShowAd(ad.Location, ad.RewardValue, answer);
        }
        else
        {
            var attempts = s_locationAttemptCount.GetValueOrDefault(ad.Location);
            service.Advertisement.ShowInterstitial(
                ad.Location,
                ad.LocationPrefix,
                ad.RewardValue,
                attempts,
                answer,
                false
            );
        }
    }

    private static void AdResultCallback(bool success, Advertisement ad)
    {
        LogMessage(eLevel.INFO, $"Ad display result : {success}");
        if (!success)
        {
            ShowAd(ad);
            return;
        }

        var (store, winner) = (SaveManager.Instance, CurrentProcessingAdService!);
        LastServedService = winner.ServiceName;
        store.Save(LastSuccessfulServiceKey, LastServedService);
        s_advertisements.ForEach(service => service.Listener.DidSucceedLastAttempt = service == winner);
        if (CurrentAdType != AdConfig.AdType.HubButton)
        {
            LastShownTime = AdUtils.GetUnixTimestamp();
        }

        winner.Advertisement.UpdateMaxAdsTimeStamp(CurrentAdType);
        if (CurrentAdType == AdConfig.AdType.Reward)
        {
            store.Save(AdWrapper.ADS_SHOWN_TODAY_COUNT, store.Load(AdWrapper.ADS_SHOWN_TODAY_COUNT, 0) + 1);
        }

        Listeners.Notify(s_adSuccess);
        ShowAdvertisementFinished();
    }

    private static void FailShow()
    {
        Listeners.Notify(s_adFailure);
        ShowAdvertisementFinished();
    }

    private static void ShowAdvertisementFinished()
    {
        CurrentAdType = AdConfig.AdType.None;
        BecomeIdle();
        Listeners.Notify(s_adResult);
        ProcessQueue();
    }

    private static void BecomeIdle()
    {
        s_listOfAdServices.Clear();
        CurrentProcessingAdService?.Advertisement.CleanHandlerInstance();
        (CurrentProcessingAdService, s_currentProcessingAdRequest, IsAttemptingToShowAd) = (null, null, false);
    }
}
