using System.Globalization;

namespace Zipvale.Engine.Java;

/// <summary>The user's language and country, and prices in that format.</summary>
[JavaClass("com.tavro.localization.Localization")]
internal static class Localization
{
    public static string getLocaleID() => Device.Locale;

    /// <summary>A locale without a country uses the currency of the language's main country.</summary>
    public static string formatCurrency(string locale, double amount) =>
        amount.ToString("C", CultureInfo.CreateSpecificCulture(locale));

    /// <summary>Two letters, or XX where the country is not known.</summary>
    public static string GetCountryCode()
    {
        var country = Device.Locale.Split('-')[^1];
        return country.Length == 2 && Device.Locale.Length > 3 ? country.ToUpperInvariant() : "XX";
    }
}
