/*
 * Routes log calls from the framework and the game to the engine's current logger. The overloads
 * fill in a default tag or a formatted text and end in one of two paths. Messages, warnings and
 * errors go through Write, which hands the tag to the logger without checking it and drops the
 * message when there is no logger. Exceptions must first pass LetsExceptionsThrough and then go to
 * Engine.Log.Exception. Native messages take neither path and go straight to NativeLogger.
 */
using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// The log of the framework and the game, tagged with the module's name. Exceptions
/// are written only while the engine's logger is an <see cref="ITagLogger"/> that lets their tag through.
/// </summary>
public static class Zazoriv
{
    /// <summary>
    /// Used when a caller gives no tag, so a tag logger that disables it also silences the
    /// exceptions logged without a tag.
    /// </summary>
    public const string DefaultTag = "DEFAULT";
    public const string AllTagsKey = "ZAZORIV_ALL_TAGS";
    public const string DisabledTagsKey = "ZAZORIV_DISABLED_TAGS";

    public static List<string>? AllTags { get; set; }

    public static List<string>? DisabledTags { get; set; }

    public static INativeLogger? NativeLogger { get; set; }

    public static void Log(string message, EngineObject? context = null) => Log(DefaultTag, message, context);

    public static void Log(string tag, string message, EngineObject? context = null) =>
        Write(LogType.Log, tag, message, context);

    /// <summary>
    /// The text is formatted before Write looks for a logger, so a malformed format throws even
    /// when nothing would be written.
    /// </summary>
    public static void LogFormat(string tag, string format, params object?[] arguments) =>
        Write(LogType.Log, tag, Format(format, arguments), null);

    public static void LogFormat(string tag, EngineObject? context, string format, params object?[] arguments) =>
        Write(LogType.Log, tag, Format(format, arguments), context);

    public static void LogWarning(string message, EngineObject? context = null) =>
        LogWarning(DefaultTag, message, context);

    public static void LogWarning(string tag, string message, EngineObject? context = null) =>
        Write(LogType.Warning, tag, message, context);

    public static void LogWarningFormat(string tag, string format, params object?[] arguments) =>
        Write(LogType.Warning, tag, Format(format, arguments), null);

    public static void LogWarningFormat(string tag, EngineObject? context, string format, params object?[] arguments) =>
        Write(LogType.Warning, tag, Format(format, arguments), context);

    public static void LogError(string message, EngineObject? context = null) => LogError(DefaultTag, message, context);

    public static void LogError(string tag, string message, EngineObject? context = null) =>
        Write(LogType.Error, tag, message, context);

    public static void LogErrorFormat(string tag, string format, params object?[] arguments) =>
        Write(LogType.Error, tag, Format(format, arguments), null);

    public static void LogErrorFormat(string tag, EngineObject? context, string format, params object?[] arguments) =>
        Write(LogType.Error, tag, Format(format, arguments), context);

    public static void LogException(string message, EngineObject? context = null) =>
        LogException(DefaultTag, message, context);

    /// <summary>
    /// The exception is created here but not thrown, so its stack trace is still null when it is
    /// passed on.
    /// </summary>
    public static void LogException(string tag, string message, EngineObject? context = null) =>
        LogException(tag, new Exception(message), context);

    public static void LogException(Exception exception, EngineObject? context = null) =>
        LogException(DefaultTag, exception, context);

    /// <summary>
    /// The tag only decides whether the exception is written; it is not passed on to the engine's
    /// log.
    /// </summary>
    public static void LogException(string tag, Exception exception, EngineObject? context = null)
    {
        if (LetsExceptionsThrough(tag))
        {
            Engine.Log.Exception(exception, context);
        }
    }

    public static void LogExceptionFormat(string tag, string format, params object?[] arguments) =>
        LogExceptionFormat(tag, null, format, arguments);

    public static void LogExceptionFormat(string tag, EngineObject? context, string format, params object?[] arguments)
    {
        // Formatting waits for this check, so a silenced tag costs no formatting, and a malformed
        // format throws only while the tag is let through.
        if (LetsExceptionsThrough(tag))
        {
            Engine.Log.Exception(new Exception(Format(format, arguments)), context);
        }
    }

    /// <summary>
    /// Does nothing while NativeLogger is null, and asks no tag logger whether the tag is enabled.
    /// </summary>
    public static void LogNative(string tag, string message) => NativeLogger?.Log(tag, message);

    /// <summary>Does nothing: no crash reporter is attached.</summary>
    public static void SetBacktraceAttributes(IDictionary<string, string> attributes) { }

    /// <summary>Does nothing: no crash reporter is attached.</summary>
    public static void SetBacktraceAttributes(string name, string value) { }

    /// <summary>Does nothing: no crash reporter is attached.</summary>
    public static void LogBacktraceBreadcrumb(
        string message,
        LogType type,
        IDictionary<string, string>? attributes = null
    ) { }

    /// <summary>The tags as one text, each followed by a comma; blank ones are left out.</summary>
    public static string Serialize(IEnumerable<string> tags) =>
        string.Concat(
            tags.Select(static tag => tag.Trim()).Where(static tag => tag.Length > 0).Select(tag => tag + ",")
        );

    /// <summary>Splits a text into tags at spaces, commas and semicolons.</summary>
    public static List<string> Deserialize(string text) =>
        [.. text.Split([' ', ',', ';'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)];

    private static void Write(LogType type, string tag, string message, EngineObject? context) =>
        Engine.Log.Current?.Log(type, tag, message, context);

    /// <summary>
    /// The pattern also fails when there is no current logger, so exceptions are dropped then too.
    /// </summary>
    private static bool LetsExceptionsThrough(string tag) =>
        Engine.Log.Current is ITagLogger logger && logger.IsTagEnabled(tag);

    /// <summary>
    /// The invariant culture keeps numbers alike on every machine: "{0:F1}" with 1.5 gives 1.5,
    /// also where the decimal sign is a comma. The format is parsed even without arguments, so a
    /// literal brace has to be doubled.
    /// </summary>
    private static string Format(string format, object?[] arguments) =>
        string.Format(CultureInfo.InvariantCulture, format, arguments);
}
