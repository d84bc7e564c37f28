namespace Zipvale.Workshop.Server;

/// <summary>What a server serves, and where it keeps what it is given.</summary>
/// <param name="Home">Its keys, accounts and events. Never inside the repository.</param>
public sealed record ServerOptions(string Home)
{
    private static readonly string s_repository = FindRepository();

    /// <summary>0 takes a free one.</summary>
    public int Port { get; init; }

    /// <summary>The game's configurations and texts.</summary>
    public string Configurations { get; init; } = Path.Combine(s_repository, "assets", "Configs");

    /// <summary>The server's own documents, which are laid over the game's; null for none.</summary>
    public string? Documents { get; init; } = Path.Combine(s_repository, "workshop", "server", "documents");

    /// <summary>Turns on the legal notice, the rating and all rows of the settings.</summary>
    public static string GrownUpDocuments => Path.Combine(s_repository, "workshop", "server", "grownups");

    /// <summary>Laid over <see cref="Documents"/> in turn; null for none.</summary>
    public string? MoreDocuments { get; init; }

    /// <summary>What is served below /content/.</summary>
    public string Content { get; init; } = Path.Combine(s_repository, "workshop", "server", "content");

    /// <summary>Null takes the key in the home folder.</summary>
    public SigningKey? Key { get; init; }

    /// <summary>Takes a line for everything that happens, on any thread.</summary>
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
