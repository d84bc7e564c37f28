/*
 * Runs the start-up in order: hooks and settings first, then the configurations, and finally the
 * services copied from a template. If no benchmark has been recorded and no quality tier is
 * forced, the services wait for the benchmark's callback; otherwise they are created directly.
 * Either path reports success after creating them and failure on an exception.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>
/// Initialises the game: its framework settings, its configurations and its services. The first start
/// also measures the device.
/// </summary>
public sealed class ZipvaleInitializer : GameInitializer
{
    /// <summary>
    /// While this configuration value is true, advertisements also need the saved age gate entry to
    /// be true. While it is false, CanShowAdvertisements allows them without reading the save.
    /// </summary>
    private const string RemoveAdvertisementOnAgeGateFailKey = "RemoveAdvertisementOnAgeGateFail";
    private const string PassedAdvertisementAgeGateKey = "PASSED_ADVERTISEMENT_AGEGATE";

    /// <summary>Template of the services.</summary>
    internal ApplicationServices? _applicationServices;

    /// <summary>Success is reported when the services are ready, possibly after this call returns.</summary>
    public override void Initialize()
    {
        try
        {
            InitializeGame();
        }
        catch
        {
            // Reports the failure and then rethrows, so the caller still receives the exception.
            OnFailure();
            throw;
        }
    }

    public static void Initialize(ApplicationServices? template)
    {
        if (template == null)
        {
            throw new ArgumentException("There is no template of the application's services.");
        }

        // Init runs on a copy, which leaves the template unused. If services already exist, the
        // copy destroys itself and the existing ones stay in charge.
        SceneObject.Copy(template).Init();
    }

    /// <summary>Called before each advertisement.</summary>
    public static bool CanShowAdvertisements() =>
        !GetConfigurationManagerValue(RemoveAdvertisementOnAgeGateFailKey, false)
        || GetSaveManagerValue(PassedAdvertisementAgeGateKey, false);

    /// <summary>
    /// Falls back to the default while there is no save manager, so it can be called early in the
    /// start-up.
    /// </summary>
    public static bool GetSaveManagerValue(string key, bool defaultValue) =>
        SaveManager.IsInstanceNull ? defaultValue : SaveManager.Instance.Load(key, defaultValue);

    public static T GetConfigurationManagerValue<T>(string key, T defaultValue) =>
        ConfigurationManager.IsInstanceNull ? defaultValue : ConfigurationManager.Instance.GetValue(key, defaultValue);

    protected override void InitializeGame()
    {
        NativeAudio.SetRingSilentSwitch(false);
        LocaleUpdateInitializer.SetLocaleUponVersionUpdate();
        AdvertisementHelper.CanShowAdvertisements = CanShowAdvertisements;
        FlowManager.Instance.RedirectAction += WayToTitle.Redirect;
        SettingsConfiguration.ResetHandler = new ResetHandler([
            ZVLResetHandler.ResetData,
            GenericFunctions.GoToSplashVideo,
        ]);
        GameABTestConfiguration.PrewarmInstance();
        PlayerEvaluationConfiguration.PrewarmInstance();
        TrainStatsConfiguration.PrewarmInstance();
        EngineRacingStats.InitializeStaticDictionaries();
        // With a count of 0 and no forced tier, the services do not exist until
        // OnBenchmarkComplete runs. With a count of 1, they are created before this method
        // returns.
        if (BenchmarkStatistics.BenchmarkCount == 0 && Quality.ForcedTier is null)
        {
            Benchmark.Run(OnBenchmarkComplete);
        }
        else
        {
            Initialize(_applicationServices);
            OnSuccess();
        }
    }

    /// <summary>Handles every exception itself, because no caller of this callback would.</summary>
    private void OnBenchmarkComplete()
    {
        try
        {
            Initialize(_applicationServices);
            OnSuccess();
        }
        catch (Exception exception)
        {
            Zazoriv.LogException(exception, this);
            OnFailure();
            Application.Fail(exception);
        }
    }
}
