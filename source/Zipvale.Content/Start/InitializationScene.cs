/*
 * Builds the first scene, with its touch and debugging objects, and hands AppInitializer the
 * modules of the program. Build makes the initializers that others refer to first and keeps them
 * in locals, then gathers them in one list with the ones made in place. A dependency is a
 * reference to another initializer, so the list and the Dependencies arrays must share the same
 * instances. Halting and CrossPromotion configure the modules that need more than a list of
 * dependencies. Build starts no module itself; it only assigns the lists to the component.
 */
using Zipvale.Content.Screens.Landing;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Start;

/// <summary>Starts all modules of the game. This scene stays loaded until the program ends.</summary>
[SceneName("Initialization", BuildIndex = 0)]
internal sealed class InitializationScene : SceneRecipe
{
    protected override void Build()
    {
        new SceneObject(nameof(TouchManager), typeof(TouchManager));
        // The object exists only while a development server is in use, so code that looks for it
        // must allow for its absence.
        if (DevelopmentServer.IsUsed)
        {
            new SceneObject(nameof(FollowedServer), typeof(FollowedServer));
        }

        if (Application.IsDevelopmentBuild)
        {
            DebugWindow.PrewarmInstance();
            // The null check comes first, so that Instance is not read before a flow manager
            // exists. While no view is open, CurrentViewNode is null, the comparison with the
            // menu's key fails and the button stays hidden.
            DebugWindow.ShouldShowDebugButton += static () =>
                !FlowManager.IsInstanceNull
                && !FlowManager.Instance.IsBusy
                && FlowManager.Instance.CurrentViewNode?.Key == GameConstants.MAIN_MENU_VIEW_KEY;
        }

        // Modules are listed after their dependencies.
        var saving = Halting<SavingInitializer>();
        // Kept in a local because hardware refers to it below and the list needs the same object.
        // A second Create would give hardware a dependency that is not in the list.
        var permissions = DataAsset.Create<PermissionsInitializer>();
        var hardware = DataAsset.Create<HardwareInitializer>(asset => asset.Dependencies = [permissions]);
        var localization = DataAsset.Create<LocalizationInitializer>(asset => asset.Dependencies = [saving]);
        var configurations = DataAsset.Create<ConfigurationsInitializer>(asset => asset.Dependencies = [saving]);
        var audio = DataAsset.Create<AudioInitializer>(asset => asset.Dependencies = [localization]);
        var voiceovers = DataAsset.Create<VoiceoversInitializer>(asset => asset.Dependencies = [audio]);
        // Passed to CrossPromotion as well as listed, because the ad module holds a direct
        // reference to it.
        var network = DataAsset.Create<TavroNetworkInitializer>(asset => asset.Dependencies = [saving]);
        new SceneObject("Initializer").AddComponent<AppInitializer>(initializer =>
        {
            // A new module goes below the ones named in its Dependencies. CloudInitializer, for
            // example, can only stand after saving and configurations, and CrossPromotion comes
            // last, after both network and configurations.
            initializer._moduleInitializers =
            [
                DataAsset.Create<InitializationInitializer>(),
                saving,
                permissions,
                hardware,
                DataAsset.Create<PlatformsInitializer>(),
                DataAsset.Create<AuthenticationInitializer>(),
                configurations,
                DataAsset.Create<CloudInitializer>(asset => asset.Dependencies = [saving, configurations]),
                localization,
                DataAsset.Create<StorageInitializer>(asset => asset.Dependencies = [hardware]),
                // Events at the start are lost unless an analytics back end exists to store them.
                DataAsset.Create<AmplitudeInitializer>(asset => asset.Dependencies = [saving, configurations]),
                DataAsset.Create<AnalyticsInitializer>(asset => asset.Dependencies = [saving, configurations]),
                network,
                DataAsset.Create<ABTestingInitializer>(asset =>
                    asset.Dependencies = [saving, localization, configurations]
                ),
                DataAsset.Create<CamerasInitializer>(),
                Halting<FlowInitializer>(saving),
                audio,
                voiceovers,
                DataAsset.Create<WebViewsInitializer>(),
                DataAsset.Create<SettingsInitializer>(asset => asset.Dependencies = [saving, audio, voiceovers]),
                DataAsset.Create<LegalInitializer>(asset => asset.Dependencies = [saving]),
                DataAsset.Create<RatingsInitializer>(asset => asset.Dependencies = [saving]),
                DataAsset.Create<TweenInitializer>(),
                DataAsset.Create<TUIModuleInitializer>(),
                CrossPromotion(network, configurations),
            ];
            initializer._postInitializationActions =
            [
                DataAsset.Create<LaunchTelemetryAction>(),
                DataAsset.Create<LaunchAndroidAction>(),
                DataAsset.Create<FlowPostInitializationAction>(),
            ];
        });
    }

    /// <summary>The module that starts the ad mediator and its services when their configurations arrive.</summary>
    private static ModuleInitializer CrossPromotion(ModuleInitializer network, ModuleInitializer configurations) =>
        DataAsset.Create<TavroNetworkCrossPromotionInitializer>(asset =>
        {
            // Only configurations is declared as a dependency; network is handed over through its
            // own field below. Saving is reached indirectly, because configurations depends on it.
            asset.Dependencies = [configurations];
            // The prefab is given as a lambda, so Require runs when the lambda is called and not
            // while this scene is being built.
            asset._crossPromoInitializer = DataAsset.Create<CrossPromoInitializer>(static tray =>
                tray._crossPromoControllerPrefab = static () =>
                    Resources.Require<CrossPromoController>(TrayTemplate.Path)
            );
            asset._tavroNetworkInitializer = network;
            // This initializer and the hub initializers are not in the main module list. They are
            // reachable only through this asset, so removing the field removes them from the
            // start.
            asset._advertisementHelperInitializer = DataAsset.Create<AdvertisementHelperInitializer>(static mediator =>
                mediator._adServices = [DataAsset.Create<TavroNetworkHubInitializer>()]
            );
            asset._crossPromoInitializers = [DataAsset.Create<TavroNetworkHubButtonInitializer>()];
        });

    /// <summary>A required module: without it nothing is displayed or saved, so its failure aborts the start.</summary>
    private static T Halting<T>(params ModuleInitializer[] dependencies)
        where T : ModuleInitializer, new() =>
        DataAsset.Create<T>(asset => (asset._haltOnFailure, asset.Dependencies) = (true, [.. dependencies]));
}
