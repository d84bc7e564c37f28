/*
 * Manages the life of a back end: Initialize sets its key and common properties, QueueEvent holds
 * early events, and LogInitEvents logs them and ends the queueing. Derived classes supply the
 * actual logging and user properties. LogInitEvents also forwards the saving module's events to
 * TavroTelemetry. The launch mark and that subscription are static, shared by the back ends and
 * reset when the world is emptied.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// An analytics back end. Until its service has started, it queues the first 21 events; those logged offline are lost.
/// </summary>
public abstract class TelemetryService
{
    private const int MostQueuedEvents = 21;

    /// <summary>Whether a back end has counted this start of the program.</summary>
    private static bool s_isLaunchCounted;

    static TelemetryService() =>
        Application.WorldEmptied += static () =>
        {
            s_isLaunchCounted = false;
            SaveManagerTelemetry.EventQueued -= OnSaveManagerEventQueued;
        };

    public abstract string Name { get; }

    public bool IsEnabled
    {
        get => Enabled;
        // Goes through the virtual SetEnabled, so a derived class can react to the change.
        set => SetEnabled(value);
    }

    protected bool Enabled { get; private set; } = true;

    protected bool IsInitialized { get; private set; }

    /// <summary>The prefix of the keys of the back end's saved values.</summary>
    protected string SaveManagerKey { get; private set; } = "";

    /// <summary>Null once the service has started.</summary>
    protected Queue<QueuedEvent>? QueuedEvents { get; private set; } = [];

    public virtual void Initialize(string saveManagerKey)
    {
        // Runs before IsInitialized is set, so SetUserProperty must work on a back end that is not
        // initialized yet.
        SetUserProperty("PLATFORM", "Google");
        SetUserProperty("APP_VERSION", Application.Version);
        if (!IsInitialized)
        {
            (SaveManagerKey, IsInitialized) = (saveManagerKey + Name, true);
        }

        // Changes nothing here, but passes the current state to an override of SetEnabled.
        SetEnabled(Enabled);
        // Only the first back end gets past this in a run. It saves true if the key is missing,
        // and false if an earlier run has left it. Without the flag, a second back end would find
        // the new key and end the first launch at once.
        if (!s_isLaunchCounted && !SaveManager.IsInstanceNull && SaveManager.Instance.IsFirstLaunch)
        {
            s_isLaunchCounted = true;
            SaveManager.Instance.Save(
                SaveManager.FirstLaunchKey,
                !SaveManager.Instance.ContainsKey(SaveManager.FirstLaunchKey)
            );
        }
    }

    public virtual void QueueEvent(string eventName, IDictionary<string, string>? parameters)
    {
        // With 20 events waiting one more is accepted; after that, or once the queue is null,
        // events are dropped.
        if (QueuedEvents is { Count: < MostQueuedEvents })
        {
            QueuedEvents.Enqueue(new QueuedEvent(eventName, parameters));
        }
    }

    /// <summary>Logs the events queued here and by the saving module. Called once the service has started.</summary>
    public virtual void LogInitEvents()
    {
        // Removing the handler first keeps it subscribed once, however many back ends call this.
        SaveManagerTelemetry.EventQueued -= OnSaveManagerEventQueued;
        SaveManagerTelemetry.EventQueued += OnSaveManagerEventQueued;
        // Logging an event may queue another one.
        while (QueuedEvents is { } queue && queue.TryDequeue(out var next))
        {
            // Checked now rather than when queued, so the current configuration decides. Refused
            // events are discarded.
            if (Enabled && CanLogEvent(next.EventName))
            {
                LogEvent(next.EventName, next.Parameters);
            }
        }

        // Only after the loop, so that events queued while logging still join the queue and are
        // handled.
        QueuedEvents = null;
        // Fetches what the saving module queued before the subscription.
        OnSaveManagerEventQueued();
    }

    public abstract bool CanQueueEvents();
    public abstract void EndTimedEvent(string eventName, IDictionary<string, string>? parameters);
    public abstract void RemoveUserProperty(string key);
    public abstract void SetUserProperty(string key, string value);
    public abstract void AddUserProperty(string key, IDictionary<string, string> parameters);
    public abstract void AppendUserProperty(string key, IDictionary<string, string> parameters);
    public abstract void StartTimedEvent(string eventName, IDictionary<string, string>? parameters);
    public abstract void UpdateUserProperties();
    public abstract bool CanLogEvent(string eventName);
    public abstract void LogEvent(string eventName, IDictionary<string, string>? parameters);

    public virtual void SetEnabled(bool isEnabled) => Enabled = isEnabled;

    /// <summary>
    /// Empties the queue through TavroTelemetry rather than one back end. Events added while
    /// logging are taken by the same loop.
    /// </summary>
    public static void Flush(Queue<SavingTelemetryEvent> events)
    {
        ArgumentNullException.ThrowIfNull(events);
        while (events.TryDequeue(out var next))
        {
            TavroTelemetry.LogEvent(next.Name, next.Parameters, next.IsWhitelistIgnored);
        }
    }

    /// <summary>
    /// Names must match exactly, including case; an empty list contains none.
    /// </summary>
    protected static bool IsEventListed(string eventName, IReadOnlyList<string> list) => list.Contains(eventName);

    private static void OnSaveManagerEventQueued() => Flush(SaveManagerTelemetry.QueuedEvents);
}
