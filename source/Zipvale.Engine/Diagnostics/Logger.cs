/*
 * Filters messages by type and passes the rest to an exchangeable handler, which does the writing.
 * The Log, LogWarning and LogError overloads end in Write, which builds one text from tag and
 * message; LogFormat hands on format and arguments unformatted, and LogException hands on the
 * exception itself. These three paths ask IsLogTypeAllowed first, so a change there affects all
 * output. A Logger is itself an ILogHandler and can therefore serve as the handler of another one.
 */
using System.Globalization;

namespace Zipvale.Engine;

/// <summary>
/// The filter compares these numbers, and a smaller one counts as more severe. Exception has the
/// largest but is treated apart in IsLogTypeAllowed, so reordering the values changes what gets
/// written.
/// </summary>
public enum LogType
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}

/// <summary>Writes the messages that a logger does not filter out.</summary>
public interface ILogHandler
{
    void LogFormat(LogType type, EngineObject? context, string format, params object?[] arguments);
    void LogException(Exception exception, EngineObject? context);
}

/// <summary>Takes messages with their type, an optional tag and the object they concern.</summary>
public interface ILogger : ILogHandler
{
    ILogHandler? LogHandler { get; set; }
    bool IsLogEnabled { get; set; }
    LogType FilterLogType { get; set; }

    bool IsLogTypeAllowed(LogType type);
    void Log(LogType type, object? message);
    void Log(LogType type, object? message, EngineObject? context);
    void Log(LogType type, string tag, object? message);
    void Log(LogType type, string tag, object? message, EngineObject? context);
    void Log(object? message);
    void Log(string tag, object? message);
    void Log(string tag, object? message, EngineObject? context);
    void LogWarning(string tag, object? message);
    void LogWarning(string tag, object? message, EngineObject? context);
    void LogError(string tag, object? message);
    void LogError(string tag, object? message, EngineObject? context);
    void LogFormat(LogType type, string format, params object?[] arguments);
    void LogException(Exception exception);
}

/// <summary>The logger that the engine starts with: filters by type and prints "tag: message".</summary>
public sealed class Logger(ILogHandler handler) : ILogger
{
    /// <summary>
    /// While this is null, messages that pass the filter are dropped without an error.
    /// </summary>
    public ILogHandler? LogHandler { get; set; } = handler;
    public bool IsLogEnabled { get; set; } = true;

    /// <summary>The lowest severity that is written.</summary>
    public LogType FilterLogType { get; set; } = LogType.Log;

    /// <summary>
    /// Exceptions pass whenever logging is enabled. With the filter at Warning (2), Error (0),
    /// Assert (1) and Warning pass too, but Log (3) does not. A filter of Exception admits
    /// exceptions alone; it needs its own test, because its value of 4 would otherwise let every
    /// type through.
    /// </summary>
    public bool IsLogTypeAllowed(LogType type) =>
        IsLogEnabled && (type == LogType.Exception || FilterLogType != LogType.Exception && type <= FilterLogType);

    public void Log(LogType type, object? message) => Write(type, null, message, null);

    public void Log(LogType type, object? message, EngineObject? context) => Write(type, null, message, context);

    public void Log(LogType type, string tag, object? message) => Write(type, tag, message, null);

    public void Log(LogType type, string tag, object? message, EngineObject? context) =>
        Write(type, tag, message, context);

    public void Log(object? message) => Write(LogType.Log, null, message, null);

    public void Log(string tag, object? message) => Write(LogType.Log, tag, message, null);

    public void Log(string tag, object? message, EngineObject? context) => Write(LogType.Log, tag, message, context);

    public void LogWarning(string tag, object? message) => Write(LogType.Warning, tag, message, null);

    public void LogWarning(string tag, object? message, EngineObject? context) =>
        Write(LogType.Warning, tag, message, context);

    public void LogError(string tag, object? message) => Write(LogType.Error, tag, message, null);

    public void LogError(string tag, object? message, EngineObject? context) =>
        Write(LogType.Error, tag, message, context);

    public void LogFormat(LogType type, string format, params object?[] arguments) =>
        LogFormat(type, null, format, arguments);

    public void LogFormat(LogType type, EngineObject? context, string format, params object?[] arguments)
    {
        if (IsLogTypeAllowed(type))
        {
            LogHandler?.LogFormat(type, context, format, arguments);
        }
    }

    public void LogException(Exception exception) => LogException(exception, null);

    public void LogException(Exception exception, EngineObject? context)
    {
        if (IsLogTypeAllowed(LogType.Exception))
        {
            LogHandler?.LogException(exception, context);
        }
    }

    private void Write(LogType type, string? tag, object? message, EngineObject? context)
    {
        if (IsLogTypeAllowed(type))
        {
            // The invariant culture writes 1.5 the same way on every machine. Converting after the
            // filter spares rejected messages the cost of ToString.
            var text = Convert.ToString(message, CultureInfo.InvariantCulture) ?? "Null";
            // The text is an argument and not the format, so braces in a message are not taken for
            // placeholders: tag "Net" and message "{1}" give "Net: {1}".
            LogHandler?.LogFormat(type, context, "{0}", tag is null ? text : $"{tag}: {text}");
        }
    }
}
