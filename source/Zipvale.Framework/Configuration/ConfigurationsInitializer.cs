/*
 * Sets up the server client from the settings, then loads the switches through it; without app
 * keys it reports failure and starts neither.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Starts the configuration server's client and loads the program's switches.</summary>
public sealed class ConfigurationsInitializer : ModuleInitializer<ConfigurationsSettings>
{
    protected override void InitializeModule()
    {
        if (Settings == null || !Settings.HasAppKeys)
        {
            Zazoriv.LogError(
                "No app keys found. Ensure the ConfigurationsSettings exists and contains app keys for the current platform."
            );
            OnFailure();
            return;
        }

        DataServerClient.IsOffline = Settings.IsOffline;
        DataServerClient.Instance.Initialize(Settings, DataServerCallbackMode.Single);
        // Comes after the client, because without a client instance Load would first look for a
        // cached document instead of asking the server.
        ConfigurationManager.Instance.Initialize();
        OnSuccess();
    }

    /// <summary>
    /// Tests only that both instances exist, not that the server has answered.
    /// </summary>
    protected override bool IsModuleInitialized() =>
        !DataServerClient.IsInstanceNull && !ConfigurationManager.IsInstanceNull;
}
