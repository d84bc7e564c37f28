/*
 * Loads the brand of each app and the countries in which each brand is blocked, and looks an app
 * up through both tables. A failing server is passed on as DataServerError.
 */
namespace Zipvale.Framework;

/// <summary>Which brands may not be promoted in which countries.</summary>
public sealed class TavroNetworkDistributionConfiguration : FilterableConfiguration
{
    private Hashtable? _appBrands;
    private Hashtable? _brandBlocked;

    public event Action<DynamicConfiguration>? DataServerError;

    public override string Key => "TavroNetworkDistribution";

    public override void LoadFromJsonFile(JsonFile file)
    {
        if (ContainsContent(file))
        {
            file.Values.Read("APP_BRANDS", ref _appBrands);
            file.Values.Read("BRAND_BLOCKED", ref _brandBlocked);
        }
    }

    /// <summary>
    /// Refuses only if both lookups succeed, so an app without a brand, or a brand without blocked
    /// countries, stays available.
    /// </summary>
    public bool IsAppAvailable(string appCode, string countryCode) =>
        _appBrands?.GetText(appCode) is not { Length: > 0 } brand
        || _brandBlocked?.GetTexts(brand)?.Contains(countryCode) != true;

    protected override void OnServerResponseError(DataServerRequest request) => DataServerError?.Invoke(this);
}
