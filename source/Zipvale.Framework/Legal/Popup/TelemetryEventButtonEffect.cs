namespace Zipvale.Framework;

/// <summary>Logs that the legal notice was confirmed.</summary>
public sealed class TelemetryEventButtonEffect : TUIButtonEffect
{
    protected override void OnButtonReleased(ITUIButton button) =>
        LegalPopupTelemetry.LogEvent(LegalPopupTelemetry.Events.ConfirmPressed);
}
