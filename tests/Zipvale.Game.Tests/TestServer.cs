/*
 * Runs a LocalServer in a temporary home folder and points the game at it through an environment
 * variable. It must be created before the game starts and disposed afterwards, which restores the
 * variable and removes the folder.
 */
using System.Collections.Concurrent;
using Zipvale.Content.Start;
using Zipvale.Engine;
using Zipvale.Workshop.Server;

namespace Zipvale.Game.Tests;

/// <summary>The development server on a free port. A game that starts while it exists is pointed at it.</summary>
internal sealed class TestServer : IDisposable
{
    private static readonly SigningKey s_key = SigningKey.Create();

    private readonly DirectoryInfo _home = Directory.CreateTempSubdirectory("zipvale-server-");

    public TestServer(string? moreDocuments = null)
    {
        Server = new LocalServer(
            new ServerOptions(_home.FullName)
            {
                Key = s_key,
                Print = Printed.Enqueue,
                MoreDocuments = moreDocuments,
            }
        );
        PointGameAt(Server.AccessFile);
        HttpRequest.Trust(new Uri(Server.Address), Server.Certificate);
        HttpRequest.Exchange = HttpRequest.AskServer;
    }

    public LocalServer Server { get; }

    /// <summary>
    /// The server may print from other threads, hence the concurrent queue. It is created before
    /// the constructor body, which hands its Enqueue to the server.
    /// </summary>
    public ConcurrentQueue<string> Printed { get; } = [];

    public void Dispose()
    {
        // The folder goes last, once the server that uses it has been disposed.
        PointGameAt(null);
        Server.Dispose();
        _home.Delete(recursive: true);
    }

    private static void PointGameAt(string? accessFile)
    {
        // Null removes the variable. Settings that were already read must be forgotten, or the
        // change would go unnoticed.
        Environment.SetEnvironmentVariable(DevelopmentServer.Variable, accessFile);
        DevelopmentServer.ForgetSettings();
    }
}
