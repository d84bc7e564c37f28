/*
 * Logs an "InstallReferral" event when the client delivers details. The constructor subscribes and
 * LogInstallReferrerDetails asks, so the event follows within that call if details are saved, or
 * later when the store answers. Dispose unsubscribes, and later answers are not logged.
 */
using System.Globalization;

namespace Zipvale.Framework;

/// <summary>Reports the install referrer, at every launch.</summary>
public sealed class GooglePlayTelemetry : IDisposable
{
    private readonly GooglePlayInstallReferrerClient _client = new();

    public GooglePlayTelemetry() => _client.DetailsReceived += OnInstallReferrerDetailsReceived;

    public void LogInstallReferrerDetails() => _client.RequestDetails();

    public void Dispose() => _client.DetailsReceived -= OnInstallReferrerDetailsReceived;

    /// <summary>
    /// Numbers are written the same in each culture, and a missing referrer becomes an empty text.
    /// </summary>
    private static void OnInstallReferrerDetailsReceived(GooglePlayInstallReferrerDetails details) =>
        TavroTelemetry.LogEvent(
            "InstallReferral",
            new Dictionary<string, string>
            {
                ["InstallBeginTimestampSeconds"] = details.InstallBeginTimestampSeconds.ToString(
                    CultureInfo.InvariantCulture
                ),
                ["ReferrerClickTimestampSeconds"] = details.ReferrerClickTimestampSeconds.ToString(
                    CultureInfo.InvariantCulture
                ),
                ["InstallReferrer"] = details.InstallReferrer ?? "",
            }
        );
}
