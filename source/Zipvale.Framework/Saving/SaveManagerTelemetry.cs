using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Queues events about the save files until analytics fetches them, because saving starts before analytics.
/// </summary>
public static class SaveManagerTelemetry
{
    private const string EventName = "DEBUG";

    static SaveManagerTelemetry() => Application.WorldEmptied += static () => QueuedEvents.Clear();

    public static event Action? EventQueued;

    public static Queue<SavingTelemetryEvent> QueuedEvents { get; } = new();

    /// <summary>Always false: the save store has no cloud of its own.</summary>
    public static bool CloudEnabled => false;

    public static void LogEvent(
        string logType,
        SavingTelemetryEventType eventType,
        Dictionary<string, string>? parameters = null
    )
    {
        parameters ??= [];
        parameters["eventType"] = eventType.ToString();
        parameters["TYPE"] = logType;
        QueuedEvents.Enqueue(new SavingTelemetryEvent(EventName, parameters, IsWhitelistIgnored: true));
        EventQueued?.Invoke();
    }

    public static void LogException(string logType, SavingTelemetryEventType eventType, Exception? exception)
    {
        if (exception is null)
        {
            LogEvent(logType, eventType);
            return;
        }

        if (Application.IsDevelopmentBuild)
        {
            Zazoriv.LogException(logType, exception);
        }

        LogEvent(logType, eventType, new() { ["EXCEPTION"] = exception.ToString() });
    }

    /// <summary>
    /// Logs only sizes and digests: the values, and the signature that would make them valid, never leave the device.
    /// </summary>
    public static void LogException(string logType, InvalidSignatureException? exception) =>
        LogEvent(
            logType,
            SavingTelemetryEventType.MismatchedHash,
            exception is null
                ? null
                : new()
                {
                    ["expectedSignature"] = InvalidSignatureException.Describe(exception.ExpectedSignature) ?? "null",
                    ["signature"] = InvalidSignatureException.Describe(exception.Signature) ?? "null",
                    ["signedData"] = InvalidSignatureException.Describe(exception.SignedData) ?? "null",
                }
        );
}
