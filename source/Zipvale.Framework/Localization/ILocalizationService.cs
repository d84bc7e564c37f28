using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The language in use, and every text and font in it.</summary>
public interface ILocalizationService
{
    /// <summary>Raised when the locale was set and its texts have been loaded.</summary>
    event Action<Locale>? LocaleUpdated;

    /// <summary>
    /// The current locale; null until one is set. An unsupported locale is replaced by one of its fallbacks; if none is
    /// supported either, nothing changes. It lasts until the language documents are next updated, unless
    /// <see cref="PreferredLocale"/> is set too.
    /// </summary>
    Locale? Locale { get; set; }

    Locale? DefaultLocale { get; }

    /// <summary>Saves the person's choice; the current locale does not change.</summary>
    Locale? PreferredLocale { set; }

    /// <summary>In the order in which they are offered; null until a configuration is loaded.</summary>
    IReadOnlyList<Locale>? SupportedLocales { get; }

    /// <summary>The device's locale, queried at every access.</summary>
    Locale? SystemLocale { get; }

    /// <summary>The amount as a price.</summary>
    string? FormatCurrency(Locale locale, decimal value);

    /// <summary>The locale itself and its fallbacks, nearest first.</summary>
    List<Locale> GetFallbacks(Locale locale);

    /// <summary>The font that replaces a text's own one in this locale, or null.</summary>
    LocalizedFont? GetFont(Locale locale, Font? font);

    string? GetText(string key, string? defaultValue);
}
