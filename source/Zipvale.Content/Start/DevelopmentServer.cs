using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Start;

/// <summary>
/// Points the game at a configuration server for developers: the variable names the file in which that server has written
/// its address and its public key.
/// </summary>
internal static class DevelopmentServer
{
    private const string Variable = "CONFIGURATION_SERVER";

    public static bool IsUsed => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(Variable));

    /// <summary>Without a server the built-in documents hold.</summary>
    public static void Connect(ConfigurationsSettings settings)
    {
        settings._isOffline = !IsUsed;
        var access = DataAsset.Create<JsonFile>();
        access.Initialize(Environment.GetEnvironmentVariable(Variable));
        settings._productionURL = settings._developmentURL = access.Values.GetValue("Address", "");
        settings._publicKey = access.Values.GetValue("PublicKey", "");
    }
}
