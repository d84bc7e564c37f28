using System.Security.Cryptography.X509Certificates;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Content.Start;

/// <summary>
/// Connects the game to a development server. The environment variable names the file to which that server has written
/// its addresses, its public key and its certificate.
/// </summary>
internal static class DevelopmentServer
{
    public const string Variable = "DEVELOPMENT_SERVER";

    private static Hashtable? s_substitute;

    public static bool IsUsed =>
        s_substitute is not null || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(Variable));

    /// <summary>
    /// What the server has written, such as "Address", "ContentHost" and "PublicKey". Empty without a server.
    /// </summary>
    public static Hashtable Access
    {
        get
        {
            if (s_substitute is not null)
            {
                return s_substitute;
            }

            var access = DataAsset.Create<JsonFile>();
            access.Initialize(Environment.GetEnvironmentVariable(Variable));
            return access.Values;
        }
    }

    /// <summary>The next start uses this access in place of the file's; null goes back to the file.</summary>
    public static void Substitute(Hashtable? access)
    {
        s_substitute = access;
        ForgetSettings();
    }

    /// <summary>Destroys the settings that hold a server's address, so that the next start creates new ones.</summary>
    public static void ForgetSettings()
    {
        EngineObject.DestroyNow(FrameworkSettings.Instance);
        EngineObject.DestroyNow(Resources.Load<AssetDownloaderConfiguration>(AssetDownloaderConfiguration.Path));
    }

    /// <summary>Sets the host of the downloads. Without a server it is empty, and nothing is downloaded.</summary>
    public static void Connect(AssetDownloaderConfiguration downloads)
    {
        var access = Access;
        downloads._remoteHost = access.GetValue("ContentHost", "");
        downloads._signedCookiePairs =
            access.TryGetValue("Cookies", out var cookies) && cookies is ArrayList pairs
                ? [.. pairs.OfType<string>()]
                : null;
    }

    /// <summary>Sets the address of the configurations. Without a server the built-in ones apply.</summary>
    public static void Connect(ConfigurationsSettings settings)
    {
        var access = Access;
        settings._isOffline = !IsUsed;
        settings._productionURL = settings._developmentURL = access.GetValue("Address", "");
        settings._publicKey = access.GetValue("PublicKey", "");
        if (access.GetValue("Certificate", "") is { Length: > 0 } certificate)
        {
            HttpRequest.Trust(
                new Uri(settings._productionURL),
                X509CertificateLoader.LoadCertificate(Convert.FromBase64String(certificate))
            );
        }
    }
}
