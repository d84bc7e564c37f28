namespace Zipvale.Framework;

/// <summary>
/// The entry point through which all modules log analytics events. No call fails because a back end is missing, off or
/// offline.
/// </summary>
public static partial class TavroTelemetry
{
    private static readonly HashSet<IEventHandler> s_eventHandlers = [];
    private static readonly HashSet<ISavedEventHandler> s_savedEventHandlers = [];
    private static readonly HashSet<ITimedEventHandler> s_timedEventHandlers = [];
    private static readonly HashSet<IUserPropertyHandler> s_userPropertyHandlers = [];

    /// <summary>The contexts that have not ended, oldest first.</summary>
    private static readonly List<TelemetryContext> s_contexts = [];

    private static Action<string>? s_onAttributionTokenReceived;

    /// <summary>Holds each handler once, however often it is added.</summary>
    public static event Action<string>? OnAttributionTokenReceived
    {
        add => s_onAttributionTokenReceived = s_onAttributionTokenReceived - value + value;
        remove => s_onAttributionTokenReceived -= value;
    }

    public static void AddEventHandler(IEventHandler handler) => Add(s_eventHandlers, handler);

    public static void AddSavedEventHandler(ISavedEventHandler handler) => Add(s_savedEventHandlers, handler);

    public static void AddTimedEventHandler(ITimedEventHandler handler) => Add(s_timedEventHandlers, handler);

    public static void AddUserPropertyHandler(IUserPropertyHandler handler) => Add(s_userPropertyHandlers, handler);

    /// <summary>Removes a handler from all four sets.</summary>
    public static void RemoveHandler(object handler)
    {
        s_eventHandlers.RemoveWhere(handler.Equals);
        s_savedEventHandlers.RemoveWhere(handler.Equals);
        s_timedEventHandlers.RemoveWhere(handler.Equals);
        s_userPropertyHandlers.RemoveWhere(handler.Equals);
    }

    /// <summary>
    /// Logs an event. `ignoreWhitelist` does not bypass the back ends' lists; it is only recorded in
    /// <see cref="TelemetryEventNames"/>.
    /// </summary>
    public static void LogEvent(
        string eventName,
        IDictionary<string, string>? parameters = null,
        bool ignoreWhitelist = false
    )
    {
        SaveEventNames(eventName, ignoreWhitelist);
        if (!string.IsNullOrEmpty(eventName) && eventName.Contains(".."))
        {
            eventName = string.Join(
                '.',
                eventName.Split('.').Select(static word => word.Length > 0 ? word : "UNKNOWN")
            );
        }

        // Copies, here and below, because back ends and handlers may add others.
        foreach (var service in TelemetryServiceManager.ListOfServices.ToArray())
        {
            if (
                !service.IsEnabled
                || service.CanQueueEvents() && TavroInternetReachability.Instance.IsInternetReachable
            )
            {
                service.QueueEvent(eventName, parameters);
            }
            else if (service.CanLogEvent(eventName))
            {
                service.LogEvent(eventName, parameters);
            }
        }

        foreach (var handler in s_eventHandlers.ToArray())
        {
            handler.OnEventLogged(eventName, parameters, isWhitelisted: true);
        }
    }

    public static void LogEvent(TelemetryEvent telemetryEvent, bool ignoreWhitelist = false) =>
        LogEvent(telemetryEvent.EventName, telemetryEvent.GetParameters, ignoreWhitelist);

    /// <summary>Logs the event "DEBUG", and adds the type to the caller's own table.</summary>
    public static void LogDebug(string typeName, IDictionary<string, string>? parameters = null)
    {
        parameters ??= new Dictionary<string, string>();
        parameters.TryAdd("TYPE", typeName);
        LogEvent("DEBUG", parameters, ignoreWhitelist: true);
    }

    /// <summary>
    /// Notifies the back ends and handlers, but sends nothing by itself: <see cref="AmplitudeTelemetryService"/> ignores
    /// timed events. <see cref="TimedEventsManager"/> measures durations.
    /// </summary>
    public static void StartTimedEvent(
        string eventName,
        IDictionary<string, string>? parameters = null,
        bool ignoreWhitelist = false
    )
    {
        SaveEventNames(eventName, ignoreWhitelist);
        TelemetryServiceManager.StartTimedEvent(eventName, parameters);
        foreach (var handler in s_timedEventHandlers.ToArray())
        {
            handler.OnTimedEventStarted(eventName, parameters, isWhitelisted: true);
        }
    }

    public static void EndTimedEvent(
        string eventName,
        IDictionary<string, string>? parameters = null,
        bool ignoreWhitelist = false
    )
    {
        SaveEventNames(eventName, ignoreWhitelist);
        TelemetryServiceManager.EndTimedEvent(eventName, parameters);
        foreach (var handler in s_timedEventHandlers.ToArray())
        {
            handler.OnTimedEventEnded(eventName, parameters, isWhitelisted: true);
        }
    }

    public static void StartContext(TelemetryContext context) => s_contexts.Add(context);

    /// <summary>Logs what the newest context has collected, and ends it.</summary>
    public static void EndContext()
    {
        if (s_contexts.Count > 0)
        {
            EndContext(s_contexts[^1]);
        }
    }

    /// <summary>Ends a context that may not be the newest; does nothing if it has ended already.</summary>
    internal static void EndContext(TelemetryContext context)
    {
        if (!s_contexts.Contains(context))
        {
            return;
        }

        context.LogEvents();
        // A handler may have started the next context, or cleared them all.
        if (s_contexts.LastIndexOf(context) is >= 0 and var index)
        {
            s_contexts.RemoveAt(index);
        }
    }

    public static void ClearContext() => s_contexts.Clear();

    public static TelemetryContext? GetCurrentContext()
    {
        if (s_contexts.Count == 0)
        {
            Zazoriv.LogError("There is no context on the stack");
            return null;
        }

        return s_contexts[^1];
    }

    /// <summary>The names of all contexts, oldest first, each followed by a dot.</summary>
    public static string GetFullContext() =>
        string.Concat(s_contexts.Select(static context => context.ContextName + "."));

    /// <summary>
    /// Sets a fixed user property. It overrides a computed one with the same key, also one that is set later.
    /// </summary>
    public static void SetUserProperty(string key, string? value)
    {
        TelemetryServiceManager.SetUserProperty(key, value);
        NotifyProperty(key, value);
    }

    /// <summary>
    /// Sets a computed user property. It is evaluated whenever any property is set and by
    /// <see cref="UpdateUserProperties"/>, but not before each event. A fixed value with the same key overrides it.
    /// </summary>
    public static void SetUserProperty(string key, Func<string?>? provider)
    {
        TelemetryServiceManager.SetUserProperty(key, provider);
        NotifyProperty(key, provider is null ? UserProperties.Missing : provider());
    }

    public static void SetUserProperties(IReadOnlyDictionary<string, string> properties)
    {
        TelemetryServiceManager.SetUserProperties(properties);
        foreach (var (key, value) in properties)
        {
            if (value is not null)
            {
                NotifyProperty(key, value);
            }
        }
    }

    /// <summary>Evaluates the computed user properties again, and sends those that have changed.</summary>
    public static void UpdateUserProperties() => TelemetryServiceManager.UpdateUserProperties();

    public static void AddUserProperty(string key, IDictionary<string, string> parameters)
    {
        TelemetryServiceManager.AddUserProperty(key, parameters);
        NotifyOperation(key, parameters);
    }

    public static void AppendUserProperty(string key, IDictionary<string, string> parameters)
    {
        TelemetryServiceManager.AppendUserProperty(key, parameters);
        NotifyOperation(key, parameters);
    }

    public static void AttributionTokenReceived(string token) => s_onAttributionTokenReceived?.Invoke(token);

    private static void Add<T>(HashSet<T> handlers, T handler)
    {
        ArgumentNullException.ThrowIfNull(handler);
        handlers.Add(handler);
    }

    private static void NotifyProperty(string key, string? value)
    {
        foreach (var handler in s_userPropertyHandlers.ToArray())
        {
            handler.OnUserPropertyUpdated(key, value);
        }
    }

    private static void NotifyOperation(string key, IDictionary<string, string> parameters)
    {
        foreach (var handler in s_userPropertyHandlers.ToArray())
        {
            handler.OnUserPropertyUpdated(key, parameters);
        }
    }
}
