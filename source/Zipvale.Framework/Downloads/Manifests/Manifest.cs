using System.Collections;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A list of content files by their relative paths, kept as one JSON object in the persistent content folder.
/// </summary>
public abstract class Manifest : IEnumerable<string>
{
    public string FilePath => Path.Combine(ManifestManager.PersistentDataPath, LocalFileName);

    public abstract string LocalFileName { get; }

    protected Dictionary<string, ManifestData?> Entries { get; } = [];

    public ManifestData? this[string path] => Entries.GetValueOrDefault(path);

    public static T Create<T>()
        where T : Manifest, new() => new();

    /// <summary>Loads the manifest from its file. It is empty if the file is missing or cannot be read.</summary>
    public static T CreateOrLoad<T>()
        where T : Manifest, new()
    {
        var empty = Create<T>();
        SafeFile.FinishWrites();
        try
        {
            return File.Exists(empty.FilePath) && File.ReadAllText(empty.FilePath) is { Length: > 0 } json
                ? FromJSON<T>(json)
                : empty;
        }
        catch (Exception exception) when (exception is FormatException or IOException or UnauthorizedAccessException)
        {
            Zazoriv.LogWarning(nameof(Manifest), $"{empty.LocalFileName} cannot be read: {exception.Message}");
            return empty;
        }
    }

    public static T FromJSON<T>(string json)
        where T : Manifest, new()
    {
        var manifest = Create<T>();
        manifest.ParseJSON(json);
        return manifest;
    }

    /// <summary>Replaces all entries. Members that are not objects are skipped.</summary>
    public void ParseJSON(string json)
    {
        Entries.Clear();
        foreach (var (path, value) in json.HashtableFromJson())
        {
            if (value is Hashtable fields)
            {
                var entry = Entries[path] = CreateData();
                entry.Read(fields);
            }
        }
    }

    public string ToJson()
    {
        var table = new Hashtable();
        foreach (var (path, entry) in Entries)
        {
            if (entry is null)
            {
                Zazoriv.Log("ManifestData is null!");
            }
            else
            {
                table[path] = entry.ToTable();
            }
        }

        return TavroJson.JSONEncode(table, humanReadable: true, sortKeysAlphabetically: true)!;
    }

    public bool Contains(string path) => Entries.ContainsKey(path);

    /// <summary>Empty for a path that is not listed.</summary>
    public string GetHash(string path) => this[path]?.Hash ?? "";

    /// <summary>The paths as they are now, in ascending order.</summary>
    public virtual IEnumerator<string> GetEnumerator() => Entries.Keys.Order().ToList().GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected virtual ManifestData CreateData() => new();
}
