using System.Globalization;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// Appends timed events to a CSV file in the data folder: date, time on a 12-hour clock without AM or PM, name,
/// seconds, id and parameters.
/// </summary>
public sealed class TimedEventsLogger(string? fileName)
{
    private readonly string? _logFileName = Path.ChangeExtension(fileName, ".csv");

    public bool IsEnabled { get; set; } = true;

    /// <summary>Null without a file name.</summary>
    public string? LogFilePath =>
        string.IsNullOrEmpty(_logFileName) ? null : Path.Combine(Application.DataFolder, _logFileName);

    /// <summary>A write error is thrown to the caller.</summary>
    public void LogEvent(TelemetryTimer? timer)
    {
        if (!IsEnabled || timer is null || LogFilePath is not { } path)
        {
            return;
        }

        var now = Time.LocalNow;
        string[] fields =
        [
            now.ToString("yyyy/MM/dd", CultureInfo.InvariantCulture),
            now.ToString("hh:mm:ss", CultureInfo.InvariantCulture),
            timer.EventName,
            timer.AccumulatedTime.ToString(CultureInfo.InvariantCulture),
            timer.EventId,
            timer.ParametersString,
        ];
        File.AppendAllLines(
            path,
            [string.Join(',', fields.Select(static text => $"\"{text.Replace("\"", "\"\"")}\""))]
        );
    }

    public void DeleteLogFile()
    {
        if (File.Exists(LogFilePath))
        {
            File.Delete(LogFilePath);
        }
    }
}
