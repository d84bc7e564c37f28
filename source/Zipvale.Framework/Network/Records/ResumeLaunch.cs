/*
 * Notes the time when the app is paused and, on return, measures how long it was away. If that is
 * at least an hour, it sends a launch event with the time away and the view the player returns to.
 * Init must be called to start listening.
 */
using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Logs a return after an hour or more in the background as a launch of its own.</summary>
public static class ResumeLaunch
{
    private const double LeastSeconds = 3600;

    private static readonly Dictionary<string, string> s_supportedViews = new()
    {
        ["CROSS_PROMO_DRAWER"] = "LandingPage",
        ["LANDING_PAGE"] = "LandingPage",
        ["SETTINGS"] = "Settings",
        ["AGE_GATE"] = "AgeGate",
    };
    private static double? s_toBackgroundTimeStamp;

    public static void Init()
    {
        s_toBackgroundTimeStamp = null;
        // Removing the handler first keeps a repeated Init from logging each return twice.
        ApplicationPauseHelper.PauseChanged -= OnPauseChanged;
        ApplicationPauseHelper.PauseChanged += OnPauseChanged;
    }

    public static void OnPauseChanged(bool paused)
    {
        // Without a stored time the difference is null and the pattern fails, so nothing is
        // logged. Exactly 3600 seconds counts.
        if (!paused && GetCurrentDate() - s_toBackgroundTimeStamp is >= LeastSeconds and var seconds)
        {
            LogTelemetry(seconds);
        }

        s_toBackgroundTimeStamp = paused ? GetCurrentDate() : null;
    }

    public static void LogTelemetry(double durationInBackground)
    {
        if (!TavroNetworkService.IsReady)
        {
            return;
        }

        var parameters = TavroNetworkTelemetry.LaunchParameters(TavroNetworkService.UserTelemetry);
        // Sent in minutes: 5000 seconds become 83.33.
        parameters["duration_minimized"] = MathExtensions
            .TruncateToTwoDecimals((float)(durationInBackground / 60))
            .ToString(CultureInfo.InvariantCulture);
        TavroNetworkTelemetry.SetConnectionStatus(parameters);
        var view = FlowManager.IsInstanceNull ? null : FlowManager.Instance.CurrentView?.Key;
        // No view, or a view missing from the table, is reported as GameLoop.
        parameters["resume_entry_point"] = s_supportedViews.GetValueOrDefault(view ?? "", "GameLoop");
        TavroTelemetry.LogEvent(nameof(ResumeLaunch), parameters);
    }

    /// <summary>In seconds since 1970, by the validated clock.</summary>
    public static double GetCurrentDate() => (Timestamp.GetUTCDateTime() - DateTime.UnixEpoch).TotalSeconds;
}
