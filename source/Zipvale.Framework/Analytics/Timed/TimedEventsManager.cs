using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Measures named durations and writes each as a line of a CSV file. The timers are saved every few seconds, and the
/// next manager with the same key writes out those left by an earlier run.
/// </summary>
public sealed partial class TimedEventsManager : IDisposable
{
    private const string Tag = nameof(TimedEventsManager);

    private readonly string _saveManagerKey;
    private readonly Dictionary<string, TelemetryTimer> _eventTimers = [];
    private readonly List<TelemetryTimer> _updatedTimers = [];
    private readonly DateTime _initializationTime = Time.LocalNow;
    private readonly string _sessionId;
    private int _eventCount;
    private bool _isInitialized;
    private float _autoFlushTimer;
    private float _autoSaveTimer;

    /// <summary>
    /// Whether writing has failed. Timers beyond the threshold are then not flushed before the next save.
    /// </summary>
    private bool _hasWritingFailed;

    /// <param name="saveManagerKey">
    /// Also names the CSV file, without anything after its last dot: "Team.Anna" and "Team.Ben" share a file.
    /// </param>
    public TimedEventsManager(string saveManagerKey = "TimedTelemetryEvents")
    {
        FrameLoopHooks.AddSubsystem<UpdatePhase>(typeof(TimedEventsManager), Update);
        _saveManagerKey = saveManagerKey;
        Logger = new TimedEventsLogger(saveManagerKey);
        _sessionId = GetSessionId();
        _isInitialized = true;
        FlushSavedTimers();
    }

    /// <summary>
    /// Raised for every timer that is flushed, after its line was written. The constructor flushes what a killed run has left
    /// behind, before a handler can be added.
    /// </summary>
    public event Action<TelemetryTimer>? OnEventEnded;

    /// <summary>Raised when the stored timers do not match their hash.</summary>
    public event Action? OnLoadValidationFailed;

    public TimedEventsLogger Logger { get; }

    public bool IsDebugEnabled { get; set; }

    public bool IsLoggingEnabled
    {
        get => Logger.IsEnabled;
        set => SetLoggingEnabled(value);
    }

    /// <summary>When set, the game's pause counts as <see cref="IsPaused"/>.</summary>
    public bool IsHandlingPauseManager { get; set; }

    /// <summary>Pauses the timers and the flush interval; saving continues.</summary>
    public bool IsPaused { get; set; }

    /// <summary>Seconds between flushes of all timers; 0 = never.</summary>
    public float AutoFlushInterval { get; set; }

    /// <summary>Seconds.</summary>
    public float AutoSaveInterval { get; set; } = 5;

    /// <summary>
    /// Seconds after which a running timer is flushed; 0 = never. A timer that ends earlier is not flushed, and
    /// continues when its event is started again.
    /// </summary>
    public float FlushThreshold { get; set; }

    public void SetLoggingEnabled(bool isEnabled) => Logger.IsEnabled = isEnabled;

    /// <param name="parameters">
    /// The event's id is added to this table. A resumed event ignores the table and keeps its own parameters.
    /// </param>
    public void StartTimedEvent(string eventName, IDictionary<string, string>? parameters = null)
    {
        if (!CanHandle(eventName))
        {
            return;
        }

        EndTimedEvent(eventName);
        if (_eventTimers.TryGetValue(eventName, out var timer))
        {
            timer.Start(reset: false);
            DebugLog("Resumed timed event \"{0}\" ({1:N6})...", eventName, timer.AccumulatedTime);
            return;
        }

        parameters ??= new Dictionary<string, string>();
        var id = parameters[TelemetryTimer.SerializedIdKey] = $"{_sessionId}_{_eventCount++}";
        timer = _eventTimers[eventName] = new TelemetryTimer(eventName, parameters.ToJson()!) { EventId = id };
        timer.Start(reset: true);
        DebugLog("Started timed event \"{0}\" ({1})", eventName, GetParametersString(parameters));
    }

    /// <param name="parameters">Not used: an event keeps the parameters with which it was started.</param>
    public void EndTimedEvent(string eventName, IDictionary<string, string>? parameters = null)
    {
        if (Find(eventName) is not { } timer)
        {
            return;
        }

        timer.Stop();
        var (seconds, cutoff) = (timer.AccumulatedTime, TavroTelemetry.TimerCutoffThreshold);
        if (seconds > cutoff)
        {
            RemoveTimedEvent(eventName);
            Zazoriv.LogError($"Removed timed event {eventName} (over cutoff: {seconds} / {cutoff}).");
        }
        else if (seconds < FlushThreshold)
        {
            DebugLog(
                "Ended timed event \"{0}\" without flush (below threshold: {1:N6} / {2:N6}).",
                eventName,
                seconds,
                FlushThreshold
            );
        }
        else
        {
            FlushTimedEvent(eventName);
            DebugLog("Ended timed event \"{0}\" ({1:N6}).", eventName, seconds);
        }
    }

    /// <summary>
    /// Writes the timer's line. A running timer then restarts and a stopped one is removed, unless writing failed.
    /// </summary>
    public void FlushTimedEvent(string eventName)
    {
        if (Find(eventName) is not { } timer)
        {
            return;
        }

        try
        {
            Logger.LogEvent(timer);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            _hasWritingFailed = true;
            Zazoriv.LogWarning(Tag, $"The timed event {eventName} cannot be written and is kept: {exception.Message}");
            return;
        }
        catch (Exception exception)
        {
            // Its stored parameters may be damaged. Keeping it would fail again in each frame.
            Log.Exception(exception);
        }

        // Replaced before the event is raised, because a handler may end the event or start it again.
        _eventTimers.Remove(eventName);
        if (timer.IsStarted)
        {
            var next = _eventTimers[eventName] = new TelemetryTimer(eventName, timer.ParametersJson)
            {
                EventId = timer.EventId,
                IsHandlingPauseManager = timer.IsHandlingPauseManager,
            };
            next.Start(reset: true);
        }

        Listeners.Notify(OnEventEnded, timer);
        DebugLog("Flushed timed event \"{0}\" ({1:N6}).", eventName, timer.AccumulatedTime);
        // Saves at once; otherwise the old timers would be loaded again and written a second time.
        SaveTimers(_saveManagerKey, _eventTimers);
    }

    public void RemoveTimedEvent(string eventName)
    {
        if (CanHandle(eventName) && _eventTimers.Remove(eventName))
        {
            SaveTimers(_saveManagerKey, _eventTimers);
        }
    }

    public void ClearTimers()
    {
        _eventTimers.Clear();
        SaveTimers(_saveManagerKey, _eventTimers);
    }

    /// <summary>Flushes all timers, the stored ones among them.</summary>
    public void FlushSavedTimers()
    {
        foreach (var (name, timer) in LoadTimers(_saveManagerKey))
        {
            _eventTimers.TryAdd(name, timer);
        }

        if (_eventTimers.Count > 0)
        {
            DebugLog("Flushing {0} timed events...", _eventTimers.Count);
        }

        foreach (var timer in _eventTimers.Values.ToArray())
        {
            FlushOnce(timer);
        }

        SaveTimers(_saveManagerKey, _eventTimers);
    }

    public static string GetParametersString(IDictionary<string, string>? parameters) =>
        string.Concat(parameters?.Select(static pair => $" {pair.Key}: {pair.Value},") ?? [])
            .TrimStart(' ')
            .TrimEnd(',');

    /// <summary>
    /// Stops all timers without writing them. End their events first; otherwise the next manager with the same key
    /// writes them as they were last saved.
    /// </summary>
    public void Dispose()
    {
        FrameLoopHooks.RemoveSubsystem<UpdatePhase>(typeof(TimedEventsManager), Update);
        _isInitialized = false;
    }

    private void Update()
    {
        if ((_autoSaveTimer += Time.DeltaTime) >= AutoSaveInterval)
        {
            (_autoSaveTimer, _hasWritingFailed) = (0, false);
            SaveTimers(_saveManagerKey, _eventTimers);
        }

        if (!_isInitialized || IsPaused || IsHandlingPauseManager && PauseManager.Instance.IsPaused)
        {
            return;
        }

        if (AutoFlushInterval != 0 && (_autoFlushTimer += Time.DeltaTime) >= AutoFlushInterval)
        {
            _autoFlushTimer = 0;
            FlushSavedTimers();
        }

        // A copy, because a timer may log an event, and handlers may start and end timers.
        _updatedTimers.Clear();
        _updatedTimers.AddRange(_eventTimers.Values);
        foreach (var timer in _updatedTimers)
        {
            timer.Update();
            if (FlushThreshold > 0 && timer.AccumulatedTime > FlushThreshold && !_hasWritingFailed)
            {
                FlushOnce(timer);
            }
        }

        _updatedTimers.Clear();
    }

    /// <summary>Flushes a timer, unless a handler of another one has done so already.</summary>
    private void FlushOnce(TelemetryTimer timer)
    {
        if (_eventTimers.GetValueOrDefault(timer.EventName) == timer)
        {
            FlushTimedEvent(timer.EventName);
        }
    }

    private TelemetryTimer? Find(string eventName) =>
        CanHandle(eventName) ? _eventTimers.GetValueOrDefault(eventName) : null;

    private bool CanHandle(string eventName)
    {
        if (!_isInitialized)
        {
            Zazoriv.LogWarningFormat(Tag, "A TimedEventsManager is uninitialized for event {0}.", eventName);
        }

        return _isInitialized && !string.IsNullOrEmpty(eventName);
    }

    private string GetSessionId() => GetMd5HashString($"{Device.UniqueIdentifier}{_initializationTime.Ticks}");

    private void DebugLog(string format, params ReadOnlySpan<object?> arguments)
    {
        if (IsDebugEnabled)
        {
            Zazoriv.Log(Tag, $"[{_saveManagerKey}] {string.Format(CultureInfo.InvariantCulture, format, arguments)}");
        }
    }
}
