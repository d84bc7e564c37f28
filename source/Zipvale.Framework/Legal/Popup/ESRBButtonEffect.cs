using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The rating board's logo on the legal notice, as the configuration describes it.</summary>
public sealed class ESRBButtonEffect : OpenLinkButtonEffect
{
    protected override void OnButtonReleased(ITUIButton button)
    {
        if (LegalRequirementsManager.Configuration.OrNull()?.EsrbLogo is { CanTap: true } logo)
        {
            (UseAgeGate, URL) = (logo.UseAgeGate, logo.Url);
            base.OnButtonReleased(button);
        }
    }

    protected override void LogTelemetry() => LegalPopupTelemetry.LogEvent("Logo", new() { ["Logo"] = "ESRB" });
}
