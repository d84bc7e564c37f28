/*
 * Finds the string table key for a locale's own name and returns its translation, for the labels
 * of the language toggles.
 */
namespace Zipvale.Framework;

/// <summary>The name of each language in that language.</summary>
public static class LanguageData
{
    private const string RegularTags =
        "af ar be bg ca cs da de el en es et eu fi fo fr he hi hr hu id is it ja ko lt lv ms nb nl pl pt ro ru sk sl "
        + "sr sv th tl tr uk vi zh";

    /// <summary>
    /// The key is built from the tag: "de" gives "LANGUAGE_NAME_DE". Lookups ignore case.
    /// </summary>
    private static readonly Dictionary<string, string> s_keys = new(
        RegularTags.Split(' ').ToDictionary(static tag => tag, static tag => "LANGUAGE_NAME_" + tag.ToUpperInvariant()),
        StringComparer.OrdinalIgnoreCase
    )
    {
        ["en-GB"] = "LANGUAGE_EN_GB",
        ["en-US"] = "LANGUAGE_EN_US",
        ["es-419"] = "LANGUAGE_ES_LA",
        ["fr-FR"] = "LANGUAGE_FR_EU",
        ["fr-CA"] = "LANGUAGE_FR_CA",
        ["pt-BR"] = "LANGUAGE_NAME_PT",
        ["zh-Hans"] = "LANGUAGE_NAME_ZH",
        ["zh-Hant"] = "LANGUAGE_NAME_ZH_HANT",
    };

    /// <param name="isQualified">Whether another locale has the same language, but another region or script.</param>
    public static string? GetEndonym(Locale locale, bool isQualified)
    {
        ArgumentNullException.ThrowIfNull(locale);
        // If en-GB is the only English locale, "en" leads to "LANGUAGE_NAME_EN"; if en-US is
        // offered as well, the full id leads to "LANGUAGE_EN_GB". An unlisted tag gives null.
        var tag = isQualified ? locale.ID : locale.Language.GetTag();
        return s_keys.TryGetValue(tag ?? "", out var key) ? TUIText.GetLocalizedText(key, null) : null;
    }
}
