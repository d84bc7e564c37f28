namespace Zipvale.Framework;

/// <summary>Texts from JSON: one object a file, with the texts under their keys.</summary>
public sealed class JsonContentProvider : IContentProvider
{
    public Dictionary<string, string?> GetStrings(Locale locale, string? fileName)
    {
        ArgumentNullException.ThrowIfNull(locale);
        return ContentFiles.Read($"Configs/Localization/{locale.ID}/{fileName}", Read);
    }

    /// <exception cref="FormatException">The content is no object of texts.</exception>
    public static Dictionary<string, string?> Read(string content)
    {
        ArgumentNullException.ThrowIfNull(content);
        return TextTable.Read(TavroJson.JSONDecode(content)) ?? throw new FormatException("It is no object of texts.");
    }
}
