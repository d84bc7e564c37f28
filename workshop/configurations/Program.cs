using System.Text.Json;
using Zipvale.Workshop.Configurations;

const string Usage = """
    Serves the JSON files of a folder to the game, signed: Configurations [FOLDER] [--country CODE] [--region NAME]
    Without FOLDER it serves assets/Configs of the folder in which it is started.
    """;

// The port is part of the address that the game has in its own DataServerClient.json.
const int Port = 5117;
var (folder, country, region) = ("assets/Configs", "", "");
for (var i = 0; i < args.Length; i++)
{
    var value = args.ElementAtOrDefault(i + 1) ?? "";
    switch (args[i])
    {
        case "--country" when value.Length > 0:
            (country, i) = (value, i + 1);
            break;
        case "--region" when value.Length > 0:
            (region, i) = (value, i + 1);
            break;
        case var path when !path.StartsWith('-'):
            folder = path;
            break;
        default:
            Console.Error.WriteLine(Usage);
            return 2;
    }
}

if (!Directory.Exists(folder))
{
    Console.Error.WriteLine($"There is no folder {folder}.\n{Usage}");
    return 1;
}

// Not in the repository: the private half of the key must never be committed.
var home = Path.Combine(
    Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
    "zipvale-configurations"
);
Directory.CreateDirectory(home);
var key = SigningKey.Open(Path.Combine(home, "signing-key.pem"));
using var server = new ConfigurationServer(new ConfigurationFolder(folder), key, Port)
{
    Country = country,
    Region = region,
};
server.Asked += static keys => Console.WriteLine($"Asked for {string.Join(", ", keys)}");

// Tells the game where the server is, and which signatures to trust.
var access = Path.Combine(home, "access.json");
File.WriteAllText(access, JsonSerializer.Serialize(new { server.Address, key.PublicKey }));
Console.WriteLine(
    $"""
    Serving {Path.GetFullPath(folder)} at {server.Address}. Ctrl+C ends it. Start the game with:
        CONFIGURATION_SERVER={access} ./play
    """
);
var ended = new ManualResetEventSlim();
Console.CancelKeyPress += (_, end) =>
{
    end.Cancel = true;
    ended.Set();
};
ended.Wait();
return 0;
