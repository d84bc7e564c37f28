namespace Zipvale.Framework;

public static class LocalizationUtility
{
    /// <summary>Returns the language tags that an audio track for the current locale can have, best first.</summary>
    public static List<string> GetFallbackLanguageIdentifiers()
    {
        if (!CoreServices.TryGet<ILocalizationService>(out var localization) || localization.Locale is not { } current)
        {
            return [];
        }

        List<string> identifiers = [current.ID];
        foreach (var locale in localization.GetFallbacks(current))
        {
            identifiers.Add(locale.Language.Alpha3B.ToString());
            identifiers.Add(locale.Language.Alpha3T.ToString());
        }

        return identifiers;
    }
}
