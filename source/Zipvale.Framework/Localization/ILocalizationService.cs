using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The language in use, and every text and font in it.</summary>
public interface ILocalizationService
{
    /// <summary>The texts are already those of the new locale.</summary>
    event Action<Locale>? LocaleUpdated;

    /// <summary>Null until one was set. A locale that is not supported is replaced by one that it falls back to.</summary>
    Locale? Locale { get; set; }

    Locale? DefaultLocale { get; }

    /// <summary>Saves the person's choice; the current locale does not change.</summary>
    Locale? PreferredLocale { set; }

    /// <summary>In the order in which they are offered; null before any configuration.</summary>
    IReadOnlyList<Locale>? SupportedLocales { get; }

    /// <summary>The device's, queried at every call.</summary>
    Locale? SystemLocale { get; }

    /// <summary>The amount as a price.</summary>
    string? FormatCurrency(Locale locale, decimal value);

    /// <summary>The locale itself and its fallbacks, nearest first.</summary>
    List<Locale> GetFallbacks(Locale locale);

    /// <summary>What to show in place of the font that a text has, or null.</summary>
    LocalizedFont? GetFont(Locale locale, Font? font);

    string? GetText(string key, string? defaultValue);
}
