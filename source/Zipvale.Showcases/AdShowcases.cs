/*
 * Opens the advertising screens one by one. Each showcase overrides Open and launches a named
 * state through FlowManager, with loading switched off. Where a screen depends on the
 * advertisement configuration, Open changes that shared object first, so that the settings are in
 * place when the flow starts.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>The real warning, as a server may configure it: first the message, then the question for the age.</summary>
[SceneName("Showcase/AdWarning", About = "the warning about ads: its message, its age gate, then the title")]
internal sealed class AdWarningShowcase : GameShowcase
{
    protected override void Open()
    {
        var configuration = AdvertisementHelper.Configuration;
        configuration.AdvertisementWarningEnabled = true;
        configuration.WarningViewAction = AdvertisementAdConfig.eWarningViewAction.MESSAGE_BOX_AGE_GATE;
        FlowManager.Instance.Launch(null, null, "ADVERTISEMENT_WARNING", useLoading: false);
    }
}

/// <summary>The real intro, with the ad console open on what is decided.</summary>
[SceneName("Showcase/AdIntro", About = "the screen that asks for an ad before the title, and the ad console")]
internal sealed class AdIntroShowcase : GameShowcase
{
    protected override void Open()
    {
        AdvertisementHelper.Configuration.Enabled = true;
        // Without a hub wrapper this block is skipped, and the console and the intro still open.
        if (AdvertisementHelper.GetAdWrapper<TavroNetworkHubWrapper>() is { } hub)
        {
            (hub.Configuration.Enabled, hub.Configuration.InterstitialsFirstRun) = (true, true);
            // The location is added and enabled before the hub is marked as initialised, so that
            // it is there by the time the intro starts.
            hub.Configuration.AddLocation(
                new()
                {
                    Location = "IntroVideo",
                    Enabled = true,
                    PaidFrequency = 1,
                }
            );
            hub.SetInitComplete();
        }

        AdvertisementConsole.ToggleGUIConsole(true);
        AdvertisementConsole.SetToggleButtonVisibility(true);
        FlowManager.Instance.Launch(null, null, "ADVERTISEMENT_INTRO", useLoading: false);
    }
}

/// <summary>
/// Changes no configuration, unlike the other showcases here, so the gate runs with the settings in
/// force.
/// </summary>
[SceneName("Showcase/AdAgeGate", About = "the age gate for ads, which passes at once and leads to the title")]
internal sealed class AdAgeGateShowcase : GameShowcase
{
    protected override void Open() =>
        FlowManager.Instance.Launch(null, null, "ADVERTISEMENT_AGE_GATE", useLoading: false);
}
