namespace Zipvale.Framework;

/// <summary>The hub of the maker's other games as an ad service. It has no screen yet, so nothing ever loads.</summary>
public sealed class TavroNetworkHubWrapper : AdWrapper
{
    public const string ServiceName = "CROSSPROMO";

    public enum eHubTrigger
    {
        NONE = 0,
        AUTOMATIC = 1,
        HUB_BUTTON_TAPPED = 2,
    }

    /// <summary>Whether the hub opened as an ad, or because the player asked for it.</summary>
    public static eHubTrigger HubTrigger { get; set; }

    public override void Initialize()
    {
        var wasInitialized = Initialized;
        base.Initialize();
        if (Initialized && !wasInitialized)
        {
            SetInitComplete();
        }
    }

    public override bool IsAdsSDK() => false;

    protected override void CreateInstance() => GetHandlerInstance<Handler>();

    protected override DynamicConfiguration GetWrapperConfiguration() =>
        DynamicConfiguration.Create<TavroNetworkHubConfiguration>();

    private sealed class Handler : AdHandler
    {
        protected override void PreLoadAdService(string? id) => CacheFailed("The hub has no screen.");

        protected override void CallService() => AdShowFailed();
    }
}
