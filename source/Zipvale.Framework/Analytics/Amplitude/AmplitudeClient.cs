/*
 * Queues events as JSON text in an EventOutbox and posts them in batches to ServerUrl. Init
 * creates the outbox, and until then Queue discards what it is given. Update writes the outbox
 * when due and tries an upload every 30 seconds, while OnLeaving writes it at once. One upload
 * runs at a time, and its events stay in the outbox until the server accepts or refuses them.
 * Changed user properties are collected and queued as one $set ahead of the next event.
 */
using System.Text.Json.Nodes;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Uploads events in the vendor's public protocol. Without a key it stores and sends nothing. It never adds an address,
/// a place or an advertising id, so there is no tracking to switch off.
/// </summary>
public sealed class AmplitudeClient : SingletonComponent<AmplitudeClient>
{
    public const string DefaultServerUrl = "https://api2.amplitude.com/2/httpapi";

    private const string Tag = "Amplitude";
    private const string DeviceIdKey = "Amplitude.DeviceId";
    private const int EventsPerRequest = 10;
    private const float UploadInterval = 30;
    private const float RequestTimeout = 20;
    private const ulong LongestAnswer = 64 * 1024;

    /// <summary>
    /// The last value given for each property, kept so that unchanged values are not sent again.
    /// </summary>
    private readonly Dictionary<string, string> _knownProperties = [];

    /// <summary>User properties that are sent together, before the next event or upload.</summary>
    private JsonObject _changedProperties = [];

    private EventOutbox? _outbox;
    /// <summary>
    /// Not null while a request is under way, which keeps a second upload from sending the same
    /// events.
    /// </summary>
    private HttpRequest? _upload;
    private string _apiKey = "";
    private string _deviceId = "";
    private string? _userId;
    private long _sessionId;
    /// <summary>
    /// Shrinks when the server finds a request too large, and returns to EventsPerRequest after a
    /// batch is accepted or dropped.
    /// </summary>
    private int _batchSize = EventsPerRequest;
    private float _uploadTime;

    public string ServerUrl { get; set; } = DefaultServerUrl;
    public bool TracksSessionEvents { get; set; }
    public bool IsLogging { get; set; }

    /// <summary>Events that no server has accepted yet.</summary>
    public int WaitingCount => _outbox?.Count ?? 0;

    private static long Now => new DateTimeOffset(Time.UtcNow).ToUnixTimeMilliseconds();

    /// <summary>Starts the client. Nothing is sent yet, because the server's address may still change.</summary>
    public void Init(string apiKey, string? userId)
    {
        // An existing outbox means that the client has started. Starting twice would replace the
        // queue and attach OnLeaving a second time.
        if (string.IsNullOrEmpty(apiKey) || _outbox is not null)
        {
            return;
        }

        (_apiKey, _userId, _sessionId) = (apiKey, userId, Now);
        // The new id is only the fallback for the first start. Saving the result gives later
        // starts the same device id.
        _deviceId = Preferences.GetText(DeviceIdKey, Guid.NewGuid().ToString());
        Preferences.SetText(DeviceIdKey, _deviceId);
        _outbox = new EventOutbox();
        _uploadTime = Time.UnscaledNow + UploadInterval;
        Application.Leaving += OnLeaving;
        // TracksSessionEvents must be set before Init, or the session gets no start event.
        if (TracksSessionEvents)
        {
            LogEvent("session_start", null);
        }
    }

    public void SetUserProperties(Dictionary<string, string> properties)
    {
        foreach (var (key, value) in properties)
        {
            // Setting "level" to "3" twice queues it once. Several changes before the next event
            // are merged, and the last value of each key wins.
            if (_knownProperties.GetValueOrDefault(key) != value)
            {
                _changedProperties[key] = _knownProperties[key] = value;
            }
        }
    }

    /// <summary>
    /// Here and in the two methods below, the value must not belong to another JSON object yet: a
    /// JsonNode has one parent, and adding it to a second throws.
    /// </summary>
    public void SetOnceUserProperty(string key, JsonNode value) => Identify("$setOnce", new() { [key] = value });

    public void AddUserProperty(string key, JsonNode value) => Identify("$add", new() { [key] = value });

    public void AppendUserProperty(string key, JsonNode value) => Identify("$append", new() { [key] = value });

    public void LogEvent(string eventName, IDictionary<string, string>? properties)
    {
        // Queued first, so that the event comes after the properties that were set before it.
        QueueChangedProperties();
        Queue(eventName, "event_properties", properties is { Count: > 0 } ? ToObjValue(properties) : null);
    }

    /// <summary>Copies the table, because callers may still change it.</summary>
    public static JsonObject ToObjValue(IDictionary<string, string> table)
    {
        var copy = new JsonObject();
        foreach (var (key, value) in table)
        {
            copy[key] = value;
        }

        return copy;
    }

    protected override void Update()
    {
        base.Update();
        _outbox?.WriteWhenDue();
        if (_outbox is not null && Time.UnscaledNow >= _uploadTime)
        {
            _uploadTime = Time.UnscaledNow + UploadInterval;
            QueueChangedProperties();
            Upload();
        }
    }

    /// <summary>
    /// Detaches from the static event, which would otherwise keep calling this component, and
    /// writes the events that still wait.
    /// </summary>
    protected override void Clear()
    {
        base.Clear();
        Application.Leaving -= OnLeaving;
        _outbox?.Write();
    }

    /// <summary>
    /// Leaving is also raised when the application does not quit, so the session ends only if it is
    /// quitting. The outbox exists here because Init creates it before it attaches this handler.
    /// </summary>
    private void OnLeaving()
    {
        if (TracksSessionEvents && Application.IsQuitting)
        {
            LogEvent("session_end", null);
        }

        QueueChangedProperties();
        // Written before the upload starts, so the waiting events do not depend on the request
        // being finished.
        _outbox!.Write();
        if (!Application.IsQuitting)
        {
            Upload();
        }
    }

    private void QueueChangedProperties()
    {
        if (_changedProperties.Count > 0)
        {
            Identify("$set", _changedProperties);
            // A new object is needed: the old one now has a parent, and using it in the next $set
            // would throw.
            _changedProperties = [];
        }
    }

    private void Identify(string operation, JsonObject values) =>
        Queue("$identify", "user_properties", new JsonObject { [operation] = values });

    /// <summary>
    /// Serializes at once, so later changes to the details or the session do not reach a queued
    /// event. The insert id is part of that text and therefore stays the same each time the event
    /// is sent.
    /// </summary>
    private void Queue(string type, string detailsName, JsonObject? details)
    {
        if (_outbox is null)
        {
            return;
        }

        var members = new JsonObject
        {
            ["event_type"] = type,
            ["time"] = Now,
            ["insert_id"] = Guid.NewGuid().ToString(),
            ["device_id"] = _deviceId,
            ["user_id"] = _userId,
            ["session_id"] = _sessionId,
            ["app_version"] = Application.Version,
            [detailsName] = details ?? [],
        };
        _outbox.Add(members.ToJsonString());
        if (IsLogging)
        {
            Zazoriv.Log(Tag, $"Queued {type}");
        }
    }

    private void Upload()
    {
        if (_upload is not null || WaitingCount == 0)
        {
            return;
        }

        // Checked at each upload, because ServerUrl may change at any time. Events that cannot be
        // sent now stay in the outbox.
        if (!Uri.TryCreate(ServerUrl, UriKind.Absolute, out var address) || address.Scheme != Uri.UriSchemeHttps)
        {
            Zazoriv.LogWarning(Tag, "Events are sent to https addresses only.");
            return;
        }

        var batch = _outbox!.Oldest(_batchSize);
        // The events are JSON text already and are joined as they are; only the key has to be
        // quoted and escaped. Two events give {"api_key":"k","events":[{...},{...}]}.
        var body =
            $$"""{"api_key":{{JsonValue.Create(_apiKey).ToJsonString()}},"events":[{{string.Join(',', batch)}}]}""";
        // Redirects are not followed, so the https check above holds for the address that receives
        // the events.
        _upload = HttpRequest.Post(ServerUrl, System.Text.Encoding.UTF8.GetBytes(body), "application/json");
        (_upload.Timeout, _upload.BodyLimit, _upload.FollowsRedirects) = (RequestTimeout, LongestAnswer, false);
        // The handler keeps this batch, so events queued during the request are not removed with
        // it.
        _upload.Completed += _ => OnAnswered(batch);
        _upload.Send();
    }

    private void OnAnswered(List<string> batch)
    {
        using var answer = _upload!;
        // Cleared before the cases below, because Upload returns at once while a request is set.
        // The local variable still disposes the answered request at the end.
        _upload = null;
        switch (answer.StatusCode)
        {
            case 200:
                _outbox!.Remove(batch);
                break;
            case 413 when batch.Count > 1:
                // Halves the batch and tries again at once: 10 events become 5, then 2, then 1. A
                // single event that is still too large falls to the next case and is dropped, so
                // it cannot block the queue.
                _batchSize = batch.Count / 2;
                Upload();
                return;
            case 400 or 413:
                Zazoriv.LogWarning(
                    Tag,
                    $"The server refused {batch.Count} events with {answer.StatusCode}; they are dropped."
                );
                _outbox!.Remove(batch);
                break;
            default:
                // The events are sent again with the next upload; the server detects duplicates by their insert ids.
                return;
        }

        // Reached when the batch has left the outbox. The next one follows without waiting for the
        // interval, until the outbox is empty or an answer leaves its events in place.
        _batchSize = EventsPerRequest;
        Upload();
    }
}
