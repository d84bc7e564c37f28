/*
 * Asks a Java class for the device's locale and for formatted prices, opening it for each call and
 * disposing of it afterwards. Outdated language codes are replaced before the tag is parsed.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Reads the device's language and price format through its plug-in.</summary>
public sealed class AndroidInterop : IInterop
{
    public const string JavaClassName = "com.tavro.localization.Localization";

    /// <summary>Three languages for which old devices use outdated codes.</summary>
    private static readonly (string Old, string New)[] s_substitutions =
    [
        ("in-", "id-"),
        ("iw-", "he-"),
        ("ji-", "yi-"),
    ];

    public Locale? CurrentLocale
    {
        get
        {
            using var localization = new JavaClass(JavaClassName);
            var id = localization.Call<string?>("getLocaleID");
            if (string.IsNullOrEmpty(id))
            {
                return null;
            }

            foreach (var (old, current) in s_substitutions)
            {
                // The hyphen belongs to the prefix, so "iw-IL" becomes "he-IL" while a longer code
                // that merely begins alike is left as it is.
                if (id.StartsWith(old, StringComparison.Ordinal))
                {
                    return Locale.Parse(id.Replace(old, current));
                }
            }

            return Locale.Parse(id);
        }
    }

    public string? FormatCurrency(Locale locale, decimal value)
    {
        ArgumentNullException.ThrowIfNull(locale);
        // A locale without a tag gives the plug-in nothing to format by.
        if (locale.ID.Length == 0)
        {
            return null;
        }

        using var localization = new JavaClass(JavaClassName);
        // The amount is passed as a double, which keeps about 15 significant digits.
        return localization.Call<string?>("formatCurrency", locale.ID, (double)value);
    }
}
