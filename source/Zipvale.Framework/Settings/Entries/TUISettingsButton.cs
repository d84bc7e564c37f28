/*
 * Listens to its own Released event from creation on, and passes the settings' flow action to
 * SettingsEntry, unless an advertisement is about to be shown.
 */
namespace Zipvale.Framework;

/// <summary>A canvas button that opens the settings after the age gate.</summary>
public sealed class TUISettingsButton : TUIButton
{
    internal AgeGateChallengeType _ageGateChallengeType;
    internal bool _showLeavingAgeGate = true;

    protected override void OnCreate()
    {
        base.OnCreate();
        Released += OpenSettings;
    }

    private void OpenSettings(ITUIButton button)
    {
        if (!AdvertisementHelper.IsAttemptingToShowAd)
        {
            SettingsEntry.Open(SettingsView.FlowAction, _ageGateChallengeType, _showLeavingAgeGate);
        }
    }
}
