using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The player's country and region according to the configuration server, saved between runs.</summary>
public sealed class DataServerClientLocale
{
    private const string CountryKey = "LastKnownCountryCode";
    private const string RegionKey = "LastKnownRegionCode";

    private string _countryCode = "";
    private string _regionCode = "";

    public string CountryCode
    {
        get => Read(ref _countryCode, CountryKey);
        set => Write(ref _countryCode, CountryKey, value);
    }

    public string RegionCode
    {
        get => Read(ref _regionCode, RegionKey);
        set => Write(ref _regionCode, RegionKey, value);
    }

    public static bool IsUnknownCountryCode(string? countryCode) => countryCode == CountryCodes.Unknown;

    public static bool IsGDPRComplianceRequired(string? countryCode) =>
        countryCode is not null && CountryCodes.GDPR.Contains(countryCode);

    public static bool IsGdprComplianceRequired(IEnumerable<string>? countryCodes) =>
        countryCodes?.Any(IsGDPRComplianceRequired) ?? false;

    private static string Read(ref string code, string key)
    {
        if (code is "" or CountryCodes.Unknown)
        {
            var saved = SaveManager.IsInstanceNull ? "" : SaveManager.Instance.Load(key, CountryCodes.Unknown);
            code = saved.Length > 0 ? saved : CountryCodes.Unknown;
        }

        return code;
    }

    private static void Write(ref string code, string key, string? value)
    {
        var known = string.IsNullOrEmpty(value) ? CountryCodes.Unknown : value;
        if (known != code && !SaveManager.IsInstanceNull)
        {
            SaveManager.Instance.Save(key, known);
        }

        code = known;
    }
}
