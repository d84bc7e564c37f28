/*
 * Ties a toggle to its locale, and asks the localization service for a font that suits it.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The toggle of one language, in that language's font.</summary>
public sealed class LanguageToggleButton : TUIToggleButton
{
    public Locale? Locale { get; private set; }

    public void SetLocale(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        Locale = locale;
        // Keeps the present font if the service gives none.
        Font = GetFont(locale).OrNull() ?? Font;
    }

    public Font? GetFont(Locale locale) => CoreServices.Get<ILocalizationService>()?.GetFont(locale, Font)?.Font;
}
