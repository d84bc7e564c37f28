using System.Collections;
using Zipvale.Content.Tracks.FunnelTunnel;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Showcases;

/// <summary>A child drives a train down the funnel: rev in the countdown, tap, boost and jump.</summary>
[SceneName("Showcase/Drive", About = "a train to drive: rev, tap, boost and jump")]
internal sealed class DriveShowcase : SceneRecipe
{
    public override IEnumerator BuildInSteps()
    {
        // The narrator speaks the player's language, or English.
        DataAsset.Create<LocalizationInitializer>().Initialize();
        var track = new FunnelTunnelTrack().BuildInSteps();
        while (track.MoveNext())
        {
            yield return track.Current;
        }

        new SceneObject("Drive").AddComponent<DriveRace>();
    }
}
