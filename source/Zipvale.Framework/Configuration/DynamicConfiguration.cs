using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A module's settings, read from the JSON document of their key: first the built-in one or the server's last answer,
/// then whatever the server answers now. A later document replaces the earlier one whole.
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

    /// <summary>New content was loaded.</summary>
    public event Action<DynamicConfiguration>? Updated;

    /// <summary>The server has answered with a document, be it the same as before.</summary>
    public event Action<DynamicConfiguration>? ServerResponseReceived;

    /// <summary>The server has answered with an error or nothing, or not at all.</summary>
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

    /// <summary>The document that the settings come from; null before the first.</summary>
    public JsonFile? Configuration { get; private set; }

    /// <summary>Assumed until the server says otherwise.</summary>
    public bool IsGdprComplianceRequired { get; set; } = true;

    public Metadata Metadata { get; } = new();

    public bool DidReceiveDataServerCallback { get; private set; }

    public bool DidReceiveDataFromServer { get; private set; }

    public abstract string Key { get; }

    /// <summary>
    /// False for settings that only ever come as an answer: neither file nor earlier answer is read directly.
    /// </summary>
    public virtual bool IsCacheEnabled => true;

    /// <summary>Only creates the object; <see cref="Load()"/> fills it.</summary>
    public static T Create<T>()
        where T : DynamicConfiguration, new() => DataAsset.Create<T>();

    /// <summary>The asset at a path, named after its file; without one, a new object named after its type.</summary>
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

    /// <summary>Content may come now, later, or both.</summary>
    public virtual void Load(string key)
    {
        if (!IsCacheEnabled)
        {
            DataServerClient.DeleteFromCache(key);
        }

        // Without the client there is no request yet: it is sent when the client is ready.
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

    /// <summary>Applies a document. Listeners are notified only if it has changed; an empty one is ignored.</summary>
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

    /// <summary>The document's version has changed.</summary>
    protected virtual void OnVersionChanged(Version previous, Version current) { }

    /// <summary>The last chance to change a document before it is compared with the current one.</summary>
    protected virtual void Preprocess(JsonFile file) { }

    protected virtual void OnServerResponseError(DataServerRequest request) => ErrorReceived?.Invoke(this);

    /// <summary>
    /// Also for what a configuration depends on: its listeners are notified as by the configuration itself.
    /// </summary>
    protected void InvokeUpdatedEvent(DynamicConfiguration configuration) => Updated?.Invoke(configuration);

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
        ServerResponseReceived?.Invoke(this);
    }

    private void ReportLocation()
    {
        if (_location == _reportedLocation)
        {
            return;
        }

        _reportedLocation = _location;
        if (s_userProperties is { } properties && LocationMap.TryGetValue(_location, out var name))
        {
            properties["CONFIG_" + Key.ToUpperInvariant()] = name;
        }
    }
}
