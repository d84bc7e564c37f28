/*
 * Passes the button's ActionKey to SettingsEntry, unless an advertisement is about to be shown.
 */
namespace Zipvale.Framework;

/// <summary>A sprite button that triggers its action after the age gate.</summary>
public class InfoMenuButton : UIButton
{
    internal AgeGateChallengeType _ageGateChallengeType;
    internal bool _showLeavingAgeGate = true;

    public override void OnButtonFire()
    {
        base.OnButtonFire();
        if (AdvertisementHelper.IsAttemptingToShowAd)
        {
            return;
        }

        // Uses the same test as SettingsEntry.Open, so the properties are added only when a gate
        // follows, and before it is shown.
        if (SettingsEntry.UsesAgeGate)
        {
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.EntryPoint, "Settings");
            AgeGateTelemetry.AddProperty(AgeGateTelemetry.AppName, "Settings");
        }

        SettingsEntry.Open(ActionKey, _ageGateChallengeType, _showLeavingAgeGate);
    }
}
