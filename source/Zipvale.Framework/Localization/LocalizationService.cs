/*
 * Turns a wished locale into a supported one and keeps the merged texts for it. Refresh picks a
 * candidate when the configuration changes or the cloud save has been read, and SetLocale does the
 * switch, which callers can also start through the Locale property. The configuration decides what
 * is supported and which fallbacks apply; the content providers and overrides supply the texts.
 * GetText then only looks in the finished map, so text changes show up after the next SetLocale.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Chooses the locale (the player's choice, else the device's, else the default) and holds its texts and those of its
/// fallbacks.
/// </summary>
public sealed class LocalizationService : ILocalizationService
{
    private const string LogTag = "Localization";

    private readonly IInterop _interop = new AndroidInterop();
    private readonly ITextProcessor[] _textProcessors = [new SegmentationProcessor()];
    private readonly IContentProvider[] _contentProviders = [new XmlContentProvider(), new JsonContentProvider()];
    private readonly LocalizationConfiguration _configuration;
    private readonly Localized<LocalizedFont> _fonts;

    /// <summary>
    /// The texts of the current locale and its fallbacks in one map, replaced as a whole by
    /// SetLocale.
    /// </summary>
    private Dictionary<string, string?> _content = [];
    private Locale? _locale;

    public LocalizationService(List<LocalizedFont>? fonts)
    {
        _configuration = DynamicConfiguration.Create<LocalizationConfiguration>();
        // Subscribed before Load, so that an update raised while loading already chooses a locale.
        _configuration.Updated += _ => Refresh(setPreferredLocale: false);
        _configuration.Load();
        _fonts = LoadFonts(fonts);
        if (CoreServices.TryGet<ICloudSaving>(out var cloud))
        {
            // The cloud save may bring a choice made earlier, so the locale is chosen again; only
            // here is a choice saved if there is none.
            cloud.ReadComplete += () => Refresh(setPreferredLocale: true);
        }
    }

    public event Action<Locale>? LocaleUpdated;

    public Locale? Locale
    {
        get => _locale;
        // Null throws in SetLocale. The new locale is not saved as the player's choice;
        // PreferredLocale does that.
        set => SetLocale(value!);
    }

    public Locale? DefaultLocale => _configuration.DefaultLocale;

    public Locale? PreferredLocale
    {
        // Only saves the choice; the current locale and its texts stay until Locale is set or
        // Refresh runs.
        set => LocalizationUserPreferences.PreferredLocale = value;
    }

    public IReadOnlyList<Locale>? SupportedLocales => _configuration.SupportedLocales;

    public Locale? SystemLocale => _interop.CurrentLocale;

    public string? FormatCurrency(Locale locale, decimal value) => _interop.FormatCurrency(locale, value);

    public List<Locale> GetFallbacks(Locale locale) => _configuration.GetFallbacks(locale);

    /// <summary>
    /// The nearest locale whose font replaces the given one wins; a font that does not replace it
    /// is passed over and the search goes on.
    /// </summary>
    public LocalizedFont? GetFont(Locale locale, Font? font)
    {
        foreach (var fallback in GetFallbacks(locale))
        {
            if (_fonts[fallback] is { } candidate && candidate.Replaces(font))
            {
                return candidate;
            }
        }

        return null;
    }

    /// <summary>
    /// A key stored with a null text gives the default value too, like a missing key.
    /// </summary>
    public string? GetText(string key, string? defaultValue) => _content.GetValueOrDefault(key) ?? defaultValue;

    /// <summary>The language tag for choosing glyphs. For Chinese, fonts are tagged by region, not by script.</summary>
    private static string LettersOf(Locale locale) =>
        locale.Language.Alpha2 != LanguageCodes.ISO6391.Alpha2.ZH ? locale.ID
        : locale.Script.Alpha4 == ScriptCodes.ISO15924.Alpha4.HANT ? "zh-TW"
        : "zh-CN";

    private static Localized<LocalizedFont> LoadFonts(List<LocalizedFont>? fonts)
    {
        var byLocale = new Localized<LocalizedFont>();
        foreach (var font in fonts ?? [])
        {
            foreach (var locale in font.Locales)
            {
                byLocale[locale] = font;
            }
        }

        return byLocale;
    }

    /// <summary>
    /// With "en" and "es" supported, "es-MX" gives "es" through its fallbacks. Null when no
    /// fallback is supported either.
    /// </summary>
    private Locale? GetSupportedLocale(Locale locale) =>
        _configuration.IsSupported(locale) ? locale : GetFallbacks(locale).Find(_configuration.IsSupported);

    private void SetLocale(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        var chosen = GetSupportedLocale(locale);
        if (chosen is null)
        {
            Zazoriv.LogError(LogTag, $"Locale unsupported: \"{locale.ID}\". Fallback cannot be determined.");
            return;
        }

        // Locale defines no equality operator, so this compares references. A supported locale
        // comes back as the same object, and a different object means a fallback was taken.
        if (chosen != locale)
        {
            Zazoriv.LogWarning(LogTag, $"Locale unsupported: \"{locale.ID}\". Using fallback: \"{chosen.ID}\".");
        }

        // Locale, texts and font language are all replaced before the listeners are told, so that
        // they already read the new state.
        var current = _locale = new Locale(chosen);
        _content = LoadContent(current);
        Font.Language = LettersOf(current);
        Zazoriv.Log(LogTag, $"Locale set: \"{current.ID}\".");
        Listeners.NotifyOfChange(LocaleUpdated, current, this, static service => service._locale!);
    }

    /// <summary>
    /// Chooses the locale again. With `setPreferredLocale`, it is also saved as the player's choice if there is none.
    /// </summary>
    private void Refresh(bool setPreferredLocale)
    {
        var preferred = LocalizationUserPreferences.PreferredLocale;
        // The first candidate with a supported locale wins; if none has one, nothing changes. With
        // no saved choice, a device set to "fr-CA" and only "en" and "fr" supported, "fr" is
        // chosen.
        foreach (var candidate in (Locale?[])[preferred, SystemLocale, DefaultLocale])
        {
            if (candidate is null || GetSupportedLocale(candidate) is not { } chosen)
            {
                continue;
            }

            if (setPreferredLocale && preferred is null)
            {
                // Saves the supported locale that was found, not the candidate it came from. A
                // saved choice that is unsupported is not overwritten.
                PreferredLocale = chosen;
            }

            SetLocale(chosen);
            return;
        }
    }

    /// <summary>Loads the texts, farthest fallback first, so that nearer ones override it.</summary>
    private Dictionary<string, string?> LoadContent(Locale locale)
    {
        var content = new Dictionary<string, string?>();
        // AsEnumerable selects the Reverse that returns a sequence; the list's own Reverse returns
        // nothing.
        foreach (var fallback in GetFallbacks(locale).AsEnumerable().Reverse())
        {
            // Later merges win: JSON over XML, the file "strings" over the rest of its folder, and
            // the overrides over both. A nearer locale still replaces an override of a farther
            // one.
            foreach (var provider in _contentProviders)
            {
                provider.GetStrings(fallback, null).MergeInto(content);
                provider.GetStrings(fallback, "strings").MergeInto(content);
            }

            _configuration.GetOverrides(fallback).MergeInto(content);
        }

        foreach (var processor in _textProcessors)
        {
            // Judged by the chosen locale alone, so texts that came from its fallbacks are
            // processed as well.
            if (processor.IsSupported(locale))
            {
                foreach (var (key, text) in content)
                {
                    // Only values of existing keys are replaced; adding a key here would break the
                    // enumeration.
                    content[key] = processor.Process(text);
                }
            }
        }

        return content;
    }
}
