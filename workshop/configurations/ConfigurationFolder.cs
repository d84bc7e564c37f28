using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Zipvale.Workshop.Configurations;

/// <summary>A folder of JSON files, one for each key. They are read anew for every question.</summary>
public sealed class ConfigurationFolder(string path)
{
    private readonly string _path = Path.TrimEndingDirectorySeparator(Path.GetFullPath(path));

    /// <summary>The document of a key with its hash inside, in ASCII only, since no more than that is signed.</summary>
    /// <exception cref="InvalidDataException">There is no such document; the message says what is wrong.</exception>
    public (string Text, string Hash) Read(string key)
    {
        var file = Path.GetFullPath(Path.Combine(_path, key + ".json"));
        if (!file.StartsWith(_path + Path.DirectorySeparatorChar, StringComparison.Ordinal) || !File.Exists(file))
        {
            throw new InvalidDataException($"There is no configuration {key}.");
        }

        var text = Escape(File.ReadAllText(file));
        var hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.ASCII.GetBytes(text)))[..16];
        var separator = IsEmptyObject(key, text) ? "" : ", ";
        var start = text.IndexOf('{') + 1;
        return ($$"""{":hash": "{{hash}}"{{separator}}{{text[start..].TrimEnd()}}""", hash);
    }

    private static bool IsEmptyObject(string key, string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text);
            return document.RootElement.ValueKind == JsonValueKind.Object
                ? document.RootElement.GetPropertyCount() == 0
                : throw new InvalidDataException($"{key}.json holds no object.");
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{key}.json cannot be read: {exception.Message}");
        }
    }

    private static string Escape(string text)
    {
        var escaped = new StringBuilder(text.Length);
        foreach (var letter in text)
        {
            if (char.IsAscii(letter))
            {
                escaped.Append(letter);
            }
            else
            {
                escaped.Append(CultureInfo.InvariantCulture, $"\\u{(int)letter:x4}");
            }
        }

        return escaped.ToString();
    }
}
