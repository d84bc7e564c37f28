/*
 * Turns the playback of two known videos into telemetry events. VideoPlayerView passes the video's
 * name to the OnPlayback methods, which give Log one event name for each of the two videos and a
 * result; Log picks the event by the video's name.
 */
namespace Zipvale.Framework;

/// <summary>Reports whether the maker's splash and the game's intro are watched. Other videos report nothing.</summary>
public static class VideoPlayerViewTelemetry
{
    public const string TavroIntroStartedEventName = "Intro.Tavro_Started";
    public const string TavroIntroCompletedEventName = "Intro.Tavro_Completed";
    public const string GameIntroStartedEventName = "Intro.Game_Started";
    public const string GameIntroCompletedEventName = "Intro.Game_Completed";
    public const string TavroIntroVideoName = "TavroSplashScreen";
    public const string GameIntroVideoName = "Intro";

    public static void OnPlaybackStarted(string? fileName) =>
        Log(fileName, TavroIntroStartedEventName, GameIntroStartedEventName, null);

    public static void OnPlaybackCompleted(string? fileName) =>
        Log(fileName, TavroIntroCompletedEventName, GameIntroCompletedEventName, "not skipped");

    /// <summary>
    /// Logs the same event as a completed video; only the result tells the two apart.
    /// </summary>
    public static void OnPlaybackSkipped(string? fileName) =>
        Log(fileName, TavroIntroCompletedEventName, GameIntroCompletedEventName, "skipped");

    /// <summary>
    /// A null result, as for a start, sends no property dictionary at all.
    /// </summary>
    public static void LogTelemetryEvent(string name, string? result) =>
        TavroTelemetry.LogEvent(
            name,
            result is null
                ? null
                : new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase) { ["result"] = result }
        );

    private static void Log(string? fileName, string forSplash, string forIntro, string? result)
    {
        // The whole name must match, ignoring case: "intro" logs the intro's event, while "Intro2"
        // or null logs nothing.
        if (TavroIntroVideoName.Equals(fileName, StringComparison.OrdinalIgnoreCase))
        {
            LogTelemetryEvent(forSplash, result);
        }
        else if (GameIntroVideoName.Equals(fileName, StringComparison.OrdinalIgnoreCase))
        {
            LogTelemetryEvent(forIntro, result);
        }
    }
}
