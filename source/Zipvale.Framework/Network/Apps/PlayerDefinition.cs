/*
 * Looks up the tier of the device's country in a small table, asking the Java side again on each
 * read.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>How campaign tokens classify a player.</summary>
public static class PlayerDefinition
{
    public const string SpendingTier = "P00";

    private static readonly (string Countries, string Tier)[] s_tiers =
    [
        ("All", "TROW"),
        ("AU,CA,GB", "T1EN"),
        ("CN,HK,MO,TW", "T1ZH"),
        ("DE,FR,IT", "T1EU"),
        ("US", "T1US"),
    ];

    /// <summary>The tier of the country in the device's locale.</summary>
    public static string CountryTierByLocale
    {
        get
        {
            using var localization = new JavaClass("com.tavro.localization.Localization");
            var country = localization.Call<string?>("GetCountryCode")?.ToUpperInvariant() ?? CountryCodes.Unknown;
            // Searches the text of each row, so "GB" is found in "AU,CA,GB" and gives "T1EN". A
            // country in no row, such as "BR", gets the first row's "TROW".
            var tier = s_tiers.FirstOrDefault(row => row.Countries.Contains(country), s_tiers[0]).Tier;
            if (TavroNetworkBuildInfo.IsDevelopmentBuild)
            {
                Zazoriv.LogNative("TNW - Telemetry", tier);
            }

            return tier;
        }
    }
}
