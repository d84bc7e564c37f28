/*
 * Turns a list of questions into one JSON object with a member for each configuration. Answer
 * parses the list, lets AnswerFor read and sign each configuration, and adds the location and an
 * echo of the query. A configuration that cannot be read gets an error member of its own, so the
 * others are still answered.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zipvale.Workshop.Server;

/// <summary>
/// Answers the game's questions for configurations: "query?s=[...]" with the keys, each with ":" and a hash when the game
/// has a copy already.
/// </summary>
public sealed class ConfigurationRole(ConfigurationFolder folder, SigningKey key, Action<string> print)
{
    /// <summary>Raised on any thread, with the keys of a question.</summary>
    public event Action<IReadOnlyList<string>>? Asked;

    /// <summary>Where the game is told that it is.</summary>
    public string Country { get; set; } = "";

    /// <summary>
    /// Sent only together with a country; while Country is empty, the whole location is left out.
    /// </summary>
    public string Region { get; set; } = "";

    internal void Map(IEndpointRouteBuilder routes) => routes.MapGet("/query", Answer);

    private IResult Answer(HttpRequest request)
    {
        if (ReadKeys(request.Query["s"]) is not { } questions || questions.Exists(static question => question is null))
        {
            return Results.BadRequest(new { error = "The parameter s must be a list of keys." });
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
            // "Help:ab12" gives the key "Help" and the hash "ab12". "Help" alone gives a null
            // hash, so the text is sent. Only the first colon separates.
            var parts = question.Split(':', 2);
            keys.Add(parts[0]);
            answer[parts[0]] = AnswerFor(parts[0], parts.ElementAtOrDefault(1));
        }

        var query = new JsonObject { ["s"] = new JsonArray([.. keys.Select(static key => JsonValue.Create(key))]) };
        // Echoed only if the request has exactly one rid.
        if (request.Query["rid"] is [{ } id])
        {
            query["rid"] = id;
        }

        answer["query"] = query;
        // Handlers run within the request, before the answer is returned, so a slow one delays it
        // and an exception from one fails it.
        Asked?.Invoke(questions);
        return Results.Text(answer.ToJsonString(), "application/json");
    }

    private JsonNode AnswerFor(string name, string? knownHash)
    {
        try
        {
            var (text, hash) = folder.Read(name);
            // The game's copy is current, so neither text nor signature is sent and nothing is
            // printed.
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

    /// <summary>
    /// Returns null for malformed JSON and for a JSON null, which Answer turns into status 400.
    /// Single elements can still be null, so Answer checks them too.
    /// </summary>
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
