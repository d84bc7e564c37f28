namespace Zipvale.Framework;

/// <summary>Texts by locale that correct those of the program's files without a new version.</summary>
public sealed class OverridesConfiguration : FilterableConfiguration
{
    private Dictionary<string, Dictionary<string, string?>> _content = [];

    public override string Key => "LocalizationOverrides";

    /// <summary>Reads the whole document, or nothing when any part of it has the wrong format.</summary>
    public override void LoadFromJsonFile(JsonFile file)
    {
        ArgumentNullException.ThrowIfNull(file);
        var content = new Dictionary<string, Dictionary<string, string?>>();
        foreach (var (locale, value) in file.Values)
        {
            if (locale is JsonFile.HashKey or "Metadata" or "Filters")
            {
                continue;
            }

            if (TextTable.Read(value) is not { } texts)
            {
                Zazoriv.LogWarning(
                    "Localization",
                    $"The replaced texts of {locale} are no texts; the previous ones stay."
                );
                DataServerClient.Refuse(Key, file);
                return;
            }

            content[locale] = texts;
        }

        _content = content;
    }

    public Dictionary<string, string?>? Get(string localeID)
    {
        ArgumentNullException.ThrowIfNull(localeID);
        return _content.GetValueOrDefault(localeID);
    }
}
