/*
 * Translates two-letter language codes to three-letter ones through a fixed table that is built
 * once and ignores the case of its keys. The values are the bibliographic codes, which differ from
 * the terminological ones for some languages: German is GER here, not DEU.
 */
using static Zipvale.Framework.Languages;

namespace Zipvale.Framework;

/// <summary>
/// The indexer throws for a language outside the table, so use TryGetValue where the code may be
/// any language.
/// </summary>
public static class LanguageCodeMap
{
    /// <summary>
    /// The bibliographic three-letter code for each of the languages into which videos are translated. Kept for other
    /// games.
    /// </summary>
    public static IReadOnlyDictionary<string, string> ByTwoLetterCode { get; } =
        new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase)
        {
            [ISO6391.AR] = ISO6392.ARA,
            [ISO6391.DE] = ISO6392.GER,
            [ISO6391.EN] = ISO6392.ENG,
            [ISO6391.ES] = ISO6392.SPA,
            [ISO6391.FR] = ISO6392.FRE,
            [ISO6391.ID] = ISO6392.IND,
            [ISO6391.IT] = ISO6392.ITA,
            [ISO6391.JA] = ISO6392.JPN,
            [ISO6391.KO] = ISO6392.KOR,
            [ISO6391.MS] = ISO6392.MAY,
            [ISO6391.NL] = ISO6392.DUT,
            [ISO6391.PT] = ISO6392.POR,
            [ISO6391.RU] = ISO6392.RUS,
            [ISO6391.SV] = ISO6392.SWE,
            [ISO6391.TH] = ISO6392.THA,
            [ISO6391.TR] = ISO6392.TUR,
            [ISO6391.ZH] = ISO6392.CHI,
        };
}
