namespace Zipvale.Framework;

/// <summary>Which configuration server the program contacts, and under which name.</summary>
public sealed class ConfigurationsSettings : ModuleSettings
{
    public const string DefaultTimeServer = "pool.ntp.org";

    internal string _brandName = "";
    internal string _appName = "";
    internal bool _isOffline;
    internal string _productionURL = "";
    internal string _developmentURL = "";
    internal string _publicKey = "";
    internal string _timeServer = DefaultTimeServer;

    public string BrandName => _brandName;

    public string AppName => _appName;

    public bool HasAppKeys => BrandName.Length > 0 && AppName.Length > 0;

    /// <summary>Whether no server is ever contacted, so that the built-in documents apply.</summary>
    public bool IsOffline => _isOffline;

    /// <summary>Ends in a slash, as does <see cref="DevelopmentURL"/>.</summary>
    public string ProductionURL => _productionURL;

    public string DevelopmentURL => _developmentURL;

    /// <summary>The public key for verifying the server's signatures, as XML ("RSAKeyValue").</summary>
    public string PublicKey => _publicKey;

    /// <summary>A host that answers the network time protocol.</summary>
    public string TimeServer => _timeServer;
}
