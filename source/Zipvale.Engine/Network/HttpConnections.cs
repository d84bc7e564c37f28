using System.Collections.Concurrent;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Zipvale.Engine;

/// <summary>The program's connection pools, made when the first request needs them.</summary>
internal static class HttpConnections
{
    private static readonly Lazy<HttpClient> s_usual = new(static () => CreateClient(null));

    /// <summary>The clients that trust a root certificate of their own, by host and port.</summary>
    private static readonly ConcurrentDictionary<string, HttpClient> s_trusted = new();

    public static void Trust(Uri server, X509Certificate2 root)
    {
        var policy = new X509ChainPolicy
        {
            TrustMode = X509ChainTrustMode.CustomRootTrust,
            RevocationMode = X509RevocationMode.NoCheck,
        };
        policy.CustomTrustStore.Add(root);
        s_trusted[server.Authority] = CreateClient(policy);
    }

    /// <summary>Sends a request on a worker thread, because the first one loads much code.</summary>
    public static Task<HttpResponseMessage> Ask(HttpRequestMessage message, CancellationToken cancellation) =>
        Task.Run(
            () =>
                (s_trusted.GetValueOrDefault(message.RequestUri!.Authority) ?? s_usual.Value).SendAsync(
                    message,
                    HttpCompletionOption.ResponseHeadersRead,
                    cancellation
                ),
            cancellation
        );

    /// <summary>
    /// Creates a client that does not follow redirects, because it would send cookies on to any host.
    /// <see cref="HttpRedirects"/> follows them instead.
    /// </summary>
    private static HttpClient CreateClient(X509ChainPolicy? policy) =>
        new(
            new SocketsHttpHandler
            {
                UseCookies = false,
                AllowAutoRedirect = false,
                PooledConnectionLifetime = TimeSpan.FromMinutes(5),
                SslOptions = new SslClientAuthenticationOptions { CertificateChainPolicy = policy },
            }
        )
        {
            Timeout = Timeout.InfiniteTimeSpan,
        };
}
