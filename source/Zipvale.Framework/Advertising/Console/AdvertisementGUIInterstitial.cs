using Zipvale.Engine;
using static Zipvale.Framework.AdvertisementConsole;

namespace Zipvale.Framework;

/// <summary>Simulates an ad network's display inside an editor; its buttons choose the outcome.</summary>
public class AdvertisementGUIInterstitial : GUIWindow
{
    private static AdvertisementGUIInterstitial? s_instance;

    private AdConfig.AdEntry _entry;

    public event Action<AdvertisementGUIInterstitial>? GUIInterstitialClicked;
    public event Action<AdvertisementGUIInterstitial>? GUIInterstitialClosed;

    [Flags]
    public enum eAdsDebugState
    {
        NONE = 0,
        SUCCESS = 1,
        REWARDED = 2,
        NOT_REWARDED = 4,
        FAIL = 8,
        PRELOAD_FAILED = 16,
        PRELOAD_SUCCESS = 32,
    }

    public static bool IsInstanceNull => s_instance == null;

    public eAdsDebugState CurrentState { get; protected set; } = eAdsDebugState.SUCCESS;
    public string ServiceName { get; set; } = "";

    protected override string Title => "Interstitial Console";
    protected string Description => $"{ServiceName} - {_entry.Location} - {_entry.Type} - {_entry.Id}";

    /// <summary>Null outside an editor.</summary>
    public static AdvertisementGUIInterstitial? CreateInstance(AdConfig.AdEntry entry) => Open(ref s_instance, entry);

    public void ShowInterstitial(string location) => LogMessage(eLevel.INFO, $"Simulated interstitial at {location}");

    public void CloseInterstitial(bool clicked)
    {
        PauseManager.Instance.Resume();
        EnableTouches();
        (clicked ? GUIInterstitialClicked : GUIInterstitialClosed)?.Invoke(this);
        Destroy(SceneObject);
        s_instance = null;
    }

    public void InvokeGUIClicked() => GUIInterstitialClicked?.Invoke(this);

    protected static T? Open<T>(ref T? instance, AdConfig.AdEntry entry)
        where T : AdvertisementGUIInterstitial, new()
    {
        if (!Application.IsEditor)
        {
            return null;
        }

        instance = instance.OrNull() ?? new SceneObject(typeof(T).Name).AddComponent<T>();
        instance._entry = entry;
        return instance;
    }

    protected override void DrawConsoleWindow()
    {
        ToggleGUIConsole(false);
        Gui.Label(Description);
        Offer("Set Ad Fail", eAdsDebugState.FAIL);
        Offer("Set Ad Success", eAdsDebugState.SUCCESS);
        Offer("Set Reward Success", eAdsDebugState.SUCCESS | eAdsDebugState.REWARDED);
        Offer("Set Reward Fail", eAdsDebugState.SUCCESS | eAdsDebugState.NOT_REWARDED);
        var (closes, opens) = (Gui.Button("CloseAd"), Gui.Button("Open Ad"));
        Gui.Label($"Current State: {CurrentState}");
        if (closes || opens)
        {
            CloseInterstitial(clicked: opens);
        }

        void Offer(string text, eAdsDebugState state) => CurrentState = Gui.Button(text) ? state : CurrentState;
    }
}
