using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zipvale.Workshop.Server;

/// <summary>
/// A folder of JSON files, one for each key, with the server's own documents merged over them member by member. They
/// are read again for every request.
/// </summary>
/// <param name="ownDocuments">Folders, each merged over those before it; null stands for none.</param>
public sealed class ConfigurationFolder(string path, IReadOnlyList<string?> ownDocuments, Func<string> serverAddress)
{
    /// <summary>The placeholder for the server's own address in the documents.</summary>
    private const string ServerMark = "{server}/";

    private const string MakersSite = "https://www.tavro.example/";

    /// <summary>Returns the document of a key, with its hash inside. It is ASCII, as the signature requires.</summary>
    /// <exception cref="InvalidDataException">The document is missing or damaged; the message says which.</exception>
    public (string Text, string Hash) Read(string key)
    {
        var layers = ownDocuments.Prepend(path).Select(folder => ReadFrom(folder, key)).OfType<string>().ToList();
        if (layers.Count == 0)
        {
            throw new InvalidDataException($"There is no configuration {key}.");
        }

        var document = layers.Select(layer => Parse(key, layer)).Aggregate(LayOver);
        var text = layers is [var only] ? only : document.ToJsonString();

        var address = serverAddress();
        text = Escape(text.Replace(ServerMark, address).Replace(MakersSite, address + "pages/"));
        var hash = Convert.ToHexStringLower(SHA256.HashData(Encoding.ASCII.GetBytes(text)))[..16];
        var separator = document.Count == 0 ? "" : ", ";
        var start = text.IndexOf('{') + 1;
        return ($$"""{":hash": "{{hash}}"{{separator}}{{text[start..].TrimEnd()}}""", hash);
    }

    private static string? ReadFrom(string? folder, string key) =>
        folder is not null && FolderListing.Of(folder).TryGetValue(key + ".json", out var file)
            ? File.ReadAllText(file.FullName)
            : null;

    private static JsonObject Parse(string key, string text)
    {
        try
        {
            var strict = new JsonDocumentOptions { AllowDuplicateProperties = false };
            return JsonNode.Parse(text, documentOptions: strict) as JsonObject
                ?? throw new InvalidDataException($"{key}.json holds no object.");
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{key}.json cannot be read: {exception.Message}");
        }
    }

    private static JsonObject LayOver(JsonObject below, JsonObject above)
    {
        foreach (var (name, value) in above)
        {
            if (value is JsonObject inner && below[name] is JsonObject covered)
            {
                LayOver(covered, inner);
            }
            else
            {
                below[name] = value?.DeepClone();
            }
        }

        return below;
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
