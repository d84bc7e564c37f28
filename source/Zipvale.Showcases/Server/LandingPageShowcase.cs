using System.Collections;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>The real landing page, as on a second launch with a server: the tray's pictures are in the cache.</summary>
[SceneName(
    "Showcase/LandingPage",
    About = "the landing page with its tray of other games, and the gate behind each icon"
)]
internal sealed class LandingPageShowcase : GameShowcase
{
    protected override bool IsServed => true;

    protected override void Open() => Routines.Start(OpenWhenServed());

    private static IEnumerator OpenWhenServed()
    {
        while (
            CrossPromoDrawer.CurrentConfiguration.OrNull() is not { Enabled: true }
            || TavroNetworkCreativesConfiguration.AppNames().Count == 0
        )
        {
            yield return null;
        }

        // The tray's document may have been loaded before the creatives.
        var config = CrossPromoDrawer.Instance.Configuration!;
        config.ReloadOverrides();
        var pictures = config.TextureUris;
        var missing = pictures.Count;
        pictures.ForEach(uri =>
            CoreServices.Get<ICrossPromotionService>()!.MediaProvider!.Download(uri, () => missing--)
        );
        while (missing > 0)
        {
            yield return null;
        }

        CrossPromoDrawer.IncrementAndSaveCounter(CrossPromoDrawer.LaunchCountKey);
        FlowManager.Instance.Launch(null, null, "LANDING_PAGE", useLoading: false);
    }
}
