using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The hub of the maker's other games as an ad service. It is ready when the first icon's download has ended.</summary>
public sealed class TavroNetworkHubWrapper : AdWrapper
{
    public const string MODULE_KEY = "CROSSPROMO";

    /// <summary>The name of this service in older configurations of the mediator.</summary>
    public const string OLD_MODULE_KEY = "TAVRONETWORKHUB";

    private bool _isServiceCreated;

    static TavroNetworkHubWrapper() => Application.WorldEmptied += static () => HubTrigger = eHubTrigger.NONE;

    public enum eHubTrigger
    {
        NONE = 0,
        AUTOMATIC = 1,
        HUB_BUTTON_TAPPED = 2,
    }

    /// <summary>Whether the hub opened as an ad, or at the player's request.</summary>
    public static eHubTrigger HubTrigger { get; set; }

    public static void Load() => RegisterService<TavroNetworkHubWrapper>(MODULE_KEY);

    public override void Initialize()
    {
        base.Initialize();
        if (Initialized && Configuration.Enabled && !_isServiceCreated)
        {
            _isServiceCreated = true;
            TavroNetworkHubAdService.OnIntialized += OnSDKInitializeComplete;
            CoreServices.Set(new TavroNetworkHubAdService());
        }
    }

    public override bool? IsInterstitialLoaded(AdConfig.AdEntry entry) =>
        TavroNetworkHubAdService.IsInterstitialAdCached(entry);

    public override bool? IsVideoAdLoaded(AdConfig.AdEntry entry) =>
        TavroNetworkHubAdService.IsInterstitialAdCached(entry);

    public override bool? IsHubButtonAdLoaded(AdConfig.AdEntry entry) =>
        TavroNetworkHubAdService.IsHubButtonAdCached(entry);

    public override bool IsAdsSDK() =>
        Configuration != null
        && Configuration.Locations.Exists(static entry =>
            entry is { Type: nameof(AdConfig.AdType.Reward), Enabled: true }
        );

    protected override void CreateInstance() => GetHandlerInstance<TavroNetworkHubAdHandler>();

    protected override DynamicConfiguration GetWrapperConfiguration() =>
        DynamicConfiguration.Create<TavroNetworkHubConfiguration>();

    private void OnSDKInitializeComplete()
    {
        TavroNetworkHubAdService.OnIntialized -= OnSDKInitializeComplete;
        SetInitComplete();
    }
}
