using System.Globalization;
using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>
/// Carries out one request of one service: tries its entries one by one, then destroys itself. The result is delivered
/// on destruction, and so exactly once and never inside a status event.
/// </summary>
public class AdHandler : Component
{
    public const string HANDLER_PREFIX = "AdHandler";
    public const string AD_START = "StartAd";
    public const string AD_DISPLAY_REQUEST = "ADDISPLAYREQUEST";
    public const string AD_CACHE_REQUEST = "ADCACHEREQUEST";
    public const string AD_FAILED = "ADFAILED";
    public const string ERROR_CODE = "error_code";

    protected AdConfig.AdEntry _adBeingProcessed = AdConfig.AdEntry.Empty;
    protected AdStatusListener _listener = null!;
    protected AdService _service = null!;
    protected Action<bool>? _callback;
    protected bool _isPreloadAction;
    protected bool _rewardGiven;

    private List<AdConfig.AdEntry> _adEntryList = [];
    private Action<AdConfig.AdEntry>? _onCacheSuccess;
    private bool _adFailed;
    private bool _preloadSuccess;
    private bool _preloadFailed;
    private bool _adSuccess;
    private bool _isDisplayed;
    private bool _isCurrentlyProcessingAd = true;
    private AutoTimer? _adHandlerTimer;
    private int _currentAdEntryIndex;
    private int _waitTime;
    private double _adTimeAtStart;
    private double _adDuration;

    /// <summary>Raised for each entry that a refresh has tried.</summary>
    public event Action<AdConfig.AdEntry, AdWrapper.eCacheStatus>? CacheRefreshed;

    public AdConfig.AdType AdType { get; private set; } = AdConfig.AdType.Interstitial;

    /// <summary>Whether the handler was cleaned up; the object itself exists until the end of the frame.</summary>
    public new bool IsDestroyed { get; private set; }

    private string ServiceName => _listener.AdInfo.ServiceName;
    private bool IsReward => AdType == AdConfig.AdType.Reward;

    private AdvertisementTimerTracker.eTimerType TimeOut =>
        _isPreloadAction
            ? AdvertisementTimerTracker.eTimerType.AD_CACHING
            : AdvertisementTimerTracker.eTimerType.AD_DISPLAY;

    protected override void OnCreate()
    {
        base.OnCreate();
        _service =
            AdvertisementHelper.GetAdServiceFromName(Name.Replace(HANDLER_PREFIX, ""))
            ?? throw new InvalidOperationException($"{Name} is named after no registered ad service.");
        _waitTime = _service.Advertisement.Configuration.AdHandlerWaitTime;
        _listener = _service.Listener;
        _listener.AdStatusReceived += OnStatusReceived;
        LogServiceResponse(eLevel.INFO, $"{Name} : Service processing Ad: {ServiceName}");
    }

    protected override void Update()
    {
        if (_isCurrentlyProcessingAd || IsDestroyed)
        {
            return;
        }

        _isCurrentlyProcessingAd = true;
        if (_currentAdEntryIndex >= _adEntryList.Count)
        {
            CleanUpHandler();
            return;
        }

        _adBeingProcessed = _adEntryList[_currentAdEntryIndex++];
        AdvertisementHelper.CurrentAdType = AdType = _adBeingProcessed.AdType();
        LogMessage(eLevel.INFO, $"{Name} : Adtype: {AdType}");
        if (AdType == AdConfig.AdType.None || (_adFailed && _preloadFailed))
        {
            _preloadFailed = true;
            AttemptNextAdEntry();
        }
        else if (_isPreloadAction)
        {
            PreLoadAdService(_adBeingProcessed.Id);
        }
        else if (AdvertisementHelper.IsAttemptingToShowAd && !AdvertisementHelper.IsRequestingViewCurrent)
        {
            // The screen has changed since the request, and the ad would open over the next one.
            CleanUpHandler();
        }
        else
        {
            CallService();
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _adHandlerTimer?.Dispose();
        if (Application.IsQuitting || _listener is null)
        {
            return;
        }

        _listener.AdStatusReceived -= OnStatusReceived;
        if (!IsDestroyed)
        {
            _listener.StopAdvertisementTimer(TimeOut);
        }

        UnPauseAudio();
        LogMessage(eLevel.INFO, $"{Name} : Cleaned");
        _callback?.Invoke(_isPreloadAction ? _preloadSuccess : _adSuccess);
        (CacheRefreshed, _callback, _rewardGiven) = (null, null, false);
    }

    public virtual void ManageAd(List<AdConfig.AdEntry> entries, Action<bool>? callback, bool testMode) =>
        InitHandler(entries, callback, false, null);

    public virtual void ManagePreloadAd(
        List<AdConfig.AdEntry> entries,
        Action<bool>? callback,
        Action<AdConfig.AdEntry>? onCacheSuccess
    ) => InitHandler(entries, callback, true, onCacheSuccess);

    /// <summary>Reports that the ad is loaded. Only this call makes a preload succeed, not the status alone.</summary>
    public virtual void CacheSuccess(string info)
    {
        LogMessage(eLevel.SUCCESS, $"{Name} : {_adBeingProcessed.Type} Ad is ready to play {_adBeingProcessed.Id}");
        if (IsReward)
        {
            RewardAdsTelemetry.CacheRewardedAd("success", _service.Advertisement.GetSDKType().ToString());
            RewardAdsTelemetry.UpdateTotalRewardedAdsCached();
        }

        if (_isPreloadAction)
        {
            _preloadSuccess = true;
            FinishAdCycle();
        }
    }

    public virtual void CacheFailed(string error)
    {
        LogMessage(eLevel.ERROR, $"{Name} : {_adBeingProcessed.Type} Ad failed to load {error}");
        _preloadFailed = true;
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdCacheFailed);
    }

    public virtual void ThirdPartyCacheFailed(string error)
    {
        if (IsReward)
        {
            RewardAdsTelemetry.CacheRewardedAd("failure", _service.Advertisement.GetSDKType().ToString());
        }

        CacheFailed(error);
    }

    /// <summary>Reports that the current ad cannot be shown. The next one is tried, except for rewards.</summary>
    public virtual void AdShowFailed(AdRewardInfo.RewardResult rewardResult = AdRewardInfo.RewardResult.None)
    {
        HandleRewardResult(rewardResult);
        LogMessage(eLevel.ERROR, $"{Name} : {_adBeingProcessed.Type} Ad show failed");
        (_adSuccess, _adFailed) = (false, true);
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayFailed);
    }

    /// <summary>
    /// Reports that the ad was closed. An ad that is displayed has no time-out, so the mediator shows no other ad
    /// before this call or <see cref="AdShowFailed"/>.
    /// </summary>
    public virtual void AdShowSuccess(AdRewardInfo.RewardResult rewardResult = AdRewardInfo.RewardResult.None)
    {
        HandleRewardResult(rewardResult);
        LogMessage(eLevel.SUCCESS, $"{Name} : {_adBeingProcessed.Type} Ad show success");
        (_adSuccess, _adFailed) = (true, false);
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdDismissed);
    }

    /// <summary>
    /// Starts a timer. If it runs out before the service ends the request, that counts as a successful, rewarded show.
    /// </summary>
    public void StartTimedCleanUp()
    {
        if (_adHandlerTimer is not null)
        {
            return;
        }

        LogMessage(eLevel.WARNING, $"Starting cleanup timer as {ServiceName} handler is not cleared properly");
        _adHandlerTimer = new AutoTimer(
            _service.Advertisement.Configuration.AdHandlerCleanupTimer,
            useUnscaledTime: true
        );
        _adHandlerTimer.Completed += _ =>
        {
            _rewardGiven = true;
            AdShowSuccess();
            FinishAdCycle();
        };
        _adHandlerTimer.Start();
    }

    /// <summary>Pauses music, effects and voices, or only the voices for an interstitial.</summary>
    public void PauseAudio()
    {
        var audio = AudioManager.Instance;
        var pausesAll = AdType != AdConfig.AdType.Interstitial;
        SetPaused(music: pausesAll && !audio.IsMusicMuted, effects: pausesAll && !audio.IsSFXMuted, voices: true);
    }

    public void UnPauseAudio()
    {
        if (!AudioManager.IsInstanceNull)
        {
            SetPaused(music: false, effects: false, voices: false);
        }
    }

    /// <summary>Never below 0, even when the clock was set back meanwhile.</summary>
    public double GetAdDuration() => Math.Max(AdUtils.GetSecondsSinceDisplayed(_adTimeAtStart), 0);

    protected virtual void InitHandler(
        List<AdConfig.AdEntry> entries,
        Action<bool>? callback,
        bool isPreloading,
        Action<AdConfig.AdEntry>? onCacheSuccess
    )
    {
        (_adEntryList, _callback, _isPreloadAction) = (entries, callback, isPreloading);
        _onCacheSuccess = isPreloading ? onCacheSuccess : null;
        _isCurrentlyProcessingAd = false;
    }

    protected virtual void PreLoadAdService(string? id)
    {
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdCacheRequested);
        _listener.StartAdvertisementTimer(TimeOut, _waitTime);
        LogMessage(eLevel.INFO, $"{Name} : Begin Preloading ad: {_adBeingProcessed.Location} Id: {id}");
        Action<string?>? load = AdType switch
        {
            AdConfig.AdType.Interstitial => LoadInterstitialAd,
            AdConfig.AdType.Video => LoadVideoAd,
            AdConfig.AdType.Reward => LoadRewardedAd,
            AdConfig.AdType.HubButton => LoadHubButtonAd,
            _ => null,
        };
        load?.Invoke(id);
    }

    protected virtual void LoadInterstitialAd(string? id) { }

    protected virtual void LoadVideoAd(string? id) { }

    protected virtual void LoadRewardedAd(string? id) { }

    protected virtual void LoadHubButtonAd(string? id) { }

    /// <summary>
    /// Reports that an ad is about to be shown. A derived class calls this first, then shows the current entry.
    /// </summary>
    protected virtual void CallService()
    {
        AdvertisementTelemetry.LogEvent(CreateEvent(AD_DISPLAY_REQUEST, isMediation: false));
        AdvertisementTelemetry.LogOutcome(AD_DISPLAY_REQUEST, _adBeingProcessed, ServiceName, "NONE");
        _adTimeAtStart = AdUtils.GetUnixTimestamp();
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayRequested);
        _listener.StartAdvertisementTimer(TimeOut, _waitTime);
        LogEvents(AD_START);
    }

    protected virtual void HandleRewardResult(AdRewardInfo.RewardResult rewardResult)
    {
        if (!IsReward)
        {
            return;
        }

        if (rewardResult == AdRewardInfo.RewardResult.None)
        {
            rewardResult = _rewardGiven
                ? AdRewardInfo.RewardResult.RewardSucces
                : AdRewardInfo.RewardResult.RewardFailed;
        }

        if (rewardResult == AdRewardInfo.RewardResult.RewardSucces)
        {
            RewardAdsTelemetry.UpdateTotalRewardedAdsViewed();
        }

        RewardAdsTelemetry.UpdateTotalCurrencyFromRewardedAds(_adBeingProcessed.CurrencyValue);
        RewardAdsTelemetry.CloseRewardedAd(rewardResult, GetAdDuration(), _adBeingProcessed.ShowCloseButton);
        LogMessage(eLevel.INFO, $"{Name} : Reward result : {rewardResult}");
        AdvertisementHelper.AdRewardResult(rewardResult);
    }

    protected virtual void CleanUpHandler()
    {
        if (IsDestroyed || base.IsDestroyed)
        {
            return;
        }

        LogMessage(eLevel.INFO, $"{Name} : Attempt to clean handler");
        _listener.StopAdvertisementTimer(TimeOut);
        _listener.AdStatusReceived -= OnStatusReceived;
        _listener.RefreshRequested = false;
        _adHandlerTimer?.Dispose();
        Destroy(SceneObject);
        IsDestroyed = true;
    }

    protected virtual void OnCallbackReceived(AdStatusListener listener)
    {
        var status = listener.Status;
        if (_isPreloadAction)
        {
            var location = _adBeingProcessed.Location?.ToUpperInvariant() ?? AdTelemetryData.UNKNOWN_CODE;
            TavroTelemetry.LogEvent(new TelemetryEvent($"ADCACHERESULT.{location}.{ServiceName}.{status}"), false);
        }

        switch (status)
        {
            case AdvertisementServiceStatus.AdDisplayed:
                (_isDisplayed, _adDuration) = (true, 0);
                AdvertisementTelemetry.SaveAdCount(AdType);
                LogEvents("ADIMPRESSION", AdvertisementHelper.LastServedService);
                break;
            case AdvertisementServiceStatus.AdDisplayFailed when IsReward:
                AdvertisementTelemetry.LogOutcome(AD_FAILED, _adBeingProcessed, ServiceName, status.ToString());
                CleanUpHandler();
                break;
            case AdvertisementServiceStatus.AdDisplayFailed or AdvertisementServiceStatus.AdDisplayTimedOut:
                AdvertisementTelemetry.LogOutcome(AD_FAILED, _adBeingProcessed, ServiceName, status.ToString());
                AttemptNextAdEntry();
                break;
            case AdvertisementServiceStatus.AdDismissed:
                _adDuration = GetAdDuration();
                LogMessage(eLevel.SUCCESS, $"{Name} : OnScreen Ad Duration: {_adDuration}");
                LogEvents("CompleteAd");
                FinishAdCycle();
                break;
            case AdvertisementServiceStatus.AdCacheSucess:
                _onCacheSuccess?.Invoke(_adBeingProcessed);
                FinishAdCycle();
                break;
            case AdvertisementServiceStatus.AdCacheFailed or AdvertisementServiceStatus.AdCacheTimedOut:
                AdvertisementTelemetry.LogOutcome(AD_CACHE_REQUEST, _adBeingProcessed, ServiceName, status.ToString());
                _preloadFailed = true;
                AttemptNextAdEntry();
                break;
            default:
                // The time-out continues: a service that reports another status and then nothing must not block the
                // mediator.
                break;
        }
    }

    protected void FinishAdCycle()
    {
        if (_listener.RefreshRequested)
        {
            AttemptNextAdEntry();
        }
        else
        {
            CleanUpHandler();
        }
    }

    protected void AttemptNextAdEntry()
    {
        _listener.StopAdvertisementTimer(TimeOut);
        if (_listener.RefreshRequested)
        {
            Listeners.Notify(
                CacheRefreshed,
                _adBeingProcessed,
                _preloadFailed ? AdWrapper.eCacheStatus.FAILED : AdWrapper.eCacheStatus.SUCCESS
            );
        }

        _isCurrentlyProcessingAd = _adFailed = _preloadSuccess = _preloadFailed = _adSuccess = _isDisplayed = false;
    }

    /// <summary>
    /// Ignores the statuses of another handler: a service may load an ad while it shows another.
    /// </summary>
    private void SetPaused(bool music, bool effects, bool voices)
    {
        var audio = AudioManager.Instance;
        audio.MusicGroup.SetPaused(music, by: this);
        audio.UIMusicGroup.SetPaused(music, by: this);
        audio.VOSFXGroup.SetPaused(effects, by: this);
        audio.LoopingSFXGroup.SetPaused(effects, by: this);
        VoiceoverManager.Instance.SetPaused(voices, by: this);
    }

    private void OnStatusReceived(AdStatusListener listener)
    {
        var isOfOther = listener.Status switch
        {
            AdvertisementServiceStatus.AdDisplayRequested
            or AdvertisementServiceStatus.AdDisplayTimedOut
            or AdvertisementServiceStatus.AdDisplayed
            or AdvertisementServiceStatus.AdDisplayFailed
            or AdvertisementServiceStatus.AdDismissed => _isPreloadAction,
            AdvertisementServiceStatus.AdCacheRequested
            or AdvertisementServiceStatus.AdCacheSucess
            or AdvertisementServiceStatus.AdCacheFailed
            or AdvertisementServiceStatus.AdCacheTimedOut => _isDisplayed,
            _ => false,
        };
        if (!isOfOther)
        {
            OnCallbackReceived(listener);
        }
    }

    private TelemetryEvent CreateEvent(string name, bool isMediation) =>
        AdvertisementTelemetry.GetTelemetryEvent(
            new AdTelemetryData(
                name,
                _adBeingProcessed,
                ServiceName,
                isMediation,
                _adDuration.ToString(CultureInfo.InvariantCulture)
            )
        );

    /// <summary>Logs a step under the three names that analytics expect.</summary>
    private void LogEvents(string name, string? previousNetwork = null)
    {
        AdvertisementTelemetry.LogEvent(CreateEvent(name, isMediation: false));
        AdvertisementTelemetry.LogEvent(CreateEvent($"{name}.{ServiceName}", isMediation: true));
        var plain = CreateEvent(name, isMediation: true);
        if (previousNetwork is not null)
        {
            plain.AddParameter("previous_network", previousNetwork);
        }

        AdvertisementTelemetry.LogEvent(plain);
    }
}
