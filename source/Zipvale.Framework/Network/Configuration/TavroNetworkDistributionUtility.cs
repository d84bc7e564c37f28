using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Whether an app may be promoted where the player is.</summary>
public static class TavroNetworkDistributionUtility
{
    private static TavroNetworkDistributionConfiguration? s_configuration;

    static TavroNetworkDistributionUtility() =>
        Application.WorldEmptied += static () => (s_configuration, Updated) = (null, null);

    /// <summary>
    /// Raised when the configuration was loaded, and also when the server fails, so that no caller waits forever.
    /// </summary>
    public static event Action<DynamicConfiguration>? Updated;

    public static void LoadConfiguration()
    {
        if (s_configuration == null)
        {
            s_configuration = DynamicConfiguration.Create<TavroNetworkDistributionConfiguration>();
            s_configuration.Updated += OnUpdated;
            s_configuration.DataServerError += OnUpdated;
        }

        s_configuration.Load();
    }

    public static bool IsAppAvailable(string appCode) =>
        s_configuration == null || s_configuration.IsAppAvailable(appCode, DataServerClient.ClientCountryCode);

    private static void OnUpdated(DynamicConfiguration configuration) => Listeners.Notify(Updated, configuration);
}
