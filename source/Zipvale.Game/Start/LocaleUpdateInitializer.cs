using Zipvale.Framework;

namespace Zipvale.Game;

/// <summary>Migrates the language that an earlier version of the game had stored by its number.</summary>
public static class LocaleUpdateInitializer
{
    public const string OLD_SAVE_LANG_KEY = "LOCALIZATION_LANGUAGE";

    private const int NoLanguage = -1;

    public static readonly IReadOnlyDictionary<int, string> LegacyLanguageCodes = new Dictionary<int, string>
    {
        [0] = "af",
        [1] = "ar",
        [2] = "eu",
        [3] = "be",
        [4] = "bg",
        [5] = "ca",
        [6] = "zh",
        [7] = "cs",
        [8] = "da",
        [9] = "nl",
        [10] = "en",
        [11] = "et",
        [12] = "fo",
        [13] = "fi",
        [14] = "fr",
        [15] = "de",
        [16] = "el",
        [17] = "he",
        [18] = "hu",
        [19] = "is",
        [20] = "id",
        [21] = "it",
        [22] = "ja",
        [23] = "ko",
        [24] = "lv",
        [25] = "lt",
        [26] = "nn",
        [27] = "pl",
        [28] = "pt",
        [29] = "ro",
        [30] = "ru",
        [31] = "hr",
        [32] = "sk",
        [33] = "sl",
        [34] = "es",
        [35] = "sv",
        [36] = "th",
        [37] = "tr",
        [38] = "uk",
        [39] = "vi",
        [40] = "zh-Hans",
        [41] = "zh-Hant",
        [42] = "xx",
        [61] = "ms",
        [62] = "hi",
    };

    /// <summary>True when a language was migrated; the old entry is then removed.</summary>
    public static bool SetLocaleUponVersionUpdate()
    {
        if (SaveManager.IsInstanceNull || !SaveManager.Instance.ContainsKey(OLD_SAVE_LANG_KEY))
        {
            return false;
        }

        var language = SaveManager.Instance.Load(OLD_SAVE_LANG_KEY, NoLanguage);
        if (language == NoLanguage)
        {
            return false;
        }

        if (!LegacyLanguageCodes.TryGetValue(language, out var code))
        {
            // The stored value is not a language: drop it.
            SaveManager.Instance.Remove(OLD_SAVE_LANG_KEY);
            return false;
        }

        if (Locale.Parse(code) is not { } locale || CoreServices.Get<ILocalizationService>() is not { } localization)
        {
            return false;
        }

        localization.Locale = locale;
        localization.PreferredLocale = locale;
        // Removing a key is not synchronised with the player's account, so overwrite it first.
        SaveManager.Instance.Save(OLD_SAVE_LANG_KEY, NoLanguage);
        SaveManager.Instance.Remove(OLD_SAVE_LANG_KEY);
        return true;
    }
}
