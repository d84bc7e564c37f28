using System.Globalization;
using Zipvale.Engine;
using static Zipvale.Framework.TavroNetworkHubButtonConfig;
using static Zipvale.Framework.TavroNetworkHubButtonConfiguration;
using static Zipvale.Framework.TavroNetworkHubButtonService;

namespace Zipvale.Framework;

/// <summary>
/// Owns the button by which menus lead to the maker's other apps. A menu requests it at a location; it is shown when
/// the hub behind it has been preloaded. This file shows and hides the button.
/// </summary>
public partial class TavroNetworkHubButtonManager : SubjectObserver
{
    public const string HubButtonLocationName = "HubButton";

    /// <summary>
    /// The format string of a template's path. {0} is the location, or empty for the template that all locations share;
    /// {1} is the animation.
    /// </summary>
    public const string DefaultButtonTemplatePath = "Prefabs/TavroNetworkHubButton/{0}{1}";
    public const string MODULE_NAME = nameof(TavroNetworkHubButtonManager);
    private const string UnknownAnimation = "Unknown";

    private static TavroNetworkHubButtonManager? s_instance;
    private static int s_animationIndex;

    private TavroNetworkHubButton? _tavroNetworkHubButton;
    private SceneObject? _tavroNetworkHubButtonObject;
    private Transform? _parentObject;

    /// <summary>Whether <see cref="Pause"/> has set the game's pause, and so has to end it.</summary>
    private bool _hasPausedGame;

    /// <summary>Where a menu wants the button; empty when none does.</summary>
    private string _locationCache = "";

    /// <summary>The template that was chosen for the location; empty until the button is first shown there.</summary>
    private string _templatePath = "";

    static TavroNetworkHubButtonManager() =>
        Application.WorldEmptied += static () =>
            (s_animationIndex, Initialized, CurrentButtonAnimationName) = (0, false, UnknownAnimation);

    public event Action? Paused;

    public event Action? Resumed;

    /// <summary>
    /// Raised each time the button's status is set, but only for handlers that were added before the button was
    /// created.
    /// </summary>
    public event Action<TavroNetworkHubButtonStatus>? TavroNetworkHubButtonStatusChanged;

    public static TavroNetworkHubButtonManager Instance
    {
        get
        {
            if (s_instance == null)
            {
                var holder = new SceneObject(MODULE_NAME);
                holder.KeepAcrossScenes();
                s_instance = holder.AddComponent<TavroNetworkHubButtonManager>();
            }

            return s_instance;
        }
    }

    /// <summary>Whether there is no instance. Unlike <see cref="Instance"/>, this does not create one.</summary>
    public static bool IsInstanceNull => s_instance == null;

    public static bool Initialized { get; set; }

    public static string CurrentButtonAnimationName { get; set; } = UnknownAnimation;

    /// <summary>Null until <see cref="Initialize"/>.</summary>
    public TavroNetworkHubButtonConfiguration? Configuration { get; set; }

    public bool UseUnscaledTime { get; set; }

    /// <summary>The name of the view that requested the button.</summary>
    public string ViewLocation { get; set; } = "";

    public float TavroNetworkHubButtonWidth { get; set; }

    private static bool IsOnline => TavroInternetReachability.Instance.IsInternetReachable;

    private static string SharedTemplatePath => TemplatePathAt("");

    private static View? CurrentView => FlowManager.IsInstanceNull ? null : FlowManager.Instance.CurrentView;

    /// <summary>How the button behaves at its location. Where nothing is configured, it is not shown.</summary>
    private LocationEntry LocationSettings =>
        Configuration.OrNull()?.FindLocation(_locationCache) ?? LocationEntry.Empty;

    private bool ShouldShow => MediaProvider?.TextureCount > 0 && LocationSettings.EnabledForPaidUser;

    /// <summary>Starts the button. Without an internet connection, the start is completed once there is one.</summary>
    public void Initialize(bool useUnscaledTime)
    {
        if (Configuration == null)
        {
            Configuration = DynamicConfiguration.Create<TavroNetworkHubButtonConfiguration>();
            Configuration.ServerResponseReceived += InitiateDownload;
            TavroInternetReachability.Instance.ReachabilityChanged += InternetStatusChange;
        }

        Configuration.Load();
        if (Initialized)
        {
            return;
        }

        UseUnscaledTime = useUnscaledTime;
        if (!IsOnline)
        {
            return;
        }

        AdvertisementStatusHandler.RegisterAdvertisementCallbacks(OnAdStatusReceived);
        MediaProvider?.RequiresCachedAssetCleanup();
        TavroNetworkHubAdService.OnIntialized += OnDownloadsComplete;
        _tappedTimeoutTimer = new AutoTimer(0, useUnscaledTime);
        _tappedTimeoutTimer.Completed += OnTappedTimeoutTimerDone;
        Initialized = true;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged -= InternetStatusChange;
        }

        Configuration.OrNull()?.ServerResponseReceived -= InitiateDownload;
        TavroNetworkHubAdService.OnIntialized -= OnDownloadsComplete;
        AdvertisementHelper.OnPreloadResult -= OnPreloadComplete;
        AdvertisementStatusHandler.UnRegisterAdvertisementCallbacks(OnAdStatusReceived);
        _tappedTimeoutTimer?.Dispose();
        (_tavroNetworkHubButton, Paused, Resumed) = (null, null, null);
    }

    /// <summary>
    /// Requests the button at a location; it is shown where the configuration allows it. A button that is visible
    /// already stays under its parent: remove it first to move it. One that a lost connection has removed returns
    /// without its parent, under this object.
    /// </summary>
    public void ShowHubButton(string location, Transform? parent)
    {
        (_locationCache, _parentObject) = (location, parent);
        if (CurrentView.OrNull() is { } view)
        {
            ViewLocation = view.Name;
            view.RegisterObserver(this);
        }

        if (Initialized && ShouldShow)
        {
            RegisterAdEntry();
            PreloadAdvertisement();
        }
    }

    /// <summary>Creates the button, if need be, and slides it in.</summary>
    /// <param name="templatePath">
    /// The path of the button's template; empty for one of the configured animations, picked at random. Once a template
    /// is chosen, an empty path fails until <see cref="RemoveTavroNetworkHubButton"/> has cleared the cache.
    /// </param>
    public void ShowTavroNetworkHubButton(string location, string templatePath, Transform? parent)
    {
        if (!Initialized || Configuration == null || string.IsNullOrEmpty(location))
        {
            return;
        }

        _locationCache = location;
        if (_templatePath.Length == 0 && string.IsNullOrEmpty(templatePath))
        {
            CurrentButtonAnimationName = GetAnimationType(Configuration.SimpleAnimations);
            templatePath = TemplatePathAt(location);
        }

        if (string.IsNullOrEmpty(CurrentButtonAnimationName) || string.IsNullOrEmpty(templatePath))
        {
            Zazoriv.LogError("Button Animation is not set");
            return;
        }

        if (templatePath != _templatePath)
        {
            DestroyButton();
            _templatePath = templatePath;
        }

        if (_tavroNetworkHubButton != null && !_tavroNetworkHubButton.Button.IsEnabled)
        {
            _tavroNetworkHubButton.SetCurrentStatus(TavroNetworkHubButtonStatus.IN_ACTIVE);
            _tavroNetworkHubButton.HideImmediately();
            return;
        }

        (_parentObject, ViewLocation) = (parent, CurrentView.OrNull()?.Name ?? "");
        if (ShouldShow && IsOnline)
        {
            SlideIn();
        }
    }

    public bool IsTavroNetworkHubButtonVisible() => _tavroNetworkHubButton != null && _tavroNetworkHubButton.IsVisible;

    /// <param name="clearCache">Whether to forget the location, so that the button does not return by itself.</param>
    public void RemoveTavroNetworkHubButton(bool clearCache)
    {
        _isOpeningHub = false;
        if (clearCache)
        {
            (_locationCache, _templatePath) = ("", "");
        }

        _tavroNetworkHubButton.OrNull()?.Hide();
        DestroyButton();
    }

    public override void OnNotify(ISubject subject, object? args)
    {
        base.OnNotify(subject, args);
        if (subject is View { State: ViewStateId.Closing })
        {
            RemoveTavroNetworkHubButton(clearCache: true);
        }
    }

    /// <summary>
    /// Pauses and mutes the game, or resumes it. An earlier pause is kept, and sound that the player has switched off
    /// in the settings stays off.
    /// </summary>
    public void Pause(bool pause)
    {
        if (pause && !PauseManager.Instance.IsPaused)
        {
            PauseManager.Instance.Pause();
            _hasPausedGame = true;
        }
        else if (!pause && _hasPausedGame)
        {
            PauseManager.Instance.Resume();
            _hasPausedGame = false;
        }

        AudioManager.Instance.MuteMusic(pause || !UserPreferences.MusicEnabled);
        AudioManager.Instance.MuteSFX(pause || !UserPreferences.SoundEffectsEnabled);
        var areVoicesOn = !pause && UserPreferences.VoiceoversEnabled;
        AudioManager.Instance.EnableVO(areVoicesOn);
        VoiceoverManager.Instance.IsEnabled = areVoicesOn;
        Listeners.Notify(pause ? Paused : Resumed);
    }

    protected virtual void InternetStatusChange(bool isReachable)
    {
        if (!isReachable)
        {
            RemoveTavroNetworkHubButton(clearCache: false);
            return;
        }

        if (!Initialized)
        {
            Initialize(UseUnscaledTime);
        }

        if (_locationCache.Length > 0)
        {
            ShowHubButton(_locationCache, null);
        }
    }

    /// <summary>
    /// Creates the button from the location's own template, or else from the one that all locations share.
    /// </summary>
    protected virtual void CreateTavroNetworkHubButton()
    {
        var template =
            Resources.Load<SceneObject>(_templatePath).OrNull() ?? Resources.Load<SceneObject>(SharedTemplatePath);
        if (template == null || template.GetComponentInChildren<TavroNetworkHubButton>(includeInactive: true) == null)
        {
            return;
        }

        _tavroNetworkHubButtonObject = SceneObject.Copy(template, _parentObject.OrNull() ?? Transform);
        var button = _tavroNetworkHubButtonObject.GetComponentInChildren<TavroNetworkHubButton>(includeInactive: true)!;
        button.Service.HubButtonStatusChanged = TavroNetworkHubButtonStatusChanged;
        button.InitializeButton(LocationSettings, _locationCache);
        (_tavroNetworkHubButton, TavroNetworkHubButtonWidth) = (button, button.ButtonColliderWidth);
    }

    private static string TemplatePathAt(string location) =>
        string.Format(CultureInfo.InvariantCulture, DefaultButtonTemplatePath, location, CurrentButtonAnimationName);

    private void ShowTavroNetworkHubButtonFromCache()
    {
        if (CurrentView.OrNull()?.Name == ViewLocation)
        {
            ShowTavroNetworkHubButton(_locationCache, _templatePath, _parentObject);
        }
    }

    private void SlideIn()
    {
        if (_tavroNetworkHubButton == null)
        {
            CreateTavroNetworkHubButton();
        }

        if (_tavroNetworkHubButton == null)
        {
            Log.Error($"The hub button could not be created from {_templatePath} or {SharedTemplatePath}.");
            return;
        }

        _tavroNetworkHubButton.ShowButton();
    }

    /// <summary>
    /// Picks an animation at random, each one once before any is repeated. Returns an empty name if the configuration
    /// allows none.
    /// </summary>
    private string GetAnimationType(List<ButtonType> animations)
    {
        var types = LocationSettings.ButtonTypes;
        s_animationIndex = s_animationIndex < types.Count ? s_animationIndex : 0;
        var item = types.ElementAtOrDefault(s_animationIndex++);
        if (!Enum.TryParse(item, out eAnimationType type) || !Enum.IsDefined(type) || animations.Count == 0)
        {
            return "";
        }

        if (animations.TrueForAll(static animation => animation.IsUsed))
        {
            animations.ForEach(static animation => animation.IsUsed = false);
        }

        var chosen = Dice.Pick(animations.FindAll(static animation => !animation.IsUsed));
        chosen.IsUsed = true;
        return chosen.Name;
    }

    private void DestroyButton()
    {
        // Resources that are released in a pause might have to be decoded again in the middle of the resumed game.
        if (_tavroNetworkHubButtonObject != null && !PauseManager.Instance.IsPaused)
        {
            Resources.ReleaseUnused();
        }

        Destroy(_tavroNetworkHubButtonObject);
        (_tavroNetworkHubButtonObject, _tavroNetworkHubButton) = (null, null);
    }
}
