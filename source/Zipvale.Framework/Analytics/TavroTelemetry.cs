namespace Zipvale.Framework;

/// <summary>Where every module tells what happens. None of these calls ever fails its caller.</summary>
public static class TavroTelemetry
{
    private static readonly Stack<TelemetryContext> s_contexts = [];

    public static TelemetryContext? GetCurrentContext() => s_contexts.TryPeek(out var context) ? context : null;

    public static void StartContext(TelemetryContext context) => s_contexts.Push(context);

    public static void EndContext() => s_contexts.TryPop(out _);

    public static void LogEvent(
        string eventName,
        IDictionary<string, string>? parameters = null,
        bool ignoreWhitelist = false
    ) { }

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
