/*
 * Answers HTTP requests for configurations with signed documents from a folder. The constructor
 * starts the listener and the loop in ListenAsync, which hands each request to Serve on the thread
 * pool. Serve sends what Answer builds from the list of keys, and AnswerFor reads and signs one
 * document at a time. Requests can overlap, and they share the folder, the key, Country and
 * Region. Dispose closes the listener, which also ends the loop.
 */
using System.Net;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Zipvale.Workshop.Configurations;

/// <summary>
/// Answers the game's questions for configurations: "query?s=[...]" with the keys, each with ":" and a hash when the game
/// has a copy already. Listens to this machine only.
/// </summary>
public sealed class ConfigurationServer : IDisposable
{
    private readonly HttpListener _listener = new();
    private readonly ConfigurationFolder _folder;
    private readonly SigningKey _key;

    public ConfigurationServer(ConfigurationFolder folder, SigningKey key, int port)
    {
        (_folder, _key) = (folder, key);
        Address = $"http://localhost:{port}/";
        _listener.Prefixes.Add(Address);
        _listener.Start();
        // Not awaited: the call returns at its first wait for a request, so the constructor
        // doesn't block.
        _ = ListenAsync();
    }

    /// <summary>Raised on any thread, with the keys of a question.</summary>
    public event Action<IReadOnlyList<string>>? Asked;

    public string Address { get; }

    /// <summary>Where the game is told that it is.</summary>
    public string Country { get; set; } = "";

    /// <summary>
    /// Sent only together with Country; while that is empty, this has no effect.
    /// </summary>
    public string Region { get; set; } = "";

    public void Dispose() => _listener.Close();

    private async Task ListenAsync()
    {
        try
        {
            while (true)
            {
                var context = await _listener.GetContextAsync();
                // The loop doesn't wait for the answer, so a slow request doesn't hold up the
                // next.
                _ = Task.Run(() => Serve(context));
            }
        }
        catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException)
        {
            // The server was closed.
        }
    }

    private void Serve(HttpListenerContext context)
    {
        try
        {
            var (status, body) = Answer(context.Request);
            // Status and type must be set before Close, which sends the headers with the body.
            context.Response.StatusCode = status;
            context.Response.ContentType = "application/json";
            context.Response.Close(Encoding.UTF8.GetBytes(body), willBlock: true);
        }
        catch (Exception exception) when (exception is HttpListenerException or ObjectDisposedException)
        {
            // Whoever asked has gone.
        }
    }

    private (int Status, string Body) Answer(HttpListenerRequest request)
    {
        if (request.Url?.AbsolutePath != "/query")
        {
            return (404, """{"error": "There is only /query here."}""");
        }

        if (ReadKeys(request.QueryString["s"]) is not { } questions)
        {
            return (400, """{"error": "The parameter s must be a list of keys."}""");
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
            // "abc:12" gives the key abc and the hash 12. A bare "abc" gives a null hash, which
            // matches no document, so the whole text is sent.
            var parts = question.Split(':', 2);
            keys.Add(parts[0]);
            // A key asked for twice is answered once, because the second assignment replaces the
            // first, but the echoed query lists it twice.
            answer[parts[0]] = AnswerFor(parts[0], parts.ElementAtOrDefault(1));
        }

        var query = new JsonObject { ["s"] = new JsonArray([.. keys.Select(static key => JsonValue.Create(key))]) };
        if (request.QueryString["rid"] is { } id)
        {
            query["rid"] = id;
        }

        // Set after the answers, so it replaces the answer to a key that is itself called "query".
        answer["query"] = query;
        // Handlers get the questions as they came, with any hashes still attached, before the
        // response is sent.
        Asked?.Invoke(questions);
        return (200, answer.ToJsonString());
    }

    private JsonNode AnswerFor(string key, string? knownHash)
    {
        try
        {
            var (text, hash) = _folder.Read(key);
            return hash == knownHash ? ":hash:same" : _key.Sign(text);
        }
        catch (Exception exception)
            when (exception is InvalidDataException or IOException or UnauthorizedAccessException)
        {
            // The error takes the place of this one document, so the other keys of the request
            // still get their answers.
            return new JsonObject { ["error"] = exception.Message };
        }
    }

    private static List<string>? ReadKeys(string? list)
    {
        try
        {
            // The JSON text null also yields null here, and so gets status 400 just as malformed
            // text does. An empty list is accepted.
            return JsonSerializer.Deserialize<List<string>>(list ?? "");
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
