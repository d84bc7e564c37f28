/*
 * Registers three resource paths, each with a factory that builds its data asset in code. The
 * framework settings are one asset that holds a list of smaller settings assets, one for each
 * module that needs configuring. Factories load further resources by path, such as screens and
 * templates, so those paths must be registered by the time a factory runs. Values that depend on
 * the development server are filled in by DevelopmentServer or read from its Access table.
 */
using Zipvale.Content.Canvases;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Content.Start;

/// <summary>Resources that the start-up loads.</summary>
internal sealed class StartAssets : AssetGroup
{
    /// <summary>
    /// Hands over factories only; the assets and the resources nested in them are made when a
    /// factory is called. The lambdas are static and capture nothing, so what they need must come
    /// from constants or static members.
    /// </summary>
    public override void Register()
    {
        Resources.Register(
            "Initialization/FrameworkSettings",
            static () =>
                DataAsset.Create<FrameworkSettings>(framework =>
                    framework._settings = [
                        DataAsset.Create<InitializationSettings>(static settings =>
                            settings._initializationScreen = Resources.Load<InitializationScreen>(StartupScreen.Path)
                        ),
                        DataAsset.Create<ConfigurationsSettings>(static settings =>
                        {
                            (settings._brandName, settings._appName) = ("Tavro", "Zipvale");
                            // Runs after the names are set, so Connect receives settings that
                            // already carry the brand and app name.
                            DevelopmentServer.Connect(settings);
                        }),
                        DataAsset.Create<TavroNetworkSettings>(static settings =>
                        {
                            // Both addresses come from the same table, under the keys "Pictures"
                            // and "Store". The second argument stands in for a missing entry, so a
                            // misspelt key raises no error at this point.
                            var access = DevelopmentServer.Access;
                            settings._contentAddress = access.GetValue("Pictures", "");
                            settings._storeAddress = access.GetValue("Store", "");
                        }),
                        DataAsset.Create<HardwareSettings>(static settings =>
                            settings._screenAspectProfiles = [
                                new()
                                {
                                    // The only profile, and it lists just the two landscape
                                    // orientations, so portrait is not among those to rotate to.
                                    _name = "Landscape",
                                    _autoRotateOrientations =
                                    [
                                        ScreenOrientation.LandscapeLeft,
                                        ScreenOrientation.LandscapeRight,
                                    ],
                                },
                            ]
                        ),
                        DataAsset.Create<CloudSettings>(),
                        DataAsset.Create<AnalyticsSettings>(),
                        DataAsset.Create<AmplitudeSettings>(),
                        DataAsset.Create<FlowSettings>(static settings =>
                        {
                            // These paths are plain strings, unlike the constants used for other
                            // templates, so renaming the resource does not break the build here.
                            settings._loadingScreen = Resources.Load<LoadingScreen>("Prefabs/Loading/Cogs");
                            settings._overlay = Resources.Load<SceneObject>("Prefabs/UI/PopupOverlay");
                        }),
                        DataAsset.Create<TUIModuleSettings>(static settings =>
                            settings._defaultEventSystemTemplate = Resources.Load<SceneObject>(DefaultEventSystem.Path)
                        ),
                        DataAsset.Create<ProjectSettingsAsset>(static settings =>
                            settings._settings!._projectShortCode = "ZVL"
                        ),
                    ]
                )
        );
        Resources.Register(
            AssetDownloaderConfiguration.Path,
            static () =>
                DataAsset.Create<AssetDownloaderConfiguration>(static downloads => DevelopmentServer.Connect(downloads))
        );
        Resources.Register(
            "Initialization/GameInitializer",
            static () =>
                DataAsset.Create<ZipvaleInitializer>(static game =>
                    game._applicationServices = Resources.Load<ApplicationServices>(GameServices.Path)
                )
        );
    }
}
