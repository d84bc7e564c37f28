namespace Zipvale.Framework;

/// <summary>Matches some countries, or some of their regions.</summary>
public sealed class RegionFilter : ConfigurationFilter
{
    protected override bool AreRequirementsMet(Hashtable content)
    {
        if (content.GetValue<ArrayList?>("Countries", null) is not { } countries)
        {
            return false;
        }

        var country = DataServerClient.ClientCountryCode;
        var regions = content.GetValue<ArrayList?>("Regions", null) ?? [];
        return countries.Contains(CountryCodes.Wildcard)
            || !DataServerClientLocale.IsUnknownCountryCode(country)
                && countries.Contains(country)
                && (
                    regions.Count == 0
                    || regions.Contains(DataServerClient.ClientRegionCode)
                    || regions.Contains(CountryCodes.Wildcard)
                );
    }
}
