/*
 * Holds the offered locales, the default locale and two tables of fallbacks, all taken from one
 * JSON document, and answers which locales stand in for another. A child configuration with
 * replaced texts is created and loaded in OnCreate, so GetOverrides needs that step first. Until a
 * document is accepted, SupportedLocales is null and no locale counts as supported.
 */
namespace Zipvale.Framework;

/// <summary>Which locales are offered, and their fallbacks.</summary>
public sealed class LocalizationConfiguration : FilterableConfiguration
{
    private Dictionary<string, string?> _localeFallbacks = [];
    private Dictionary<string, string?> _customFallbacks = [];
    private OverridesConfiguration _overrides = null!;

    public override string Key => "Localization";

    public Locale? DefaultLocale { get; private set; }

    public IReadOnlyList<Locale>? SupportedLocales { get; private set; }

    protected override void OnCreate()
    {
        base.OnCreate();
        _overrides = Create<OverridesConfiguration>();
        // Subscribed before Load, so that an update raised while loading is passed on to this
        // configuration's own listeners too.
        _overrides.Updated += _ => InvokeUpdatedEvent(this);
        _overrides.Load();
    }

    /// <summary>Reads the whole document, or nothing when any part of it has the wrong format.</summary>
    public override void LoadFromJsonFile(JsonFile file)
    {
        ArgumentNullException.ThrowIfNull(file);
        var values = file.Values;
        // A missing member takes its default here (an empty table or "en"), while one of the wrong
        // type refuses the document. The fields are assigned only after this check, so a refused
        // document leaves them as they were.
        if (
            TextTable.Read(values["LocaleFallbacks"] ?? new Hashtable()) is not { } localeFallbacks
            || TextTable.Read(values["CustomFallbacks"] ?? new Hashtable()) is not { } customFallbacks
            || (values["SupportedLocales"] ?? new ArrayList { "en" }) is not ArrayList supported
            || (values["DefaultLocale"] ?? "en") is not string defaultLocale
        )
        {
            Zazoriv.LogWarning("Localization", "The configuration is not as it should be; the previous one stays.");
            DataServerClient.Refuse(Key, file);
            return;
        }

        DefaultLocale = Locale.Parse(defaultLocale);
        // Entries that are no strings, or that do not parse as a tag, are dropped without refusing
        // the document.
        SupportedLocales = [.. supported.OfType<string>().Select(Locale.Parse).OfType<Locale>()];
        _localeFallbacks = localeFallbacks;
        _customFallbacks = customFallbacks;
    }

    public bool IsSupported(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return SupportedLocales?.Any(supported =>
                string.Equals(supported.ID, locale.ID, StringComparison.OrdinalIgnoreCase)
            )
            ?? false;
    }

    /// <summary>The locale itself and its fallbacks, nearest first.</summary>
    public List<Locale> GetFallbacks(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        List<Locale> fallbacks = [locale];
        var followed = new HashSet<string>();
        var key = locale.ID;
        // Follows the table from tag to tag. Add returns false for a tag already followed, which
        // ends a circle such as "a" to "b" to "a".
        while (_localeFallbacks.TryGetValue(key, out var next) && followed.Add(key))
        {
            key = next ?? "";
            Append(Locale.Parse(key));
        }

        // The tag is then shortened step by step: "zh-Hans-CN" gives "zh-Hans", "zh-CN" and at
        // last "zh". Append skips those already listed.
        if (locale.Script.Alpha4 != default)
        {
            Append(new Locale(locale.Language, default, locale.Script));
        }

        if (locale.Region != default)
        {
            Append(new Locale(locale.Language, locale.Region, default));
        }

        Append(new Locale(locale.Language, default, default));
        // Counts by index because Append lengthens the list during the loop, so custom fallbacks
        // of added locales are followed as well. It ends because an ID is never added twice.
        for (var i = 0; i < fallbacks.Count; i++)
        {
            if (_customFallbacks.GetValueOrDefault(fallbacks[i].ID) is { } custom)
            {
                Append(Locale.Parse(custom));
            }
        }

        return fallbacks;

        void Append(Locale? fallback)
        {
            if (fallback is not null && !fallbacks.Exists(known => known.ID == fallback.ID))
            {
                fallbacks.Add(fallback);
            }
        }
    }

    /// <summary>Texts that replace those of the program's files, or null.</summary>
    public Dictionary<string, string?>? GetOverrides(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return _overrides.Get(locale.ID);
    }
}
