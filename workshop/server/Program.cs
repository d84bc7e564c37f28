/*
 * Runs the server from the command line: it folds the arguments, two at a time, into a
 * ServerOptions and four loose values, starts a LocalServer, sets the loose values on it, and then
 * waits for Ctrl+C. The process ends with 0 after the help text or a normal stop, 1 after an
 * IOException, and 2 when an argument cannot be used.
 */
using Zipvale.Workshop.Server;

const string Usage = """
    Stands in for every server of the game, on this machine only.
      --data DIR        folder for keys, accounts and events
      --port N          default 5117; 0 uses a free port
      --configs DIR     serve these configurations instead of the game's own
      --documents DIR   merge these over all others; workshop/server/grownups turns on
                        the legal notice, the rating and all rows of the settings
      --country CODE    the game's country and region, as
      --region NAME     reported by the server
      --fault KIND      inject a fault into responses: slow, cut, stall, lie or error
      --below PATH      only in responses below this path, such as /content/
    """;

if (args.Contains("--help"))
{
    Console.WriteLine(Usage);
    return 0;
}

// The data folder is outside the repository, because private keys must never be committed.
var home = Environment.GetFolderPath(
    Environment.SpecialFolder.LocalApplicationData,
    Environment.SpecialFolderOption.Create
);
var options = new ServerOptions(Path.Combine(home, "zipvale-server")) { Port = 5117, Print = Console.WriteLine };
var (country, region, fault, below) = ("", "", Fault.None, "/");
// A last argument without a partner forms an array of one, which matches no case of two, so a bare
// --port ends in the default branch.
foreach (var pair in args.Chunk(2))
{
    switch (pair)
    {
        case ["--data", var folder]:
            options = options with { Home = Path.GetFullPath(folder) };
            break;
        // Parsing as ushort limits the port to 0 through 65535; 70000 fails the guard and is
        // reported as unusable.
        case ["--port", var number] when ushort.TryParse(number, out var port):
            options = options with { Port = port };
            break;
        case ["--configs", var folder] when Directory.Exists(folder):
            options = options with { Configurations = folder };
            break;
        case ["--documents", var folder] when Directory.Exists(folder):
            options = options with { MoreDocuments = folder };
            break;
        case ["--country", var code]:
            country = code;
            break;
        case ["--region", var name]:
            region = name;
            break;
        // The guard itself writes the parsed kind into fault, so the body has nothing left to do.
        case ["--fault", var kind] when Enum.TryParse(kind, ignoreCase: true, out fault):
            break;
        case ["--below", var path]:
            below = path;
            break;
        default:
            Console.Error.WriteLine($"Cannot use {string.Join(' ', pair)}.\n{Usage}");
            return 2;
    }
}

try
{
    using var server = new LocalServer(options);
    (server.Configurations.Country, server.Configurations.Region) = (country, region);
    (server.Faults.Kind, server.Faults.Below) = (fault, below);
    Console.WriteLine(
        $"""
        Serving at {server.Address}. Ctrl+C ends it. Start the game with:
            DEVELOPMENT_SERVER="{server.AccessFile}" ./play
        """
    );
    var ended = new ManualResetEventSlim();
    Console.CancelKeyPress += (_, end) =>
    {
        // Without this, the runtime would end the process at once, before Wait returns and the
        // using above disposes the server.
        end.Cancel = true;
        ended.Set();
    };
    ended.Wait();
    return 0;
}
catch (IOException exception)
{
    Console.Error.WriteLine(exception.Message);
    return 1;
}
