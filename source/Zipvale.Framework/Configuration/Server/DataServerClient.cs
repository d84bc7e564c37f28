using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Requests the documents of all configurations from the configuration server, many at a time, and delivers its signed
/// answers to the callers.
/// </summary>
public sealed partial class DataServerClient : SingletonComponent<DataServerClient>
{
    /// <summary>In bytes; longer answers are rejected.</summary>
    internal const int MaxAnswerLength = 8 * 1024 * 1024;

    private const string Tag = nameof(DataServerClient);

    /// <summary>Seconds for which requests are collected, so that those at start-up are sent as one batch.</summary>
    private const float GatheringTime = 1;

    /// <summary>Seconds.</summary>
    private const float RequestTimeout = 10;

    private const int MaxKeysPerRequest = 200;

    /// <summary>
    /// The requests that are not yet answered, by the key of their document and in the order in which they were queued.
    /// </summary>
    private readonly OrderedDictionary<string, DataServerRequest> _requests = [];

    private readonly List<(string Name, string Value)> _parameters = [];
    private readonly List<IParameterProvider> _parameterProviders = [];

    /// <summary>The HTTP requests whose answers are still awaited.</summary>
    private readonly List<HttpRequest> _exchanges = [];

    /// <summary>The requests in <see cref="_exchanges"/> that have not timed out.</summary>
    private readonly HashSet<HttpRequest> _inTime = [];

    private DataServerClientConfiguration? _configuration;
    private List<(string Name, string Value)>? _provided;
    private DataServerCallbackMode _callbackMode;
    private bool _isInitialized;
    private bool _isInternetReachable = true;
    private int _answersInWork;
    private float _timeoutTime;
    private float _dispatchTime = float.PositiveInfinity;

    private static Action? s_onDataServerInitialized;

    static DataServerClient() => Application.WorldEmptied += ForgetRun;

    /// <summary>Raised when the client is ready. Holds each handler once, however often it is added.</summary>
    public static event Action? OnDataServerInitialized
    {
        add => s_onDataServerInitialized = s_onDataServerInitialized - value + value;
        remove => s_onDataServerInitialized -= value;
    }

    /// <summary>Raised by <see cref="AskForChanges"/>.</summary>
    internal static event Action? ChangesWanted;

    /// <summary>Whether no server is contacted, so that the built-in documents apply.</summary>
    public static bool IsOffline { get; set; }

    /// <summary>
    /// Whether the player's test group is known. No request is sent before, since the group is one of the parameters.
    /// </summary>
    public static bool ABTestingInitialized { private get; set; }

    /// <summary>Whether an answer has arrived that is still being verified, stored or delivered.</summary>
    internal static bool IsReadingAnswer => !IsInstanceNull && Instance._answersInWork > 0;

    private bool WantsChangesOnly => _requests.Values.All(static request => request.IsRepeated);

    private bool HasUnsentRequests
    {
        get
        {
            foreach (var request in _requests.Values)
            {
                if (!request.IsSent)
                {
                    return true;
                }
            }

            return false;
        }
    }

    public void Initialize(ConfigurationsSettings settings, DataServerCallbackMode callbackMode)
    {
        // A cached document may have been verified before, when these settings had no key yet.
        s_signature = new Lazy<ServerSignature>(new ServerSignature(settings.PublicKey));
        if (_configuration == null)
        {
            _configuration = DynamicConfiguration.Create<DataServerClientConfiguration>();
            _configuration.SetDefaults(settings.ProductionURL, settings.DevelopmentURL);
            _configuration.Load();
        }

        _parameters.Clear();
        _parameters.Add(("v", Application.Version));
        _parameters.Add(("b", settings.BrandName));
        _parameters.Add(("a", settings.AppName));
        _parameters.Add(("p", "GooglePlay" + UniqueProjectIdentifier.GlobalIdentifier));
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged -= OnReachabilityChanged;
            TavroInternetReachability.Instance.ReachabilityChanged += OnReachabilityChanged;
        }

        ForgetOtherVersions();
        if (!IsOffline && !_isInitialized)
        {
            // The first use of this code takes milliseconds, so it runs on worker threads before the first request.
            HttpRequest.Prepare();
            Task.Run(() => CreateAddress(["Rehearsal"]));
        }

        _isInitialized = true;
        _callbackMode = callbackMode;
        Listeners.Notify(s_onDataServerInitialized);
        ScheduleDispatch();
    }

    /// <summary>Requests all documents again. A configuration is notified only if its document has changed.</summary>
    public static void AskForChanges()
    {
        if (!IsOffline && !IsInstanceNull && Instance._isInitialized)
        {
            Listeners.Notify(ChangesWanted);
        }
    }

    /// <summary>Adds a parameter to every request from now on.</summary>
    public void Add(IParameterProvider provider)
    {
        ArgumentNullException.ThrowIfNull(provider);
        if (!_parameterProviders.Contains(provider))
        {
            _parameterProviders.Add(provider);
        }
    }

    public void Remove(IParameterProvider provider)
    {
        ArgumentNullException.ThrowIfNull(provider);
        _parameterProviders.Remove(provider);
    }

    public void QueueRequest(DataServerRequest request)
    {
        if (!_requests.TryGetValue(request.Key, out var waiting))
        {
            _requests.Add(request.Key, request);
        }
        else if (_callbackMode == DataServerCallbackMode.Additive)
        {
            waiting.RequestCallback += request.RequestCallback;
        }
        else if (waiting.IsRepeated && !request.IsRepeated)
        {
            // The new request replaces the waiting one, which only asks for changes: a configuration that is loading
            // needs an answer even if nothing has changed.
            (request.Hash, request.IsSent) = (waiting.Hash, waiting.IsSent);
            _requests[request.Key] = request;
        }
        else
        {
            request.SetError(
                DataServerRequestError.Duplicate,
                $"DataServerClient: Duplicate Request Already in Queue: {request.Key}"
            );
            request.RequestComplete();
        }

        ScheduleDispatch();
    }

    /// <inheritdoc cref="QueueRequest"/>
    public void Request(DataServerRequest request) => QueueRequest(request);

    protected override void Update()
    {
        base.Update();
        if (_inTime.Count > 0 && Time.UnscaledNow > _timeoutTime)
        {
            FailRequests(DataServerRequestError.Unknown, $"DataServerClient: Request timeout:{RequestTimeout}");
        }

        if (Time.UnscaledNow >= _dispatchTime)
        {
            _dispatchTime = float.PositiveInfinity;
            Dispatch();
            ScheduleDispatch();
        }
    }

    protected override void Clear()
    {
        base.Clear();
        ForgetExchanges();
        _requests.Clear();
        if (!TavroInternetReachability.IsInstanceNull)
        {
            TavroInternetReachability.Instance.ReachabilityChanged -= OnReachabilityChanged;
        }

        s_signature = new Lazy<ServerSignature>(new ServerSignature(""));
        s_onDataServerInitialized = null;
    }

    /// <summary>Resets everything to its state at the start of a run.</summary>
    private static void ForgetRun()
    {
        IsOffline = false;
        ABTestingInitialized = false;
        s_onDataServerInitialized = null;
        ChangesWanted = null;
        s_signature = new Lazy<ServerSignature>(CreateSignature);
        s_locale = new DataServerClientLocale();
        s_cache = null;
    }

    private void OnReachabilityChanged(bool isReachable)
    {
        _isInternetReachable = isReachable;
        if (isReachable && HasUnsentRequests)
        {
            Dispatch();
            ScheduleDispatch();
        }
    }

    /// <summary>Schedules sending the waiting requests in one second, unless that is already scheduled.</summary>
    private void ScheduleDispatch()
    {
        if (_isInitialized && float.IsPositiveInfinity(_dispatchTime) && HasUnsentRequests)
        {
            _dispatchTime = Time.UnscaledNow + GatheringTime;
        }
    }

    private void Dispatch()
    {
        if (IsOffline || !ABTestingInitialized || !HasUnsentRequests)
        {
            return;
        }

        if (!_isInternetReachable)
        {
            ForgetExchanges();
            FailRequests(DataServerRequestError.NoInternet, "DataServerClient: No Internet");
            return;
        }

        if (_answersInWork > 0)
        {
            return;
        }

        DropCanceled();
        var keys = new ArrayList();
        foreach (var (key, request) in _requests)
        {
            if (!request.IsSent && keys.Count < MaxKeysPerRequest)
            {
                keys.Add(string.IsNullOrEmpty(request.Hash) ? key : $"{key}:{request.Hash}");
                request.IsSent = true;
            }
        }

        if (keys.Count == 0)
        {
            Zazoriv.Log(Tag, "RequestDataForKeys: Keys list is null or empty");
            return;
        }

        Ask(keys);
    }

    private void Ask(ArrayList keys)
    {
        // Providers report to analytics when they are read, so a request for changes reuses their last values.
        if (_provided is null || !WantsChangesOnly)
        {
            _provided = ReadProviders();
        }

        var address = CreateAddress(keys);

        // Provided values can identify the player, so they are not logged.
        var loggedAddress = address + string.Concat(_provided.Select(static parameter => $"&{parameter.Name}=..."));
        address += string.Concat(_provided.Select(static parameter => $"&{parameter.Name}={parameter.Value}"));
        Zazoriv.Log(Tag, "DataServerClient making request using url: " + loggedAddress);
        _timeoutTime = Time.UnscaledNow + RequestTimeout;
        var exchange = HttpRequest.Get(address, new LimitedSink());
        _exchanges.Add(exchange);
        _inTime.Add(exchange);
        exchange.Completed += OnAnswered;
        exchange.Send();
    }

    private List<(string Name, string Value)> ReadProviders()
    {
        var provided = new List<(string, string)>();
        foreach (var provider in _parameterProviders)
        {
            if (!string.IsNullOrEmpty(provider.Key) && provider.Value is { } value)
            {
                provided.Add((provider.Key, value));
            }
        }

        return provided;
    }

    private string CreateAddress(ArrayList keys)
    {
        var server = ConfigurationsBuildInfo.IsDevelopmentBuild
            ? _configuration!.DevelopmentURL
            : _configuration!.ProductionURL;
        var parameters = _parameters.Select(static parameter => $"{parameter.Name}={Escape(parameter.Value)}");
        var list = TavroJson.JSONEncode(keys)!.Replace(" ", "");
        return $"{server}query?{string.Join('&', parameters)}&s={Escape(list)}";
    }

    private static string Escape(string text) => Uri.EscapeDataString(text);

    private void OnAnswered(AsyncOperation operation)
    {
        var exchange = (HttpRequest)operation;
        if (!_exchanges.Remove(exchange))
        {
            return;
        }

        _inTime.Remove(exchange);
        if (exchange.Error.Length > 0)
        {
            FailRequests(
                DataServerRequestError.ServerError,
                $"DataServerClient: Received error response from Data Server: {exchange.Error}"
            );
            return;
        }

        StartRoutine(Apply(exchange.Data ?? []));
    }

    /// <summary>Cancels all requests to the server; later answers are ignored.</summary>
    private void ForgetExchanges()
    {
        var exchanges = _exchanges.ToArray();
        _exchanges.Clear();
        foreach (var exchange in exchanges)
        {
            exchange.Dispose();
        }
    }

    /// <summary>
    /// Reports an error to all callers. Requests with a callback stay in the queue and are sent again with the next
    /// batch.
    /// </summary>
    private void FailRequests(DataServerRequestError type, string message)
    {
        foreach (var request in _requests.Values.ToArray())
        {
            request.Reset();
            request.SetError(type, message);
            Complete(request);
        }

        _inTime.Clear();
        DropCanceled();
    }

    /// <summary>
    /// Notifies a request's caller. Exceptions are only logged, so that the other callers still get their documents.
    /// </summary>
    private static void Complete(DataServerRequest request)
    {
        try
        {
            request.RequestComplete();
        }
        catch (Exception exception)
        {
            Zazoriv.LogErrorFormat(
                Tag,
                "Exception encountered whilst parsing DataServerClient Parsing\nException: {0}",
                exception
            );
            if (request is { DidError: false, WriteToDisk: true })
            {
                // The next start would load the document and fail again.
                Cache.Refuse(request.Key);
            }
        }
    }

    private void DropCanceled()
    {
        for (var i = _requests.Count - 1; i >= 0; i--)
        {
            if (_requests.GetAt(i).Value.IsCanceled)
            {
                _requests.RemoveAt(i);
            }
        }
    }

    /// <summary>Buffers an answer in memory, up to a length that no valid one reaches.</summary>
    private sealed class LimitedSink : HttpSink
    {
        private int _length;

        public override bool ReceiveData(byte[] data, int dataLength) =>
            (_length += dataLength) <= MaxAnswerLength && base.ReceiveData(data, dataLength);
    }
}
