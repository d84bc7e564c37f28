using System.Collections.Concurrent;
using System.Net;
using System.Text.Json.Nodes;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Configuration;

namespace Zipvale.Framework.Tests.Saving.Cloud;

/// <summary>A test of cloud saving against the development server, with two tables. It can restart the game.</summary>
public abstract class CloudTest : ServerTest, IDisposable
{
    private readonly ConcurrentQueue<string> _operations = [];

    protected CloudTest()
    {
        Resources.Register(CloudSaving.SaveKeysPath, () => DataAsset.Create<CloudKeys>(Declare));
        StartServer();
        ServeCloud(distributesIds: true);
        Serve("SaveManager", $$"""{ "SaveManagerOverrides": { "{{CloudSaving.ActivationKey}}": 1 } }""");
        HttpRequest.Exchange = Intercept;
    }

    protected static SaveManager Store => SaveManager.Instance;

    protected static CloudSaving Cloud => (CloudSaving)CoreServices.Get<ICloudSaving>()!;

    protected bool CancelsRead { get; set; }

    /// <summary>More keys of the first table, which are whole numbers.</summary>
    protected string[] MoreKeys { get; set; } = [];

    /// <summary>
    /// Called for each request to the account server, with the operation and its table. Its result replaces the
    /// server's response, unless it is null.
    /// </summary>
    protected Func<string, HttpResponseMessage?>? Sabotage { get; set; }

    /// <summary>Whether a request is running. Game time must stop then, or a busy machine would shift timers.</summary>
    protected static bool IsWaitingForThreads => HttpRequest.IsAnyRunning || DataServerClient.IsReadingAnswer;

    public new void Dispose()
    {
        Resources.Withdraw(CloudSaving.SaveKeysPath);
        base.Dispose();
    }

    protected static HttpResponseMessage Answer(int status, string body = "") =>
        new((HttpStatusCode)status) { Content = new StringContent(body) };

    protected void ServeCloud(bool distributesIds) =>
        Serve(
            "CloudSaving",
            new JsonObject
            {
                ["Enabled"] = true,
                ["DebugLogging"] = true,
                ["DistributeNewIDs"] = distributesIds,
                ["Url"] = Server!.Address + "live/login",
            }.ToJsonString()
        );

    /// <summary>Returns the number of requests of one kind, such as "validate", "read Progress" or "update".</summary>
    protected int Count(string operation) => _operations.Count(sent => sent.StartsWith(operation));

    protected string? OnServer(string key, string table = "Progress") =>
        Server!.Accounts.Find(CloudUserData.Instance.PublicId, table, key);

    /// <summary>Starts the modules, but sends no request to the configuration server yet.</summary>
    protected void Start()
    {
        DataAsset.Create<SavingInitializer>().Initialize();
        StartClient();
        DataAsset.Create<CloudInitializer>().Initialize();
    }

    /// <summary>Runs frames until the first request to the account server.</summary>
    protected void Connect()
    {
        var before = Count("validate");
        Await(() =>
        {
            Frame(IsWaitingForThreads ? 0 : 0.02f);
            return Count("validate") > before;
        });
    }

    protected void StartAndSettle()
    {
        Start();
        Connect();
        Settle();
    }

    protected static void Settle() => Await(static () => !IsWaitingForThreads && !Cloud.IsReading);

    /// <summary>Lets game time pass, which stops while a request is running.</summary>
    protected static void Wait(int seconds)
    {
        for (var i = 0; i < seconds * 10; i++)
        {
            Settle();
            Frame();
        }

        Settle();
    }

    /// <summary>Saves everything, then restarts the game without the usual shutdown.</summary>
    protected static void Crash()
    {
        Store.Save();
        Application.Restart();
        Preferences.Open(DataFolder);
    }

    /// <summary>Ends the game, and deletes everything in its data folder except the backup.</summary>
    protected static void MoveToAnotherComputer()
    {
        Quit();
        KeepOnly(DeviceBackup.FileName);
        Preferences.Open(DataFolder);
    }

    private void Declare(CloudKeys keys)
    {
        keys._tableKeys =
        [
            new TableKey(
                "Progress",
                [
                    .. "ABCDEF".Select(letter => Key($"Cogs{letter}", KeyValueType.Int)),
                    .. MoreKeys.Select(name => Key(name, KeyValueType.Int)),
                    Key("Skill", KeyValueType.Float),
                    Key("Level_*", KeyValueType.Int),
                ]
            ),
            new TableKey(
                " Settings ",
                [
                    Key("Name", KeyValueType.String),
                    new("Secret", KeyValueType.String) { IsEncrypted = true, CancelRead = false },
                ]
            ),
        ];
        keys.DeriveFlags();

        KeyValue Key(string name, KeyValueType type) => new(name, type) { CancelRead = CancelsRead };
    }

    private Task<HttpResponseMessage> Intercept(HttpRequestMessage request, CancellationToken cancellation)
    {
        if (request.RequestUri!.AbsolutePath != "/live/login")
        {
            return HttpRequest.AskServer(request, cancellation);
        }

        var order = request.Content is { } body ? JsonNode.Parse(body.ReadAsStringAsync(cancellation).Result) : null;
        var operation = order is null ? "validate" : $"{order["operation"]} {order["tableName"]}";
        _operations.Enqueue(operation);
        return Sabotage?.Invoke(operation) is { } answer
            ? Task.FromResult(answer)
            : HttpRequest.AskServer(request, cancellation);
    }
}
