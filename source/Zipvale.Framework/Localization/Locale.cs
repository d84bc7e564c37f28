using Alpha2 = Zipvale.Framework.RegionCodes.ISO31662.Alpha2;
using Alpha4 = Zipvale.Framework.ScriptCodes.ISO15924.Alpha4;
using Numeric = Zipvale.Framework.RegionCodes.Unm49.Numeric;

namespace Zipvale.Framework;

/// <summary>
/// A language, perhaps in a certain script and as spoken in a certain region. Compare locales by their
/// <see cref="ID"/>.
/// </summary>
public sealed class Locale
{
    private static readonly ReferenceData s_referenceData = new();

    public Locale(Language language, Region region, Script script)
    {
        if (!s_referenceData.IsLoaded)
        {
            s_referenceData.Load();
        }

        Language = s_referenceData.GetLanguage(language);
        Region = s_referenceData.GetRegion(region);
        Script = s_referenceData.GetScript(script);
        ID = FormatLanguageTag(Language, Region, Script);
    }

    public Locale(Locale locale)
        : this((locale ?? throw new ArgumentNullException(nameof(locale))).Language, locale.Region, locale.Script) { }

    /// <summary>The tag in its usual form, such as "en", "es-419" or "zh-Hans-CN".</summary>
    public string ID { get; }

    public Language Language { get; }

    public Region Region { get; }

    public Script Script { get; }

    /// <summary>
    /// Parses a language tag; null when it does not begin with a two-letter language. Other unknown parts are ignored.
    /// </summary>
    public static Locale? Parse(string value)
    {
        ArgumentNullException.ThrowIfNull(value);
        var parts = value.Split('-');
        if (!CodeNames.TryParse<LanguageCodes.ISO6391.Alpha2>(parts[0], out var language))
        {
            return null;
        }

        Alpha4 script = default;
        Alpha2 country = default;
        Numeric area = default;
        foreach (var part in parts.Skip(1))
        {
            var name = part.Length > 0 && char.IsAsciiDigit(part[0]) ? "_" + part : part;
            var isScript = script == default && CodeNames.TryParse(name, out script);
            if (!isScript && country == default && area == default && !CodeNames.TryParse(name, out country))
            {
                CodeNames.TryParse(name, out area);
            }
        }

        return new Locale(
            new Language(language, default, default, null),
            new Region(country, default, area, null),
            new Script(script, null)
        );
    }

    public static string FormatLanguageTag(Language language, Region region, Script script)
    {
        var tag = language.GetTag() ?? "";
        if (script.GetTag() is { } scriptTag)
        {
            tag += "-" + scriptTag;
        }

        if (region.GetTag() is { } regionTag)
        {
            tag += "-" + regionTag;
        }

        return tag;
    }

    public override string ToString() => $"{nameof(Locale)} (ID: {ID}, {Language}, {Region}, {Script})";
}
