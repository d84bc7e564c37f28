using System.Globalization;
using System.Xml;

namespace Zipvale.Framework;

/// <summary>Reads booleans and numbers from the attributes of an element.</summary>
public static class XmlAttributeCollectionExtensions
{
    /// <summary>Returns false when the attribute is missing or is not a boolean.</summary>
    public static bool TryParseBool(this XmlAttributeCollection self, string name, out bool result) =>
        bool.TryParse(ValueOf(self, name), out result);

    public static bool TryParseFloat(
        this XmlAttributeCollection self,
        string name,
        NumberStyles style,
        CultureInfo culture,
        out float result
    ) => float.TryParse(ValueOf(self, name), style, culture, out result);

    internal static bool GetBool(this XmlAttributeCollection self, string name, bool fallback) =>
        self.TryParseBool(name, out var value) ? value : fallback;

    private static string? ValueOf(XmlAttributeCollection self, string name)
    {
        ArgumentNullException.ThrowIfNull(self);
        ArgumentNullException.ThrowIfNull(name);
        return self[name]?.Value;
    }
}
