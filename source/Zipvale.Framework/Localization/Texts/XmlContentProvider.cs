using System.Xml;
using System.Xml.Linq;

namespace Zipvale.Framework;

/// <summary>Texts from XML: an element LocalizedString with Key and Value for each.</summary>
public sealed class XmlContentProvider : IContentProvider
{
    private static readonly XmlReaderSettings s_settings = new() { DtdProcessing = DtdProcessing.Prohibit };

    public Dictionary<string, string?> GetStrings(Locale locale, string? fileName) =>
        ContentFiles.Read($"XML/LocalizedStrings/{GetTavroLocaleID(locale)}/{fileName}", Read);

    /// <summary>The name of the locale's folder, which is also in the names of pictures that contain words.</summary>
    public static string GetTavroLocaleID(Locale locale)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return locale switch
        {
            { Language.Alpha2: LanguageCodes.ISO6391.Alpha2.ZH, Script.Alpha4: ScriptCodes.ISO15924.Alpha4.HANS } =>
                "ZH",
            { Language.Alpha2: LanguageCodes.ISO6391.Alpha2.ES, Region.Numeric: RegionCodes.Unm49.Numeric._419 } =>
                "ES_LA",
            _ => locale.ID.Replace('-', '_').ToUpperInvariant(),
        };
    }

    /// <exception cref="XmlException">The content is no XML, or contains a document type definition.</exception>
    public static Dictionary<string, string?> Read(string content)
    {
        ArgumentNullException.ThrowIfNull(content);
        using var reader = XmlReader.Create(new StringReader(content), s_settings);
        var texts = new Dictionary<string, string?>();
        foreach (var entry in XDocument.Load(reader, LoadOptions.PreserveWhitespace).Descendants("LocalizedString"))
        {
            if (entry.Element("Key")?.Value is { Length: > 0 } key && entry.Element("Value") is { } value)
            {
                texts[key] = value.Value.Replace("\\n", "\n");
            }
        }

        return texts;
    }
}
