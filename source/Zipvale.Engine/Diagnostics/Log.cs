using System.Globalization;

namespace Zipvale.Engine;

/// <summary>
/// The engine's log. Counts the errors, for the report of a run.
/// </summary>
public static class Log
{
    /// <summary>The logger that the engine starts with.</summary>
    public static ILogger Default { get; } = new Logger(new ConsoleHandler());

    /// <summary>The logger that receives everything; replaceable.</summary>
    public static ILogger? Current { get; set; } = Default;

    /// <summary>Errors and exceptions written so far.</summary>
    public static int ErrorCount { get; internal set; }

    /// <summary>Raised with every line as it is written, from whatever thread wrote it.</summary>
    public static event Action<LogType, string>? Written;

    public static void Info(string message, EngineObject? context = null) =>
        Current?.Log(LogType.Log, (object)message, context);

    public static void Warning(string message, EngineObject? context = null) =>
        Current?.Log(LogType.Warning, (object)message, context);

    public static void Error(string message, EngineObject? context = null) =>
        Current?.Log(LogType.Error, (object)message, context);

    public static void Exception(Exception exception, EngineObject? context = null) =>
        Current?.LogException(exception, context);

    /// <summary>
    /// Writes to the terminal: information to standard output in development builds, warnings and errors to standard
    /// error.
    /// </summary>
    private sealed class ConsoleHandler : ILogHandler
    {
        public void LogFormat(LogType type, EngineObject? context, string format, params object?[] arguments) =>
            Write(type, string.Format(CultureInfo.InvariantCulture, format, arguments));

        public void LogException(Exception exception, EngineObject? context)
        {
            var text = exception is MissingResourceException ? exception.Message : exception.ToString();
            Write(LogType.Exception, context is null ? text : $"{context}: {text}");
        }

        private static void Write(LogType type, string text)
        {
            if (type is LogType.Error or LogType.Exception or LogType.Assert)
            {
                ErrorCount++;
            }

            try
            {
                if (type != LogType.Log)
                {
                    Console.Error.WriteLine($"{type}: {text}");
                }
                else if (Application.IsDevelopmentBuild)
                {
                    // Players need only warnings and errors.
                    Console.WriteLine(text);
                }
            }
            catch (IOException)
            {
                // The terminal was closed, but the game goes on.
            }

            Written?.Invoke(type, text);
        }
    }
}
