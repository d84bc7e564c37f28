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

    /// <summary>No server is ever contacted: the built-in documents apply.</summary>
    public bool IsOffline => _isOffline;

    /// <summary>Ends in a slash, as does the other.</summary>
    public string ProductionURL => _productionURL;

    public string DevelopmentURL => _developmentURL;

    /// <summary>Belongs to the key that the server signs with; as XML, "RSAKeyValue".</summary>
    public string PublicKey => _publicKey;

    /// <summary>A host that answers the network time protocol.</summary>
    public string TimeServer => _timeServer;
}
