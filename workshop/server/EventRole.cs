using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zipvale.Workshop.Server;

/// <summary>
/// Receives analytics events, prints them and appends them to a file. Events that are sent again are ignored.
/// </summary>
public sealed class EventRole
{
    /// <summary>
    /// The API key in the served configuration. It is no secret, but uploads without it are rejected as malformed.
    /// </summary>
    public const string ApiKey = "development";

    private readonly HashSet<string> _insertIds = [];
    private readonly Lock _lock = new();
    private readonly string _file;
    private readonly Action<string> _print;

    internal EventRole(string file, Action<string> print)
    {
        (_file, _print) = (file, print);
        using (var stream = File.Open(file, FileMode.OpenOrCreate))
        {
            // A server that was killed may have left half a line.
            var bytes = new byte[stream.Length];
            stream.ReadExactly(bytes);
            stream.SetLength(Array.LastIndexOf(bytes, (byte)'\n') + 1);
        }

        PrivateFile.Close(file);
        _insertIds.UnionWith(ReadAll().Select(static kept => Text(kept, "insert_id")));
    }

    /// <summary>All stored events, oldest first.</summary>
    public List<JsonObject> ReadAll()
    {
        lock (_lock)
        {
            return File.Exists(_file) ? [.. File.ReadLines(_file).Select(ParseLine).OfType<JsonObject>()] : [];
        }
    }

    internal void Map(IEndpointRouteBuilder routes) => routes.MapPost("/2/httpapi", Receive);

    private static JsonNode? ParseLine(string line)
    {
        try
        {
            return JsonNode.Parse(line);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private static string Text(JsonObject members, string name) =>
        members[name] is JsonValue value && value.TryGetValue(out string? text) ? text : "";

    private static bool IsWellFormed(JsonNode? node) =>
        node is JsonObject members
        && Text(members, "event_type").Length > 0
        && Text(members, "insert_id").Length > 0
        && Text(members, "device_id").Length + Text(members, "user_id").Length > 0
        && members["time"]?.GetValueKind() == JsonValueKind.Number;

    /// <summary>Replaces the private id by a digest, because it gives access to an account.</summary>
    private static void HidePrivateId(JsonObject members)
    {
        foreach (var (name, value) in members.ToArray())
        {
            if (value is JsonObject inner)
            {
                HidePrivateId(inner);
            }
            else if (
                name is "user_id" or "TAVRO_ID" or "tavro_id" or "tavroID"
                && Text(members, name) is { Length: > 0 } id
            )
            {
                members[name] = AccountRole.Digest(id)[..12];
            }
        }
    }

    private static async Task<JsonNode?> Parse(Stream body)
    {
        try
        {
            var strict = new JsonDocumentOptions { AllowDuplicateProperties = false };
            var upload = await JsonNode.ParseAsync(body, documentOptions: strict);
            // An escaped half of a surrogate pair is noticed only when its text is read.
            upload?.ToJsonString();
            return upload;
        }
        catch (InvalidOperationException exception)
        {
            throw new JsonException("A text is no valid Unicode.", exception);
        }
    }

    private async Task<IResult> Receive(HttpRequest request)
    {
        if (await Parse(request.Body) is not JsonObject upload || Text(upload, "api_key") != ApiKey)
        {
            return Results.BadRequest(new { code = 400, error = "Invalid API key" });
        }

        if (upload["events"] is not JsonArray { Count: > 0 } events || !events.All(IsWellFormed))
        {
            return Results.BadRequest(new { code = 400, error = "Events are missing or lack a required field" });
        }

        lock (_lock)
        {
            foreach (var node in events)
            {
                Keep(node!.AsObject());
            }
        }

        return Results.Ok(new { code = 200, events_ingested = events.Count });
    }

    private void Keep(JsonObject members)
    {
        var insertId = Text(members, "insert_id");
        if (_insertIds.Contains(insertId))
        {
            return;
        }

        HidePrivateId(members);
        File.AppendAllText(_file, members.ToJsonString() + "\n");
        _insertIds.Add(insertId);
        var details = members["event_properties"] ?? members["user_properties"];
        _print($"Event {Text(members, "event_type")} {details?.ToJsonString()}");
    }
}
