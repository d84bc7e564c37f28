/*
 * Filters log messages by tag in front of the engine's default logger. Each tagged message passes
 * LetsThrough, which first records the tag and then checks it against the disabled ones; untagged
 * messages and exceptions are forwarded without that check. The two tag sets are read and changed
 * only under one lock, while events are raised after it is released. Settings such as the handler
 * and the filter type live in the engine's logger, so all instances share them. An instance
 * receives the engine's own messages only once SetEngineLogger has installed it.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Wraps the engine's own logger: remembers every tag it sees and drops messages with disabled tags. Tags are
/// case-insensitive.
/// </summary>
public sealed class ConsoleLogger : ITagLogger, ILogger
{
    /// <summary>
    /// Messages go to this logger and not to Engine.Log.Current, which may be this very instance
    /// and would then call itself without end.
    /// </summary>
    private static readonly ILogger s_defaultLogger = Engine.Log.Default;

    // Other threads log too.
    private readonly Lock _lock = new();
    private readonly HashSet<string> _tags;
    /// <summary>
    /// May hold tags that are missing from _tags: those given to the constructor count as seen only
    /// when they are first used.
    /// </summary>
    private readonly HashSet<string> _disabledTags;

    /// <summary>
    /// Copies both sequences, so later changes to them have no effect here. Tags that differ only
    /// in case become one, and no events are raised.
    /// </summary>
    public ConsoleLogger(IEnumerable<string> tags, IEnumerable<string> disabledTags)
    {
        ArgumentNullException.ThrowIfNull(tags);
        ArgumentNullException.ThrowIfNull(disabledTags);
        _tags = new HashSet<string>(tags, StringComparer.OrdinalIgnoreCase);
        _disabledTags = new HashSet<string>(disabledTags, StringComparer.OrdinalIgnoreCase);
    }

    /// <summary>
    /// Handlers run on the thread that caused the change, which may be any thread that logs.
    /// </summary>
    public event Action<ConsoleLogger, string>? TagAdded;
    public event Action<ConsoleLogger, string>? TagDisabled;
    public event Action<ConsoleLogger, string>? TagEnabled;
    public event Action<ConsoleLogger, string>? TagRemoved;

    /// <summary>The tags seen so far.</summary>
    public IReadOnlyCollection<string> Tags
    {
        get
        {
            lock (_lock)
            {
                // A copy, so that callers can enumerate it while other threads add tags.
                return [.. _tags];
            }
        }
    }

    public ILogHandler? LogHandler
    {
        get => s_defaultLogger.LogHandler;
        set => s_defaultLogger.LogHandler = value;
    }

    public bool IsLogEnabled
    {
        get => s_defaultLogger.IsLogEnabled;
        set => s_defaultLogger.IsLogEnabled = value;
    }

    public LogType FilterLogType
    {
        get => s_defaultLogger.FilterLogType;
        set => s_defaultLogger.FilterLogType = value;
    }

    /// <summary>Installs a logger as the engine's.</summary>
    public static void SetEngineLogger(ILogger logger)
    {
        ArgumentNullException.ThrowIfNull(logger);
        Engine.Log.Current = logger;
    }

    /// <summary>Restores the engine's own logger.</summary>
    public static void ResetEngineLogger() => Engine.Log.Current = s_defaultLogger;

    public bool IsTagEnabled(string tag)
    {
        ArgumentNullException.ThrowIfNull(tag);
        lock (_lock)
        {
            return !_disabledTags.Contains(tag);
        }
    }

    public void SetTagEnabled(string tag, bool isEnabled)
    {
        ArgumentNullException.ThrowIfNull(tag);
        // Makes the tag known first, so TagAdded comes before TagEnabled or TagDisabled.
        AddTag(tag);
        bool isChanged;
        lock (_lock)
        {
            // Remove and Add return false when nothing changes, so disabling a tag twice raises
            // TagDisabled once.
            isChanged = isEnabled ? _disabledTags.Remove(tag) : _disabledTags.Add(tag);
        }

        // Raised outside the lock, so a handler that waits for another thread using this logger
        // cannot block it.
        if (isChanged)
        {
            (isEnabled ? TagEnabled : TagDisabled)?.Invoke(this, tag);
        }
    }

    public void RemoveTag(string tag)
    {
        ArgumentNullException.ThrowIfNull(tag);
        bool wasKnown;
        lock (_lock)
        {
            // Forgets the disabled state too: the next message with this tag raises TagAdded again
            // and is let through. No TagEnabled is raised for this.
            _disabledTags.Remove(tag);
            wasKnown = _tags.Remove(tag);
        }

        if (wasKnown)
        {
            TagRemoved?.Invoke(this, tag);
        }
    }

    /// <summary>
    /// Outside development builds the answer is false for every type, without asking the engine's
    /// logger.
    /// </summary>
    public bool IsLogTypeAllowed(LogType type) =>
        Application.IsDevelopmentBuild && s_defaultLogger.IsLogTypeAllowed(type);

    public void Log(LogType type, object? message) => s_defaultLogger.Log(type, message);

    public void Log(LogType type, object? message, EngineObject? context) =>
        s_defaultLogger.Log(type, message, context);

    public void Log(LogType type, string tag, object? message)
    {
        if (LetsThrough(tag))
        {
            s_defaultLogger.Log(type, tag, message);
        }
    }

    public void Log(LogType type, string tag, object? message, EngineObject? context)
    {
        if (LetsThrough(tag))
        {
            s_defaultLogger.Log(type, tag, message, context);
        }
    }

    public void Log(object? message) => s_defaultLogger.Log(message);

    /// <summary>
    /// The tagged shorthands call this class's own Log overloads, not the engine's logger, so that
    /// their tags are recorded and filtered as well.
    /// </summary>
    public void Log(string tag, object? message) => Log(LogType.Log, tag, message);

    public void Log(string tag, object? message, EngineObject? context) => Log(LogType.Log, tag, message, context);

    public void LogWarning(string tag, object? message) => Log(LogType.Warning, tag, message);

    public void LogWarning(string tag, object? message, EngineObject? context) =>
        Log(LogType.Warning, tag, message, context);

    public void LogError(string tag, object? message) => Log(LogType.Error, tag, message);

    public void LogError(string tag, object? message, EngineObject? context) =>
        Log(LogType.Error, tag, message, context);

    public void LogFormat(LogType type, string format, params object?[] arguments) =>
        s_defaultLogger.LogFormat(type, format, arguments);

    /// <summary>
    /// Goes straight to the handler, as does LogException with a context; without a handler the
    /// message is dropped.
    /// </summary>
    public void LogFormat(LogType type, EngineObject? context, string format, params object?[] arguments) =>
        LogHandler?.LogFormat(type, context, format, arguments);

    public void LogException(Exception exception) => s_defaultLogger.LogException(exception);

    public void LogException(Exception exception, EngineObject? context) =>
        LogHandler?.LogException(exception, context);

    private bool LetsThrough(string tag)
    {
        // Recording comes first so that disabled tags are listed too. It also lets a TagAdded
        // handler disable a new tag in time to stop the message that introduced it.
        AddTag(tag);
        return IsTagEnabled(tag);
    }

    private void AddTag(string tag)
    {
        bool isNew;
        lock (_lock)
        {
            // Add returns true for just one caller, so two threads that bring the same new tag at
            // once raise TagAdded once.
            isNew = _tags.Add(tag);
        }

        if (isNew)
        {
            TagAdded?.Invoke(this, tag);
        }
    }
}
