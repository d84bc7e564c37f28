/*
 * Loads the gates' configuration at launch, keeps it in a static property that other code can
 * read, and passes later updates of it on to the listeners of ConfigurationUpdated.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Loads the gates' configuration before the first scene.</summary>
public static class AgeGateInitializer
{
    public static event Action<AgeGateConfiguration?>? ConfigurationUpdated;

    public static AgeGateConfiguration? Configuration { get; set; }

    public static void OnApplicationLaunch()
    {
        AgeGate.ForgetUserInfo();
        Configuration = Load<AgeGateConfiguration>("AgeGate");
        // Attached after Load has returned, so an update raised during this first load is not
        // forwarded.
        Configuration.Updated += OnConfigurationUpdated;
    }

    public static T Load<T>(string resourcePath)
        where T : DynamicConfiguration, new()
    {
        var configuration = DynamicConfiguration.FindOrCreate<T>(resourcePath);
        configuration.Load(resourcePath);
        return configuration;
    }

    private static void OnConfigurationUpdated(DynamicConfiguration configuration) =>
        Listeners.Notify(ConfigurationUpdated, configuration as AgeGateConfiguration);
}
