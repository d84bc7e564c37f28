using System.Collections.Concurrent;
using System.Net.Security;
using System.Security.Cryptography.X509Certificates;

namespace Zipvale.Engine;

/// <summary>The program's connection pools, made when the first request needs them.</summary>
internal static class HttpConnections
{
    private static readonly Lazy<HttpClient> s_usual = new(static () => CreateClient(null));

    /// <summary>By host and port.</summary>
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

    /// <summary>On a worker thread, since the first request loads much code.</summary>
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

    /// <summary>Redirects are left to <see cref="HttpRedirects"/>: the handler would send cookies on to any host.</summary>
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
