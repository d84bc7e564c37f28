using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Every language, region and script with its codes and its English name. Locales get from here what their tags lack.
/// </summary>
internal sealed class ReferenceData
{
    private const string Folder = "Configs/Localization/";

    private List<Language> _languages = [];
    private List<Region> _regions = [];
    private List<Script> _scripts = [];

    public bool IsLoaded => _languages.Count > 0 && _regions.Count > 0 && _scripts.Count > 0;

    /// <summary>Reads the tables. Where one is missing, codes stay as they are and names stay empty.</summary>
    public void Load()
    {
        _languages = Parse("ISO-639", "ISO-639", Language.Read);
        _regions = Parse("ISO-3166", "ISO-3166", Region.Read);
        _scripts = Parse("ISO-15924", "ISO-15924", Script.Read);
        foreach (var area in Parse("UN-M49", "UN-M.49", Region.Read))
        {
            if (!_regions.Exists(region => region == area))
            {
                _regions.Add(area);
            }
        }
    }

    public Language GetLanguage(Language language) => Get(_languages, language);

    public Region GetRegion(Region region) => Get(_regions, region);

    public Script GetScript(Script script) => Get(_scripts, script);

    /// <summary>The last record that the value equals, else the value itself.</summary>
    private static T Get<T>(List<T> records, T value)
        where T : IEquatable<T>
    {
        var index = records.FindLastIndex(value.Equals);
        return index < 0 ? value : records[index];
    }

    private static List<T> Parse<T>(string file, string member, Func<Hashtable, T> read)
    {
        var records = new List<T>();
        var table = Resources.Load<TextAsset>(Folder + file);
        if (table != null && table.Text.HashtableFromJson()[member] is ArrayList rows)
        {
            foreach (var row in rows)
            {
                if (row is Hashtable record)
                {
                    records.Add(read(record));
                }
            }
        }

        return records;
    }
}
