using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Zipvale.Engine;
using Zipvale.Workshop.Server;

namespace Zipvale.Framework.Tests.Configuration;

/// <summary>A test that runs the development server, with documents on the server and built into the program.</summary>
public abstract class ServerTest : WorldTest, IDisposable
{
    private const string SettingsPath = "Initialization/FrameworkSettings";

    private static readonly SigningKey s_key = SigningKey.Create();

    private readonly DirectoryInfo _folder = Directory.CreateTempSubdirectory("zipvale-server-");
    private readonly List<string> _builtIn = [];

    protected ServerTest()
    {
        HttpRequest.Exchange = HttpRequest.AskServer;
        Internet.Reachability = NetworkKind.LocalNetwork;
        AddHardware();
        Settings = DataAsset.Create<ConfigurationsSettings>(static settings =>
            (settings._brandName, settings._appName, settings._publicKey) = ("Tavro & Co", "Zipvale", s_key.PublicKey)
        );
        Resources.Register(
            SettingsPath,
            () => DataAsset.Create<FrameworkSettings>(framework => framework._settings = [Settings])
        );
    }

    protected ConfigurationsSettings Settings { get; }

    protected LocalServer? Server { get; private set; }

    /// <summary>The keys of each request that the server has received.</summary>
    protected List<IReadOnlyList<string>> Questions { get; } = [];

    /// <summary>The server's output.</summary>
    protected ConcurrentQueue<string> Printed { get; } = [];

    /// <summary>The server's data folder.</summary>
    protected string Home => Path.Combine(_folder.FullName, ".home");

    protected static string CacheFolder => Path.Combine(DataFolder, "DataServerClient");

    public new void Dispose()
    {
        Server?.Dispose();
        _folder.Delete(recursive: true);
        _builtIn.ForEach(Resources.Withdraw);
        EngineObject.DestroyNow(FrameworkSettings.Instance);
        Resources.Withdraw(SettingsPath);
        base.Dispose();
    }

    protected void BuildIn(string key, string json)
    {
        var path = JsonFile.ResourcesFilePath + key;
        Resources.Withdraw(path);
        Resources.Register(path, () => new TextAsset(json));
        _builtIn.Add(path);
    }

    protected void Serve(string key, string json) =>
        File.WriteAllText(Path.Combine(_folder.FullName, key + ".json"), json);

    /// <summary>Starts the server. It signs with this key, or if null with the key that the program trusts.</summary>
    protected void StartServer(SigningKey? key = null)
    {
        Server = new LocalServer(
            new ServerOptions(Home)
            {
                Configurations = _folder.FullName,
                Documents = null,
                Key = key ?? s_key,
                Print = Printed.Enqueue,
            }
        );
        HttpRequest.Trust(new Uri(Server.Address), Server.Certificate);
        Server.Configurations.Asked += keys =>
        {
            lock (Questions)
            {
                Questions.Add(keys);
            }
        };
        Settings._productionURL = Server.Address;
    }

    /// <summary>Starts the client, as the modules do.</summary>
    protected void StartClient()
    {
        TavroInternetReachability.PrewarmInstance();
        SaveManager.PrewarmInstance();
        Frame(0);
        DataServerClient.IsOffline = Settings.IsOffline;
        DataServerClient.Instance.Initialize(Settings, DataServerCallbackMode.Single);
        DataServerClient.ABTestingInitialized = true;
    }

    /// <summary>Ends the program and reads the preferences from disk, as the next run does.</summary>
    protected static void Quit()
    {
        Application.End();
        Preferences.Open(DataFolder);
        AddHardware();
    }

    /// <summary>Without a storage device, no document is cached on disk.</summary>
    private static void AddHardware() =>
        CoreServices.Set<IHardwareService>(new AndroidHardwareService(new PermissionsService()));

    protected static int FreePort()
    {
        using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return ((IPEndPoint)socket.LocalEndPoint!).Port;
    }

    /// <summary>A configuration with one value.</summary>
    protected sealed class Shop : FilterableConfiguration
    {
        public override string Key => "Shop";

        public int Price { get; private set; }

        public override void LoadFromJsonFile(JsonFile file) => Price = file.Values.GetValue("Price", 0);
    }
}
