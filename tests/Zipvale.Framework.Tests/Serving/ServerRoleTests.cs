/*
 * Runs a real local server on a temporary folder for each test and examines its answers. The
 * constructor writes the content, starts the server and points HttpRequest at it; Dispose stops
 * the server and deletes the folder. Most requests go through HttpRequest or CloudRequest, whose
 * callbacks are awaited by Ask and AwaitAnswer, while SendRaw writes its own request over TLS.
 * Some tests also look directly at the files or at the server's accounts and events.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;
using Zipvale.Engine;
using Zipvale.Workshop.Server;

namespace Zipvale.Framework.Tests.Serving;

/// <summary>The development server's accounts, content, pages and store, as a client sees them.</summary>
public sealed class ServerRoleTests : WorldTest, IDisposable
{
    private const string PrivateId = "the-private-id";

    /// <summary>
    /// Shared by the servers of this class, so one that is restarted on the same folder has the
    /// same key as the one before.
    /// </summary>
    private static readonly SigningKey s_key = SigningKey.Create();

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("zipvale-server-");
    /// <summary>
    /// Collects what the server prints. It is a concurrent queue because the server may print from
    /// other threads than the test's.
    /// </summary>
    private readonly ConcurrentQueue<string> _printed = [];
    private LocalServer _server;

    public ServerRoleTests()
    {
        // Lies beside the content folder, not in it. NoPathLeavesItsFolder tries to reach this
        // file.
        Write("outside.txt", "not for you");
        Write("content/prod/Bee_Icon.png", "0123456789");
        Write("content/dev/Story.txt", "Once upon a time");
        _server = StartServer();
        HttpRequest.Exchange = HttpRequest.AskServer;
    }

    /// <summary>
    /// Worked out at each use, because a test may replace the server with a new one.
    /// </summary>
    private string Accounts => _server.Address + "live/login";

    /// <summary>
    /// Hides the base method instead of overriding it. Because the class lists IDisposable again, a
    /// call through the interface arrives here, so this method must call the base itself. The
    /// server stops before its folder is deleted.
    /// </summary>
    public new void Dispose()
    {
        _server.Dispose();
        _folder.Delete(recursive: true);
        base.Dispose();
    }

    [Fact]
    public void AnAccountBelongsToItsPrivateIdAndOutlivesTheServer()
    {
        var id = Validate(PrivateId);
        Assert.Matches("^[0-9a-f]{32}$", id);
        Assert.NotEqual(id, Validate("another"));
        Assert.Equal(200, Update(id, PrivateId, "1"));
        // A wrong or empty private ID gives 403, but an ID that names no account gives 404, here
        // one shaped like a path.
        Assert.Equal(403, Update(id, "another", "2"));
        Assert.Equal(403, Update(id, "", "2"));
        Assert.Equal(404, Update("../outside", PrivateId, "2"));

        _server.Dispose();
        // A JSON text that breaks off, put among the accounts while no server runs. The next
        // server must start in spite of it and still know the intact account.
        Write("home/accounts/damaged.json", "{ \"Id\": ");
        _server = StartServer();
        // The same private ID must lead to the same ID after the restart. The value is still "1",
        // which also shows that the refused updates to "2" changed nothing.
        Assert.Equal((id, "1"), (Validate(PrivateId), _server.Accounts.Find(id, "Table", "Cogs")));
        Assert.Equal((true, false), (Exists(id), Exists("nobody")));

        // Joins the printed lines with all JSON files under the folder, so the private ID must
        // appear in neither as plain text.
        var kept = _folder.EnumerateFiles("*.json", SearchOption.AllDirectories);
        Assert.DoesNotContain(
            PrivateId,
            string.Concat([.. _printed, .. kept.Select(static file => File.ReadAllText(file.FullName))])
        );
    }

    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("""{"operation":"read"}""")]
    [InlineData("""{"operation":"read","userId":"\ud800","privateId":"","content":"{}"}""")]
    [InlineData("""{"operation":"read","userId":"","privateId":"","content":"[]"}""")]
    [InlineData("""{"operation":"drop","userId":"","privateId":"","content":"{\"TableName\":\"\",\"SaveKeys\":[]}"}""")]
    public void ABadOrderIsRefused(string body) =>
        Assert.Equal(400, Ask(HttpRequest.Put(Accounts, Encoding.UTF8.GetBytes(body), "application/json")).StatusCode);

    /// <summary>
    /// The lone surrogate stands in a value, in a nested value and in a property name.
    /// </summary>
    [Theory]
    [InlineData("""{"event_type":"\ud800","insert_id":"2","device_id":"d","time":1}""")]
    [InlineData("""{"event_type":"a","insert_id":"2","device_id":"d","time":1,"event_properties":{"b":"\udc00"}}""")]
    [InlineData("""{"event_type":"a","insert_id":"2","device_id":"d","time":1,"\ud800":"b"}""")]
    public void EventsWithHalfACharacterAreRefused(string damaged)
    {
        const string Good = """{"event_type":"a","insert_id":"1","device_id":"d","time":1}""";
        // The good event comes first in the batch, yet nothing may be stored: a batch is taken
        // whole or not at all. Sent alone afterwards, the same event is accepted, so the refused
        // batch has not used up its insert_id.
        Assert.Equal(400, Send($"{Good},{damaged}"));
        Assert.Empty(_server.Events.ReadAll());
        Assert.Equal(200, Send(Good));
        Assert.Single(_server.Events.ReadAll());

        long Send(string events)
        {
            // With two dollar signs only double braces insert a value, so the single braces are
            // part of the JSON.
            var body = $$"""{"api_key":"{{EventRole.ApiKey}}","events":[{{events}}]}""";
            var address = _server.Address + "2/httpapi";
            return Ask(HttpRequest.Post(address, Encoding.UTF8.GetBytes(body), "application/json")).StatusCode;
        }
    }

    [Fact]
    public void OnlyTheOwnerMayReadAccountsAndEvents()
    {
        // Windows has no Unix file modes, and GetUnixFileMode throws there.
        if (OperatingSystem.IsWindows())
        {
            return;
        }

        // The six lowest bits, octal 077: read, write and execute for the group and for others.
        // The owner's own bits are masked out and not examined.
        const UnixFileMode Others = (UnixFileMode)0b111_111;
        var home = Path.Combine(_folder.FullName, "home");
        foreach (var entry in (string[])["accounts", "events.jsonl"])
        {
            var path = Path.Combine(home, entry);
            Assert.Equal(UnixFileMode.None, File.GetUnixFileMode(path) & Others);
        }
    }

    /// <summary>
    /// The announced length is 1024 * 1024 + 1 bytes, one over a megabyte, and no body follows. The
    /// answer must therefore come from the headers alone; a server that waited for the body would
    /// run into the read timeout.
    /// </summary>
    [Fact]
    public void ABodyOfMoreThanAMegabyteIsRefusedUnread() =>
        Assert.StartsWith("HTTP/1.1 413", SendRaw("PUT /live/login", "Content-Length: 1048577\r\n"));

    [Fact]
    public void ContentComesWithItsHashAndInRanges()
    {
        var request = HttpRequest.Get(_server.Address + "content/prod/Bee_Icon.png");
        // Positions count from 0, so a range from 7 to the end of the ten characters is "789". The
        // ETag is still the hash of all ten, in quotes.
        request.SetHeader("Range", "bytes=7-");
        Ask(request);
        Assert.Equal((206, "789"), (request.StatusCode, request.Text));
        Assert.Equal($"\"{Hash("0123456789")}\"", request.GetResponseHeader("ETag"));
    }

    [Fact]
    public void DownloadsAndTheirManifestNeedTheCookies()
    {
        // Without cookies, the path with a version is refused with 403, while the same file
        // without a version gives 404.
        Assert.Equal(403, Get("content/1.0/dev/Story.txt").StatusCode);
        Assert.Equal(404, Get("content/dev/Story.txt").StatusCode);

        var request = HttpRequest.Get(_server.Address + "content/1.0/dev/Manifest.json");
        request.SetHeader("Cookie", string.Join("; ", _server.Content.Cookies));
        Assert.Contains(Hash("Once upon a time"), Ask(request).Text);
    }

    /// <summary>
    /// The cases try plain dots, encoded dots, an encoded slash and backslash, an absolute path, a
    /// symbolic link, and the same trick below a download path and below the pages. All must look
    /// like a missing file.
    /// </summary>
    [Theory]
    [InlineData("/content/../outside.txt")]
    [InlineData("/content/%2e%2e/outside.txt")]
    [InlineData("/content/..%2foutside.txt")]
    [InlineData("/content/..%5coutside.txt")]
    [InlineData("/content/{folder}/outside.txt")]
    [InlineData("/content/link.txt")]
    [InlineData("/content/1.0/dev/..%2f..%2foutside.txt")]
    [InlineData("/pages/..%2fAmplitude")]
    public void NoPathLeavesItsFolder(string path)
    {
        // The link's target is relative to the content folder, where the link lies, so it leads to
        // outside.txt. On Windows no link is made, and that case only asks for a file that does
        // not exist.
        if (!OperatingSystem.IsWindows())
        {
            File.CreateSymbolicLink(Path.Combine(_folder.FullName, "content/link.txt"), "../outside.txt");
        }

        // Sent so that the download path is not turned away with 403 for want of cookies before
        // its dots are examined.
        var cookies = $"Cookie: {string.Join("; ", _server.Content.Cookies)}\r\n";
        // Escaping also turns the slashes into %2F; they are put back so that they still separate
        // folders.
        var folder = Uri.EscapeDataString(_folder.FullName).Replace("%2F", "/");
        Assert.StartsWith("HTTP/1.1 404", SendRaw("GET " + path.Replace("{folder}", folder), cookies));
    }

    [Theory]
    [InlineData("help")]
    [InlineData("privacy")]
    [InlineData("rating")]
    public void APageHasTheGamesTextsAndLeadsToTheOthers(string name)
    {
        var page = Get("pages/" + name).Text;
        // Asks for a paragraph with at least 40 characters before the next tag, so an empty or
        // very short one fails.
        Assert.Matches("<p>[^<]{40}", page);
        // Splitting gives one piece more than there are links, so four pieces mean three links.
        Assert.Equal(3, page.Split("<a href=").Length - 1);
    }

    [Fact]
    public void TheStoreShowsTheGameAndNeverRunsWhatARequestSays()
    {
        var page = Get("store/apps/details?id=com.tavro.honeyhurry&referrer=<script>alert(1)</script>").Text;
        Assert.Contains("<img src=\"/content/prod/", page);
        // The referrer from the address must come back as escaped text, and the page may hold no
        // script element at all.
        Assert.Contains("&lt;script&gt;alert", page);
        Assert.DoesNotContain("<script", page);
    }

    private static string Hash(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    private static HttpRequest Ask(HttpRequest request)
    {
        request.Send();
        Await(() => request.IsDone);
        return request;
    }

    /// <summary>
    /// Turns a call that answers through a callback into one that returns the answer. Single also
    /// fails the test if two answers have arrived by then.
    /// </summary>
    private static T AwaitAnswer<T>(Action<Action<T>> ask)
    {
        var answers = new List<T>();
        ask(answers.Add);
        Await(() => answers.Count > 0);
        return answers.Single();
    }

    private HttpRequest Get(string path) => Ask(HttpRequest.Get(_server.Address + path));

    private string Validate(string privateId) =>
        AwaitAnswer<string>(done => CloudRequest.Validate(Accounts, "", privateId, "Accounts", true, done, null));

    private bool Exists(string id) =>
        AwaitAnswer<bool>(done => CloudRequest.DoesIdExist(Accounts, id, "Accounts", done, null));

    /// <summary>
    /// The 200 is put in by the success callback and not read from the response; only failures
    /// carry the server's own code.
    /// </summary>
    private long Update(string id, string privateId, string cogs) =>
        AwaitAnswer<long>(done =>
            CloudRequest.Update(
                Accounts,
                id,
                privateId,
                "Accounts",
                new TableKey("Table", [new KeyValue("Cogs", KeyValueType.Int) { Value = cogs }]),
                _ => done(200),
                error => done(error.ResponseCode)
            )
        );

    /// <summary>
    /// Returns the first line of the response. This needs a raw connection, because an HTTP client would normalise the
    /// path.
    /// </summary>
    private string? SendRaw(string methodAndPath, string headers)
    {
        using var client = new TcpClient { ReceiveTimeout = 60_000 };
        client.Connect(IPAddress.Loopback, new Uri(_server.Address).Port);
        using var stream = new SslStream(client.GetStream());
        // Accepts only a chain that ends in this server's certificate, whatever the machine
        // trusts. The name "localhost" must match the certificate too.
        var trust = new X509ChainPolicy
        {
            TrustMode = X509ChainTrustMode.CustomRootTrust,
            RevocationMode = X509RevocationMode.NoCheck,
            CustomTrustStore = { _server.Certificate },
        };
        stream.AuthenticateAsClient(
            new SslClientAuthenticationOptions { TargetHost = "localhost", CertificateChainPolicy = trust }
        );
        // Each header passed in must end with its own line break; the last one here adds the empty
        // line that ends the headers.
        stream.Write(Encoding.ASCII.GetBytes($"{methodAndPath} HTTP/1.1\r\nHost: localhost\r\n{headers}\r\n"));
        using var reader = new StreamReader(stream);
        return reader.ReadLine();
    }

    /// <summary>
    /// Can be called again after the old server is disposed: the folders and the key stay the same,
    /// so the new one finds the stored accounts. The trust is registered afterwards, since address
    /// and certificate come from the server, and again for each server.
    /// </summary>
    private LocalServer StartServer()
    {
        var server = new LocalServer(
            new ServerOptions(Path.Combine(_folder.FullName, "home"))
            {
                Content = Path.Combine(_folder.FullName, "content"),
                Key = s_key,
                Print = _printed.Enqueue,
            }
        );
        HttpRequest.Trust(new Uri(server.Address), server.Certificate);
        return server;
    }

    private void Write(string path, string text) => SafeFile.WriteText(Path.Combine(_folder.FullName, path), text);
}
