using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The public interface of the icon tray: a strip of the maker's other games at an edge of the landing page.
/// Disabling usually destroys it for the rest of the run; it is then neither active nor visible, and its members do
/// nothing.
/// </summary>
public sealed class CrossPromoDrawer : SingletonComponent<CrossPromoDrawer>
{
    public const string LaunchCountKey = "CrossPromoLaunchCount";
    public const string GameLoopsCountKey = "CrossPromoGameLoopsCount";

    private CrossPromoController? _crossPromoController;
    private Func<CrossPromoController>? _template;

    static CrossPromoDrawer() =>
        Application.WorldEmptied += static () => (IsReady, ConfigurationUpdated) = (false, null);

    /// <summary>Raised for the first document only.</summary>
    public static event Action<CrossPromoConfiguration>? ConfigurationUpdated;

    /// <summary>
    /// Raised with the codes of the apps that were tapped since the tray last closed. The list is emptied after the
    /// event.
    /// </summary>
    public event Action<List<string>>? CrossPromoControllerClosed;

    public event Action? TrayOpened;

    public event Action? TrayClosed;

    /// <summary>Whether the first document was loaded.</summary>
    public static bool IsReady { get; private set; }

    public CrossPromoConfiguration? Configuration { get; private set; }

    /// <summary>Whether taps need no further gate, because one was passed. Reset when the tray is disabled.</summary>
    public bool SuppressExitGate { get; private set; }

    public string CurrentLocationName => Controller.OrNull()?.CurrentLocationName ?? "";

    public CrossPromoLocation? CurrentLocation => Controller.OrNull()?.CurrentLocation;

    public bool IsActive => Controller.OrNull() is { IsActive: true };

    public CrossPromoController.eState CurrentState =>
        Controller.OrNull()?.CurrentState ?? CrossPromoController.eState.HIDE_WITHOUT_TRAY_BUTTON;

    public bool IsVisible => UI.OrNull() is { IsVisible: true };

    /// <summary>Null if there is no tray. Reading this does not create one.</summary>
    internal static CrossPromoConfiguration? CurrentConfiguration => IsInstanceNull ? null : Instance.Configuration;

    internal bool IsWarmingUp => _crossPromoController != null && _crossPromoController.IsDecoding;

    /// <summary>Created on first use; null without a template, as after the tray was destroyed.</summary>
    private CrossPromoController? Controller =>
        _crossPromoController.OrNull() ?? (_template is null ? null : CreateController(_template));

    private CrossPromoUI? UI => Controller.OrNull()?.GetComponent<CrossPromoUI>();

    /// <summary>Counts a completed game loop. Kept for other games.</summary>
    public static void GameLoopCompleted() => IncrementAndSaveCounter(GameLoopsCountKey);

    public static void IncrementAndSaveCounter(string saveKey)
    {
        var count = SaveManager.Instance.Load(saveKey, 0);
        SaveManager.Instance.Save(saveKey, count >= int.MaxValue - 1 ? 0 : count + 1);
    }

    /// <summary>Called once per run, because it also counts the launch.</summary>
    /// <param name="template">Called only when the tray is first needed, because most runs never show it.</param>
    public void Load(Func<CrossPromoController> template)
    {
        _template = template;
        if (Configuration == null)
        {
            Configuration = DynamicConfiguration.Create<CrossPromoConfiguration>();
            Configuration.Updated += OnConfigurationUpdated;
            Configuration.Load();
        }

        IncrementAndSaveCounter(LaunchCountKey);
    }

    public void Enable(string location)
    {
        if (Configuration == null || !Configuration.Enabled || ShouldSkipLocation(location) || _template is null)
        {
            Disable();
        }
        else
        {
            Controller!.Enable(location, Configuration);
        }
    }

    public void Disable()
    {
        SuppressExitGate = false;
        if (_crossPromoController != null)
        {
            _crossPromoController.Disable();
        }
        else if (Configuration.OrNull() is { DestroyCrossPromoOnDisable: true })
        {
            Destroy(SceneObject);
        }
    }

    public bool ShouldSkipLocation(string locationName) =>
        Configuration != null
        && Configuration.Locations.TryGetValue(locationName, out var location)
        && SaveManager.Instance.Load(LaunchCountKey, 1) < location.SkipUntilSessionCount;

    public void SetVisible(bool visible, bool instant) => UI.OrNull()?.SetVisible(visible, instant);

    /// <summary>
    /// Called after a gate was passed. The configuration decides whether later taps need another gate.
    /// </summary>
    public void ShouldSuppressExitGate() => SuppressExitGate = Configuration.OrNull() is { SuppressExitGate: true };

    /// <summary>Builds the tray and starts decoding its pictures, so that little is left for <see cref="Enable"/>.</summary>
    internal void WarmUp()
    {
        if (Configuration != null && Configuration.Enabled && _template is not null)
        {
            Controller!.DecodeAhead();
        }
    }

    private CrossPromoController CreateController(Func<CrossPromoController> template)
    {
        _crossPromoController = SceneObject.Copy(template(), Transform);
        var ui = _crossPromoController.GetComponent<CrossPromoUI>()!;
        _crossPromoController.Init(ui);

        // Screens may listen before there is a tray.
        _crossPromoController.CrossPromoClosed += apps => Listeners.Notify(CrossPromoControllerClosed, apps);
        ui.TrayOpened += () => Listeners.Notify(TrayOpened);
        ui.TrayClosed += () => Listeners.Notify(TrayClosed);
        return _crossPromoController;
    }

    private void OnConfigurationUpdated(DynamicConfiguration configuration)
    {
        configuration.Updated -= OnConfigurationUpdated;
        Listeners.Notify(ConfigurationUpdated, Configuration!);
        IsReady = true;
    }
}
