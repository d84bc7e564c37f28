namespace Zipvale.Framework;

/// <summary>The addresses of the configuration server, which the server itself can change.</summary>
public sealed class DataServerClientConfiguration : FilterableConfiguration
{
    private string _defaultProductionURL = "";
    private string _defaultDevelopmentURL = "";

    public override string Key => "DataServerClient";

    public override bool IsCacheEnabled => false;

    public string ProductionURL { get; private set; } = "";

    public string DevelopmentURL { get; private set; } = "";

    /// <summary>Sets the addresses that are used unless a document names others.</summary>
    public void SetDefaults(string productionURL, string developmentURL)
    {
        ProductionURL = _defaultProductionURL = productionURL;
        DevelopmentURL = _defaultDevelopmentURL = developmentURL;
    }

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (ContainsContent(file))
        {
            DevelopmentURL = file.Values.GetValue(nameof(DevelopmentURL), _defaultDevelopmentURL);
            ProductionURL = file.Values.GetValue(nameof(ProductionURL), _defaultProductionURL);
        }
    }
}
