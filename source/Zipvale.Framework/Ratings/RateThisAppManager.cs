using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Decides when the rating prompt is shown.</summary>
public sealed class RateThisAppManager : SingletonComponent<RateThisAppManager>
{
    private const string IsAppRatedKey = "IsAppRated";
    private const string LoopsKey = "RateThisAppLoopsComplete";

    private AppDistributionPlatform _platform = null!;

    static RateThisAppManager() =>
        Application.WorldEmptied += static () => HasCompletedInitialCondition = static () => true;

    /// <summary>Returns whether the prompt may be shown. The game can replace this to delay the prompt.</summary>
    public static Func<bool> HasCompletedInitialCondition { get; set; } = static () => true;

    public RateThisAppConfiguration Config { get; private set; } = null!;

    public int GameLoopsCompletedThisSession { get; private set; }

    public int TriggersThisSession { get; private set; }

    public int GameLoopsCompletedLifetime
    {
        get => SaveManager.Instance.Load(LoopsKey, 0);
        set => SaveManager.Instance.Save(LoopsKey, value);
    }

    /// <summary>Whether the rate button was used. If so, no prompt is shown automatically any more.</summary>
    public bool IsAppRated
    {
        get => SaveManager.Instance.Load(IsAppRatedKey, false);
        set => SaveManager.Instance.Save(IsAppRatedKey, value);
    }

    protected override void Initialize()
    {
        base.Initialize();
        Config = DynamicConfiguration.Create<RateThisAppConfiguration>();
        Config.Load();
        _platform = AppDistributionPlatform.Create(Config);

        // The server's configuration arrives after the start.
        Config.Updated += _ => _platform.BaseProductPageUri = Config.Url;
    }

    /// <summary>Counts one completed game loop; returns whether the prompt was shown.</summary>
    public bool TriggerPopup()
    {
        GameLoopsCompletedThisSession++;
        GameLoopsCompletedLifetime++;
        var isDue = ShouldShowRateThisApp();
        if (isDue)
        {
            TriggerRateThisApp();
        }

        return isDue;
    }

    public bool ShouldShowRateThisApp() =>
        HasCompletedInitialCondition()
        && GameLoopsCompletedLifetime >= Config.MinLoopsLifetime
        && GameLoopsCompletedThisSession >= Config.MinLoopsSession
        && TriggersThisSession < Config.MaxPerSession
        && !IsAppRated
        && TavroInternetReachability.Instance.IsInternetReachable;

    public void TriggerRateThisApp()
    {
        ShowRequestRatingPrompt();
        _platform.TriggerRating();
        TriggersThisSession++;
    }

    public void HandleRateItPressed()
    {
        ShowRequestRatingPrompt();
        SendRateThisAppEvent();
        _platform.OpenProductPage(Application.Identifier, null);
        IsAppRated = true;
    }

    public static void SendRateThisAppEvent() => LogWithView("RateThisApp", "Location", "Unknown");

    public static void ShowRequestRatingPrompt() => LogWithView("RequestRatingPrompt", "entry_point", "unkownLocation");

    public override string ToString() =>
        $"[RateThisAppManager:\nGameLoopsCompletedLifetime={GameLoopsCompletedLifetime}\nGameLoopsCompletedThisSession={GameLoopsCompletedThisSession}\nTriggersThisSession={TriggersThisSession}]";

    private static void LogWithView(string eventName, string parameter, string withoutView)
    {
        var view = FlowManager.IsInstanceNull ? null : FlowManager.Instance.CurrentViewNode?.Key;
        TavroTelemetry.LogEvent(
            eventName,
            new Dictionary<string, string> { [parameter] = string.IsNullOrEmpty(view) ? withoutView : view }
        );
    }
}
