namespace Zipvale.Workshop.Server;

/// <summary>Options of the server: what it serves, and where it stores data.</summary>
/// <param name="Home">The folder for keys, accounts and events. It must never be inside the repository.</param>
public sealed record ServerOptions(string Home)
{
    private static readonly string s_repository = FindRepository();

    /// <summary>The port; 0 uses a free one.</summary>
    public int Port { get; init; }

    /// <summary>The game's configurations and texts.</summary>
    public string Configurations { get; init; } = Path.Combine(s_repository, "assets", "Configs");

    /// <summary>The server's own documents, which are merged over the game's; null for none.</summary>
    public string? Documents { get; init; } = Path.Combine(s_repository, "workshop", "server", "documents");

    /// <summary>A folder of documents that turn on the legal notice, the rating and all rows of the settings.</summary>
    public static string GrownUpDocuments => Path.Combine(s_repository, "workshop", "server", "grownups");

    /// <summary>A folder of documents that are merged over <see cref="Documents"/>; null for none.</summary>
    public string? MoreDocuments { get; init; }

    /// <summary>The folder that is served below /content/.</summary>
    public string Content { get; init; } = Path.Combine(s_repository, "workshop", "server", "content");

    /// <summary>The signing key; null uses the one in the home folder.</summary>
    public SigningKey? Key { get; init; }

    /// <summary>Receives a log line for every event, on any thread.</summary>
    public Action<string> Print { get; init; } = static _ => { };

    private static string FindRepository()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (folder is not null && !File.Exists(Path.Combine(folder.FullName, "Zipvale.slnx")))
        {
            folder = folder.Parent;
        }

        return folder?.FullName ?? Environment.CurrentDirectory;
    }
}
