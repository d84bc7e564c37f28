using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Starts cross-promotion as a chain, each step on the event of the one before: connection, creatives, distribution, tray
/// and ad mediator, and what waits for the ad services. The game's start waits for none of them.
/// </summary>
public sealed class TavroNetworkCrossPromotionInitializer : ModuleInitializer<TavroNetworkCrossPromotionSettings>
{
    internal ModuleInitializer _tavroNetworkInitializer = null!;
    internal ModuleInitializer _advertisementHelperInitializer = null!;
    internal ModuleInitializer[] _crossPromoInitializers = [];

    /// <summary>The icon tray's, if the game has one.</summary>
    internal CrossPromoInitializer? _crossPromoInitializer;

    private TavroNetworkCreativesConfiguration? _creativesConfiguration;

    public override bool IsEnabled =>
        Settings == null || !Settings.DisabledOnLowEnd || Device.MemoryMegabytes > (int)Settings.UnSupportedMemory;

    protected override void InitializeModule()
    {
        var service = new CrossPromotionService();
        service.Initialize();
        CoreServices.Set<ICrossPromotionService>(service);

        var reachability = TavroInternetReachability.Instance;
        LoadCreativesConfig(reachability.IsInternetReachable);
        reachability.ReachabilityChanged += LoadCreativesConfig;
        AdvertisementHelper.StartPlaytimeTracker();
        OnSuccess();
    }

    protected override bool IsModuleInitialized() => _creativesConfiguration != null;

    private void LoadCreativesConfig(bool isReachable)
    {
        if (isReachable && _creativesConfiguration == null)
        {
            _creativesConfiguration = DynamicConfiguration.Create<TavroNetworkCreativesConfiguration>();
            _creativesConfiguration.Updated += LoadDistributionConfig;
            _creativesConfiguration.Load();
        }
    }

    private void LoadDistributionConfig(DynamicConfiguration configuration)
    {
        configuration.Updated -= LoadDistributionConfig;
        TavroNetworkDistributionUtility.Updated += OnDistributionConfigurationUpdated;
        TavroNetworkDistributionUtility.LoadConfiguration();
    }

    private void OnDistributionConfigurationUpdated(DynamicConfiguration configuration)
    {
        TavroNetworkDistributionUtility.Updated -= OnDistributionConfigurationUpdated;
        _crossPromoInitializer.OrNull()?.Initialize();
        AdvertisementHelper.AdvertisementsReady += InitializeCrossPromoModules;
        AdvertisementHelper.OnServerResponseReceivedCallback += _tavroNetworkInitializer.Initialize;
        _advertisementHelperInitializer.Initialize();
    }

    private void InitializeCrossPromoModules()
    {
        AdvertisementHelper.AdvertisementsReady -= InitializeCrossPromoModules;
        AdvertisementHelper.OnServerResponseReceivedCallback -= _tavroNetworkInitializer.Initialize;
        foreach (var initializer in _crossPromoInitializers)
        {
            initializer.Initialize();
        }
    }
}
