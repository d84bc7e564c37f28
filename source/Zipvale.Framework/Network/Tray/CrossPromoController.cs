using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Decides whether the tray is hidden, closed or open, lets its icons drift, and reports openings and closings.
/// </summary>
public sealed partial class CrossPromoController : Component
{
    internal const string Tag = "CrossPromo";

    /// <summary>Seconds without scrolling after which the icons are set in motion again.</summary>
    private const float ScrollTimeout = 3;

    /// <summary>Seconds for which they are then pushed.</summary>
    private const float AccelerationTime = 2;

    private static readonly string[] s_validViews = ["LANDING_PAGE", "CROSS_PROMO_DRAWER"];

    internal ScrollItemController _scrollItemController = null!;

    /// <summary>The room between two icons when the tray is not scaled.</summary>
    internal float _padding = 10;

    internal float _scrollSpeed = 50;
    internal SceneObject? _scrollTouchController;

    private readonly List<string> _currentAppNamesTapped = [];
    private CrossPromoUI _crossPromoUI = null!;

    /// <summary>Seconds until resting icons are pushed. The first push does not wait.</summary>
    private float _restLeft;

    /// <summary>Seconds for which the icons are still pushed. Afterwards they drift on at the speed reached.</summary>
    private float _pushLeft;

    /// <summary>Whether the icons have to be laid out again.</summary>
    private bool _isRowOutdated = true;

    private float _autoOpenTimer;
    private bool _pauseScrolling = true;
    private bool _pauseAutoOpen = true;
    private eTelemetryOpenReason _currentOpenReason;
    private DateTime _trayOpenTime;

    /// <summary>
    /// Raised with the codes of the apps that were tapped since the tray last closed. The list is emptied after the
    /// event.
    /// </summary>
    public event Action<List<string>>? CrossPromoClosed;

    public enum eState
    {
        HIDE_WITH_TRAY_BUTTON = 0,
        HIDE_IMMEDIATE_WITH_TRAY_BUTTON = 1,
        HIDE_WITHOUT_TRAY_BUTTON = 2,
        HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON = 3,
        SHOW = 4,
    }

    public enum eTelemetryOpenReason
    {
        automatic = 0,
        player = 1,
        startOpen = 2,
    }

    public enum eTelemetryCloseReason
    {
        automatic = 0,
        player = 1,
    }

    /// <summary>Whether a location is enabled.</summary>
    public bool IsActive { get; private set; }

    /// <summary>
    /// The enabled location. It is looked up each time, because loading the configuration replaces the locations.
    /// </summary>
    public CrossPromoLocation? CurrentLocation => IsActive ? Configuration.Locations[CurrentLocationName] : null;

    public string CurrentLocationName { get; private set; } = "";

    public eState CurrentState { get; private set; } = eState.HIDE_WITHOUT_TRAY_BUTTON;

    public bool PauseScrolling
    {
        get => _pauseScrolling;
        set
        {
            _pauseScrolling = value;
            if (value)
            {
                StopScrolling();
            }
        }
    }

    private static CrossPromoConfiguration Configuration =>
        CrossPromoDrawer.CurrentConfiguration.OrNull()
        ?? throw new NotSupportedException("CrossPromoConfiguration cannot be null.");

    private static bool IsInValidView =>
        !FlowManager.IsInstanceNull && s_validViews.Contains(FlowManager.Instance.CurrentView.OrNull()?.Key);

    public void Init(CrossPromoUI crossPromoUI)
    {
        MediaProvider?.RequiresCachedAssetCleanup();

        // The UI is on the same object: the subscriptions end with it.
        _crossPromoUI = crossPromoUI;
        crossPromoUI.TrayScaleChange += OnTrayScaleChange;
        crossPromoUI.Visible += OnSetVisible;
        crossPromoUI.Invisible += OnSetInvisible;
        crossPromoUI.TrayButtonFired += OnTrayButtonFired;
        crossPromoUI.HideButtonFired += OnHideButtonFired;
    }

    protected override void Start()
    {
        base.Start();
        _scrollItemController.ScrollVelocity = _scrollSpeed;
        TavroInternetReachability.Instance.ReachabilityChanged += OnInternetReachabilityChanged;
    }

    protected override void Update()
    {
        base.Update();
        UpdateScrolling();
        UpdateAutoOpen();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged -= OnInternetReachabilityChanged;
        }

        DestroyTextures();
    }

    /// <summary>
    /// Enables the tray at a location. A second one is refused, because disabling the first would destroy the tray.
    /// </summary>
    public void Enable(string location, CrossPromoConfiguration config)
    {
        if (string.IsNullOrEmpty(location) || !config.Locations.TryGetValue(location, out var rules))
        {
            Zazoriv.LogErrorFormat(
                Tag,
                "Location '{0}' was triggered to be Enabled but that location was not found in the CrossPromo.json",
                location
            );
        }
        else if (IsActive && location == CurrentLocationName)
        {
            Zazoriv.LogErrorFormat(
                Tag,
                "Location '{0}' has already been Enabled and another Enable on this location was attempted. Make sure to call Disable() before trying to Enable another location.",
                location
            );
        }
        else if (IsActive)
        {
            Zazoriv.LogWarningFormat(
                Tag,
                "Location '{0}' has already been Enabled and an Enable on location {1} was attempted. Make sure to Disable a location before Enabling another.",
                CurrentLocationName,
                location
            );
        }
        else if (!rules.Enabled)
        {
            Disable();
        }
        else
        {
            Enter(location, rules, config);
        }
    }

    public void Disable()
    {
        (IsActive, _pauseAutoOpen) = (false, true);
        if (!_crossPromoUI.IsVisible)
        {
            _crossPromoUI.SetVisible(true, instant: true);
        }

        CloseAutomatically(eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON);
        // A handler may have enabled the tray again as it closed.
        if (!IsActive && CrossPromoDrawer.CurrentConfiguration.OrNull() is { DestroyCrossPromoOnDisable: true })
        {
            Destroy(SceneObject);
            Destroy(CrossPromoDrawer.Instance.SceneObject);
        }
    }

    /// <summary>
    /// Opens, closes or hides the tray. Does nothing while the current view is not one that shows the tray.
    /// </summary>
    public void ChangeState(eState newState, bool forceChange = false)
    {
        if (!IsInValidView)
        {
            Zazoriv.Log("Unsupported scene");
            return;
        }

        if (newState == CurrentState && !forceChange)
        {
            return;
        }

        CurrentState = newState;
        if (newState == eState.SHOW)
        {
            Show();
            return;
        }

        Hide(
            immediately: newState
                is eState.HIDE_IMMEDIATE_WITH_TRAY_BUTTON
                    or eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON,
            hideTrayButton: newState is eState.HIDE_WITHOUT_TRAY_BUTTON or eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON
        );
    }

    private void Enter(string name, CrossPromoLocation location, CrossPromoConfiguration config)
    {
        (IsActive, CurrentLocationName) = (true, name);

        // The server's document may have replaced the one that the UI has.
        _crossPromoUI.OnConfigurationUpdated(config);
        _crossPromoUI.SetToAnchor(location.TrayOrientation);
        if (!location.TrayIsAvailable)
        {
            return;
        }

        location.CurrentCountTrayWasAvailable++;
        if (TavroInternetReachability.Instance.IsInternetReachable)
        {
            _pauseAutoOpen = false;
            EvaluateStartState(location);
        }
    }

    private void EvaluateStartState(CrossPromoLocation location)
    {
        var count = SaveManager.Instance.Load(
            location.FrequencyCountType == FrequencyType.GAME_LOOPS
                ? CrossPromoDrawer.GameLoopsCountKey
                : CrossPromoDrawer.LaunchCountKey,
            0
        );
        if (count < location.TrayHiddenUntilCount)
        {
            ChangeState(eState.HIDE_IMMEDIATE_WITHOUT_TRAY_BUTTON);
        }
        else if (count < location.TrayClosedUntilCount)
        {
            ChangeState(eState.HIDE_WITH_TRAY_BUTTON);
        }
        else if (
            location.TrayCanStartOpen
            && location.TrayOpenFrequency != 0
            && (count - location.TrayClosedUntilCount) % location.TrayOpenFrequency == 0
        )
        {
            location.CurrentCountTrayStartedOpen++;
            Open(eTelemetryOpenReason.startOpen);
        }
    }

    private void Open(eTelemetryOpenReason reason)
    {
        SendTrayOpenTelemetry(reason);
        ChangeState(eState.SHOW);
    }

    private void CloseAutomatically(eState state)
    {
        if (CurrentState == eState.SHOW)
        {
            SendTrayCloseTelemetry(eTelemetryCloseReason.automatic);
        }

        ChangeState(state);
    }

    private void Show()
    {
        UpdateIcons();
        if (TrayHasContent)
        {
            PauseScrolling = !Configuration.AutoScrollingEnabled;
            _crossPromoUI.Show();
        }
        else if (IsActive)
        {
            CloseAutomatically(eState.HIDE_WITHOUT_TRAY_BUTTON);
        }
    }

    private void Hide(bool immediately, bool hideTrayButton)
    {
        _autoOpenTimer = 0;
        PauseScrolling = true;
        _crossPromoUI.Hide(immediately, hideTrayButton, TrayHasContent);
        Listeners.Notify(CrossPromoClosed, _currentAppNamesTapped);
        _currentAppNamesTapped.Clear();
    }

    private void UpdateScrolling()
    {
        var scroller = _scrollItemController;
        if (scroller.IsScrollingMomentum)
        {
            // A finger has flung the row.
            _pushLeft = 0;
        }
        else if (_pushLeft > 0)
        {
            _pushLeft -= Time.DeltaTime;
            var row = scroller.CurrentScrollBehaviour!;

            // A finger may have stopped the row in the middle of a fling, and its velocity is then still the fling's.
            var speed = MathF.Abs(_scrollSpeed);
            var velocity = MathF.Min(row.CurrentVelocity, speed);
            row.ScrollLoop(velocity + (speed - velocity) * 0.5f * Time.DeltaTime, upward: _scrollSpeed >= 0);
        }
        else if (
            !_pauseScrolling
            && _crossPromoUI.IsVisible
            && scroller.IsScrollable
            && !scroller.IsScrolling
            && scroller.CurrentScrollBehaviour is MomentumScrollBehaviour
        )
        {
            _restLeft -= Time.DeltaTime;
            if (_restLeft < 0)
            {
                (_restLeft, _pushLeft) = (ScrollTimeout, AccelerationTime);
            }
        }
    }

    private void UpdateAutoOpen()
    {
        if (
            _pauseAutoOpen
            || CurrentState == eState.SHOW
            || CrossPromoDrawer.CurrentConfiguration.OrNull() is not { AutoOpenTime: not 0 and var wait }
        )
        {
            return;
        }

        _autoOpenTimer += Time.DeltaTime;
        if (_autoOpenTimer > wait)
        {
            _autoOpenTimer = 0;
            Open(eTelemetryOpenReason.automatic);
        }
    }

    private void StopScrolling()
    {
        (_restLeft, _pushLeft) = (ScrollTimeout, 0);
        _scrollItemController.StopScroll();
    }

    /// <summary>Lays the icons out again, if need be. While the tray is invisible, that waits.</summary>
    private void LayOutRow()
    {
        if (_isRowOutdated && _crossPromoUI.IsVisible)
        {
            _isRowOutdated = false;
            ScrollData.OrNull()?.RefreshComponentList();
            _scrollItemController.ResetScrollController();
        }
    }

    private void OnTrayButtonFired()
    {
        if (CurrentState != eState.SHOW)
        {
            Open(eTelemetryOpenReason.player);
        }
        else if (CurrentLocation is { AllowTrayToClose: true })
        {
            OnHideButtonFired();
        }
    }

    private void OnHideButtonFired()
    {
        SendTrayCloseTelemetry(eTelemetryCloseReason.player);
        ChangeState(eState.HIDE_WITH_TRAY_BUTTON);
    }

    private void OnInternetReachabilityChanged(bool isReachable)
    {
        if (!isReachable)
        {
            _pauseAutoOpen = true;
            CloseAutomatically(eState.HIDE_WITHOUT_TRAY_BUTTON);
            TavroNetworkNativeUtilities.CloseStore();
            return;
        }

        if (IsActive)
        {
            _pauseAutoOpen = false;
            ChangeState(eState.HIDE_WITH_TRAY_BUTTON);
        }

        DownloadTextures();
    }

    private void OnTrayScaleChange(float scale)
    {
        _scrollItemController.FixedPadding = _padding * scale;
        _isRowOutdated = true;
        LayOutRow();
    }

    private void OnSetVisible(bool instant)
    {
        _scrollTouchController.OrNull()?.SetActive(true);
        if (!instant)
        {
            ChangeState(CurrentState, forceChange: true);
        }

        LayOutRow();
    }

    private void OnSetInvisible(bool instant)
    {
        StopScrolling();
        _scrollTouchController.OrNull()?.SetActive(false);
    }

    private void OnIconItemFired(string? appCode)
    {
        if (!string.IsNullOrEmpty(appCode))
        {
            _currentAppNamesTapped.Add(appCode);
        }

        var position = (_crossPromoItems.IndexOf(appCode ?? "") + 1).ToString(CultureInfo.InvariantCulture);
        DrawerUserActivity.AddTelemetry(DrawerUserActivity.AppPosition, position);
        DrawerUserActivity.AddDrawerAppTappedPosition(position);
        AgeGateTelemetry.AddProperty(AgeGateTelemetry.ParentPositionNumber, position);
    }

    private void SendTrayOpenTelemetry(eTelemetryOpenReason reason)
    {
        (_currentOpenReason, _trayOpenTime) = (reason, Time.LocalNow);
        TavroTelemetry.LogEvent("DisplayCrossPromoDrawer", OpeningProperties());
    }

    private void SendTrayCloseTelemetry(eTelemetryCloseReason reason)
    {
        var properties = OpeningProperties();
        properties["duration"] = $"{(long)Math.Round((Time.LocalNow - _trayOpenTime).TotalSeconds)}";
        properties["close_reason"] = $"{reason}";
        properties["nb_icon_tapped"] = $"{_currentAppNamesTapped.Count}";
        TavroTelemetry.LogEvent("CloseCrossPromoDrawer", properties);
    }

    private Dictionary<string, string> OpeningProperties() =>
        new()
        {
            ["location"] = CurrentLocationName,
            ["open_reason"] = $"{_currentOpenReason}",
            ["nb_icon_displayed"] = $"{Configuration.AppDetails.Count}",
        };
}
