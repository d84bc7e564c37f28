using System.Net;

namespace Zipvale.Framework;

/// <summary>Reads tables of texts from decoded JSON.</summary>
internal static class TextTable
{
    /// <summary>
    /// The texts with their character references decoded; null when the value is anything but a table of texts.
    /// </summary>
    public static Dictionary<string, string?>? Read(object? value)
    {
        if (value is not Hashtable table)
        {
            return null;
        }

        var texts = new Dictionary<string, string?>(table.Count);
        foreach (var (key, entry) in table)
        {
            if (entry is not (string or null))
            {
                return null;
            }

            texts[key] = WebUtility.HtmlDecode((string?)entry);
        }

        return texts;
    }

    /// <summary>Adds the texts to a map, where they replace texts with the same keys.</summary>
    public static void MergeInto(this Dictionary<string, string?>? texts, Dictionary<string, string?> map)
    {
        foreach (var (key, text) in texts ?? [])
        {
            map[key] = text;
        }
    }
}
