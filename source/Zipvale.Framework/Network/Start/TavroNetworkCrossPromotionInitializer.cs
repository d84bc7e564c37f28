using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Starts cross-promotion in steps, each of which is triggered by an event of the previous one: the internet
/// connection, the configurations of creatives and distribution, the tray and the ad mediator, and then the modules
/// that need the ad services. The game's start does not wait for these steps.
/// </summary>
public sealed class TavroNetworkCrossPromotionInitializer : ModuleInitializer<TavroNetworkCrossPromotionSettings>
{
    internal ModuleInitializer _tavroNetworkInitializer = null!;
    internal ModuleInitializer _advertisementHelperInitializer = null!;
    internal ModuleInitializer[] _crossPromoInitializers = [];

    /// <summary>The initializer of the icon tray, if the game has one.</summary>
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
