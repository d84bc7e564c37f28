using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zipvale.Workshop.Server;

/// <summary>
/// Answers the game's requests for configurations, "query?s=[...]". The list holds the keys. If the game already has
/// a copy of a configuration, the key is followed by ":" and the hash of the copy.
/// </summary>
public sealed class ConfigurationRole(ConfigurationFolder folder, SigningKey key, Action<string> print)
{
    /// <summary>Raised on any thread, with the list of a request, which holds keys and hashes.</summary>
    public event Action<IReadOnlyList<string>>? Asked;

    /// <summary>The ISO code of the country that is reported to the game as its location.</summary>
    public string Country { get; set; } = "";

    public string Region { get; set; } = "";

    /// <summary>Returns JSON, or null if the keys are not a JSON list of strings.</summary>
    public string? Answer(string? keyList, string? requestId)
    {
        if (ReadKeys(keyList) is not { } questions || questions.Exists(static question => question is null))
        {
            return null;
        }

        var answer = new JsonObject();
        if (Country.Length > 0)
        {
            answer["IPLocationInfo"] = new JsonObject
            {
                ["country_iso_code"] = Country,
                ["subdivision_1_name"] = Region,
            };
        }

        var keys = new List<string>();
        foreach (var question in questions)
        {
            var parts = question.Split(':', 2);
            keys.Add(parts[0]);
            answer[parts[0]] = AnswerFor(parts[0], parts.ElementAtOrDefault(1));
        }

        var query = new JsonObject { ["s"] = new JsonArray([.. keys.Select(static key => JsonValue.Create(key))]) };
        if (requestId is not null)
        {
            query["rid"] = requestId;
        }

        answer["query"] = query;
        Asked?.Invoke(questions);
        return answer.ToJsonString();
    }

    private JsonNode AnswerFor(string name, string? knownHash)
    {
        try
        {
            var (text, hash) = folder.Read(name);
            if (hash == knownHash)
            {
                return ":hash:same";
            }

            print($"Configuration {name}");
            return key.Sign(text);
        }
        catch (Exception exception)
            when (exception is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return new JsonObject { ["error"] = exception.Message };
        }
    }

    private static List<string>? ReadKeys(string? list)
    {
        try
        {
            return JsonSerializer.Deserialize<List<string>>(list ?? "");
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
