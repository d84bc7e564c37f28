using System.Net;
using System.Net.Http.Headers;
using System.Web;
using Zipvale.Content.Start;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Workshop.Server;

namespace Zipvale.Showcases;

/// <summary>
/// Serves the development server's documents and content inside the program, without sockets or delays; all other
/// requests get status 404. A game that starts while this server exists uses it. Its key is new in each process, so no
/// document that it has signed is read from the cache at the next start.
/// </summary>
internal sealed class PretendServer : IDisposable
{
    public const string Address = "https://pretend.invalid/";

    private static readonly SigningKey s_key = SigningKey.Create();

    private readonly Func<HttpRequestMessage, CancellationToken, Task<HttpResponseMessage>> _exchangeBefore =
        HttpRequest.Exchange;

    private readonly ContentFolder _content;
    private readonly PageTexts _pages;

    /// <param name="ownDocuments">A folder of documents to serve in place of the development server's.</param>
    public PretendServer(string? ownDocuments = null)
    {
        var options = new ServerOptions(Path.Combine(Application.DataFolder, nameof(PretendServer)));
        var documents = new ConfigurationFolder(
            options.Configurations,
            [ownDocuments ?? options.Documents],
            static () => Address
        );
        Configurations = new ConfigurationRole(documents, s_key, options.Print);
        _content = new ContentFolder(options.Content, options.Home);
        _pages = new PageTexts(options.Configurations, documents);
        Internet.Reachability = NetworkKind.LocalNetwork;
        HttpRequest.Exchange = (request, _) => Task.FromResult(Answer(request));
        DevelopmentServer.Substitute(
            new()
            {
                ["Address"] = Address,
                ["PublicKey"] = s_key.PublicKey,
                ["ContentHost"] = $"{new Uri(Address).Host}/content",
                ["Cookies"] = new ArrayList { "Content-Key-Pair-Id=pretend" },
                ["Pictures"] = Address + "content/",
                ["Store"] = Address + "store/apps/details",
            }
        );
    }

    public ConfigurationRole Configurations { get; }

    /// <summary>The requested paths, in order.</summary>
    public List<string> Asked { get; } = [];

    /// <summary>
    /// Called first for each request; what it returns replaces the usual response, unless it is null.
    /// </summary>
    public Func<HttpRequestMessage, HttpResponseMessage?>? Override { get; set; }

    /// <summary>Creates the stream for a file's bytes; replace it to throttle or interrupt downloads.</summary>
    public Func<byte[], Stream> Wire { get; set; } = static bytes => new MemoryStream(bytes);

    public void Dispose()
    {
        HttpRequest.Exchange = _exchangeBefore;
        DevelopmentServer.Substitute(null);
    }

    private HttpResponseMessage Answer(HttpRequestMessage request)
    {
        var address = request.RequestUri!;
        Asked.Add(address.LocalPath);
        return Override?.Invoke(request)
            ?? address.LocalPath.Split('/') switch
            {
                [_, "query"] => AnswerQuery(address),
                [_, "content", _, "dev", ContentFolder.ManifestName] => Send(request, _content.MakeManifest()),
                [_, "content", _, "dev", .. var path] => Send(request, _content.Downloads, path),
                [_, "content", .. var path] => Send(request, _content.PublicFiles, path),
                [_, "pages", var name] when _pages.Write(name) is { } html => new HttpResponseMessage
                {
                    Content = new StringContent(html, MediaTypeHeaderValue.Parse(Html.ContentType)),
                },
                _ => new HttpResponseMessage(HttpStatusCode.NotFound),
            };
    }

    private HttpResponseMessage AnswerQuery(Uri address)
    {
        var query = HttpUtility.ParseQueryString(address.Query);
        return Configurations.Answer(query["s"], query["rid"]) is { } answer
            ? new HttpResponseMessage { Content = new StringContent(answer) }
            : new HttpResponseMessage(HttpStatusCode.BadRequest);
    }

    private HttpResponseMessage Send(HttpRequestMessage request, Dictionary<string, FileInfo> files, string[] path) =>
        files.TryGetValue(string.Join('/', path), out var file)
            ? Send(request, File.ReadAllBytes(file.FullName), _content.Hash(file))
            : new HttpResponseMessage(HttpStatusCode.NotFound);

    private HttpResponseMessage Send(HttpRequestMessage request, byte[] bytes, string? hash = null)
    {
        var start = (int)(request.Headers.Range?.Ranges.First().From ?? 0);
        if (start > 0 && start >= bytes.Length)
        {
            return new HttpResponseMessage(HttpStatusCode.RequestedRangeNotSatisfiable);
        }

        var length = bytes.Length - start;
        var body = request.Method == HttpMethod.Head ? Stream.Null : Wire(bytes[start..]);
        return new HttpResponseMessage(start > 0 ? HttpStatusCode.PartialContent : HttpStatusCode.OK)
        {
            Headers = { ETag = new($"\"{hash ?? ContentFolder.Hash(bytes)}\""), AcceptRanges = { "bytes" } },
            Content = new StreamContent(body)
            {
                Headers =
                {
                    ContentLength = length,
                    ContentRange =
                        start > 0 ? new ContentRangeHeaderValue(start, bytes.Length - 1, bytes.Length) : null,
                },
            },
        };
    }
}
