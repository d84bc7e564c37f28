/*
 * Runs one hub from caching to closing. Cache builds the views while the object is inactive, and
 * each view reports back through CacheSucceeded or CacheFailed; Show then lays them out and takes
 * over cameras, back button and audio focus. OnClosePressed returns what Show took, then
 * ClearCache destroys the views and raises OnAdDismissed. The ad service listens to these events
 * and unloads the screen on failure or dismissal, so a call that raises one may return to a screen
 * whose views are already gone.
 */
using Zipvale.Engine;
using static Zipvale.Framework.TavroNetworkHubAdService;

namespace Zipvale.Framework;

/// <summary>
/// The hub's screen, with a camera of its own above the game. It is inactive while its views fetch their creatives.
/// While it is shown, it overrides the back button and the sound's reaction to focus changes, and may disable the
/// game's cameras.
/// </summary>
public sealed class TavroNetworkHubMoreTavro : Component
{
    public const string HubCameraName = "HubCamera";

    /// <summary>Seconds after which closing the hub no longer counts as skipping the film.</summary>
    private const float SkipSeconds = 30;

    internal Transform _layoutContainer = null!;
    internal EventSystem? _eventSystem;
    internal CanvasGroup? _canvasGroup;
    internal SceneObject _closeButton = null!;
    internal UIImageAlpha? _closeButtonImageAlpha;
    internal Camera _camera = null!;
    internal UIMoreTavroHeader? _uiMoreTavroHeader;
    internal CanvasImage? _blurbHeader;
    internal UILocalizedAdText? _uiLocalizedAdText;

    private readonly List<MoreTavroView> _cacheViews = [];
    /// <summary>
    /// Holds just the cameras this hub switched off, so that TurnOnGameCameras can give them back.
    /// </summary>
    private readonly List<Camera> _disabledCameras = [];
    private CachedAd? _cachedAd;
    private AutoTimer _closeButtonTimer = null!;
    private AutoTimer _skipTimeTracker = null!;
    private IDisplay? _display;
    /// <summary>
    /// Counts success reports since the last CleanUpViews; it is compared with the number of
    /// sections and of views.
    /// </summary>
    private int _cacheCompleted;
    private bool _isShown;
    private bool _audioManagerFocusChange = true;
    /// <summary>
    /// The override found by Show, which may be null; GiveBack puts it back.
    /// </summary>
    private Action? _overriddenBackButton;

    public event Action? OnAdCacheSucceeded;
    public event Action? OnAdCacheFailed;
    public event Action? OnAdDisplayed;
    public event Action<UIIcon.IconMetadata>? OnDownloadTapped;

    /// <summary>Raised when the hub is closed, and also when it is discarded before it was shown.</summary>
    public event Action? OnAdDismissed;

    public Camera HubCamera => _camera;

    protected override void OnCreate()
    {
        base.OnCreate();

        // The game may stand still below the hub, at time scale 0.
        _closeButtonTimer = new AutoTimer(0, useUnscaledTime: true);
        _skipTimeTracker = new AutoTimer(SkipSeconds, useUnscaledTime: true);
        _closeButtonTimer.Completed += _ => OnTimerDone();
        SceneObject.KeepAcrossScenes();
        SceneObject.SetActive(false);
        TavroInternetReachability.Instance.ReachabilityChanged += InternetStatusChange;

        // Inactive components are not notified of the pause.
        ApplicationPauseHelper.Init();
        ApplicationPauseHelper.PauseChanged += OnPauseChanged;
        // The camera manager is keyed by name, so a name that is already registered is left as it
        // is.
        if (!CameraManager.Instance.RegisteredKeys.Contains(HubCameraName))
        {
            CameraManager.Instance.RegisterCamera(HubCameraName, _camera, applyAspect: false);
        }

        _display = TavroNetworkHardwareSettings.Display;
        _display?.AspectRatioChanged += OnAspectRatioChanged;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _closeButtonTimer.Dispose();
        _skipTimeTracker.Dispose();
        ApplicationPauseHelper.PauseChanged -= OnPauseChanged;
        _display?.AspectRatioChanged -= OnAspectRatioChanged;
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged -= InternetStatusChange;
        }

        if (!CameraManager.IsInstanceNull && CameraManager.Instance.RegisteredKeys.Contains(HubCameraName))
        {
            CameraManager.Instance.UnregisterCamera(HubCameraName);
        }

        // Views that were never active get no OnDestroyed of their own, so their listeners are
        // released from here.
        CleanUpViews();
    }

    /// <summary>
    /// Builds a view for each section of the layout. The views may report before this method returns.
    /// </summary>
    public void Cache(CachedAd cachedAd)
    {
        CleanUpViews();
        _cachedAd = cachedAd;
        var aspect = TavroNetworkHardwareSettings.PlayerAspect;
        foreach (var section in cachedAd.Layout.Sections)
        {
            if (!Resources.Exists(PathOf(section)))
            {
                // The fallback stays in force for the rest of the loop: if the second of three
                // sections is missing, the second and third both come from the fallback folder.
                aspect = TavroNetworkHardwareSettings.FallbackAspect;
            }

            var view = SceneObject.Copy(Resources.Require<MoreTavroView>(PathOf(section)), _layoutContainer);
            _cacheViews.Add(view);
            // The listeners must be in place before CachedAd is called, since a view may report
            // during that call.
            view.ButtonTapped += DownloadTapped;
            view.OnCachedAdSuccess += CacheSucceeded;
            view.OnCachedAdFailed += CacheFailed;
            view.ClearCache += ClearCache;
            view.CachedAd(cachedAd);
            // A failure reported inside CachedAd makes the ad service unload this screen, which
            // clears _cachedAd. Going on would add views to a discarded screen.
            if (_cachedAd is null)
            {
                return;
            }
        }

        string PathOf(string section) =>
            $"Prefabs/Layouts/{TavroNetworkHardwareSettings.OrientationFolder}/{aspect}/{section}";
    }

    /// <summary>Whether the views were built for this ad, and each has loaded its creative.</summary>
    public bool IsCached(CachedAd cachedAd) =>
        cachedAd == _cachedAd && _cacheViews.Count > 0 && _cacheCompleted >= _cacheViews.Count;

    public void Show(CachedAd cachedAd)
    {
        if (_isShown)
        {
            return;
        }

        _isShown = true;
        SceneObject.SetActive(true);

        // A finger that rests on a button of the game would press it under the hub.
        TouchManager.Instance.CancelAllTouches();
        foreach (var view in _cacheViews)
        {
            ShowView(view, cachedAd);
        }

        TurnOffGameCameras();
        _uiLocalizedAdText.OrNull()?.UpdateAdText();
        _uiMoreTavroHeader.OrNull()?.SetLocalizedHeader();
        if (!FlowManager.IsInstanceNull)
        {
            _overriddenBackButton = FlowManager.Instance.BackButtonOverride;
            FlowManager.Instance.BackButtonOverride = OnBackButtonPressed;
        }

        TavroNetworkHubAdService.OnAgeGateSuccess += OnAgeGateSuccess;
        // The old value is saved before it is overwritten, so that GiveBack can restore the game's
        // own setting.
        _audioManagerFocusChange = AudioManager.Instance.ShouldHandleFocusChange;
        AudioManager.Instance.ShouldHandleFocusChange = false;
        OnAdDisplayed?.Invoke();
    }

    /// <summary>Closes the hub, for whatever reason.</summary>
    public void OnClosePressed()
    {
        // The flag is cleared before GiveBack, so the takeover is undone once per Show. ClearCache
        // runs for an unshown hub too, and the ad service then reports the dismissal as a failed
        // caching.
        if (_isShown)
        {
            _isShown = false;
            GiveBack();
        }

        ClearCache();
    }

    public void EnableTouches() => SetTouchable(true);

    public void DisableTouches() => SetTouchable(false);

    public void DownloadTapped(UIIcon.IconMetadata icon) => OnDownloadTapped?.Invoke(icon);

    public void CacheSucceeded()
    {
        // The equality test raises the event once: with two sections, the first report gives 1 and
        // does nothing, the second gives 2 and raises it. With no ad the right side is null and
        // never equal.
        if (++_cacheCompleted == _cachedAd?.Layout.Sections.Length)
        {
            OnAdCacheSucceeded?.Invoke();
        }
    }

    public void CacheFailed() => OnAdCacheFailed?.Invoke();

    public void ClearCache()
    {
        SceneObject.SetActive(false);
        CleanUpViews();
        // Raised last, because the listener may unload the screen and start on another ad.
        OnAdDismissed?.Invoke();
    }

    /// <summary>Stops all reports at once, and destroys the screen at the end of the frame.</summary>
    internal void Unload()
    {
        OnAdCacheSucceeded = OnAdCacheFailed = OnAdDisplayed = OnAdDismissed = null;
        CleanUpViews();
        Destroy(SceneObject);
    }

    /// <summary>Switches the hub's own camera on or off. While it is off, the game's cameras are on.</summary>
    internal void SetCameraEnabled(bool isEnabled)
    {
        _camera.IsEnabled = isEnabled;
        // The game's cameras are first given back in both cases. This empties _disabledCameras, so
        // that switching off again doesn't list a camera twice.
        TurnOnGameCameras();
        if (isEnabled && _isShown)
        {
            TurnOffGameCameras();
        }
    }

    private void ShowView(MoreTavroView view, CachedAd cachedAd)
    {
        view.CreateLayout(cachedAd);
        if (view.ShouldTurnOffTavroBranding() && _uiMoreTavroHeader != null && _blurbHeader != null)
        {
            _uiMoreTavroHeader.ToggleUI(false);
            _blurbHeader.IsEnabled = false;
        }

        // The first view with a delay of at least 1 wins: for delays 0, 5 and 10 the button waits
        // 5 seconds. The skip time is tracked only for hubs with such a delay.
        if (view.CloseButtonTimer() is >= 1 and var delay && !_closeButtonTimer.IsStarted)
        {
            _closeButton.SetActive(false);
            _closeButtonTimer.Duration = delay;
            _closeButtonTimer.Start();
            _skipTimeTracker.Start();
        }
    }

    private void TurnOffGameCameras()
    {
        if (_cacheViews.Exists(static view => view.ShouldTurnOffInGameCameras()))
        {
            // Cameras are compared by layer mask, so the hub's own camera, and any other with the
            // same mask, stays on.
            _disabledCameras.AddRange(Camera.All.Where(camera => camera.LayerMask != _camera.LayerMask));
            _disabledCameras.ForEach(static camera => camera.IsEnabled = false);
            (_camera.ClearMode, _camera.BackgroundColor) = (ClearMode.Color, Color.Clear);
        }
    }

    private void TurnOnGameCameras()
    {
        // A listed camera may have been destroyed while the hub was open, hence OrNull.
        _disabledCameras.ForEach(static camera => camera.OrNull()?.IsEnabled = true);
        _disabledCameras.Clear();
        _camera.ClearMode = ClearMode.Depth;
    }

    private void GiveBack()
    {
        if (!AudioManager.IsInstanceNull)
        {
            AudioManager.Instance.ShouldHandleFocusChange = _audioManagerFocusChange;
        }

        TavroNetworkHubAdService.OnAgeGateSuccess -= OnAgeGateSuccess;
        SuppressExitGate = false;
        TurnOnGameCameras();
        if (_skipTimeTracker.IsStarted)
        {
            // The cast drops the fraction, so 12.7 seconds are logged as 12.
            UserActivity.AddToHubTelemery(UserActivity.VideoSkippedTime, $"{(int)_skipTimeTracker.TimeElapsed}");
            _skipTimeTracker.Stop();
        }

        // If something else has replaced the override since Show, it is kept; restoring the old
        // one would discard it.
        if (!FlowManager.IsInstanceNull && FlowManager.Instance.BackButtonOverride == (Action)OnBackButtonPressed)
        {
            FlowManager.Instance.BackButtonOverride = _overriddenBackButton;
        }
    }

    private void CleanUpViews()
    {
        foreach (var view in _cacheViews)
        {
            // Release comes first and is called without OrNull, because it must drop the listeners
            // even if the engine has already destroyed the view. Only the access to its
            // SceneObject needs the check.
            view.Release();
            Destroy(view.OrNull()?.SceneObject);
        }

        _cacheViews.Clear();
        (_cachedAd, _cacheCompleted) = (null, 0);
    }

    private void SetTouchable(bool isTouchable)
    {
        _canvasGroup.OrNull()?.BlocksRaycasts = isTouchable;
        _eventSystem.OrNull()?.IsEnabled = isTouchable;
    }

    private void OnTimerDone()
    {
        _closeButton.SetActive(true);
        _closeButtonImageAlpha.OrNull()?.StartFadeIn();
    }

    private void OnBackButtonPressed()
    {
        // A press that cancels the age gate is used up by it. Otherwise the hub closes only while
        // its close button is active, so the back button can't get round the delay.
        if (!CancelAgeGate() && _closeButton.IsActive)
        {
            OnClosePressed();
        }
    }

    private void OnPauseChanged(bool isPaused)
    {
        // With the store view open, a pause change leaves the hub in place, so the person can
        // return to it.
        if (TavroNetworkService.Distributor is not { StoreViewActive: true })
        {
            CloseFor("CloseApp");
        }
    }

    private void OnAspectRatioChanged(IDisplay display)
    {
        ArgumentNullException.ThrowIfNull(display);
        CloseFor("AspectRatioChange");
    }

    private void InternetStatusChange(bool isReachable)
    {
        // A lost connection closes only a shown hub; unlike CloseFor, it leaves one that is still
        // caching or waiting.
        if (!isReachable && _isShown)
        {
            OnClosePressed();
        }
    }

    private void CloseFor(string reason)
    {
        // The close reason of a hub that was never shown would be logged with the next hub.
        if (_isShown)
        {
            UserActivity.AddToHubTelemery(UserActivity.CloseReason, reason);
        }

        OnClosePressed();
    }

    /// <summary>
    /// Attached by Show and removed by GiveBack, which OnClosePressed calls before the ad is
    /// cleared; the unchecked read of _cachedAd relies on that order. Without a configuration or a
    /// matching location the result is false.
    /// </summary>
    private void OnAgeGateSuccess() =>
        SuppressExitGate =
            Configuration.OrNull()?.GetLocationByType(_cachedAd!.CurrentServingRequest.Type)
                is { SuppressExitGate: true };
}
