/*
 * Launches the title with the in-process server and opens a hub from it without a tap. The base
 * class fixes the start: Open launches the main menu and starts a routine that waits for the hub
 * button, then calls OpenHub. The subclasses differ only in OpenHub, which either opens the hub
 * itself or shows the ad of one location through ShowAd.
 */
using System.Collections;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Game;

namespace Zipvale.Showcases;

/// <summary>Shows the title screen with a server, and opens a hub as soon as the hub button is visible.</summary>
internal abstract class HubShowcase : GameShowcase
{
    protected sealed override bool IsServed => true;

    /// <summary>Shows the ad of a location, even if a timer forbids it or nothing is preloaded.</summary>
    internal static void ShowAd(string location)
    {
        var configuration = AdvertisementHelper.GetAdWrapper<TavroNetworkHubWrapper>()!.Configuration;
        // The preload rule is lifted only for the duration of the call, and is on afterwards
        // whatever it was before.
        configuration.PreloadRequired = false;
        AdvertisementHelper.ShowAdvertisement(location, 0, "", ignoreTimers: true);
        configuration.PreloadRequired = true;
    }

    protected sealed override void Open()
    {
        FlowManager.Instance.Launch(null, null, "MAIN_MENU", useLoading: false);
        Routines.Start(OpenWhenReady());
    }

    protected abstract void OpenHub();

    private IEnumerator OpenWhenReady()
    {
        // Both conditions are checked once per frame and must hold together: a visible button
        // isn't enough while an ad service is still processing.
        while (
            !TavroNetworkHubButtonManager.Instance.IsTavroNetworkHubButtonVisible()
            || AdvertisementHelper.CurrentProcessingAdService is not null
        )
        {
            yield return null;
        }

        OpenHub();
    }
}

[SceneName("Showcase/Hub", About = "the hub with the icons of the other games, its gate and the way to the store")]
internal sealed class HubIconsShowcase : HubShowcase
{
    protected override void OpenHub() => TavroNetworkHubButtonManager.Instance.OpenTavroNetworkHub();
}

[SceneName("Showcase/HubPoster", About = "the hub with one game's poster")]
internal sealed class HubPosterShowcase : HubShowcase
{
    protected override void OpenHub() => ShowAd(GameConstants.AD_LOCATION_END_RACE_MENU);
}

[SceneName("Showcase/HubFilm", About = "the hub with one game's film, which can be closed after three seconds")]
internal sealed class HubFilmShowcase : HubShowcase
{
    protected override void OpenHub() => ShowAd(GameConstants.AD_LOCATION_RACE_PAYOFF);
}
