/*
 * Starts one Kestrel server that joins all roles, and owns it until Dispose. The constructor does
 * everything in order: it opens the key and certificate in the home folder, creates the roles,
 * maps their routes, starts listening, and only then learns the address and writes the access
 * file. Each request passes through Guard, then Faults, then its endpoint, so Guard also sees
 * exceptions that come out of a fault. The roles are public, so that the calling program can
 * inspect and change them while the server runs.
 */
using System.Net;
using System.Security.Cryptography.X509Certificates;
using System.Text.Json;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Zipvale.Workshop.Server;

/// <summary>All the web servers that the game can talk to, in one: over https, and for this machine only.</summary>
public sealed class LocalServer : IDisposable
{
    /// <summary>
    /// A longer body makes reading it fail with a BadHttpRequestException, which Guard turns into
    /// its status code.
    /// </summary>
    private const int LongestBody = 1024 * 1024;

    /// <summary>The maximum length of a request line. It must hold the keys and hashes of 200 configurations.</summary>
    private const int LongestAddress = 32 * 1024;

    private readonly WebApplication _application;
    private readonly Action<string> _print;
    private bool _isStopped;

    /// <exception cref="IOException">The port is taken.</exception>
    public LocalServer(ServerOptions options)
    {
        _print = options.Print;
        // Must come first: the key, the certificate and the files of the roles are created in this
        // folder.
        Directory.CreateDirectory(options.Home);
        var key = options.Key ?? SigningKey.Open(Path.Combine(options.Home, "signing-key.pem"));
        var certificate = LocalCertificate.Open(Path.Combine(options.Home, "localhost.pem"));
        // RawData holds only the public certificate, so this copy has no private key, unlike the
        // one given to Kestrel.
        Certificate = X509CertificateLoader.LoadCertificate(certificate.RawData);

        // The address is passed as a function because it is not known yet: with port 0, the system
        // picks the port at the start.
        var documents = new ConfigurationFolder(
            options.Configurations,
            [options.Documents, options.MoreDocuments],
            () => Address
        );
        Configurations = new ConfigurationRole(documents, key, _print);
        Accounts = new AccountRole(Path.Combine(options.Home, "accounts"), _print);
        Events = new EventRole(Path.Combine(options.Home, "events.jsonl"), _print);
        Content = new ContentRole(new ContentFolder(options.Content, options.Home), options.Home, _print);

        _application = Build(options.Port, certificate);
        // The first middleware is the outermost. Guard must stay before Faults to catch what the
        // faults and the endpoints throw.
        _application.Use(Guard);
        _application.Use(Faults.Apply);
        _application.MapGet("/query", AnswerQuery);
        Accounts.Map(_application);
        Events.Map(_application);
        Content.Map(_application);
        new PageRole(new PageTexts(options.Configurations, documents)).Map(_application);
        new StoreRole(documents).Map(_application);
        // Runs on a pool thread, so that blocking here cannot deadlock with a caller's
        // synchronization context. GetResult throws the original exception, such as the
        // IOException for a taken port, not an AggregateException.
        Task.Run(() => _application.StartAsync()).GetAwaiter().GetResult();

        Address = $"https://localhost:{new Uri(_application.Urls.Single()).Port}/";
        AccessFile = Path.Combine(options.Home, "access.json");
        // Comes last, because the file contains the address, the certificate and the cookies.
        WriteAccessFile(key);
    }

    /// <summary>The server's address, ending in a slash.</summary>
    public string Address { get; } = "";

    /// <summary>The path of the file that tells a game the server's address, keys and certificate.</summary>
    public string AccessFile { get; }

    /// <summary>The server's certificate, without its private key.</summary>
    public X509Certificate2 Certificate { get; }

    public ConfigurationRole Configurations { get; }

    public AccountRole Accounts { get; }

    public EventRole Events { get; }

    public ContentRole Content { get; }

    public Faults Faults { get; } = new();

    /// <summary>Stops the server and cuts all connections.</summary>
    public void Dispose()
    {
        if (_isStopped)
        {
            return;
        }

        _isStopped = true;
        Task.Run(async () =>
            {
                // A token that is canceled already skips the graceful wait for open requests.
                // Without it, a stalled response could hold up the stop.
                await _application.StopAsync(new CancellationToken(canceled: true));
                await _application.DisposeAsync();
            })
            .Wait();
    }

    /// <summary>Builds the server without a request log, which would show the private ids in addresses.</summary>
    private static WebApplication Build(int port, X509Certificate2 certificate)
    {
        // The empty builder brings no defaults, so routing, the web server, HTTPS and the lifetime
        // are each added here. Anything else that an endpoint needs must be added as well.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.Services.AddRoutingCore().AddSingleton<IHostLifetime, OwnedLifetime>();
        builder
            .WebHost.UseKestrelCore()
            .UseKestrelHttpsConfiguration()
            .ConfigureKestrel(kestrel =>
            {
                kestrel.Limits.MaxRequestBodySize = LongestBody;
                kestrel.Limits.MaxRequestLineSize = LongestAddress;
                // Listens on the IPv4 loopback address only, so other machines cannot connect.
                // Port 0 lets the system choose.
                kestrel.Listen(IPAddress.Loopback, port, endpoint => endpoint.UseHttps(certificate));
            });
        return builder.Build();
    }

    /// <summary>
    /// Turns exceptions caused by bad input into statuses, so that endpoints can parse a body
    /// without handling errors themselves.
    /// </summary>
    private async Task Guard(HttpContext context, RequestDelegate next)
    {
        try
        {
            await next(context);
        }
        catch (BadHttpRequestException exception)
        {
            context.Response.StatusCode = exception.StatusCode;
        }
        catch (Exception exception) when (exception is JsonException or FormatException)
        {
            context.Response.StatusCode = StatusCodes.Status400BadRequest;
        }
        catch (Exception exception) when (!context.RequestAborted.IsCancellationRequested)
        {
            _print($"{context.Request.Path} failed: {exception}");
            throw;
        }
    }

    private IResult AnswerQuery(HttpRequest request) =>
        Configurations.Answer(request.Query["s"], request.Query["rid"]) is { } answer
            ? Results.Text(answer, "application/json")
            : Results.BadRequest(new { error = "The parameter s must be a list of keys." });

    /// <summary>
    /// Needs Address and AccessFile to be set. Only the public key is included, but the cookies
    /// give access to the downloads, so the file is written for its owner alone. ContentHost has no
    /// scheme, as in "localhost:50123/content", while the other addresses are complete and rely on
    /// the slash at the end of Address.
    /// </summary>
    private void WriteAccessFile(SigningKey key) =>
        PrivateFile.Write(
            AccessFile,
            JsonSerializer.Serialize(
                new
                {
                    Address,
                    key.PublicKey,
                    Certificate = Convert.ToBase64String(Certificate.RawData),
                    ContentHost = $"{new Uri(Address).Authority}/content",
                    Content.Cookies,
                    Pictures = Address + "content/",
                    Store = Address + "store/apps/details",
                },
                new JsonSerializerOptions { WriteIndented = true }
            )
        );

    /// <summary>Leaves Ctrl+C and the end of the process to the calling program.</summary>
    private sealed class OwnedLifetime : IHostLifetime
    {
        /// <summary>
        /// Completes at once, so the start waits for no signal, and the server ends only through
        /// Dispose or with the process.
        /// </summary>
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
