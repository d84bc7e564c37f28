using Zipvale.Content.Screens;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>The real warning about ads, as a server may configure it: first a message, then an age gate.</summary>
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

/// <summary>
/// The real screen for a film ad before the title. The served documents have no ad for this location, so one is added
/// after they are loaded.
/// </summary>
[SceneName("Showcase/AdIntro", About = "the screen that shows a film ad before the title")]
internal sealed class AdIntroShowcase : GameShowcase
{
    private const string Location = "IntroVideo";

    private SceneObject? _greeting;

    protected override bool IsServed => true;

    protected override void Open()
    {
        _greeting = new SceneObject(nameof(Greeting));
        Greeting.Build(_greeting.Transform);
        AdvertisementHelper.AdvertisementsReady += OpenIntro;
    }

    private void OpenIntro()
    {
        AdvertisementHelper.AdvertisementsReady -= OpenIntro;
        var hub = AdvertisementHelper.GetAdWrapper<TavroNetworkHubWrapper>()!.Configuration;
        var film = hub.Locations.Find(static entry => entry.Location == GameConstants.AD_LOCATION_RACE_PAYOFF);
        hub.InterstitialsFirstRun = true;
        hub.AddLocation(film with { Location = Location, Id = Location });
        TavroNetworkHubAdService.Configuration!.GetLocationByType("Interstitial")!.Locations.Add(Location);
        FlowManager.Instance.Launch(null, null, "ADVERTISEMENT_INTRO", useLoading: false);
        EngineObject.Destroy(_greeting);
    }
}

[SceneName("Showcase/AdAgeGate", About = "the age gate for ads, which passes at once and leads to the title")]
internal sealed class AdAgeGateShowcase : GameShowcase
{
    protected override void Open() =>
        FlowManager.Instance.Launch(null, null, "ADVERTISEMENT_AGE_GATE", useLoading: false);
}
