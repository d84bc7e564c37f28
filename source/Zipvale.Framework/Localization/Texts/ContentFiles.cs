/*
 * Merges the texts of all files found at a path, each parsed by the function that the provider
 * passes in; where keys repeat, the later file wins.
 */
using System.Xml;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Helpers for the providers of texts: finding the files, and skipping broken ones.</summary>
internal static class ContentFiles
{
    public static Dictionary<string, string?> Read(string path, Func<string, Dictionary<string, string?>> read)
    {
        var texts = new Dictionary<string, string?>();
        foreach (var file in Resources.LoadAll<TextAsset>(path))
        {
            // An empty file is skipped quietly; parsing it would log an error.
            if (file.Text.Length == 0)
            {
                continue;
            }

            try
            {
                // A file is read completely before it is merged, so a broken one adds nothing and
                // the others still count. Exceptions of other types reach the caller.
                read(file.Text).MergeInto(texts);
            }
            catch (Exception exception) when (exception is FormatException or XmlException)
            {
                Zazoriv.LogError(
                    "Localization",
                    $"The texts in {path} ({file.Name}) are left out: {exception.Message}"
                );
            }
        }

        return texts;
    }
}
