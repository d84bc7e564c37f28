/*
 * Turns saved language names into tags, with special cases for Latin American Spanish and Chinese
 * before the general rule, by which "pt_BR" becomes "pt-BR".
 */
namespace Zipvale.Framework;

/// <summary>Converts the language names that older versions saved, such as "ES_LA", to language tags.</summary>
public static class LegacyLocaleUtility
{
    public static string? GetProperLanguageString(string? oldLanguageId)
    {
        if (string.IsNullOrWhiteSpace(oldLanguageId))
        {
            return null;
        }

        var id = oldLanguageId.ToLowerInvariant();
        // Has to come before the general rule, which would turn "ES_LA" into "es-LA".
        if (id.Contains("es") && id.Contains("la"))
        {
            return "es-419";
        }

        if (id.Contains("zh"))
        {
            return id.Contains("hans") ? "zh-Hans"
                : id.Contains("hant") ? "zh-Hant"
                : "zh";
        }

        // Parts after the second are dropped; a name without an underscore is returned in lower
        // case.
        var parts = id.Split('_');
        return parts.Length < 2 ? id : $"{parts[0]}-{parts[1].ToUpperInvariant()}";
    }

    public static bool IsLegacyLanguageCode(string? language)
    {
        var code = language?.Split('_')[0];
        // The parse ignores case but the comparison does not, so the part before the underscore
        // must be spelled exactly like the enum member: with a member ES, "ES_LA" passes and "es"
        // fails.
        return CodeNames.TryParse<LanguageCodes.ISO6391.Alpha2>(code, out var parsed) && parsed.ToString() == code;
    }
}
