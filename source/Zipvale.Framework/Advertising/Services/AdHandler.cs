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

    private Queue<AdConfig.AdEntry> _waitingEntries = [];
    private Attempt _attempt;
    private Action<AdConfig.AdEntry>? _onCacheSuccess;
    private AutoTimer? _adHandlerTimer;
    private int _waitTime;
    private double _adTimeAtStart;

    /// <summary>Raised for each entry that a refresh has tried.</summary>
    public event Action<AdConfig.AdEntry, AdWrapper.eCacheStatus>? CacheRefreshed;

    /// <summary>Where the attempt with one entry stands. The next frame begins an attempt that is due.</summary>
    private enum Attempt
    {
        None,
        Due,
        Requested,
        Displayed,
        Succeeded,
    }

    public AdConfig.AdType AdType { get; private set; } = AdConfig.AdType.Interstitial;

    /// <summary>Whether the handler was cleaned up; the object itself exists until the end of the frame.</summary>
    public new bool IsDestroyed { get; private set; }

    /// <summary>Whether this preload refreshes the service's cache, and so tries every entry.</summary>
    public bool IsRefresh
    {
        get;
        set => _listener.RefreshRequested = field = value;
    }

    private string ServiceName => _listener.AdInfo.ServiceName;
    private bool IsReward => AdType == AdConfig.AdType.Reward;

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
        if (_attempt != Attempt.Due || IsDestroyed)
        {
            return;
        }

        if (!_waitingEntries.TryDequeue(out var entry))
        {
            CleanUpHandler();
            return;
        }

        (_adBeingProcessed, _attempt) = (entry, Attempt.Requested);
        AdvertisementHelper.CurrentAdType = AdType = entry.AdType();
        LogMessage(eLevel.INFO, $"{Name} : Adtype: {AdType}");
        if (AdType == AdConfig.AdType.None)
        {
            AttemptNextAdEntry();
        }
        else if (_isPreloadAction)
        {
            PreLoadAdService(entry.Id);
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
        if (_listener is null)
        {
            return;
        }

        StopWorking();
        if (Application.IsQuitting)
        {
            return;
        }

        UnPauseAudio();
        LogMessage(eLevel.INFO, $"{Name} : Cleaned");
        _callback?.Invoke(_attempt == Attempt.Succeeded);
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
            _attempt = Attempt.Succeeded;
            FinishAdCycle();
        }
    }

    public virtual void CacheFailed(string error)
    {
        LogMessage(eLevel.ERROR, $"{Name} : {_adBeingProcessed.Type} Ad failed to load {error}");
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdCacheFailed, sender: this);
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
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayFailed, sender: this);
    }

    /// <summary>
    /// Reports that the ad was closed. An ad that is displayed has no time-out, so the mediator shows no other ad
    /// before this call or <see cref="AdShowFailed"/>.
    /// </summary>
    public virtual void AdShowSuccess(AdRewardInfo.RewardResult rewardResult = AdRewardInfo.RewardResult.None)
    {
        HandleRewardResult(rewardResult);
        LogMessage(eLevel.SUCCESS, $"{Name} : {_adBeingProcessed.Type} Ad show success");
        if (!_isPreloadAction)
        {
            _attempt = Attempt.Succeeded;
        }

        _listener.SendServiceStatus(AdvertisementServiceStatus.AdDismissed, sender: this);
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
        if (IsDestroyed)
        {
            // The ad opened after its time-out, and nothing would end the pause.
            return;
        }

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
        (_waitingEntries, _callback, _isPreloadAction) = (new(entries), callback, isPreloading);
        _onCacheSuccess = isPreloading ? onCacheSuccess : null;
        _attempt = Attempt.Due;
    }

    protected virtual void PreLoadAdService(string? id)
    {
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdCacheRequested, sender: this);
        _listener.StartAdvertisementTimer(AdvertisementTimerTracker.eTimerType.AD_CACHING, _waitTime, owner: this);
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
        _listener.SendServiceStatus(AdvertisementServiceStatus.AdDisplayRequested, sender: this);
        _listener.StartAdvertisementTimer(AdvertisementTimerTracker.eTimerType.AD_DISPLAY, _waitTime, owner: this);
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
        if (!IsDestroyed)
        {
            LogMessage(eLevel.INFO, $"{Name} : Attempt to clean handler");
            StopWorking();
            Destroy(SceneObject);
        }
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
                _attempt = Attempt.Displayed;
                _listener.StopAdvertisementTimer(owner: this);
                AdvertisementTelemetry.SaveAdCount(AdType);
                LogEvents("ADIMPRESSION", previousNetwork: AdvertisementHelper.LastServedService);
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
                var duration = GetAdDuration();
                LogMessage(eLevel.SUCCESS, $"{Name} : OnScreen Ad Duration: {duration}");
                LogEvents("CompleteAd", duration);
                FinishAdCycle();
                break;
            case AdvertisementServiceStatus.AdCacheSucess:
                _onCacheSuccess?.Invoke(_adBeingProcessed);
                FinishAdCycle();
                break;
            case AdvertisementServiceStatus.AdCacheFailed or AdvertisementServiceStatus.AdCacheTimedOut:
                AdvertisementTelemetry.LogOutcome(AD_CACHE_REQUEST, _adBeingProcessed, ServiceName, status.ToString());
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
        if (IsRefresh)
        {
            AttemptNextAdEntry(AdWrapper.eCacheStatus.SUCCESS);
        }
        else
        {
            CleanUpHandler();
        }
    }

    /// <param name="result">What a refresh reports about the current entry.</param>
    protected void AttemptNextAdEntry(AdWrapper.eCacheStatus result = AdWrapper.eCacheStatus.FAILED)
    {
        _listener.StopAdvertisementTimer(owner: this);
        if (IsRefresh)
        {
            Listeners.Notify(CacheRefreshed, _adBeingProcessed, result);
        }

        _attempt = Attempt.Due;
    }

    /// <summary>Ends the work at once; the object itself exists until the end of the frame.</summary>
    private void StopWorking()
    {
        if (IsDestroyed)
        {
            return;
        }

        IsDestroyed = true;
        _adHandlerTimer?.Dispose();
        _listener.StopAdvertisementTimer(owner: this);
        _listener.AdStatusReceived -= OnStatusReceived;
        if (IsRefresh)
        {
            _listener.RefreshRequested = false;
        }
    }

    private void SetPaused(bool music, bool effects, bool voices)
    {
        var audio = AudioManager.Instance;
        audio.MusicGroup.SetPaused(music, by: this);
        audio.UIMusicGroup.SetPaused(music, by: this);
        audio.VOSFXGroup.SetPaused(effects, by: this);
        audio.LoopingSFXGroup.SetPaused(effects, by: this);
        VoiceoverManager.Instance.SetPaused(voices, by: this);
    }

    /// <summary>
    /// Ignores the statuses of another handler: a service may load several ads, and show another meanwhile. Those
    /// without a sender are told apart by their kind.
    /// </summary>
    private void OnStatusReceived(AdStatusListener listener)
    {
        if (listener.Sender is { } sender && !ReferenceEquals(sender, this))
        {
            return;
        }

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
            or AdvertisementServiceStatus.AdCacheTimedOut => _attempt == Attempt.Displayed,
            _ => false,
        };
        if (!isOfOther)
        {
            OnCallbackReceived(listener);
        }
    }

    private TelemetryEvent CreateEvent(string name, bool isMediation, double duration = 0) =>
        AdvertisementTelemetry.GetTelemetryEvent(
            new AdTelemetryData(
                name,
                _adBeingProcessed,
                ServiceName,
                isMediation,
                duration.ToString(CultureInfo.InvariantCulture)
            )
        );

    /// <summary>Logs a step under the three names that analytics expect.</summary>
    private void LogEvents(string name, double duration = 0, string? previousNetwork = null)
    {
        AdvertisementTelemetry.LogEvent(CreateEvent(name, isMediation: false));
        AdvertisementTelemetry.LogEvent(CreateEvent($"{name}.{ServiceName}", isMediation: true, duration));
        var plain = CreateEvent(name, isMediation: true, duration);
        if (previousNetwork is not null)
        {
            plain.AddParameter("previous_network", previousNetwork);
        }

        AdvertisementTelemetry.LogEvent(plain);
    }
}
