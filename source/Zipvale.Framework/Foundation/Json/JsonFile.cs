using System.Globalization;
using System.Text.RegularExpressions;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The top-level values of one JSON object, read from a resource, a file or a text. Typed getters convert nothing: a
/// value of another kind is an error, a missing one gives the default.
/// </summary>
public partial class JsonFile : DataAsset
{
    public const string ResourcesFilePath = "Configs/";

    /// <summary>The key under which a server's answer contains the hash of its content.</summary>
    public const string HashKey = ":hash";

    private const string Tag = nameof(JsonFile);

    private Hashtable? _values;

    /// <summary>The text last parsed, unchanged.</summary>
    public string? LastJsonDataBeforeParse { get; private set; }

    /// <summary>The text last parsed, with its character references decoded.</summary>
    public string? LastJsonDataAfterParse { get; private set; }

    public Hashtable Values
    {
        get => _values ??= [];
        set => _values = value;
    }

    /// <summary>The file's name up to its first underscore.</summary>
    public string FileKey { get; set; } = "";

    /// <summary>
    /// Returns the path of a key's built-in configuration file; null when there is none. With `appendPlatform`, the
    /// platform's own variant is preferred.
    /// </summary>
    public static string? DefaultPathWithKey(string key, bool appendPlatform)
    {
        var path = ResourcesFilePath + key;
        var identifier = UniqueProjectIdentifier.GlobalIdentifier;
        var suffix = identifier.Length == 0 ? "_GooglePlay" : "_GooglePlay_" + identifier;
        if (appendPlatform && CheckResourcesFileExists(path + suffix))
        {
            return path + suffix;
        }

        if (!CheckResourcesFileExists(path))
        {
            return null;
        }

        if (appendPlatform)
        {
            Zazoriv.Log(Tag, $"Could not find file for {key} at default path for {suffix}. Using default. (iOS).");
        }

        return path;
    }

    public static bool CheckResourcesFileExists(string path) => Resources.Exists(path);

    /// <summary>Reads a resource below "Configs/", or else a file. A missing file changes no values.</summary>
    public void Initialize(string? filePath)
    {
        if (string.IsNullOrEmpty(filePath))
        {
            return;
        }

        FileKey = Path.GetFileNameWithoutExtension(filePath).Split('_')[0];
        if (filePath.StartsWith(ResourcesFilePath, StringComparison.Ordinal))
        {
            var resource = Resources.Load<TextAsset>(filePath);
            if (resource != null)
            {
                Parse(resource.Text);
            }
            else
            {
                Zazoriv.Log(Tag, "Could not Load json Data File From Resources: " + filePath);
            }
        }
        else if (File.Exists(filePath))
        {
            Parse(File.ReadAllText(filePath));
        }
        else
        {
            Zazoriv.Log(Tag, "Could not Load json Data File: " + filePath);
        }
    }

    public void ParseFromString(string? jsonString)
    {
        if (!string.IsNullOrEmpty(jsonString))
        {
            Parse(jsonString);
        }
    }

    public string? GetStringValue(string key, string? defaultValue) => GetValue(key, defaultValue);

    /// <summary>Truncates the fraction.</summary>
    public int GetIntValue(string key, int defaultValue) => (int)GetNumber(key, defaultValue);

    public float GetFloatValue(string key, float defaultValue) => (float)GetNumber(key, defaultValue);

    public double GetDoubleValue(string key, double defaultValue) => GetNumber(key, defaultValue);

    public bool GetBoolValue(string key, bool defaultValue) => GetValue(key, defaultValue);

    public object? GetObjectValue(string key, object? defaultValue) => GetValue(key, defaultValue);

    public List<string> GetAllKeys() => [.. _values?.Keys ?? []];

    public bool ContainsKey(string key) => _values?.ContainsKey(key) ?? false;

    public string? ToJson(bool sortKeysAlphabetically = false) =>
        _values is null ? "" : _values.ToJson(sortKeysAlphabetically);

    public string? GetHash() => GetStringValue(HashKey, "");

    /// <summary>Decodes character references such as "&amp;#65;" and "&amp;#x41;" in JSON text.</summary>
    public string DecodeChars(string source) =>
        DecodeHtmlChars(DecodeHtmlChars(source, hexadecimal: true), hexadecimal: false);

    /// <summary>
    /// Decodes either the hexadecimal or the decimal references. Characters that would end or break a JSON string are
    /// escaped; invalid references are left as they are. Only codes up to FFFF are decoded correctly.
    /// </summary>
    public static string DecodeHtmlChars(string source, bool hexadecimal)
    {
        var references = hexadecimal ? HexadecimalReference() : DecimalReference();
        var style = hexadecimal ? NumberStyles.AllowHexSpecifier : NumberStyles.None;
        return references.Replace(
            source,
            reference =>
                uint.TryParse(reference.Groups[1].ValueSpan, style, CultureInfo.InvariantCulture, out var code)
                    ? Escaped((char)code)
                    : reference.Value
        );
    }

    /// <summary>
    /// Changes an existing value, found by a path such as "items[0].name". Where the path names a list without an
    /// index, the value is changed in all its tables.
    /// </summary>
    public static void SetNestedValue(string? keyPath, Hashtable? dictionary, object? value)
    {
        if (!string.IsNullOrEmpty(keyPath))
        {
            SetNestedValue(keyPath.Split('.'), dictionary, value);
        }
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _values?.Clear();
        _values = null;
    }

    private void Parse(string text)
    {
        LastJsonDataBeforeParse = text;
        LastJsonDataAfterParse = DecodeChars(text);
        try
        {
            _values = LastJsonDataAfterParse.HashtableFromJson();
        }
        catch (FormatException exception)
        {
            throw new FormatException($"the document {FileKey} is damaged: {exception.Message}", exception);
        }
    }

    /// <summary>Decoded numbers are doubles, but code can have set others.</summary>
    private double GetNumber(string key, double defaultValue) =>
        GetObjectValue(key, null) is int or long or float
            ? Convert.ToDouble(Values[key], CultureInfo.InvariantCulture)
            : GetValue(key, defaultValue);

    private T GetValue<T>(string key, T defaultValue)
    {
        if (_values is null || !_values.TryGetValue(key, out var value))
        {
            return defaultValue;
        }

        return value switch
        {
            T match => match,
            null when default(T) is null => default!,
            _ => throw new InvalidCastException(
                $"{FileKey}: the value of \"{key}\" is of type {value?.GetType().Name ?? "null"}, not {typeof(T).Name}."
            ),
        };
    }

    private static string Escaped(char decoded) =>
        decoded is '"' or '\\' ? $"\\{decoded}"
        : decoded < ' ' ? $"\\u{(int)decoded:x4}"
        : decoded.ToString();

    private static void SetNestedValue(ReadOnlySpan<string> keys, Hashtable? table, object? value)
    {
        if (keys.IsEmpty || table is null)
        {
            return;
        }

        var key = keys[0];
        var rest = keys[1..];
        var (list, index) = table.ContainsKey(key) ? (null, 0) : FindElement(table, key);
        var current = list is null ? table[key] : list[index];
        if (!rest.IsEmpty)
        {
            SetBelow(current, rest, value);
        }
        else if (current is not null && Replacement(current, value) is { } replacement)
        {
            if (list is null)
            {
                table[key] = replacement;
            }
            else
            {
                list[index] = replacement;
            }
        }
    }

    private static void SetBelow(object? current, ReadOnlySpan<string> keys, object? value)
    {
        if (current is ArrayList elements)
        {
            foreach (var element in elements)
            {
                SetNestedValue(keys, element as Hashtable, value);
            }
        }
        else
        {
            SetNestedValue(keys, current as Hashtable, value);
        }
    }

    /// <summary>Returns the list and index to which a key such as "items[2]" refers, if the table has them.</summary>
    private static (ArrayList? List, int Index) FindElement(Hashtable table, string key)
    {
        var bracket = BracketedIndex().Match(key);
        return
            bracket.Success
            && int.TryParse(bracket.Groups[1].ValueSpan, out var index)
            && table[key.Remove(bracket.Index, bracket.Length)] is ArrayList list
            && index < list.Count
            ? (list, index)
            : (null, 0);
    }

    /// <summary>The replacement for the current value, of the same type; null when nothing changes.</summary>
    private static object? Replacement(object current, object? value)
    {
        if (current is ArrayList)
        {
            return value is string text && !ListEntry().IsMatch(text) ? new ArrayList(text.Split(',')) : null;
        }

        var type = current.GetType();
        if (current is not (string or ValueType))
        {
            Zazoriv.LogWarning(
                Tag,
                $"Type \"{type.Name}\" is unsupported. Supported types: ArrayList, String, ValueType."
            );
            return null;
        }

        try
        {
            return Convert.ChangeType(value, type, CultureInfo.CurrentCulture);
        }
        catch (Exception exception) when (exception is FormatException or InvalidCastException or OverflowException)
        {
            Zazoriv.LogWarning(Tag, $"Unable to convert \"{value}\" to \"{type.Name}\". {exception.Message}");
            return null;
        }
    }

    [GeneratedRegex("&#x([0-9a-fA-F]+);")]
    private static partial Regex HexadecimalReference();

    [GeneratedRegex("&#([0-9]+);")]
    private static partial Regex DecimalReference();

    [GeneratedRegex(@"[\[](\d+)[\]]")]
    private static partial Regex BracketedIndex();

    [GeneratedRegex(@"ArrayList[\[](\d+)[\]]")]
    private static partial Regex ListEntry();
}
