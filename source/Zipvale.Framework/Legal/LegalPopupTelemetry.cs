/*
 * Forwards the legal notice's analytics events to TavroTelemetry by name; callers may pass one of
 * the constants or a literal such as "Link", with optional parameters.
 */
namespace Zipvale.Framework;

/// <summary>The analytics events of the legal notice.</summary>
public static class LegalPopupTelemetry
{
    public static class Events
    {
        public const string ConfirmPressed = "LegalPopup.ConfirmPressed";
        public const string LinkPressed = "LegalPopup.LinkPressed";
        public const string PopupShown = "LegalPopup.PopupShown";
    }

    public static void LogEvent(string eventName, Dictionary<string, string>? parameters = null) =>
        TavroTelemetry.LogEvent(eventName, parameters);
}
