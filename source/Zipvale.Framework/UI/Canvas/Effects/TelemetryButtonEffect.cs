using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Logs an analytics event for each of the button's events that is switched on.</summary>
public class TelemetryButtonEffect : TUIButtonEffect, IStoredCallbacks
{
    internal string _eventName = "";
    internal bool _logDeselectedEvent;
    internal bool _logPressedEvent;
    internal bool _logReleasedEvent;
    internal bool _logSelectedEvent;
    internal bool _ignoreWhitelist = true;

    [field: Stored]
    public Dictionary<string, string> Parameters { get; private set; } = [];

    protected override void OnButtonDeselected(ITUIButton button) => LogIf(_logDeselectedEvent, "Deselected");

    protected override void OnButtonPressed(ITUIButton button) => LogIf(_logPressedEvent, "Tapped");

    protected override void OnButtonReleased(ITUIButton button) => LogIf(_logReleasedEvent, "Released");

    protected override void OnButtonSelected(ITUIButton button) => LogIf(_logSelectedEvent, "Selected");

    void IStoredCallbacks.OnBeforeSerialize() { }

    /// <summary>A copied button must not change the original's parameters.</summary>
    void IStoredCallbacks.OnAfterDeserialize() => Parameters = new Dictionary<string, string>(Parameters);

    private void LogIf(bool isWanted, string eventType)
    {
        if (!isWanted)
        {
            return;
        }

        if (Button is TUIToggle toggle)
        {
            // During a tap, the toggle still has its old value. Log the one that it is about to get.
            Parameters["Toggled"] = (toggle.IsSubmitting ? toggle.IsOn : !toggle.IsOn).ToString();
        }

        TavroTelemetry.LogEvent($"{_eventName}_{eventType}", Parameters, _ignoreWhitelist);
    }
}
