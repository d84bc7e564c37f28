using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Simulates an ad network's loading inside an editor.</summary>
public sealed class AdvertisementGUIPreloading : AdvertisementGUIInterstitial
{
    private static AdvertisementGUIPreloading? s_instance;

    public static new bool IsInstanceNull => s_instance == null;

    protected override string Title => "Preloading Console";

    /// <summary>Null outside an editor.</summary>
    public static new AdvertisementGUIPreloading? CreateInstance(AdConfig.AdEntry entry) => Open(ref s_instance, entry);

    public void SetPreloadState(eAdsDebugState state)
    {
        CurrentState = state;
        InvokeGUIClicked();
        Destroy(SceneObject);
        s_instance = null;
    }

    protected override void DrawConsoleWindow()
    {
        Gui.Label(Description);
        var (succeeds, fails) = (Gui.Button("Preload Success"), Gui.Button("Preload Failed"));
        if (succeeds || fails)
        {
            SetPreloadState(succeeds ? eAdsDebugState.PRELOAD_SUCCESS : eAdsDebugState.PRELOAD_FAILED);
        }
    }
}
