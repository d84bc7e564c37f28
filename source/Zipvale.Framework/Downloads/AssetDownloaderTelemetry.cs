namespace Zipvale.Framework;

/// <summary>Writes the events of downloads to the log and passes them on to analytics.</summary>
public static class AssetDownloaderTelemetry
{
    public static void LogEvent(string eventName, Dictionary<string, string>? parameters = null)
    {
        var text = $"<color=cyan>Logging Event: {eventName}</color>";
        foreach (var (key, value) in parameters ?? [])
        {
            text += $"\n  <color=cyan><b>{key}</b>: {value}</color>";
        }

        Zazoriv.Log(nameof(AssetDownloaderTelemetry), text);
        TavroTelemetry.LogEvent(eventName, parameters, false);
    }
}
