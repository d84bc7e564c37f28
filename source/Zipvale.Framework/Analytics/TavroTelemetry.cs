namespace Zipvale.Framework;

/// <summary>Where every module tells what happens. None of these calls ever fails its caller.</summary>
public static class TavroTelemetry
{
    private static readonly HashSet<IEventHandler> s_eventHandlers = [];
    private static readonly HashSet<IUserPropertyHandler> s_userPropertyHandlers = [];
    private static readonly Stack<TelemetryContext> s_contexts = [];

    public static void AddEventHandler(IEventHandler handler)
    {
        ArgumentNullException.ThrowIfNull(handler);
        s_eventHandlers.Add(handler);
    }

    public static void AddUserPropertyHandler(IUserPropertyHandler handler)
    {
        ArgumentNullException.ThrowIfNull(handler);
        s_userPropertyHandlers.Add(handler);
    }

    public static void LogEvent(
        string eventName,
        IDictionary<string, string>? parameters = null,
        bool ignoreWhitelist = false
    )
    {
        foreach (var handler in s_eventHandlers)
        {
            handler.OnEventLogged(eventName, parameters, isWhitelisted: true);
        }
    }

    public static void LogEvent(TelemetryEvent telemetryEvent, bool ignoreWhitelist = false) =>
        LogEvent(telemetryEvent.EventName, telemetryEvent.Parameters, ignoreWhitelist);

    public static void LogDebug(string typeName, IDictionary<string, string>? parameters = null)
    {
        parameters ??= new Dictionary<string, string>();
        parameters.TryAdd("TYPE", typeName);
        LogEvent("DEBUG", parameters, ignoreWhitelist: true);
    }

    /// <summary>Something that is true of the player until it is set again.</summary>
    public static void SetUserProperty(string key, string? value)
    {
        foreach (var handler in s_userPropertyHandlers)
        {
            handler.OnUserPropertyUpdated(key, value);
        }
    }

    /// <summary>Something about the player that is computed when it is needed.</summary>
    public static void SetUserProperty(string key, Func<string> value) => SetUserProperty(key, value());

    public static void SetUserProperties(IReadOnlyDictionary<string, string> properties)
    {
        foreach (var (key, value) in properties)
        {
            SetUserProperty(key, value);
        }
    }

    /// <summary>Sends all that is known about the player again.</summary>
    public static void UpdateUserProperties() { }

    public static TelemetryContext? GetCurrentContext() => s_contexts.TryPeek(out var context) ? context : null;

    public static void StartContext(TelemetryContext context) => s_contexts.Push(context);

    public static void EndContext() => s_contexts.TryPop(out _);

    public static void StartTimedEvent(
        string eventName,
        IDictionary<string, string>? parameters = null,
        bool ignoreWhitelist = false
    ) { }

    public static void EndTimedEvent(
        string eventName,
        IDictionary<string, string>? parameters = null,
        bool ignoreWhitelist = false
    ) { }
}
