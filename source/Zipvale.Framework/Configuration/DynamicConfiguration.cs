using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A module's settings, read from the JSON document named <see cref="Key"/>. The built-in document or the server's last
/// answer is used until the server has answered again. A later document replaces the earlier one, except for a few
/// values that stay when it lacks them, such as the gates' overrides.
/// </summary>
public abstract class DynamicConfiguration : DataAsset
{
    private const string Tag = nameof(DynamicConfiguration);

    /// <summary>The sources of settings, as named in analytics.</summary>
    public static readonly IReadOnlyDictionary<Location, string> LocationMap = new Dictionary<Location, string>
    {
        [Location.Local] = "local",
        [Location.DataServer] = "dataServer",
        [Location.AbTest] = "abTest",
    };

    private static IUserProperties? s_userProperties;

    private Location _location = Location.Local;
    private Location _reportedLocation;
    private string? _lastAnswer;

    /// <summary>Raised when new content has been loaded.</summary>
    public event Action<DynamicConfiguration>? Updated;

    /// <summary>
    /// Raised when the server has answered with a document, even if it equals the cached one; offline, at once with the
    /// built-in document.
    /// </summary>
    public event Action<DynamicConfiguration>? ServerResponseReceived;

    /// <summary>Raised when the server has answered with an error or nothing, or not at all.</summary>
    public event Action<DynamicConfiguration>? ErrorReceived;

    /// <summary>Where settings came from.</summary>
    public enum Location
    {
        None = 0,
        Local = 1,
        DataServer = 2,
        AbTest = 8,
    }

    /// <summary>Receives reports of where settings came from.</summary>
    public static IUserProperties? UserProperties
    {
        set => s_userProperties = value;
    }

    /// <summary>The document that the settings were read from; null before the first has been loaded.</summary>
    public JsonFile? Configuration { get; private set; }

    /// <summary>
    /// Whether the European rules for personal data apply; true while the player's country is unknown.
    /// </summary>
    public bool IsGdprComplianceRequired { get; set; } = true;

    public Metadata Metadata { get; } = new();

    public bool DidReceiveDataServerCallback { get; private set; }

    /// <summary>Also true offline, once the built-in document has been read.</summary>
    public bool DidReceiveDataFromServer { get; private set; }

    public abstract string Key { get; }

    /// <summary>Whether the built-in document or an earlier answer is used until the server has answered.</summary>
    public virtual bool IsCacheEnabled => true;

    /// <summary>Creates a configuration with default values; <see cref="Load()"/> reads the settings.</summary>
    public static T Create<T>()
        where T : DynamicConfiguration, new() => DataAsset.Create<T>();

    /// <summary>
    /// Returns the asset at a path, named after its file. If there is none, returns a new object named after its type.
    /// </summary>
    public static T FindOrCreate<T>(string resourcePath)
        where T : DynamicConfiguration, new()
    {
        var asset = Resources.Load<T>(resourcePath);
        var configuration = asset != null ? asset : Create<T>();
        configuration.Name = asset == null ? typeof(T).Name : Path.GetFileNameWithoutExtension(resourcePath);
        return configuration;
    }

    public static bool ContainsContent(JsonFile? file) => file != null && file.Values.Count > 0;

    /// <summary>Whether this is an internal test device.</summary>
    public static bool IsDeviceAuthenticated() => CoreServices.Get<IAuthenticationService>()?.IsAuthenticated ?? false;

    public virtual void Load() => Load(Key);

    /// <summary>Loads the settings. Content can arrive during this call, later, or both.</summary>
    public virtual void Load(string key)
    {
        if (!IsCacheEnabled)
        {
            DataServerClient.DeleteFromCache(key);
        }

        // Before the client exists, only a local document is loaded. The server is asked when the client is ready.
        var file =
            IsCacheEnabled && DataServerClient.IsInstanceNull ? DataServerClient.CachedJsonFileForKey(key) : null;
        if (file == null)
        {
            AskServer();
        }
        else
        {
            Reload(file);
        }
    }

    /// <summary>Applies a document, unless it is empty. Listeners are notified only if it has changed.</summary>
    public virtual void Reload(JsonFile? file)
    {
        if (!ContainsContent(file))
        {
            return;
        }

        Preprocess(file!);
        ReportLocation();
        if (file.IsEqualByValue(Configuration))
        {
            return;
        }

        Configuration = file;
        Metadata.Load(file!.Values);
        LoadFromJsonFile(file);
        Zazoriv.Log(Tag, $"Updated configuration: \"{Key}\".");
        if (IsDeviceAuthenticated())
        {
            file.WriteFile(DataServerClient.GetDebugFilePath(Key) ?? "");
        }

        InvokeUpdatedEvent(this);
    }

    public void LoadFromJsonString(string? json)
    {
        if (!string.IsNullOrEmpty(json))
        {
            var file = DataAsset.Create<JsonFile>();
            file.FileKey = Key;
            file.ParseFromString(json);
            Reload(file);
        }
    }

    /// <summary>Reads the settings from a document.</summary>
    public abstract void LoadFromJsonFile(JsonFile file);

    public void SetLocation(Location location) => _location = location;

    /// <summary>The user property that says where a configuration's settings came from.</summary>
    internal static string LocationProperty(string key) => "CONFIG_" + key.ToUpperInvariant();

    protected override void OnActivated()
    {
        base.OnActivated();
        DataServerClient.OnDataServerInitialized += AskServer;
        DataServerClient.ChangesWanted += AskForChange;
        Metadata.VersionChanged += OnVersionChanged;
    }

    protected override void OnDeactivated()
    {
        base.OnDeactivated();
        DataServerClient.OnDataServerInitialized -= AskServer;
        DataServerClient.ChangesWanted -= AskForChange;
        Metadata.VersionChanged -= OnVersionChanged;
    }

    /// <summary>Called when the document's version has changed.</summary>
    protected virtual void OnVersionChanged(Version previous, Version current) { }

    /// <summary>Can change a new document before it is compared with the current one.</summary>
    protected virtual void Preprocess(JsonFile file) { }

    protected virtual void OnServerResponseError(DataServerRequest request) => Listeners.Notify(ErrorReceived, this);

    /// <summary>
    /// Raises <see cref="Updated"/>, also on behalf of another configuration that is part of this one.
    /// </summary>
    protected void InvokeUpdatedEvent(DynamicConfiguration configuration) => Listeners.Notify(Updated, configuration);

    private void AskServer()
    {
        IsGdprComplianceRequired = DataServerClient.IsGdprComplianceRequired(Key);
        var file = DataServerClient.GetJsonFileForKey(Key, OnDataServerResponse);
        if (IsCacheEnabled)
        {
            Reload(file);
        }
    }

    private void AskForChange() =>
        new DataServerRequest
        {
            Key = Key,
            Hash = _lastAnswer is null ? null : DataServerClient.RequestHash(_lastAnswer.HashtableFromJson()),
            RequestCallback = OnRepeatedResponse,
            WriteToDisk = true,
            IsRepeated = true,
        }.Send();

    private void OnRepeatedResponse(DataServerRequest request)
    {
        if (!request.DidError && !string.IsNullOrEmpty(request.Data) && request.Data != _lastAnswer)
        {
            OnDataServerResponse(request);
        }
    }

    private void OnDataServerResponse(DataServerRequest request)
    {
        if (this == null)
        {
            // Its screen was left before the answer came.
            return;
        }

        DidReceiveDataServerCallback = true;
        IsGdprComplianceRequired = request.IsGdprComplianceRequired;
        if (request.DidError || string.IsNullOrEmpty(request.Data))
        {
            OnServerResponseError(request);
            return;
        }

        _location = Location.DataServer;
        LoadFromJsonString(request.Data);
        _lastAnswer = request.Data;
        DidReceiveDataFromServer = true;
        Listeners.Notify(ServerResponseReceived, this);
    }

    private void ReportLocation()
    {
        if (_location == _reportedLocation)
        {
            return;
        }

        _reportedLocation = _location;
        // The A/B test reports the configurations that it affects, and the server delivers those too.
        if (
            s_userProperties is { } properties
            && LocationMap.TryGetValue(_location, out var name)
            && ABTest.Configuration.OrNull()?.Affects(Key) != true
        )
        {
            properties[LocationProperty(Key)] = name;
        }
    }
}
