/*
 * Logs an event when the opened address equals PrivacyPolicyUrl exactly. Nothing is logged while
 * that is null or empty, as it is again once the world is emptied.
 */
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Counts how often the privacy policy is opened.</summary>
public static class NativeWebViewTelemetry
{
    static NativeWebViewTelemetry() => Application.WorldEmptied += static () => PrivacyPolicyUrl = null;

    public static string? PrivacyPolicyUrl { get; set; }

    public static void LogOpenURLTelemetry(string url)
    {
        if (!string.IsNullOrEmpty(PrivacyPolicyUrl) && url == PrivacyPolicyUrl)
        {
            TavroTelemetry.LogEvent("MainMenu_PrivacyPolicy");
        }
    }
}
